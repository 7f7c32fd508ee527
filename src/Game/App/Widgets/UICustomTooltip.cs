using Engine;

namespace Game;

/// <summary>
/// Tells of a long press with 1 and of its end, as of any other press, with 0: hold="OnPressLongTouch".
/// The sprite "Press" below it fills meanwhile.
/// </summary>
public class UICustomTooltip : Component, IPointerTarget
{
    /// <summary>Seconds until the press counts, and until the icon shows.</summary>
    public float m_fEventTime = 1, m_fIconDelay = 0.2f;
    public event Action<int>? Held;

    Sprite? m_sprIconPress;
    float m_fPressTime;
    bool m_bPressed;

    protected override void OnCreate() => m_sprIconPress = Node.FindBelow("Press")?.Get<Sprite>();

    void IPointerTarget.Press(bool down)
    {
        m_bPressed = down;
        m_fPressTime = 0;
        if (down) return;
        ShowIcon(0);
        Held?.Invoke(0);
    }

    protected override void OnUpdate()
    {
        if (!m_bPressed) return;
        m_fPressTime += Clock.Delta;
        ShowIcon((m_fPressTime - m_fIconDelay) / (m_fEventTime - m_fIconDelay));
        if (m_fPressTime <= m_fEventTime) return;
        m_bPressed = false;
        ShowIcon(0);
        Pointer.CancelClick();
        Held?.Invoke(1);
    }

    void ShowIcon(float amount)
    {
        if (m_sprIconPress == null) return;
        m_sprIconPress.Amount = amount;
        m_sprIconPress.Node.SetActive(amount > 0);
    }
}
