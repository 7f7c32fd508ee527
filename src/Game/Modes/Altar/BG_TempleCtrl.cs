using Engine;

namespace Game;

/// <summary>A place in the temple's scenery that lights up once, a while after the scenery has appeared.</summary>
public class BG_TempleCtrl : Component
{
    public string Effect = "";
    public float Delay;

    /// <summary>The scenery has been painted by then, so the light stands among what moves.</summary>
    protected override void OnStart() =>
        CallAfter(Delay, () => ResourceManager.LoadEffectPrefab(Effect)?.Instantiate(Node).SetLayer(Layers.Default));
}
