using Engine;

namespace Game;

/// <summary>The pond of moon: yesterday's best, the four decks that take turns, the day's mission and challenges.</summary>
public class UIPondOfMoonMain : PondPage
{
    [Text] const int NoWinner = 108041, Streak = 440;
    /// <summary>Sleeps where the winner will stand.</summary>
    const string Sleeper = "lullaglow_1";

    [Linked] Standee m_Winner = null!;
    [Linked] Label m_txtWinnerNickname = null!, m_txtWinnerWincount = null!, m_txtMyWinHigh = null!;
    [Linked] PondMission m_Mission = null!;

    protected override void Refresh()
    {
        base.Refresh();
        bool winner = Pond.nWinnerScore != 0;
        m_Winner.Show(winner ? CommonUtil.GetModel(Pond.eWinnerAvata) : Sleeper);
        m_txtWinnerNickname.Text = winner
            ? $"{Numbers.Level(Pond.nWinnerLevel)} {Pond.strWinnerNickname}"
            : TableManager.GetString(NoWinner);
        m_txtWinnerWincount.Text = winner ? CommonUtil.Format(Streak, Pond.nWinnerScore) : "";
        m_txtMyWinHigh.Text = CommonUtil.Format(Streak, Pond.nMyMaxHighScore);
        m_Mission.Show();
    }
}
