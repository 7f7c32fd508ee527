using System.Numerics;
using Engine;
using Game.Country;
using QZO.TBL;

namespace Game;

/// <summary>The hill that a player wins in the lessons and takes home: its tree, its cottage, and the cat who found it.</summary>
public static class WonHill
{
    [KeyOf<table_roraz>] public const int Clovercat = 1221141;
    [KeyOf<table_decoopt>] public const int Cottage = 1032;
    [Text] public const int Name = 81264;

    /// <summary>In metres, as seen by who looks north.</summary>
    static readonly Vector3 tree = new(5, 0, 34), cottage = new(-9, 0, 27), cat = new(0, 0, 17);

    /// <summary>Where they stand around a place, which lies in the world's middle.</summary>
    public readonly record struct Site(Vector3 Tree, Vector3 Cottage, Vector3 Cat);

    /// <summary>Ahead, or behind or beside where land ends or water begins. None where there is no room at all.</summary>
    public static Site? Near(Coordinates place)
    {
        var world = new WorldOrigin(place);
        var zone = LocationManager.ZoneOf(place);
        foreach (int turn in (ReadOnlySpan<int>)[0, 180, 90, 270])
        {
            var round = Turns.FromEuler(new(0, turn, 0));
            var site = new Site(Vector3.Transform(tree, round), Vector3.Transform(cottage, round), Vector3.Transform(cat, round));
            if (Fits(site.Tree) && Fits(site.Cottage)) return site;
        }
        return null;

        bool Fits(Vector3 point) => world.ToGeo(point) is var spot && Country.Terrain.IsDry(spot) && LocationManager.ZoneOf(spot) == zone;
    }
}
