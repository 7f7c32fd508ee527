using Engine;

namespace Game;

/// <summary>The Moon Pond's main page: yesterday's best player, four decks, today's mission and challenges.</summary>
public class UIPondOfMoonMain : PondPage
{
    [Text] const int NoWinner = 108041, Streak = 440;
    /// <summary>The monster that is shown while there is no best player.</summary>
    const string PlaceholderModel = "lullaglow_1";

    [Linked] Standee m_Winner = null!;
    [Linked] Label m_txtWinnerNickname = null!, m_txtWinnerWincount = null!, m_txtMyWinHigh = null!;
    [Linked] PondMission m_Mission = null!;

    protected override void Refresh()
    {
        base.Refresh();
        bool hasWinner = Pond.nWinnerScore != 0;
        m_Winner.Show(hasWinner ? CommonUtil.GetModel(Pond.eWinnerAvata) : PlaceholderModel);
        m_txtWinnerNickname.Text = hasWinner
            ? $"{NumberFormat.Level(Pond.nWinnerLevel)} {Pond.strWinnerNickname}"
            : TableManager.GetString(NoWinner);
        m_txtWinnerWincount.Text = hasWinner ? CommonUtil.Format(Streak, Pond.nWinnerScore) : "";
        m_txtMyWinHigh.Text = CommonUtil.Format(Streak, Pond.nMyMaxHighScore);
        m_Mission.Show();
    }
}
