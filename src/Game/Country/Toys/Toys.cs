/*
 * Turns a thing into geometry in a mould. Add sets the mould's place and sway, picks the recipe
 * for the toy and runs it with the thing's two colours. Recipes work around the origin, with
 * Around for parts in a ring, and rely on Add having set the place first.
 */
using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>The recipes of all that stands in the country, in metres.</summary>
static partial class Toys
{
    public const float PieceOfFence = 4.4f;

    public static void Add(Mould mould, in Thing thing)
    {
        // The order matters: size and turn apply around the thing's own middle, and only then is
        // it moved. Only the direction of Faces counts, not its length; (0, 1) gives no turn and
        // (1, 0) a quarter turn.
        mould.Place = Matrix4x4.CreateScale(thing.Size) * Matrix4x4.CreateRotationY(MathF.Atan2(thing.Faces.X, thing.Faces.Y))
            * Matrix4x4.CreateTranslation(thing.At.Up(Levels.Ground));
        // The cactus counts as a tree but stays stiff.
        mould.Sway = thing.IsTree && thing.Toy != Toy.Cactus
            ? 0.11f
            : thing.Toy is Toy.Flowers or Toy.Tuft or Toy.Reeds or Toy.Crop ? 0.45f : 0;
        RecipeOf(thing.Toy)(mould, thing.Colour, thing.Second);
    }

    /// <summary>
    /// The last arm takes every toy that is not listed, so a forgotten one shows up as a Ripple and
    /// raises no error. Both pines share a recipe; the plain one gets lighter needles in place of
    /// the second colour.
    /// </summary>
    static Action<Mould, Colour, Colour> RecipeOf(Toy toy) => toy switch
    {
        Toy.Tree => Tree,
        Toy.FruitTree => FruitTree,
        Toy.OldTree => OldTree,
        Toy.Palm => Palm,
        Toy.Cactus => Cactus,
        Toy.Pine => static (m, needles, _) => Pine(m, needles, needles.Lighter(0.3)),
        Toy.SnowyPine => Pine,
        Toy.Cottage => Cottage,
        Toy.RoundHouse => RoundHouse,
        Toy.TownHouse => TownHouse,
        Toy.Barn => Barn,
        Toy.Lighthouse => Lighthouse,
        Toy.ClockTower => ClockTower,
        Toy.Mill => Mill,
        Toy.Fountain => Fountain,
        Toy.Statue => Statue,
        Toy.Well => Well,
        Toy.Stall => Stall,
        Toy.Lamp => Lamp,
        Toy.Bench => Bench,
        Toy.Pot => Pot,
        Toy.Boat => Boat,
        Toy.Snowman => Snowman,
        Toy.Fence => Fence,
        Toy.Hay => Hay,
        Toy.Bush => Bush,
        Toy.Hedge => Hedge,
        Toy.Rock => Rock,
        Toy.Crop => Crop,
        Toy.Flowers => Flowers,
        Toy.Tuft => Tuft,
        Toy.Mushroom => Mushroom,
        Toy.Reeds => Reeds,
        Toy.Lily => Lily,
        _ => Ripple,
    };

    /// <summary>So far from the middle, in one of so many directions.</summary>
    static Vector3 Around(int number, int count, float radius, float height) => (Flat.Way((float)number / count) * radius).Up(height);
}
