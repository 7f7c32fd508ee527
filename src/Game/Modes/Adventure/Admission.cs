namespace Game;

/// <summary>What setting out for an adventure stage or a clan's fortress takes, and what may stand in the way.</summary>
public sealed class Admission(CStageData stage)
{
    [Text] const int DeckCostsTooMuch = 48, BagIsFull = 576, ToTheBag = 577, NoLeader = 105, BreaksRule = 8010, TooFewItems = 8735;
    [Text(Count = 4)] const int FirstDifficulty = 8004;

    static DataManager Data => DataManager.Instance;
    static UIManager Screens => UIManager.Instance;

    public bool IsClan => stage.eDataType == EStageDataType.MahaClan;
    public ERorazDeckType DeckType => IsClan ? ERorazDeckType.MahaClan : ERorazDeckType.Stage;

    /// <summary>The name of the stage, with its difficulty where that is not the usual one.</summary>
    public string Title => IsClan ? $"{stage.strName} · {TableManager.GetString(FirstDifficulty + (int)stage.eDifficulty)}"
        : stage.eType > EWorldType.Normal ? $"{stage.strName} · {WorldButton.NameOf(stage.eType)}" : stage.strName;

    CBaseItem? Item => Data.GetBaseItem(stage.nAdmissionItem);
    public string Icon => IsClan ? Item?.strIcon ?? "" : stage.eAdmissionType.ToString();
    public int Fee => IsClan ? stage.nAdmissionFee : Data.GetGameEvent().GetBananaConsume(stage.nAdmissionFee);

    long Held()
    {
        if (IsClan) return Data.GetInvenItemVolume(EItemCategory.Item, stage.nAdmissionItem);
        if (stage.eAdmissionType != EGoodsType.Banana) return Data.GetGoodsCount(stage.eAdmissionType);
        int nChargeTime = 0;
        return Data.GetAccount().GetCalcBananaValue(ref nChargeTime); // they also grow while a result is read
    }

    public void ShowPrice(PriceButton button) => button.Show(Icon, Fee, Held, () => Check());

    /// <summary>True when the current deck can go; otherwise the player reads the first reason why not.</summary>
    public bool Check()
    {
        var deck = Data.GetCurrentDeck(DeckType);
        if (deck is null || deck.Cost > Data.GetAccount().nMaxDeckCost) Tell(TableManager.GetString(DeckCostsTooMuch));
        else if (Data.IsCheckInventoryFull(EItemCategory.Roraz, 0)) Tell(TableManager.GetString(BagIsFull), EUIPage.UIInven, ToTheBag);
        else if (deck.IsEmptyLeader()) Tell(TableManager.GetString(NoLeader));
        else if (!deck.Members.All(EntryLimit.Of(stage).Admits)) Tell(TableManager.GetString(BreaksRule));
        else if (Held() >= Fee) return true;
        else if (IsClan) Tell(CommonUtil.Format(TooFewItems, Item?.strName ?? "", Item?.strName ?? ""), EUIPage.UICraft);
        else if (InLobby) Screens.LoadPopupLackGoods(stage.eAdmissionType);
        else Tell(TableManager.GetString(CommonUtil.GetLackGoodsStringID(stage.eAdmissionType)));
        return false;
    }

    /// <summary>The reply leads into the battle.</summary>
    public void Start(long nHelperSid)
    {
        if (IsClan) NetManager.Instance.RequestMahaClanStart(stage.nKey, stage.eDifficulty, nHelperSid);
        else NetManager.Instance.RequestStageStart(stage.nKey, nHelperSid);
    }

    static bool InLobby => Screens.m_eCurScene == eSCENE_TYPE.LOBBY;

    /// <param name="eHelp">Where the button leads; after a battle the lobby's pages are not at hand.</param>
    static void Tell(string strReason, EUIPage eHelp = EUIPage.MAX, int nButtonText = 0)
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strMessage = strReason;
        if (eHelp != EUIPage.MAX && InLobby)
        {
            if (nButtonText != 0) info.strButton1 = TableManager.GetString(nButtonText);
            info.cbButtons[0] = _ => Screens.ShowUIPage(eHelp, true);
        }
        Screens.LoadPopup(info);
    }
}
