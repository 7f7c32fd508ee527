using Engine;
using Engine.Models;

namespace Game;

/// <summary>The ground of a battle, and the dusk that falls on it in a close-up.</summary>
public sealed class Scenery : Component
{
    public const float DuskTime = 0.15f;

    static readonly string[] anyMap = ["Fieldmap_Dark", "Fieldmap_Sun", "Fieldmap_Tree"];
    static readonly Colour dusk = new(0x62, 0x5E, 0x96);

    [Linked] Figure ground = null!;

    public static Colour Light(float share) => Colour.Lerp(Colour.White, dusk, share);

    /// <summary>Without a name, any.</summary>
    internal void Show(string map) => ground.ModelName = map == "" ? anyMap[Dice.Roll(0, anyMap.Length)] : map;

    internal void Darken(float share) => ground.SetTint(Light(share));
}
