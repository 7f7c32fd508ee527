using Engine;

namespace Game;

/// <summary>A ranked player with a button: somebody to challenge, or the player.</summary>
public class PondMatchSlot : ListRow
{
    [Text] const int Challenge = 108023, TakeBack = 108024;

    [Linked] FaceTile m_CharIcon = null!;
    [Linked] Sprite m_sprAltarGrade = null!, m_sprCrown = null!;
    [Linked] Label m_txtRanking = null!, m_txtLevel = null!, m_txtNickname = null!;
    [Linked] UICustomButton m_BtnStart = null!;

    Action? m_OnCbStart, m_OnCbFrame;

    /// <param name="bInReach">Otherwise the button is grey, and <paramref name="start"/> says why.</param>
    /// <param name="look">A tap beside the button.</param>
    public void Show(CUserAccount cUser, bool bInReach, Action start, Action? look)
    {
        (m_OnCbStart, m_OnCbFrame) = (start, look);
        m_CharIcon.Show(cUser.ePlayerType);
        m_sprAltarGrade.Image = cUser.eAltarGrade.Emblem();
        m_sprCrown.Node.SetActive(cUser.nAbsoluteRank == 1);
        m_txtRanking.Text = cUser.nAbsoluteRank switch { 0 => "-", 1 => "", var nRank => $"{nRank:N0}" };
        (m_txtLevel.Text, m_txtNickname.Text) = ($"LV.{cUser.nLevel}", cUser.strNickname);
        ShowButton(Challenge, bInReach ? "red" : "grey");
        SetLook(golden: false);
    }

    public void ShowMine(CUserAccount cUser, Action takeBack)
    {
        Show(cUser, false, takeBack, null);
        ShowButton(TakeBack, "blue");
        SetLook(golden: true);
    }

    void ShowButton(int nText, string strColour)
    {
        m_BtnStart.SetBtnText(TableManager.GetString(nText));
        m_BtnStart.SetColour(strColour);
    }

    void OnClickBattleStart() => m_OnCbStart?.Invoke();
    void OnClickMainFrame() => m_OnCbFrame?.Invoke();
}
