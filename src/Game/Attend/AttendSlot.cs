/*
 * Show fills the tile from a reward and compares its day with today: earlier days are faded, today
 * gets the highlighted row, and both carry the stamp. ActiveStamp then replays the stamp as an
 * animation. A tap reads the reward that Show stored, so Show must run first.
 */
using Engine;

namespace Game;

/// <summary>One day of the attendance calendar. If its reward is an item, a tap shows its description.</summary>
public class AttendSlot : Component
{
    [Text] const int Day = 344;
    const float StampDelay = 0.45f, StampDuration = 0.18f, StampStartScale = 3;
    const float TileWidth = 176, ColumnSpacing = 188;

    [Linked] Sprite m_sprFace = null!, m_sprIcon = null!, m_sprStamp = null!;
    [Linked] Label m_txtDay = null!, m_txtValue = null!;

    CItemIcon m_cReward = null!;

    /// <param name="isWide">True if the tile also covers the next column.</param>
    public void Show(CItemIcon reward, int day, int today, bool isWide)
    {
        Get<Widget>()!.Resize(new(isWide ? TileWidth + ColumnSpacing : TileWidth, Get<Widget>()!.Height));
        // The width grows by 188 to 364, so the centre moves by half of that, 94, to keep the left
        // edge in place.
        if (isWide) Node.LocalPosition += new System.Numerics.Vector3(ColumnSpacing / 2, 0, 0); // the list resets it
        // A stamp routine still waiting from earlier content would otherwise switch the stamp on
        // for the new day.
        StopAllRoutines();
        m_cReward = reward;
        m_sprFace.Image = day == today ? "row-on" : "row";
        m_sprIcon.Image = reward.eIconType == EItemIconType.Roraz
            ? CommonUtil.FigureFolder + reward.strIconName
            : reward.strIconName;
        m_sprIcon.Alpha = day < today ? 0.45f : 1;
        m_txtDay.Text = CommonUtil.Format(Day, day);
        m_txtValue.Text = NumberFormat.Times(reward.nValue);
        m_sprStamp.Image = CommonUtil.ByLanguage("Stamp", "Stamp_En");
        m_sprStamp.Node.SetActive(day <= today);
    }

    /// <summary>Plays the animation that stamps this day.</summary>
    public void ActiveStamp() => StartRoutine(Stamp());

    IEnumerator<Wait> Stamp()
    {
        // Show may have made the stamp visible already, so it is hidden until the delay ends.
        m_sprStamp.Node.SetActive(false);
        yield return Wait.RealSeconds(StampDelay);
        m_sprStamp.Node.SetActive(true);
        Tween.Scale(m_sprStamp.Node, new(1), StampDuration).From(new(StampStartScale)).With(Ease.InQuad).InRealTime();
        yield return Wait.RealSeconds(StampDuration);
        // The sound waits until the stamp has shrunk from triple to normal size.
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_stamp);
    }

    void OnClick()
    {
        if (m_cReward.eIconType == EItemIconType.Item)
            UIPopupBasicOptionCard.Open(m_cReward.nItemKey, m_cReward.nValue);
    }
}
