using Engine;

namespace Game;

/// <summary>A place in the temple's scenery that lights up once, a while after the scenery has appeared.</summary>
public class BG_TempleCtrl : Component
{
    public string Effect = "";
    public float Delay;

    protected override void OnStart() => CallAfter(Delay, () => ResourceManager.LoadEffectPrefab(Effect)?.Instantiate(Node));
}
