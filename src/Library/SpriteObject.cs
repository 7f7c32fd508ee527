using Engine;
using Game;

namespace Library;

/// <summary>A sprite whose image is set by name, for use in lists.</summary>
public class SpriteObject : Component
{
    Sprite? m_Sprite;

    public void Init(string spriteName)
    {
        m_Sprite = Get<Sprite>();
        SetSprite(spriteName);
        m_Sprite?.MakeNativeSize();
    }

    public void SetSprite(string spriteName) { if (m_Sprite != null) m_Sprite.Image = spriteName; }
    public void SetVisible(bool visible) => m_Sprite?.Node.SetActive(visible);
}
