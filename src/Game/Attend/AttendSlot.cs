using Engine;

namespace Game;

/// <summary>One day of a calendar. A tap tells what its present is.</summary>
public class AttendSlot : Component
{
    [Text] const int Day = 344;
    const float Delay = 0.45f, Fall = 0.18f, FromScale = 3;
    const float Narrow = 176, Step = 188;

    [Linked] Sprite m_sprFace = null!, m_sprIcon = null!, m_sprStamp = null!;
    [Linked] Label m_txtDay = null!, m_txtValue = null!;

    CItemIcon m_cPresent = null!;

    /// <param name="wide">It takes two places: the one that it has and the next.</param>
    public void Show(CItemIcon present, int day, int today, bool wide)
    {
        Get<Widget>()!.Resize(new(wide ? Narrow + Step : Narrow, Get<Widget>()!.Height));
        if (wide) Node.LocalPosition += new System.Numerics.Vector3(Step / 2, 0, 0);
        StopAllRoutines();
        m_cPresent = present;
        m_sprFace.Image = day == today ? "row-on" : "row";
        m_sprIcon.Image = present.eIconType == EItemIconType.Roraz ? CommonUtil.FigureFolder + present.strIconName : present.strIconName;
        m_sprIcon.Alpha = day < today ? 0.45f : 1;
        m_txtDay.Text = CommonUtil.Format(Day, day);
        m_txtValue.Text = Numbers.Times(present.nValue);
        m_sprStamp.Image = CommonUtil.ByLanguage("Stamp", "Stamp_En");
        m_sprStamp.Node.SetActive(day <= today);
    }

    public void ActiveStamp() => StartRoutine(Stamp());

    IEnumerator<Wait> Stamp()
    {
        m_sprStamp.Node.SetActive(false);
        yield return Wait.RealSeconds(Delay);
        m_sprStamp.Node.SetActive(true);
        Tween.Scale(m_sprStamp.Node, new(1), Fall).From(new(FromScale)).With(Ease.InQuad).InRealTime();
        yield return Wait.RealSeconds(Fall);
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_stamp);
    }

    void OnClick() { if (m_cPresent.eIconType == EItemIconType.Item) UIPopupBasicOptionCard.Open(m_cPresent.nItemKey, m_cPresent.nValue); }
}
