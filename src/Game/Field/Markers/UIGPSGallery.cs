using Engine;

namespace Game;

/// <summary>A picture that stands in the field, turned to whoever looks.</summary>
public sealed class UIGPSGallery : Component
{
    [Linked] Particles m_Picture = null!;

    public void Init(string picture) => m_Picture.Sprite = picture;
}
