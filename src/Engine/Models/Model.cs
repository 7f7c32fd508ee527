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

    /// <summary>Where each part stands at a moment (0 to 1) of a clip, or at rest: for pictures that need no stage.</summary>
    public Matrix4x4[] Places(Clip? clip = null, float moment = 0)
    {
        var places = new Matrix4x4[Parts.Length];
        for (int i = 0; i < places.Length; i++)
        {
            var part = Parts[i];
            places[i] = clip?.Tracks.FirstOrDefault(t => t.Part == part.Name)?.At(moment).Matrix(part.Rest)
                ?? Matrix4x4.CreateTranslation(part.Rest);
            if (part.Parent >= 0) places[i] *= places[part.Parent];
        }
        return places;
    }
}
