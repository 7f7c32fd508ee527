using Engine;

namespace Game;

/// <summary>After a battle for a territory. Left alone, it leads back to the field by itself.</summary>
public class UIBrakkaResult : OutcomePage
{
    [Text(Count = 2)] const int FirstOutcome = 108017;
    [Text] const int Rank = 81104, BackIn = 105012, LessonZone = 81264;
    [Text] const int DarkTreeFell = 81167, DarkTreeStands = 81168, TreeFell = 105013, TreeStands = 105014, TowerWon = 81350, TowerLost = 81351;
    const int Patience = 10;

    [Linked] Standee m_Prize = null!;
    [Linked] Label m_txtRanking = null!, m_txtAreaName = null!, m_txtResult = null!, m_txtOK = null!;

    bool m_isTutoriaMode;

    public static UIBrakkaResult Page => UIManager.Instance.GetUI<UIBrakkaResult>(EUIPage.UIBrakkaResult)!;

    /// <param name="isLandDiri">The land's keeper is no player, so there are no ranks to compare.</param>
    public void Open(bool bWin, string strAreaName, bool isLandDiri)
    {
        var owner = ZoneOwner.Here;
        var (nWon, nLost) = !owner.IsPrivate ? (TowerWon, TowerLost) : isLandDiri ? (DarkTreeFell, DarkTreeStands) : (TreeFell, TreeStands);
        Open(bWin, strAreaName, owner.SeatModel, bWin ? nWon : nLost, m_DataManager.GetBrakkaDeck()?.Slots ?? []);
        m_txtRanking.Text = isLandDiri || Account.nBrakkaKingRank <= 0 ? "" : CommonUtil.Format(Rank, Account.nBrakkaKingRank);
    }

    public void Open_Tutorial(bool bWin)
    {
        m_isTutoriaMode = true;
        if (bWin) NetLogin.Report(ETutorialType.NewBrakkaGo_1, UIBrakkaGOTutorial.HillWon); // who has lost challenges again
        Open(bWin, TableManager.GetString(LessonZone), KolvaTree.Dark, bWin ? DarkTreeFell : DarkTreeStands, LessonTeams.Mine());
    }

    void Open(bool bWin, string strAreaName, string strPrize, int nResult, IReadOnlyList<CRorazData?> members)
    {
        ShowOutcome(bWin, TableManager.GetString(FirstOutcome + (bWin ? 1 : 0)), members);
        m_Prize.Show(strPrize);
        (m_txtAreaName.Text, m_txtResult.Text) = (strAreaName, TableManager.GetString(nResult));
        StartRoutine(TimeCheck());
    }

    IEnumerator<Wait> TimeCheck()
    {
        for (int nLeft = Patience; nLeft > 0; nLeft--)
        {
            m_txtOK.Text = CommonUtil.Format(BackIn, nLeft);
            yield return Wait.RealSeconds(1);
            yield return Wait.Until(() => !m_UIManager.IsOpen(EUIPage.UIPopupRorazInfo));
        }
        OnClickOK();
    }

    public override void OnClickBack() => OnClickOK();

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
