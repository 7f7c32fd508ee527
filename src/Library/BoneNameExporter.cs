using Engine;
using Engine.Models;

namespace QizoUtilities;

/// <summary>Logs the parts of all models that are direct children of a node.</summary>
public sealed class BoneNameExporter : Component
{
    [Linked] public Node currentConfiguration_ = null!;

    protected override void OnStart()
    {
        foreach (var child in currentConfiguration_.Children)
        {
            if (child.Get<Figure>() is not { } figure) continue;
            Logger.Info($"Element Name : {child.Name}, Bones Count : {figure.Parts.Count}");
            foreach (var part in figure.Parts) Logger.Info(" bone name = " + part.Name);
            Logger.Info(" ================================= ");
        }
    }
}
