using QZO.TBL;

namespace Game;

/// <summary>The price and the conditions for entering an adventure stage or a clan's fortress.</summary>
public sealed class StageAdmission(CStageData stage)
{
    [Text] const int DeckBreaksRule = 8010, OfferToCraftMask = 8735, NeedMore = 107100;
    [Text(Count = 4)] const int FirstDifficulty = 8004;

    static DataManager Data => DataManager.Instance;

    public bool IsClan => stage.eDataType == EStageDataType.MahaClan;
    public ERorazDeckType DeckType => IsClan ? ERorazDeckType.MahaClan : ERorazDeckType.Stage;

    public string Title => TitleOf(stage);

    /// <summary>Returns the stage's name with its difficulty, which is left out for normal adventure stages.</summary>
    public static string TitleOf(CStageData? stage) => stage switch
    {
        null => "",
        { eDataType: EStageDataType.MahaClan } =>
            $"{stage.strName} · {TableManager.GetString(FirstDifficulty + (int)stage.eDifficulty)}",
        { eType: > EWorldType.Normal } => $"{stage.strName} · {WorldButton.NameOf(stage.eType)}",
        _ => stage.strName,
    };

    /// <summary>The mask that a fortress costs; stages cost bananas or tickets instead.</summary>
    CBaseItem? Mask => Data.GetBaseItem(stage.nAdmissionItem);
    public string PriceIcon => IsClan ? Mask?.strIcon ?? "" : stage.eAdmissionType.ToString();
    public int Price => IsClan ? stage.nAdmissionFee : Data.GetGameEvent().GetBananaConsume(stage.nAdmissionFee);

    /// <summary>The key of a text that says why the fortress cannot be entered now; 0 if it can.</summary>
    int ClosedReason =>
        IsClan ? Data.GetMahaClanList().Find(clan => clan.m_nTableKey == stage.nKey)?.ClosedReason ?? 0 : 0;

    /// <summary>
    /// Returns how much the player owns of what the price is paid in; for a closed fortress
    /// <see cref="PriceButton.NotForSale"/>, so that its price button looks disabled.
    /// </summary>
    long GetOwnedAmount()
    {
        if (ClosedReason != 0) return PriceButton.NotForSale;
        if (IsClan) return Data.GetInvenItemVolume(EItemCategory.Item, stage.nAdmissionItem);
        if (stage.eAdmissionType != EGoodsType.Banana) return Data.GetGoodsCount(stage.eAdmissionType);
        int chargeTime = 0;
        return Data.GetAccount().GetCalcBananaValue(ref chargeTime); // bananas also recharge while a page is open
    }

    public bool CanBePaid => GetOwnedAmount() >= Price;

    public void ShowPrice(PriceButton button) =>
        button.Show(PriceIcon, () => Price, GetOwnedAmount, explain: () => CanEnter());

    /// <summary>Returns true if the current deck can enter; otherwise shows the player the first reason.</summary>
    public bool CanEnter()
    {
        if (ClosedReason != 0) return DeckReadiness.Refuse(TableManager.GetString(ClosedReason));
        if (!DeckReadiness.CanFight(DeckType)) return false;
        if (!Data.GetCurrentDeck(DeckType)!.Members.All(EntryLimit.Of(stage).Admits))
        {
            var clan = table_mahatribe.Data.GetItem(stage.nKey)!; // only fortresses have such rules
            return DeckReadiness.Refuse($"{TableManager.GetString(DeckBreaksRule)}\n{EntryLimit.DescribeRules(clan)}");
        }
        if (CanBePaid) return true;
        if (IsClan)
        {
            string maskName = Mask?.strName ?? "";
            return UIManager.Instance.IsAtHome
                ? DeckReadiness.Refuse(CommonUtil.Format(OfferToCraftMask, maskName, maskName), EUIPage.UICraft)
                : DeckReadiness.Refuse(CommonUtil.Format(NeedMore, maskName)); // no crafting during battles
        }
        UIManager.Instance.LoadPopupLackGoods(stage.eAdmissionType);
        return false;
    }

    /// <summary>Requests the battle from the server. The battle starts when the reply arrives.</summary>
    public void Start(long helperSid)
    {
        if (IsClan) NetManager.Instance.RequestMahaClanStart(stage.nKey, stage.eDifficulty, helperSid);
        else NetManager.Instance.RequestStageStart(stage.nKey, helperSid);
    }
}
