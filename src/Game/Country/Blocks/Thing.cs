using System.Numerics;
using Engine;

namespace Game.Country;

enum Toy
{
    Tree, FruitTree, OldTree, Pine, SnowyPine, Palm, Cactus,
    Cottage, RoundHouse, TownHouse, Barn, Lighthouse, ClockTower, Mill,
    Fountain, Statue, Well, Stall, Lamp, Bench, Pot, Boat, Snowman,
    Bush, Hedge, Fence, Rock, Hay, Crop, Flowers, Tuft, Mushroom, Reeds, Lily, Ripple,
}

/// <summary>A toy that stands in a block.</summary>
/// <param name="At">Metres east and north of the block's middle.</param>
/// <param name="Faces">Where its front looks; of length 1.</param>
readonly record struct Thing(Toy Toy, Vector2 At, Vector2 Faces, float Size, Colour Colour, Colour Second)
{
    /// <summary>Of the room that it takes.</summary>
    public float Radius => Size * Toy switch
    {
        Toy.Cottage or Toy.TownHouse or Toy.Barn => 5.4f,
        Toy.RoundHouse or Toy.Fountain => 4.2f,
        Toy.OldTree => 5,
        Toy.Lighthouse or Toy.ClockTower or Toy.Mill => 3.8f,
        Toy.Tree or Toy.FruitTree or Toy.Stall or Toy.Boat => 2.7f,
        Toy.Pine or Toy.SnowyPine or Toy.Palm or Toy.Statue or Toy.Well or Toy.Hedge => 2.3f,
        Toy.Bush or Toy.Bench or Toy.Hay or Toy.Rock or Toy.Cactus or Toy.Snowman or Toy.Fence => 1.4f,
        _ => 0.7f,
    };

    public bool IsTree => Toy <= Toy.Cactus;
    public bool IsBuilding => Toy is >= Toy.Cottage and <= Toy.Mill;
    /// <summary>Seen from afar, and able to hide the player.</summary>
    public bool IsTall => Toy is <= Toy.Lamp and not Toy.Fountain;
    /// <summary>Nothing else should be put where it stands.</summary>
    public bool IsSolid => Toy <= Toy.Hay;
}

/// <summary>A flat round spot of colour.</summary>
/// <param name="Level">Its height; all are below 0.</param>
readonly record struct Spot(Vector2 At, float Radius, Colour Colour, float Level);

/// <summary>A bed of a field, between two shares of its block's width and depth.</summary>
/// <param name="Across">Its rows run from west to east.</param>
readonly record struct Bed(Vector2 From, Vector2 To, Colour Crop, bool Across)
{
    public const int Rows = 6;

    /// <summary>The share of the block at a share of the way along the rows and over them.</summary>
    public Vector2 Share(float along, float over) => From + (To - From) * (Across ? new Vector2(along, over) : new(over, along));
}

/// <summary>The heights of all that lies flat. Feet, rings and shadows at 0 stay free of it.</summary>
static class Levels
{
    public const float Plain = -0.6f, Ground = -0.2f, Patch = -0.18f, Bed = -0.16f, Row = -0.14f, RoadEdge = -0.125f;
    public const float Road = -0.1f, Dash = -0.07f, Square = -0.06f, Shade = -0.02f, Step = 0.006f;
}
