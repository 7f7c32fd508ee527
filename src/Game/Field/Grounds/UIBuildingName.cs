using System.Numerics;
using Engine;

namespace Game;

/// <summary>The name above a building, while that is in view. Above a tall one it stays on the screen.</summary>
public class UIBuildingName : Component
{
    const float NameOffset = 2, MaxDistance = 160;

    /// <summary>Maximum height on the screen, as a fraction, so that the name stays below the HUD.</summary>
    const float MaxScreenHeight = 0.86f;

    [Linked] Label labelName = null!;

    ZoneObject? target;

    public void SetLabelName(string name, ZoneObject target)
    {
        labelName.Text = name;
        this.target = target;
        OnLateUpdate();
    }

    protected override void OnLateUpdate()
    {
        labelName.Enabled = false;
        if (target == null
            || !target.Node.ActiveInTree
            || Camera.Main is not { } camera
            || Camera.Ui is not { } uiCamera)
        {
            return;
        }
        var viewportPosition = camera.WorldToViewport(target.Top + Vector3.UnitY * NameOffset);
        labelName.Enabled = viewportPosition is { Z: > 0 and < MaxDistance, X: >= 0 and <= 1, Y: >= 0 }
            && camera.WorldToViewport(target.Node.Position).Y <= 1;
        viewportPosition.Y = Math.Min(viewportPosition.Y, MaxScreenHeight);
        Node.Position = uiCamera.ViewportToWorld(viewportPosition) with { Z = 0 };
    }
}

/// <summary>Shows the names of buildings, and reuses the labels below its node.</summary>
public class UIBuildingNameSpawner : Component
{
    int used;

    public void Spawn(ZoneObject target, string name)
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
