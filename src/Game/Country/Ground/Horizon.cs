/*
 * Draws the land past the built blocks as one mesh that stays centred on the walker. Step asks a
 * worker to run Build for the walker's place on the earth and takes the finished meshes. The first
 * goes on show as piece; a later one waits in next while Blend moves the shown vertices towards
 * it, in place. Blend pairs vertices by index, so Build must give the same count and order for
 * every position, whatever the land is like.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Game.Country;

/// <summary>
/// The background beyond the blocks: a plain, hills that show the distant land, and clouds. It moves with the walker,
/// and blends slowly into the view from each new position.
/// </summary>
sealed class Horizon(Node parent) : IDisposable
{
    const float RebuildDistance = 160, BlendSeconds = 4;
    const int Hills = 30, Clouds = 18;

    readonly WorkerThread<Geo, SceneryMesh> worker = new(Build);
    SceneryPiece? piece;
    SceneryMesh? next;
    /// <summary>
    /// Where the walker was at the last request, not at the last finished build, so that a busy
    /// worker is not asked again in each frame.
    /// </summary>
    Vector3? builtAt;
    float blendTimeLeft;

    /// <summary>
    /// Turns true when a mesh built for a place less than 320 m from the walker is taken, and stays
    /// so until SkipBlend.
    /// </summary>
    public bool IsReady { get; private set; }

    /// <summary>Makes the next horizon appear immediately instead of blending into it.</summary>
    public void SkipBlend()
    {
        builtAt = null;
        IsReady = false;
    }

    /// <param name="wait">True to wait until the new horizon is built.</param>
    public void Step(Vector3 walker, WorldOrigin origin, float seconds, bool wait)
    {
        if (builtAt is not { } last || Vector3.Distance(last, walker) > RebuildDistance)
        {
            builtAt = walker;
            worker.Request(origin.ToGeo(walker));
        }
        // Of several finished meshes the last one wins. A target that is only partly blended in is
        // dropped, and the new blend starts from the vertices as they are now.
        while (worker.TryTake(wait) is var (position, mesh))
        {
            next?.Dispose();
            next = mesh;
            // With 0 seconds left, Blend gets t = 1 and reaches the target in one step.
            blendTimeLeft = IsReady ? BlendSeconds : 0;
            IsReady |= Vector3.Distance(origin.ToWorld(position), walker) < 2 * RebuildDistance;
        }
        if (piece == null && next is not null)
        {
            piece = SceneryPiece.On(new("Horizon", parent) { Layer = parent.Layer }, next, SceneryKind.Horizon);
            // The mesh now belongs to the piece. If next kept it, it would be disposed while on
            // show.
            next = null;
        }
        if (piece == null) return;
        piece.Node.LocalPosition = walker with { Y = 0 };
        if (next is not null) Blend(piece.Mesh, next, seconds);
    }

    void Blend(SceneryMesh mesh, SceneryMesh next, float seconds)
    {
        // A share of the remaining way, since the vertices already hold the progress: from 4 s
        // left, steps of 1 s give 1/4, 1/3, 1/2 and 1, which is an even movement. The comparison
        // also keeps 0 seconds left from being a divisor.
        float t = seconds >= blendTimeLeft ? 1 : seconds / blendTimeLeft;
        for (int i = 0; i < mesh.Vertices.Length; i++)
        {
            var current = mesh.Vertices[i];
            var target = next.Vertices[i];
            target.Position = Vector3.Lerp(current.Position, target.Position, t);
            mesh.Vertices[i] = target with { Colour = Colour.Lerp(current.Colour, target.Colour, t) };
        }
        mesh.Changed = true;
        blendTimeLeft -= seconds;
        if (t < 1) return;
        next.Dispose();
        this.next = null;
    }

    /// <summary>Builds a horizon. All have the same vertices in the same order, so that they can blend.</summary>
    static SceneryMesh Build(Geo position)
    {
        var builder = new PropMeshBuilder();
        var (x, y) = position.ToTile(WarpedGrid.Zoom);
        double metres = new Site(x, y).Metres;
        // Turns metres into grid units by the scale at the centre. Y is subtracted because tile
        // rows run against the ground's Y axis.
        Site SiteTowards(Vector2 direction, float distance) =>
            WarpedGrid.Unwarp(x + direction.X * distance / metres, y - direction.Y * distance / metres);

        for (int i = 0; i < Hills; i++)
        {
            Vector2 near = Flat.Direction((float)i / Hills);
            Vector2 far = Flat.Direction((i + 0.5f) / Hills);
            // Hills stand far nearer than the land they show: at 340 m for land 2.5 km away, at
            // 440 m for 14 km. The far row is turned by half a step to fill the gaps.
            AddHill(builder, near * 340, SiteTowards(near, 2500), 0.8f, 0.12);
            AddHill(builder, far * 440, SiteTowards(far, 14_000), 1.5f, 0.45);
        }
        ReadOnlySpan<float> rings = [0.1f, 220, 320, 1000];
        int first = builder.Count;
        foreach (float radius in rings)
            for (int i = 0; i < Hills; i++)
            {
                var direction = Flat.Direction((float)i / Hills);
                var land = new Terrain(SiteTowards(direction, radius < 1000 ? radius : 2500));
                var colour = (radius < 1000 ? land.Shore : land.Sea) < 0 ? Palette.Sea : ColourOf(land);
                builder.AddVertex((direction * radius).AtHeight(Levels.Plain), Vector3.UnitY, colour);
            }
        // Stops before the outermost ring, which has none to join. The modulo closes the circle:
        // after vertex 29 comes 0.
        for (int ring = first; ring < builder.Count - Hills; ring += Hills)
            for (int i = 0; i < Hills; i++)
                builder.Quad(ring + i, ring + (i + 1) % Hills, ring + Hills + (i + 1) % Hills, ring + Hills + i);
        for (int i = 0; i < Clouds; i++) AddCloud(builder, i);
        return builder.Build();
    }

    static Colour ColourOf(in Terrain land)
    {
        double warmth = land.Warmth, humidity = land.Humidity;
        return Palette.OpenGround(warmth, humidity)
            .Mix(Palette.WoodFloor, 0.7 * Terrain.SmoothStep(land.Wood(warmth, humidity) / 0.3 + 0.5));
    }

    /// <summary>Adds a hill. Where there is sea, it is sunk below the plain.</summary>
    static void AddHill(PropMeshBuilder builder, Vector2 position, Site site, float size, double haze)
    {
        var land = new Terrain(site);
        // 0 up to a land height of 0.2, 0.5 at 0.3, and 1 from 0.4.
        float steepness = (float)Terrain.SmoothStep((land.Height - 0.2) / 0.2);
        float radius = float.Lerp(58, 46, steepness) * MathF.Sqrt(size);
        double hillHeight = 15 + 14 * site.Noise(900, Seeds.Height + 20);
        double peakHeight = 9 + 16 * Math.Abs(site.Noise(700, Seeds.Height + 21));
        float height = size * (float)(hillHeight + steepness * peakHeight);
        var colour = ColourOf(land).Mix(Palette.Rock, 0.6 * steepness).Mix(new(150, 200, 220), haze);
        ReadOnlySpan<float> rings =
        [
            radius, 0,
            radius * float.Lerp(0.78f, 0.6f, steepness), height * 0.42f,
            radius * float.Lerp(0.52f, 0.3f, steepness), height * 0.76f,
            radius * float.Lerp(0.26f, 0.12f, steepness), height * 0.94f,
            1, height,
        ];
        // Sunk hills keep their vertices, as blending needs them; their tops end at -2, however
        // high they are.
        builder.Lathe(position.AtHeight(land.Sea > 0 ? Levels.Plain - 0.1f : -2 - height), 12, colour, rings,
            colour.Lighter(0.15).Mix(Palette.Peak, steepness));
    }

    static void AddCloud(PropMeshBuilder builder, int number)
    {
        // Depends on the number alone, not on the place, so clouds stay put when horizons blend.
        var direction = Flat.Direction((number + (float)HashRandom.Of(number, 0, Seeds.Symbol)) / Clouds);
        float size = 9 + 6 * (float)HashRandom.Of(number, 1, Seeds.Symbol);
        float height = 34 + 44 * (float)HashRandom.Of(number, 2, Seeds.Symbol);
        foreach (var (lateral, r) in
            (ReadOnlySpan<(float, float)>)[(-1.5f, 0.65f), (-0.4f, 1.15f), (0.8f, 0.85f), (1.8f, 0.5f)])
        {
            int first = builder.Count;
            for (int i = 0; i <= 10; i++)
            {
                // Steps of 1/20 turn from 0 to 10 make each puff half a disc.
                var rim = Flat.Direction(i / 20f) * r * size;
                var position = (direction * 760 + direction.Left() * (lateral * size + rim.X))
                    .AtHeight(height + rim.Y);
                builder.AddVertex(position, (-direction).AtHeight(1.5f), Colour.White);
            }
            builder.Fan(first);
        }
    }

    public void Dispose()
    {
        worker.Dispose();
        next?.Dispose();
    }
}
