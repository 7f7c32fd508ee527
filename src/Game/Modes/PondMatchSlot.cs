using Engine;

namespace Game;

/// <summary>A row of the absolute ranking: a player to challenge, or the player's own entry.</summary>
/// <remarks>Despite its name, it has nothing to do with the Moon Pond.</remarks>
public class PondMatchSlot : ListRow
{
    [Text] const int Challenge = 108023, TakeBack = 108024;

    [Linked] FaceTile m_CharIcon = null!;
    [Linked] Sprite m_sprAltarGrade = null!, m_sprCrown = null!;
    [Linked] Label m_txtRanking = null!, m_txtLevel = null!, m_txtNickname = null!;
    [Linked] UICustomButton m_BtnStart = null!;
    [Linked] Node m_goRays = null!;

    Action? m_OnCbStart, m_OnCbFrame;

    /// <param name="inReach">If false, the button looks disabled, and <paramref name="start"/> says why.</param>
    /// <param name="onTapRow">Called when the row is tapped beside the button.</param>
    public void Show(CUserAccount user, bool inReach, Action start, Action? onTapRow)
    {
        m_OnCbStart = start;
        m_OnCbFrame = onTapRow;
        m_CharIcon.Show(user.ePlayerType);
        m_sprAltarGrade.Image = user.eAltarGrade.Emblem();
        m_sprCrown.Node.SetActive(user.nAbsoluteRank == 1);
        m_txtRanking.Text = user.nAbsoluteRank switch { 0 => "-", 1 => "", var rank => $"{rank:N0}" };
        m_txtLevel.Text = NumberFormat.Level(user.nLevel);
        m_txtNickname.Text = user.strNickname;
        m_BtnStart.SetBtnText(TableManager.GetString(Challenge));
        m_BtnStart.SetColour("paper");
        m_BtnStart.SetEnable(enableCollider: true, inReach);
        SetStyle(golden: false);
        m_goRays.SetActive(false);
    }

    /// <param name="hasLost">True if a better rank was lost in defence and can be taken back now.</param>
    public void ShowMine(CUserAccount user, bool hasLost, Action takeBack)
    {
        Show(user, true, takeBack, null);
        m_BtnStart.SetBtnText(TableManager.GetString(TakeBack));
        if (hasLost) m_BtnStart.SetColour("gold");
        SetStyle(golden: true);
        m_goRays.SetActive(true);
    }

    void OnClickBattleStart() => m_OnCbStart?.Invoke();
    void OnClickMainFrame() => m_OnCbFrame?.Invoke();
}
