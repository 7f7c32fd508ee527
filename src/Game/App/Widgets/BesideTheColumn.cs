using Engine;

namespace Game;

/// <summary>What stands on its node is only there for wide windows: an upright one never draws it.</summary>
public sealed class BesideTheColumn : Component
{
    protected override void OnStart() => OnUpdate();

    protected override void OnUpdate()
    {
        foreach (var thing in Node.Children) thing.SetActive(Camera.IsWide);
    }
}
