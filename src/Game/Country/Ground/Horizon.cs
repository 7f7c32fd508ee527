using System.Numerics;
using Engine;
using Engine.Models;

namespace Game.Country;

/// <summary>
/// The plain beyond the blocks, hills that show the land far off, and clouds. It is too far away to be walked to, so it stays around the
/// walker, and melts slowly into what is seen from the next place.
/// </summary>
sealed class Horizon(Node parent) : IDisposable
{
    const float RemadeAfter = 160, MeltSeconds = 4;
    const int Hills = 30, Clouds = 18;

    readonly Backroom<Geo, SceneryMesh> backroom = new(Shape);
    SceneryPiece? shown;
    SceneryMesh? next;
    Vector3? madeAt;
    float left;

    public bool IsReady { get; private set; }

    /// <summary>Lets the next horizon be there at once, in place of melting into it.</summary>
    public void Forget()
    {
        madeAt = null;
        IsReady = false;
    }

    public void Step(Vector3 walker, WorldOrigin origin, float seconds, bool wait)
    {
        if (madeAt is not { } last || Vector3.Distance(last, walker) > RemadeAfter) backroom.Want(origin.ToGeo((madeAt = walker).Value));
        while (backroom.Take(wait) is var (place, mesh))
        {
            next?.Dispose();
            next = mesh;
            left = IsReady ? MeltSeconds : 0;
            IsReady |= Vector3.Distance(origin.ToWorld(place), walker) < 2 * RemadeAfter;
        }
        if (shown == null && next is not null)
        {
            shown = SceneryPiece.On(new("Horizon", parent) { Layer = parent.Layer }, next, SceneryKind.Horizon);
            next = null;
        }
        if (shown == null) return;
        shown.Node.LocalPosition = walker with { Y = 0 };
        if (next is not null) Melt(shown.Mesh, next, seconds);
    }

    void Melt(SceneryMesh mesh, SceneryMesh into, float seconds)
    {
        float share = seconds >= left ? 1 : seconds / left;
        for (int i = 0; i < mesh.Corners.Length; i++)
        {
            var now = mesh.Corners[i];
            var goal = into.Corners[i];
            goal.Place = Vector3.Lerp(now.Place, goal.Place, share);
            mesh.Corners[i] = goal with { Colour = Colour.Lerp(now.Colour, goal.Colour, share) };
        }
        mesh.Changed = true;
        left -= seconds;
        if (share < 1) return;
        into.Dispose();
        next = null;
    }

    /// <summary>Every horizon has the same corners in the same order.</summary>
    static SceneryMesh Shape(Geo place)
    {
        var mould = new Mould();
        var (x, y) = place.ToTile(Cloth.Zoom);
        double metres = new Site(x, y).Metres;
        Site Seen(Vector2 way, float far) => Cloth.Smooth(x + way.X * far / metres, y - way.Y * far / metres);

        for (int i = 0; i < Hills; i++)
        {
            Vector2 near = Flat.Way((float)i / Hills);
            Vector2 far = Flat.Way((i + 0.5f) / Hills);
            Hill(mould, near * 340, Seen(near, 2500), 0.8f, 0.12);
            Hill(mould, far * 440, Seen(far, 14_000), 1.5f, 0.45);
        }
        ReadOnlySpan<float> rings = [0.1f, 220, 320, 1000];
        int first = mould.Count;
        foreach (float radius in rings)
            for (int i = 0; i < Hills; i++)
            {
                var way = Flat.Way((float)i / Hills);
                var land = new Terrain(Seen(way, radius < 1000 ? radius : 2500));
                var colour = (radius < 1000 ? land.Shore : land.Sea) < 0 ? Palette.Sea : ColourOf(land);
                mould.Corner((way * radius).Up(Levels.Plain), Vector3.UnitY, colour);
            }
        for (int at = first; at < mould.Count - Hills; at += Hills)
            for (int i = 0; i < Hills; i++) mould.Quad(at + i, at + (i + 1) % Hills, at + Hills + (i + 1) % Hills, at + Hills + i);
        for (int i = 0; i < Clouds; i++) Cloud(mould, i);
        return mould.Cast();
    }

    static Colour ColourOf(in Terrain land)
    {
        double warmth = land.Warmth, wet = land.Wet;
        return Palette.OpenGround(warmth, wet).Mix(Palette.WoodFloor, 0.7 * Terrain.Ramp(land.Wood(warmth, wet) / 0.3 + 0.5));
    }

    /// <summary>Where the sea is, it lies sunk below the plain.</summary>
    static void Hill(Mould mould, Vector2 at, Site site, float size, double blue)
    {
        var land = new Terrain(site);
        float steep = (float)Terrain.Ramp((land.Height - 0.2) / 0.2);
        float r = float.Lerp(58, 46, steep) * MathF.Sqrt(size);
        double swell = 15 + 14 * site.Wave(900, Seeds.Height + 20);
        double crag = 9 + 16 * Math.Abs(site.Wave(700, Seeds.Height + 21));
        float h = size * (float)(swell + steep * crag);
        var colour = ColourOf(land).Mix(Palette.Rock, 0.6 * steep).Mix(new(150, 200, 220), blue);
        mould.Round(at.Up(land.Sea > 0 ? Levels.Plain - 0.1f : -2 - h), 12, colour,
            [r, 0, r * float.Lerp(0.78f, 0.6f, steep), h * 0.42f, r * float.Lerp(0.52f, 0.3f, steep), h * 0.76f,
                r * float.Lerp(0.26f, 0.12f, steep), h * 0.94f, 1, h],
            colour.Lighter(0.15).Mix(Palette.Peak, steep));
    }

    static void Cloud(Mould mould, int number)
    {
        var way = Flat.Way((number + (float)Chance.Of(number, 0, Seeds.Symbol)) / Clouds);
        float size = 9 + 6 * (float)Chance.Of(number, 1, Seeds.Symbol);
        float height = 34 + 44 * (float)Chance.Of(number, 2, Seeds.Symbol);
        foreach (var (aside, r) in (ReadOnlySpan<(float, float)>)[(-1.5f, 0.65f), (-0.4f, 1.15f), (0.8f, 0.85f), (1.8f, 0.5f)])
        {
            int first = mould.Count;
            for (int i = 0; i <= 10; i++)
            {
                var rim = Flat.Way(i / 20f) * r * size;
                var at = (way * 760 + way.Left() * (aside * size + rim.X)).Up(height + rim.Y);
                mould.Corner(at, (-way).Up(1.5f), Colour.White);
            }
            mould.Fan(first);
        }
    }

    public void Dispose()
    {
        backroom.Dispose();
        next?.Dispose();
    }
}
