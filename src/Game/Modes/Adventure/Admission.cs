using QZO.TBL;

namespace Game;

/// <summary>What setting out for an adventure stage or a clan's fortress takes, and what may stand in the way.</summary>
public sealed class Admission(CStageData stage)
{
    [Text] const int BreaksRule = 8010, TooFewItems = 8735, Lacking = 107100;
    [Text(Count = 4)] const int FirstDifficulty = 8004;

    static DataManager Data => DataManager.Instance;

    public bool IsClan => stage.eDataType == EStageDataType.MahaClan;
    public ERorazDeckType DeckType => IsClan ? ERorazDeckType.MahaClan : ERorazDeckType.Stage;

    public string Title => TitleOf(stage);

    /// <summary>The name of the stage, with its difficulty where that is not the usual one.</summary>
    public static string TitleOf(CStageData? stage) => stage switch
    {
        null => "",
        { eDataType: EStageDataType.MahaClan } => $"{stage.strName} · {TableManager.GetString(FirstDifficulty + (int)stage.eDifficulty)}",
        { eType: > EWorldType.Normal } => $"{stage.strName} · {WorldButton.NameOf(stage.eType)}",
        _ => stage.strName,
    };

    CBaseItem? Item => Data.GetBaseItem(stage.nAdmissionItem);
    public string Icon => IsClan ? Item?.strIcon ?? "" : stage.eAdmissionType.ToString();
    public int Fee => IsClan ? stage.nAdmissionFee : Data.GetGameEvent().GetBananaConsume(stage.nAdmissionFee);

    /// <summary>Why a fortress lets nobody in for now, 0 for none.</summary>
    int Closed => IsClan ? Data.GetMahaClanList().Find(clan => clan.m_nTableKey == stage.nKey)?.Closed ?? 0 : 0;

    long Held()
    {
        if (Closed != 0) return PriceButton.NotForSale;
        if (IsClan) return Data.GetInvenItemVolume(EItemCategory.Item, stage.nAdmissionItem);
        if (stage.eAdmissionType != EGoodsType.Banana) return Data.GetGoodsCount(stage.eAdmissionType);
        int chargeTime = 0;
        return Data.GetAccount().GetCalcBananaValue(ref chargeTime); // they also grow while a result is read
    }

    public bool CanBePaid => Held() >= Fee;

    public void ShowPrice(PriceButton button) => button.Show(Icon, () => Fee, Held, () => Check());

    /// <summary>True when the current deck can go; otherwise the player reads the first reason why not.</summary>
    public bool Check()
    {
        if (Closed != 0) return SettingOut.Refuse(TableManager.GetString(Closed));
        if (!SettingOut.CanFight(DeckType)) return false;
        if (!Data.GetCurrentDeck(DeckType)!.Members.All(EntryLimit.Of(stage).Admits))
        {
            var clan = table_mahatribe.Data.GetItem(stage.nKey)!;
            return SettingOut.Refuse($"{TableManager.GetString(BreaksRule)}\n{EntryLimit.TermsOf(clan)}");
        }
        if (CanBePaid) return true;
        if (IsClan)
        {
            string mask = Item?.strName ?? "";
            return UIManager.Instance.IsAtHome
                ? SettingOut.Refuse(CommonUtil.Format(TooFewItems, mask, mask), EUIPage.UICraft)
                : SettingOut.Refuse(CommonUtil.Format(Lacking, mask)); // no way leads from a battle to the workshop
        }
        UIManager.Instance.LoadPopupLackGoods(stage.eAdmissionType);
        return false;
    }

    /// <summary>Asks the server for the battle; its reply leads into it.</summary>
    public void Start(long helperSid)
    {
        if (IsClan) NetManager.Instance.RequestMahaClanStart(stage.nKey, stage.eDifficulty, helperSid);
        else NetManager.Instance.RequestStageStart(stage.nKey, helperSid);
    }
}
