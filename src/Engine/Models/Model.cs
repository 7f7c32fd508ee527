using System.Numerics;

namespace Engine.Models;

/// <summary>A moving piece of a model, resting at an offset from its parent. Without a mesh it is a place to attach things to.</summary>
/// <param name="Parent">Index of a part that comes earlier in the model, or -1.</param>
public sealed record ModelPart(string Name, int Parent, Vector3 Rest, Mesh? Mesh);

/// <summary>Colours of the sky above a scenery, from the zenith to the horizon.</summary>
public readonly record struct Sky(Colour Top, Colour Horizon);

public sealed class Model
{
    public Model(string name, ModelPart[] parts, ClipSet clips, Sky? sky = null)
    {
        Name = name;
        Parts = parts;
        Clips = clips;
        Sky = sky;
        var places = new Vector3[parts.Length];
        var bounds = Bounds.None;
        for (int i = 0; i < parts.Length; i++)
        {
            places[i] = parts[i].Rest + (parts[i].Parent < 0 ? default : places[parts[i].Parent]);
            if (parts[i].Mesh is { } mesh) bounds = bounds.With(mesh.Bounds.Moved(places[i]));
        }
        Bounds = bounds == Bounds.None ? default : bounds;
    }

    public string Name { get; }
    public ModelPart[] Parts { get; }
    public ClipSet Clips { get; }
    public Sky? Sky { get; }
    /// <summary>The box around the resting model.</summary>
    public Bounds Bounds { get; }

    public int IndexOf(string part) => Array.FindIndex(Parts, p => p.Name == part);
}
