using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>The order matters: <see cref="Thing"/> and <see cref="BlockPlan"/> compare ranges.</summary>
enum Prop
{
    Tree, FruitTree, OldTree, Pine, SnowyPine, Palm, Cactus,
    Cottage, RoundHouse, TownHouse, Barn, Lighthouse, ClockTower, Mill,
    Fountain, Statue, Well, Stall, Lamp, Bench, Pot, Boat, Snowman,
    Bush, Hedge, Fence, Rock, Hay, Crop, Flowers, Tuft, Mushroom, Reeds, Lily, Ripple,
}

/// <summary>A prop that stands in a block.</summary>
/// <param name="Position">Metres east and north of the block's middle.</param>
/// <param name="Facing">Direction of its front, of length 1.</param>
readonly record struct Thing(Prop Prop, Vector2 Position, Vector2 Facing, float Size, Colour Colour,
    Colour SecondColour)
{
    /// <summary>Radius in metres of the space that it takes.</summary>
    public float Radius => Size * Prop switch
    {
        Prop.Cottage or Prop.TownHouse or Prop.Barn => 5.4f,
        Prop.RoundHouse or Prop.Fountain => 4.2f,
        Prop.OldTree => 5,
        Prop.Lighthouse or Prop.ClockTower or Prop.Mill => 3.8f,
        Prop.Tree or Prop.FruitTree or Prop.Stall or Prop.Boat => 2.7f,
        Prop.Pine or Prop.SnowyPine or Prop.Palm or Prop.Statue or Prop.Well or Prop.Hedge => 2.3f,
        Prop.Bush or Prop.Bench or Prop.Hay or Prop.Rock or Prop.Cactus or Prop.Snowman or Prop.Fence => 1.4f,
        _ => 0.7f,
    };

    public bool IsTree => Prop <= Prop.Cactus;
    public bool IsBuilding => Prop is >= Prop.Cottage and <= Prop.Mill;
    /// <summary>True if it can hide the player from the camera.</summary>
    public bool IsTall => Prop is <= Prop.Lamp and not Prop.Fountain;
    /// <summary>True if nothing else may be put in the same space.</summary>
    public bool IsSolid => Prop <= Prop.Hay;
}

/// <summary>A flat round spot of colour.</summary>
/// <param name="Level">Its height, which is below 0.</param>
readonly record struct Spot(Vector2 Position, float Radius, Colour Colour, float Level);

/// <summary>A bed of a field, between two relative positions in its block.</summary>
/// <param name="Across">True if its rows run from west to east, false for north to south.</param>
readonly record struct Bed(Vector2 From, Vector2 To, Colour Crop, bool Across)
{
    public const int Rows = 6;

    /// <summary>Converts a relative position in the bed, along and across its rows, to one in the block.</summary>
    public Vector2 ToBlock(float along, float across) =>
        From + (To - From) * (Across ? new Vector2(along, across) : new(across, along));
}

/// <summary>The heights of everything flat: below 0, so that feet, rings and shadows at 0 stay visible.</summary>
static class Levels
{
    public const float Plain = -0.6f, Ground = -0.2f, Patch = -0.18f, Bed = -0.16f, Row = -0.14f, RoadEdge = -0.125f;
    public const float Road = -0.1f, Dash = -0.07f, Square = -0.06f, Shade = -0.02f;

    /// <summary>Difference in height between layers of the same kind.</summary>
    public const float Step = 0.006f;
}
