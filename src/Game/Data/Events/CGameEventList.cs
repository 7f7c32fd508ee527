using QZO.TBL;
using static Game.EventVO;

namespace Game;

/// <summary>The server's live events, and the values that they change.</summary>
public class CGameEventList
{
    readonly List<CGameEventData> m_listShopProductAddCount = [], m_listAddShopPackage = [];
    readonly List<CGameEventData> m_listChapterNormal = [], m_listChapterHard = [], m_listStageNormal = [];
    readonly List<CGameEventData> m_listStageHard = [];
    // Each of these lasts until its end, even if a later list omits it.
    CGameEventData? m_GachaMileage, m_AttackTime, m_BananaConsume, m_BananaTime, m_AltarTicketTime, m_AltarAcquire;

    public void AddEventList(List<EventVO> events)
    {
        foreach (var list in (List<CGameEventData>[])[m_listShopProductAddCount, m_listAddShopPackage,
            m_listChapterNormal, m_listChapterHard, m_listStageNormal, m_listStageHard]) list.Clear();

        foreach (var vo in events)
        {
            var data = new CGameEventData(vo) { nTblKey = vo.event_value_int };
            switch (vo.event_type)
            {
                case EVENT_TYPE_SHOP_PRODUCT_ADDCOUNT:
                    data.nAddVolume = (int)vo.event_value_long;
                    m_listShopProductAddCount.Add(data);
                    break;
                case EVENT_TYPE_SHOP_PACKAGE:
                    data.strURL = vo.event_value_string;
                    m_listAddShopPackage.Add(data);
                    break;
                case EVENT_TYPE_SHOP_GACHA_MILEAGE:
                    data.nAddVolume = vo.event_value_int;
                    m_GachaMileage = data;
                    break;
                case EVENT_TYPE_ADVENTURE_BANANA_CONSUME:
                    data.fRatio = (float)vo.event_value_double;
                    m_BananaConsume = data;
                    break;
                case EVENT_TYPE_ATTACK_REFRESH_TIME: m_AttackTime = Timed(); break;
                case EVENT_TYPE_ADVENTURE_BANANA_REFRESH_TIME: m_BananaTime = Timed(); break;
                case EVENT_TYPE_ALTAR_TICKET_TIME: m_AltarTicketTime = Timed(); break;
                case EVENT_TYPE_ALTAR_ACQUIRE: m_AltarAcquire = data.SetRatios(vo.event_value_string); break;
                case EVENT_TYPE_ADVENTURE_CHAPTER_NORMAL: m_listChapterNormal.Add(data.SetRatios(vo.event_value_string)); break;
                case EVENT_TYPE_ADVENTURE_CHAPTER_HARD: m_listChapterHard.Add(data.SetRatios(vo.event_value_string)); break;
                case EVENT_TYPE_ADVENTURE_STAGE_NORMAL: m_listStageNormal.Add(data.SetRatios(vo.event_value_string)); break;
                case EVENT_TYPE_ADVENTURE_STAGE_HARD: m_listStageHard.Add(data.SetRatios(vo.event_value_string)); break;
            }

            CGameEventData? Timed()
            {
                data.nTime = (int)vo.event_value_long;
                return data.nTime == 0 ? null : data;
            }
        }
    }

    public bool IsEventStart(CGameEventData? data) =>
        data is not null && (data.bAlways || CommonUtil.IsEndTime(data.strBeginDate));
    public bool IsEventEnd(CGameEventData? data) =>
        data is null || !data.bAlways && CommonUtil.GetRemainTime(data.strEndDate) <= 0;
    bool IsLive(CGameEventData? data) => IsEventStart(data) && !IsEventEnd(data);

    public bool IsEvent(EEventType type) => type switch
    {
        EEventType.Shop => IsLive(m_GachaMileage) || m_listShopProductAddCount.Exists(IsLive),
        EEventType.Adventure => IsLive(m_BananaConsume) || IsLive(m_BananaTime) || m_listChapterNormal.Exists(IsLive)
            || m_listStageNormal.Exists(IsLive) || m_listChapterHard.Exists(IsLive) || m_listStageHard.Exists(IsLive),
        EEventType.Altar => IsLive(m_AltarTicketTime) || IsLive(m_AltarAcquire),
        EEventType.Attack => IsLive(m_AttackTime),
        _ => false,
    };

    // ---- shop

    /// <summary>Returns the extra amounts that the shop adds to its products; 0 once an event has ended.</summary>
    public List<CGameEventData> GetShopProductAddCount()
    {
        foreach (var data in m_listShopProductAddCount)
            if (IsEventEnd(data)) data.nAddVolume = 0;
        return m_listShopProductAddCount;
    }

    /// <summary>True if the shop currently adds an extra amount to an offer of these goods.</summary>
    public bool IsAddingTo(EGoodsType goods) =>
        m_listShopProductAddCount.Exists(
            data => IsLive(data) && table_shop.Data.GetItem(data.nTblKey)?._item_type == (int)goods);

    /// <summary>Returns the extra mileage of a draw while that event is live, otherwise 0.</summary>
    public int GetGachaMileage() => IsLive(m_GachaMileage) ? m_GachaMileage!.nAddVolume : 0;

    /// <summary>Returns the packages. The address of the banner is empty once a package has ended.</summary>
    public List<CGameEventData> GetShopPackage()
    {
        foreach (var data in m_listAddShopPackage)
            if (IsEventEnd(data)) data.strURL = "";
        return m_listAddShopPackage;
    }

    // ---- seconds for one unit

    public int GetBananaChargeTime() => IsLive(m_BananaTime) ? m_BananaTime!.nTime : SystemValues.BananaInterval / 100;
    public int GetTicketChargeTime() =>
        IsLive(m_AltarTicketTime) ? m_AltarTicketTime!.nTime : SystemValues.AltarTicketInterval / 100;
    public int GetAttackChargeTime() => IsLive(m_AttackTime) ? m_AttackTime!.nTime : SystemValues.FieldResetSeconds;

    // ---- costs and rewards

    /// <summary>Returns the bananas that a stage costs, reduced while that event is live.</summary>
    public int GetBananaConsume(int admissionFee) =>
        IsLive(m_BananaConsume) ? Reduce(admissionFee, m_BananaConsume!.fRatio) : admissionFee;

    /// <summary>Returns a price reduced by an event, but at least 1.</summary>
    public static int Reduce(int fee, float ratio) => Math.Max(1, (int)MathF.Round(fee * ratio));

    public void GetAltarReward(ref int mana, ref int coin)
    {
        if (!IsLive(m_AltarAcquire)) return;
        mana = (int)(mana * m_AltarAcquire!.fRatio);
        coin = (int)(coin * m_AltarAcquire.fRatio2);
    }

    /// <summary>Sets a stage's factors for coins and experience, rounded down. Ignores an unknown stage.</summary>
    public void GetAdventureReward(int stageKey, ref int coin, ref int exp)
    {
        if (DataManager.Instance.GetStageData(stageKey) is not { } stage) return;
        var (chapters, stages) = stage.eType switch
        {
            EWorldType.Normal => (m_listChapterNormal, m_listStageNormal),
            EWorldType.Hard => (m_listChapterHard, m_listStageHard),
            _ => (null, null),
        };
        float fCoin = 1, fExp = 1;
        AddRatios(chapters, stage.nChapter);
        AddRatios(stages, stage.nStage);
        coin = (int)fCoin;
        exp = (int)fExp;

        void AddRatios(List<CGameEventData>? events, int tblKey)
        {
            if (events?.Find(data => data.nTblKey == tblKey) is not { } found || !IsLive(found)) return;
            fCoin += found.fRatio;
            fExp += found.fRatio2;
        }
    }
}

public enum EEventType { Shop, Adventure, Altar, Attack }
