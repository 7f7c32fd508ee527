using System.Numerics;

namespace Engine.Models;

/// <summary>A movable part of a model, offset from its parent. Without a mesh it is an attachment point.</summary>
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
        var positions = new Vector3[parts.Length];
        var bounds = Bounds.None;
        for (int i = 0; i < parts.Length; i++)
        {
            positions[i] = parts[i].Rest + (parts[i].Parent < 0 ? default : positions[parts[i].Parent]);
            if (parts[i].Mesh is { } mesh) bounds = bounds.With(mesh.Bounds.Moved(positions[i]));
        }
        Bounds = bounds == Bounds.None ? default : bounds;
    }

    public string Name { get; }
    public ModelPart[] Parts { get; }
    public ClipSet Clips { get; }
    public Sky? Sky { get; }
    /// <summary>The bounding box in the rest pose.</summary>
    public Bounds Bounds { get; }

    public int IndexOf(string part) => Array.FindIndex(Parts, p => p.Name == part);

    /// <summary>The transforms of all parts at a time (0 to 1) of a clip, or at rest. Needs no stage.</summary>
    public Matrix4x4[] PartTransforms(Clip? clip = null, float moment = 0)
    {
        var transforms = new Matrix4x4[Parts.Length];
        for (int i = 0; i < transforms.Length; i++)
        {
            var part = Parts[i];
            transforms[i] = clip?.Tracks.FirstOrDefault(t => t.Part == part.Name)?.At(moment).Matrix(part.Rest)
                ?? Matrix4x4.CreateTranslation(part.Rest);
            if (part.Parent >= 0) transforms[i] *= transforms[part.Parent];
        }
        return transforms;
    }
}
