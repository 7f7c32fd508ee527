namespace Game;

/// <summary>Names the effects of an element. Each element has a file with its own version of them.</summary>
public sealed class Element(string file)
{
    static readonly Element[] all = [new("Fire"), new("Water"), new("Wood"), new("Light"), new("Dark")];

    public static Element Of(EAttribute attribute) =>
        all[(int)(attribute is >= EAttribute.Fire and <= EAttribute.Dark ? attribute : EAttribute.Light) - 1];

    /// <summary>Played at the caster of a skill: while it winds up, and when it reaches its hit.</summary>
    public readonly string Gather = file + "#gather";
    public readonly string Burst = file + "#burst";
    /// <summary>Played around an enemy that is hit.</summary>
    public readonly string Strike = file + "#strike";
    /// <summary>A shot, its trail in the air, and the trail of a dash on the ground.</summary>
    public readonly string Ball = file + "#ball", Tail = file + "#tail", Path = file + "#path";
}
