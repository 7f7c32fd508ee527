/*
 * Gives each layer name an index, adding unknown names on first use, and combines indices into
 * 64-bit masks.
 */
namespace Engine;

/// <summary>Render layers by name. A camera draws the layers in its mask.</summary>
public static class Layers
{
    static readonly List<string> names = ["Default", "UI", "TopUI"];
    /// <summary>
    /// Each constant is its name's position in the list above, so the two must change together.
    /// </summary>
    public const int Default = 0, UI = 1, TopUI = 2;

    public static int Of(string name)
    {
        int index = names.IndexOf(name);
        if (index >= 0) return index;
        if (names.Count == 64) throw new InvalidOperationException("more than 64 layers");
        names.Add(name);
        return names.Count - 1;
    }

    public static ulong Mask(params ReadOnlySpan<string> layers)
    {
        ulong mask = 0;
        foreach (var name in layers) mask |= 1ul << Of(name);
        return mask;
    }
}
