/*
 * Init looks up the sprite and sizes it to its first image; until Init has run, SetSprite and
 * SetVisible do nothing.
 */
using Engine;

namespace Game;

/// <summary>A sprite that lists fill in by name.</summary>
public class SpriteObject : Component
{
    Sprite? m_Sprite;

    public void Init(string strSpriteName)
    {
        m_Sprite = Get<Sprite>();
        SetSprite(strSpriteName);
        m_Sprite?.MakeNativeSize();
    }

    public void SetSprite(string strSpriteName) { if (m_Sprite != null) m_Sprite.Image = strSpriteName; }
    public void SetVisible(bool bVisible) => m_Sprite?.Node.SetActive(bVisible);
}
