namespace Game;

/// <summary>What a skill is made of. Each element is a file of effects in which it moves in its own way.</summary>
public sealed class Element(string file)
{
    static readonly Element[] all = [new("Fire"), new("Water"), new("Wood"), new("Light"), new("Dark")];

    public static Element Of(EAttribute attribute) =>
        all[(int)(attribute is >= EAttribute.Fire and <= EAttribute.Dark ? attribute : EAttribute.Light) - 1];

    /// <summary>At a skill's user, before it breaks out and when it does.</summary>
    public readonly string Gather = file + "#gather";
    public readonly string Burst = file + "#burst";
    /// <summary>Around the struck.</summary>
    public readonly string Strike = file + "#strike";
    /// <summary>A shot, and what stays behind it in the air or behind a runner on the ground.</summary>
    public readonly string Ball = file + "#ball", Tail = file + "#tail", Path = file + "#path";
}
