using System.Numerics;

namespace Engine.Models;

/// <summary>
/// A keyframe, at a time from 0 to 1 of the clip. Values ease in and out between keys, but reach a sharp one at full
/// speed.
/// </summary>
public readonly record struct Key(float Time, Vector3 Value, bool Sharp = false);

/// <summary>An event that the clip raises at a time from 0 to 1; see <see cref="IClipListener"/>.</summary>
public readonly record struct ClipEvent(string Name, int Value, float Time);

/// <summary>
/// How a part differs from its rest pose: offset, rotation in degrees (see <see cref="Rotations"/>) and scale, both
/// about its pivot.
/// </summary>
public readonly record struct PartPose(Vector3 Offset, Vector3 Turn, Vector3 Scale)
{
    /// <summary>
    /// Transforms from the part's space to its parent's. <paramref name="rest"/> is its position at rest.
    /// </summary>
    public Matrix4x4 Matrix(Vector3 rest) =>
        Matrix4x4.CreateScale(Scale)
        * Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(Turn))
        * Matrix4x4.CreateTranslation(rest + Offset);
}

/// <summary>The keyframes of one part.</summary>
public sealed record Track(string Part, Key[] Offset, Key[] Turn, Key[] Scale)
{
    public PartPose At(float time) =>
        new(Value(Offset, time, Vector3.Zero), Value(Turn, time, Vector3.Zero), Value(Scale, time, Vector3.One));

    static Vector3 Value(Key[] keys, float time, Vector3 rest)
    {
        if (keys.Length == 0) return rest;
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time) next++;
        if (next == 0) return keys[0].Value;
        if (next == keys.Length) return keys[^1].Value;
        var from = keys[next - 1];
        var to = keys[next];
        float t = (time - from.Time) / (to.Time - from.Time);
        return Vector3.Lerp(from.Value, to.Value, to.Sharp ? t * t : t * t * (3 - 2 * t));
    }
}

public sealed class Clip(string name, float length, bool loop, Track[] tracks, IEnumerable<ClipEvent> events)
{
    public string Name => name;
    /// <summary>Seconds.</summary>
    public float Length => length;
    public bool Loop => loop;
    public Track[] Tracks => tracks;
    /// <summary>In order of time. Everything that plays the clip shares this list.</summary>
    public List<ClipEvent> Events { get; } = [.. events];
}

/// <summary>All clips of one kind of body.</summary>
public sealed class ClipSet(string name, Clip[] clips)
{
    public static readonly ClipSet None = new("", []);

    public string Name => name;
    public Clip[] Clips => clips;

    public Clip? Find(string clip)
    {
        foreach (var known in clips) if (known.Name == clip) return known;
        return null;
    }
}
