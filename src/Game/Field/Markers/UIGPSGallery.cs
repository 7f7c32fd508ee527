using Engine;

namespace Game;

/// <summary>A picture in the field that always faces the camera.</summary>
public sealed class UIGPSGallery : Component
{
    [Linked] Particles m_Picture = null!;

    public void Init(string picture) => m_Picture.Sprite = picture;
}
