using Engine;

namespace Game;

/// <summary>A spot in the temple's scenery that lights up once, some time after the scenery has appeared.</summary>
public class BG_TempleCtrl : Component
{
    public string Effect = "";
    public float Delay;

    /// <summary>Adds the effect to the layer of moving things, as the backdrop was rendered before.</summary>
    protected override void OnStart() =>
        CallAfter(Delay, () => ResourceManager.LoadEffectPrefab(Effect)?.Instantiate(Node).SetLayer(Layers.Default));
}
