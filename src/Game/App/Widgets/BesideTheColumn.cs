using Engine;

namespace Game;

/// <summary>
/// What stands on its node is only there for wide windows: an upright one never draws it. It also marks the page on which
/// it stands as filling the window.
/// </summary>
public sealed class BesideTheColumn : Component
{
    protected override void OnStart()
    {
        if (Node.GetInParents<UIBase>()?.Node.GetInChildren<Cover>(inactive: true) is { } cover) cover.FillsWindow = true;
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        var things = Node.Children;
        for (int i = 0; i < things.Count; i++) things[i].SetActive(Camera.IsWide);
    }
}
