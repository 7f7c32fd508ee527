using Engine;

namespace Game;

/// <summary>
/// Detects long presses. Raises <see cref="Held"/> with 1 when a press counts as long, and with 0 when any press ends;
/// templates bind it with hold="OnHold". The child sprite "Press" shows the progress.
/// </summary>
public class UICustomTooltip : Component, IPointerTarget
{
    /// <summary>Seconds until a press counts as long, and until the icon appears.</summary>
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
