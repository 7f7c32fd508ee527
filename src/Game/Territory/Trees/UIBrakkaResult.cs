using Engine;

namespace Game;

/// <summary>The result of a battle for an area. After a while it returns to the field automatically.</summary>
public class UIBrakkaResult : ResultPageBase
{
    [Text] const int Rank = 81104, LessonHill = 81264;
    [Text] const int DarkTreeFell = 81167, DarkTreeStands = 81168, TreeFell = 105013, TreeStands = 105014;
    [Text] const int TowerWon = 81350, TowerLost = 81351, WonTooLate = 105071;

    [Linked] Standee m_Prize = null!;
    [Linked] Sprite fuse = null!;
    /// <summary>In the lesson, points at the button that leaves the page.</summary>
    [Linked] Node finger = null!;
    [Linked] Label m_txtRanking = null!, m_txtResult = null!;

    bool m_isTutoriaMode;

    public static UIBrakkaResult Page => UIManager.Instance.GetUI<UIBrakkaResult>()!;

    /// <param name="isLandDiri">True if Diri guarded the area: she has no rank to compare.</param>
    /// <param name="isTooLate">True if the battle was won, but the area can no longer be taken.</param>
    public void Open(bool win, string areaName, bool isLandDiri, bool isTooLate = false)
    {
        var owner = ZoneOwner.Here;
        var (won, lost) = !owner.IsPrivate ? (TowerWon, TowerLost)
            : isLandDiri ? (DarkTreeFell, DarkTreeStands)
            : (TreeFell, TreeStands);
        if (isTooLate) won = WonTooLate;
        Open(win, areaName, owner.SeatModel, win ? won : lost, m_DataManager.GetBrakkaDeck()?.Slots ?? []);
        m_txtRanking.Text = isLandDiri || Account.nBrakkaKingRank <= 0
            ? ""
            : CommonUtil.Format(Rank, Account.nBrakkaKingRank);
    }

    public void Open_Tutorial(bool win)
    {
        m_isTutoriaMode = true;
        // after a defeat, the player repeats the challenge
        if (win) NetLogin.Report(ETutorialType.NewBrakkaGo_1, UIBrakkaGOTutorial.HillWon);
        Open(win, TableManager.GetString(LessonHill), KolvaTree.Dark, win ? DarkTreeFell : DarkTreeStands,
            LessonTeams.Mine());
    }

    void Open(bool win, string areaName, string seatModel, int result, IReadOnlyList<CRorazData?> members)
    {
        ShowOutcome(win, areaName, members);
        m_Prize.Show(seatModel);
        m_txtResult.Text = TableManager.GetString(result);
        finger.SetActive(m_isTutoriaMode);
        StartRoutine(LeaveAfterTimeout(fuse, OnClickOK));
    }

    public override void OnClickBackButton() => OnClickOK();

    public void OnClickOK()
    {
        if (!m_isTutoriaMode) Leave();
        else
        {
            Show(false);
            m_UIManager.ChangeScene(eSCENE_TYPE.TUTORIALBRAKKAGO);
        }
    }
}
