using Engine;

namespace Game;

/// <summary>Shows its children only in wide windows. Its page is marked as filling the whole window.</summary>
public sealed class BesideTheColumn : Component
{
    protected override void OnStart()
    {
        if (Node.GetInParents<UIBase>()?.Node.GetInChildren<Cover>(inactive: true) is { } cover)
            cover.FillsWindow = true;
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        var children = Node.Children;
        for (int i = 0; i < children.Count; i++) children[i].SetActive(Camera.IsWide);
    }
}
