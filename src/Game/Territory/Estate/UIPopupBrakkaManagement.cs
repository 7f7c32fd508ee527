using Engine;

namespace Game;

/// <summary>Manages one of the player's areas: name, coins, guards and family. Closes if the area is lost.</summary>
public class UIPopupBrakkaManagement : TerritoryPopup
{
    [Text] const int AskGiveUp = 81004, AskCloseGate = 81017, AskSendOff = 81018, Today = 104002, SoFar = 104005;
    [Text] const int CloseGate = 104003, OpenGate = 104004, NoLongerYours = 81201, InDanger = 105024;
    [Text] const int Strengthen = 105050, ChanceToHold = 105053, MayTakeItUntilThen = 105055;
    [Text] const int AskGiveUpSquare = 105060, ChanceToHoldSquare = 105061;
    /// <summary>Seconds from the end of a danger to the reload: the server's times are in whole seconds.</summary>
    const float ReloadDelay = 1;

    [Linked] Label m_txtAreaName = null!, m_txtChance = null!;
    [Linked] Amount m_AccumulatedCoin = null!, m_DailyCoin = null!;
    [Linked] Countdown m_Danger = null!;
    [Linked] BrakkaDeckInfo m_cDeckInfo = null!;
    [Linked] Node m_goDeck = null!, m_goRename = null!;
    [Linked] Node m_goFamily = null!, m_goFamilyOn = null!, m_goFamilyOff = null!;
    [Linked] UICustomButton m_btnFamilyAllow = null!, m_btnFamilyList = null!;
    [Linked] Layout m_FamilySlots = null!;

    CBrakkaArea m_cAreaData = new();

    public static UIPopupBrakkaManagement Page => UIManager.Instance.GetUI<UIPopupBrakkaManagement>()!;

    public int m_nAreaX => m_cAreaData.AREA_X;
    public int m_nAreaY => m_cAreaData.AREA_Y;

    bool IsPrivate => m_cAreaData.eType == EAreaType.Private;
    bool HasFamily => m_cAreaData.aFamily.Any(static family => family is { nSID: not 0 });

    /// <summary>Reloads the player's areas first, which may be out of date in the field.</summary>
    public void Open(int areaX, int areaY) => m_NetManager.RequestKingAreaList().Then(this, _ =>
    {
        if (m_DataManager.GetArea(areaX, areaY) is { IsMine: true } area)
            Open(area);
        else UIPopupBrakkaMsg.Open(NoLongerYours);
    });

    public void Open(CBrakkaArea area)
    {
        m_cAreaData = area;
        m_txtAreaName.MayCut = true; // a player chose the name
        Show(true);
    }

    protected override EData Shows => EData.Areas | EData.Decks | EData.Creatures;

    protected override void Refresh()
    {
        if (m_DataManager.GetArea(m_nAreaX, m_nAreaY) is not { IsMine: true } area)
        {
            Show(false);
            UIPopupBrakkaMsg.Open(NoLongerYours);
            return;
        }
        m_cAreaData = area;
        m_txtAreaName.Text = area.strAreaName;
        m_AccumulatedCoin.Show(nameof(EGoodsType.Coin), CommonUtil.Format(SoFar, area.nAccumulratedCoin));
        m_DailyCoin.Show(nameof(EGoodsType.Coin), CommonUtil.Format(Today, area.nDailyCoin));
        bool hasRematch = area.nHoldPercent > 0;
        ShowDanger(area, m_Danger, hasRematch ? Strengthen : InDanger);
        m_txtChance.Text = hasRematch
            ? CommonUtil.Format(IsPrivate ? ChanceToHold : ChanceToHoldSquare, area.nHoldPercent)
            : CommonUtil.Format(MayTakeItUntilThen, area.strNextOwner);
        m_txtChance.Node.SetActive(m_Danger.Node.Active);
        var deck = m_DataManager.GetBrakkaDeck(area.nGuardDeckIndex);
        m_goDeck.SetActive(deck is not null);
        if (deck is not null) m_cDeckInfo.Init(deck);
        m_goRename.SetActive(IsPrivate);
        UpdateFamily();
    }

    /// <summary>Shows the countdown of an area whose guards were beaten; hides it while the area is safe.</summary>
    public static void ShowDanger(CBrakkaArea area, Countdown countdown, int words = InDanger)
    {
        countdown.Words = words;
        countdown.Show(area.SecondsInDanger);
        countdown.Node.SetActive(area.SecondsInDanger > 0);
        countdown.Finished -= ReloadAreas;
        countdown.Finished += ReloadAreas;
    }

    /// <summary>Reloads the areas when a danger is over: the area is now safe again, or lost.</summary>
    public static void ReloadAreas() =>
        UIManager.Instance.CallAfter(ReloadDelay, static () => NetManager.Instance.RequestKingAreaList());

    void OnClickAreaNameChange() => m_UIManager.GetUI<UIPopupAreaName>()!.OpenArea(m_cAreaData);

    void OnClickReleaseArea()
    {
        string question = TableManager.GetString(IsPrivate ? AskGiveUp : AskGiveUpSquare);
        Confirm(question, ButtonWords.GiveUpLand, static area =>
        {
            if (area.eType == EAreaType.Private)
                NetManager.Instance.RequestKingReleaseArea(area.strAreaName, area.AREA_X, area.AREA_Y);
            else NetManager.Instance.RequestKingRandmarkDestroy(area.nLandMarkSid, area.AREA_X, area.AREA_Y);
        });
    }

    /// <summary>Asks the player to confirm an action on the area that is shown now.</summary>
    void Confirm(string question, int button, Action<CBrakkaArea> onConfirm)
    {
        var area = m_cAreaData;
        // a closed gate can be opened again
        UIPopupBrakkaConfirm.Open(question, button, () => onConfirm(area), loses: button != CloseGate);
    }

    // ---- family

    void UpdateFamily()
    {
        bool allow = m_cAreaData.bAllowFamily;
        m_goFamily.SetActive(IsPrivate);
        m_goFamilyOn.SetActive(allow);
        m_goFamilyOff.SetActive(!allow);
        m_btnFamilyAllow.SetBtnText(TableManager.GetString(allow ? CloseGate : OpenGate));
        m_btnFamilyList.Node.SetActive(HasFamily);
        m_FamilySlots.Fill(m_cAreaData.aFamily.Index(), (CFamilySlot row, (int Index, CAreaFamily? Family) slot) =>
            row.Show(slot.Family, () => OnClickReleaseFamily(slot.Index)));
    }

    void OnClickToggleFamilyAllow()
    {
        if (!m_cAreaData.bAllowFamily) m_NetManager.RequestKingFailmyAgree(true, m_nAreaX, m_nAreaY);
        else
            Confirm(TableManager.GetString(AskCloseGate), CloseGate,
                area => m_NetManager.RequestKingFailmyAgree(false, area.AREA_X, area.AREA_Y));
    }

    void OnClickReleaseFamily(int slot) =>
        Confirm(CommonUtil.Format(AskSendOff, m_cAreaData.aFamily[slot]!.strName), ButtonWords.SendAway,
        area => m_NetManager.RequestKingFamilyRelease(slot, area.AREA_X, area.AREA_Y));

    void OnClickFamilyList() => m_UIManager.GetUI<UIPopupBrakkaFamily>()!.Open(m_cAreaData);
}

/// <summary>A slot for a family tree: shows whose tree is there, or that it is free.</summary>
public class CFamilySlot : Component
{
    [Linked] Node goFamily = null!, goEmpty = null!;
    [Linked] Label txtName = null!;

    Action release = null!;

    public void Show(CAreaFamily? family, Action release)
    {
        txtName.Text = family?.strName ?? "";
        this.release = release;
        goFamily.SetActive(family is { nSID: not 0 });
        goEmpty.SetActive(!goFamily.Active);
    }

    void OnClickRelease() => release();
}
