using QZO.TBL;

namespace Game;

/// <summary>The price and the conditions for entering an adventure stage or a clan's fortress.</summary>
public sealed class StageAdmission(CStageData stage)
{
    [Text] const int BreaksRule = 8010, TooFewItems = 8735, Lacking = 107100;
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

    CBaseItem? Item => Data.GetBaseItem(stage.nAdmissionItem);
    public string Icon => IsClan ? Item?.strIcon ?? "" : stage.eAdmissionType.ToString();
    public int Fee => IsClan ? stage.nAdmissionFee : Data.GetGameEvent().GetBananaConsume(stage.nAdmissionFee);

    /// <summary>The key of a text that says why the fortress cannot be entered now; 0 if it can.</summary>
    int ClosedReason =>
        IsClan ? Data.GetMahaClanList().Find(clan => clan.m_nTableKey == stage.nKey)?.ClosedReason ?? 0 : 0;

    long Owned()
    {
        if (ClosedReason != 0) return PriceButton.NotForSale;
        if (IsClan) return Data.GetInvenItemVolume(EItemCategory.Item, stage.nAdmissionItem);
        if (stage.eAdmissionType != EGoodsType.Banana) return Data.GetGoodsCount(stage.eAdmissionType);
        int chargeTime = 0;
        return Data.GetAccount().GetCalcBananaValue(ref chargeTime); // bananas also grow while a result page is open
    }

    public bool CanBePaid => Owned() >= Fee;

    public void ShowPrice(PriceButton button) => button.Show(Icon, () => Fee, Owned, () => Check());

    /// <summary>Returns true if the current deck can enter; otherwise shows the player the first reason.</summary>
    public bool Check()
    {
        if (ClosedReason != 0) return DeckReadiness.Refuse(TableManager.GetString(ClosedReason));
        if (!DeckReadiness.CanFight(DeckType)) return false;
        if (!Data.GetCurrentDeck(DeckType)!.Members.All(EntryLimit.Of(stage).Admits))
        {
            var clan = table_mahatribe.Data.GetItem(stage.nKey)!;
            return DeckReadiness.Refuse($"{TableManager.GetString(BreaksRule)}\n{EntryLimit.DescribeRules(clan)}");
        }
        if (CanBePaid) return true;
        if (IsClan)
        {
            string mask = Item?.strName ?? "";
            return UIManager.Instance.IsAtHome
                ? DeckReadiness.Refuse(CommonUtil.Format(TooFewItems, mask, mask), EUIPage.UICraft)
                : DeckReadiness.Refuse(CommonUtil.Format(Lacking, mask)); // the workshop is closed during battles
        }
        UIManager.Instance.LoadPopupLackGoods(stage.eAdmissionType);
        return false;
    }

    /// <summary>Requests the battle from the server. Its reply starts it.</summary>
    public void Start(long helperSid)
    {
        if (IsClan) NetManager.Instance.RequestMahaClanStart(stage.nKey, stage.eDifficulty, helperSid);
        else NetManager.Instance.RequestStageStart(stage.nKey, helperSid);
    }
}
