using System.Numerics;
using Engine;

namespace Game;

/// <summary>The name over a building, for as long as that is in sight. Over a high one it stays in the picture.</summary>
public class UIBuildingName : Component
{
    const float Above = 2, Sight = 160;

    /// <summary>Of the screen's height: the name stays below the HUD.</summary>
    const float Highest = 0.86f;

    [Linked] Label labelName = null!;

    GroundThing? target;

    public void SetLabelName(string name, GroundThing target)
    {
        labelName.Text = name;
        this.target = target;
        OnLateUpdate();
    }

    protected override void OnLateUpdate()
    {
        if (target is null) return;
        labelName.Enabled = false;
        if (target == null || !target.Node.ActiveInTree || Camera.Main is not { } eye || Camera.Ui is not { } screen) return;
        var seen = eye.WorldToViewport(target.Top + Vector3.UnitY * Above);
        labelName.Enabled = seen is { Z: > 0 and < Sight, X: >= 0 and <= 1, Y: >= 0 }
            && eye.WorldToViewport(target.Node.Position).Y <= 1;
        Node.Position = screen.ViewportToWorld(seen with { Y = Math.Min(seen.Y, Highest) }) with { Z = 0 };
    }
}

/// <summary>Keeps the names of all buildings below its node, and uses them again.</summary>
public class UIBuildingNameSpawner : Component
{
    int used;

    public void Spawn(GroundThing target, string name)
    {
        var label = used < Node.Children.Count
            ? Node.Children[used]
            : ResourceManager.LoadObject(PrefabLoader.GetPrefab(nameof(UIBuildingName)), Node)!;
        used++;
        label.SetActive(true);
        label.Get<UIBuildingName>()!.SetLabelName(name, target);
    }

    public void DespawnAll()
    {
        foreach (var label in Node.Children) label.SetActive(false);
        used = 0;
    }
}
