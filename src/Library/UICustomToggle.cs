using Engine;
using Game;

namespace Library;

/// <summary>Makes a sprite blink. When it stops, the sprite keeps its current colour.</summary>
public class UICustomToggle : Component
{
    public float m_fToggleTime = 0.5f;
    public Colour m_OnColor = Colour.White;
    public Colour m_OffColor = new(128, 128, 128);
    public bool m_bActive;

    bool m_bToggle;
    float m_fTime;

    protected override void OnUpdate()
    {
        if (!m_bActive) return;
        if ((m_fTime += Clock.Delta) >= m_fToggleTime)
        {
            m_fTime = 0;
            m_bToggle = !m_bToggle;
        }
        Get<Sprite>()!.Colour = m_bToggle ? m_OnColor : m_OffColor;
    }
}
