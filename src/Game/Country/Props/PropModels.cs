/*
 * Adds one thing to a mesh: Add sets the builder's transform and sway, looks up the model method
 * for the prop and calls it with the thing's two colours. Both settings are made anew for each
 * thing, because a model may change them while it builds. Models work in local space and can place
 * parts in a ring with Around.
 */
using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>Builds the models of all props, in metres.</summary>
static partial class PropModels
{
    /// <summary>
    /// The length of the rails that Fence builds, before Add scales them by the thing's size.
    /// </summary>
    public const float FencePieceLength = 4.4f;

    public static void Add(PropMeshBuilder builder, in Thing thing)
    {
        // Scales, then turns, then moves. The angle turns local +Z towards Facing: (1, 0) gives a
        // quarter turn, which takes +Z to +X.
        builder.Transform = Matrix4x4.CreateScale(thing.Size)
            * Matrix4x4.CreateRotationY(MathF.Atan2(thing.Facing.X, thing.Facing.Y))
            * Matrix4x4.CreateTranslation(thing.Position.AtHeight(Levels.Ground));
        // This is only the starting value; Fountain and Boat replace it.
        builder.Sway = thing.IsTree && thing.Prop != Prop.Cactus
            ? 0.11f
            : thing.Prop is Prop.Flowers or Prop.Tuft or Prop.Reeds or Prop.Crop ? 0.45f : 0;
        ModelOf(thing.Prop)(builder, thing.Colour, thing.SecondColour);
    }

    /// <summary>
    /// A prop without an arm becomes a Ripple instead of failing, so a new one needs its own arm.
    /// Pine derives its second colour from the first, while SnowyPine takes the thing's own.
    /// </summary>
    static Action<PropMeshBuilder, Colour, Colour> ModelOf(Prop prop) => prop switch
    {
        Prop.Tree => Tree,
        Prop.FruitTree => FruitTree,
        Prop.OldTree => OldTree,
        Prop.Palm => Palm,
        Prop.Cactus => Cactus,
        Prop.Pine => static (m, needles, _) => Pine(m, needles, needles.Lighter(0.3)),
        Prop.SnowyPine => Pine,
        Prop.Cottage => Cottage,
        Prop.RoundHouse => RoundHouse,
        Prop.TownHouse => TownHouse,
        Prop.Barn => Barn,
        Prop.Lighthouse => Lighthouse,
        Prop.ClockTower => ClockTower,
        Prop.Mill => Mill,
        Prop.Fountain => Fountain,
        Prop.Statue => Statue,
        Prop.Well => Well,
        Prop.Stall => Stall,
        Prop.Lamp => Lamp,
        Prop.Bench => Bench,
        Prop.Pot => Pot,
        Prop.Boat => Boat,
        Prop.Snowman => Snowman,
        Prop.Fence => Fence,
        Prop.Hay => Hay,
        Prop.Bush => Bush,
        Prop.Hedge => Hedge,
        Prop.Rock => Rock,
        Prop.Crop => Crop,
        Prop.Flowers => Flowers,
        Prop.Tuft => Tuft,
        Prop.Mushroom => Mushroom,
        Prop.Reeds => Reeds,
        Prop.Lily => Lily,
        _ => Ripple,
    };

    /// <summary>A point at this distance from the middle, in one of count evenly spaced directions.</summary>
    static Vector3 Around(int number, int count, float radius, float height) =>
        (Flat.Direction((float)number / count) * radius).AtHeight(height);
}
