using Engine;

namespace Game;

/// <summary>
/// One of the player's lands: its name, coins and guards, and the family trees of a private one. It closes when the
/// land is gone.
/// </summary>
public class UIPopupBrakkaManagement : TerritoryPopup
{
    [Text] const int AskGiveUp = 81004, AskCloseGate = 81017, AskSendOff = 81018, Today = 104002, SoFar = 104005;
    [Text] const int CloseGate = 104003, OpenGate = 104004, NoLongerYours = 81201, InDanger = 105024;
    [Text] const int Strengthen = 105050, ChanceToHold = 105053, MayTakeItUntilThen = 105055;
    [Text] const int AskGiveUpSquare = 105060, ChanceToHoldSquare = 105061;
    /// <summary>In seconds: finer than that the server does not tell its times.</summary>
    const float ServersGrain = 1;

    [Linked] Label m_txtAreaName = null!, m_txtChance = null!;
    [Linked] Amount m_AccumulatedCoin = null!, m_DailyCoin = null!;
    [Linked] Countdown m_Danger = null!;
    [Linked] BrakkaDeckInfo m_cDeckInfo = null!;
    [Linked] Node m_goDeck = null!, m_goRename = null!, m_goFamily = null!, m_goFamilyOn = null!, m_goFamilyOff = null!;
    [Linked] UICustomButton m_btnFamilyAllow = null!, m_btnFamilyList = null!;
    [Linked] Layout m_FamilySlots = null!;

    CBrakkaArea m_cAreaData = new();

    public static UIPopupBrakkaManagement Page => UIManager.Instance.GetUI<UIPopupBrakkaManagement>()!;

    public int m_nAreaX => m_cAreaData.AREA_X;
    public int m_nAreaY => m_cAreaData.AREA_Y;

    bool IsPrivate => m_cAreaData.eType == EAreaType.Private;
    bool HasFamily => m_cAreaData.aFamily.Any(static family => family is { nSID: not 0 });

    /// <summary>For the field, where the player's list of lands may be old: it is read first.</summary>
    public void Open(int areaX, int areaY) => m_NetManager.RequestKingAreaList().Then(this, _ =>
    {
        if (m_DataManager.GetArea(areaX, areaY) is { IsMine: true } area) Open(area); else UIPopupBrakkaMsg.Open(NoLongerYours);
    });

    public void Open(CBrakkaArea area)
    {
        m_cAreaData = area;
        m_txtAreaName.MayCut = true; // a player wrote it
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
        bool mayBeHeld = area.nHoldPercent > 0;
        ShowDanger(area, m_Danger, mayBeHeld ? Strengthen : InDanger);
        m_txtChance.Text = mayBeHeld
            ? CommonUtil.Format(IsPrivate ? ChanceToHold : ChanceToHoldSquare, area.nHoldPercent)
            : CommonUtil.Format(MayTakeItUntilThen, area.strNextOwner);
        m_txtChance.Node.SetActive(m_Danger.Node.Active);
        var deck = m_DataManager.GetBrakkaDeck(area.nGuardDeckIndex);
        m_goDeck.SetActive(deck is not null);
        if (deck is not null) m_cDeckInfo.Init(deck);
        m_goRename.SetActive(IsPrivate);
        UpdateFamily();
    }

    /// <summary>Until when beaten guards can still be strengthened; nothing while the land is safe.</summary>
    public static void ShowDanger(CBrakkaArea area, Countdown clock, int words = InDanger)
    {
        clock.Words = words;
        clock.Show(area.SecondsInDanger);
        clock.Node.SetActive(area.SecondsInDanger > 0);
        clock.Finished -= AskAnew;
        clock.Finished += AskAnew;
    }

    /// <summary>The land is safe again, or somebody else's.</summary>
    public static void AskAnew() => UIManager.Instance.CallAfter(ServersGrain, static () => NetManager.Instance.RequestKingAreaList());

    void OnClickAreaNameChange() => m_UIManager.GetUI<UIPopupAreaName>()!.OpenArea(m_cAreaData);

    void OnClickReleaseArea()
    {
        string question = TableManager.GetString(IsPrivate ? AskGiveUp : AskGiveUpSquare);
        Ask(question, ButtonWords.GiveUpLand, static area =>
        {
            if (area.eType == EAreaType.Private) NetManager.Instance.RequestKingReleaseArea(area.strAreaName, area.AREA_X, area.AREA_Y);
            else NetManager.Instance.RequestKingRandmarkDestroy(area.nLandMarkSid, area.AREA_X, area.AREA_Y);
        });
    }

    /// <summary>The answer is about the land that is shown now.</summary>
    void Ask(string question, int button, Action<CBrakkaArea> agreed)
    {
        var area = m_cAreaData;
        UIPopupBrakkaConfirm.Open(question, button, () => agreed(area), loses: button != CloseGate);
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
            Ask(TableManager.GetString(AskCloseGate), CloseGate,
                area => m_NetManager.RequestKingFailmyAgree(false, area.AREA_X, area.AREA_Y));
    }

    void OnClickReleaseFamily(int slot) => Ask(CommonUtil.Format(AskSendOff, m_cAreaData.aFamily[slot]!.strName), ButtonWords.SendAway,
        area => m_NetManager.RequestKingFamilyRelease(slot, area.AREA_X, area.AREA_Y));

    void OnClickFamilyList() => m_UIManager.GetUI<UIPopupBrakkaFamily>()!.Open(m_cAreaData);
}

/// <summary>A place for a family tree: who has it, or that it is free.</summary>
public class CFamilySlot : Component
{
    [Linked] Node goFamily = null!, goEmpty = null!;
    [Linked] Label txtName = null!;

    Action sendOff = null!;

    public void Show(CAreaFamily? family, Action sendOff)
    {
        txtName.Text = family?.strName ?? "";
        this.sendOff = sendOff;
        goFamily.SetActive(family is { nSID: not 0 });
        goEmpty.SetActive(!goFamily.Active);
    }

    void OnClickRelease() => sendOff();
}
