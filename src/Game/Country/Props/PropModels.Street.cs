/*
 * Builds fountains, stalls, boats, fences and other small props from boxes, balls, discs, sheets
 * and lathed profiles. PropModels.Add sets the builder's Transform and Sway for one thing, then
 * calls a model method here with the thing's two colours; underscores mark colours that a model
 * ignores. Coordinates are local: Y counts up from the ground and +Z is the front. Box takes the
 * middle of its underside, Ball its centre, and Lathe a foot with pairs of radius and height.
 * Transform and Sway affect the parts added after they are set, so the order of calls matters.
 */
using System.Numerics;
using Engine;

namespace Game.Country;

static partial class PropModels
{
    static void Fountain(PropMeshBuilder m, Colour _, Colour __)
    {
        Basin(m, default, 4.1f, 1.1f, 20);
        m.Lathe(default, 10, Palette.Stone, [0.95f, 0.8f, 0.5f, 1.6f, 0.6f, 2.4f, 1.7f, 2.9f]);
        Basin(m, new(0, 2.8f, 0), 1.9f, 0.45f, 14);
        // Set after the stonework, which stays still; the water and foam that follow get the sway.
        m.Sway = 0.1f;
        m.Lathe(new(0, 3.1f, 0), 10, Palette.Shallow, [0.3f, 0, 0.25f, 1.1f, 0.85f, 1.5f, 0.7f, 1.95f, 0.2f, 2.15f],
            Colour.White);
        // Without detail the loop ends before its first pass, so all foam is left out.
        for (int i = 0; i < 6 && m.IsDetailed; i++)
        {
            // Even balls are at 2.4 and odd ones at 1.9. Their distance of 2.25 lies between the
            // radii of the upper basin, 1.9, and the lower one, 4.1.
            m.Ball(Around(i, 6, 2.25f, 2.4f - 0.5f * (i % 2)), 0.22f, Palette.Foam, 5);
            // Just above the lower basin's water, which rises to 1.1 * 0.8 = 0.88.
            m.Disc(Around(i, 6, 2.4f, 0.95f), 0.5f, Palette.Foam);
        }
    }

    /// <summary>A rim of stone, and water in it.</summary>
    static void Basin(PropMeshBuilder m, Vector3 foot, float r, float height, int sides)
    {
        // The profile climbs the outer wall, crosses the rim and goes down inside to 0.7 of the
        // height.
        m.Lathe(foot, sides, Palette.Stone,
            [r, 0, r, height * 0.75f, r * 0.95f, height, r * 0.85f, height, r * 0.82f, height * 0.7f],
            Palette.Stone);
        // At 0.76 of the height the inner wall is about 0.826 r from the middle, so an edge at
        // 0.84 r ends within the stone and leaves no gap.
        m.Lathe(foot, sides, Palette.Shallow, [r * 0.84f, height * 0.76f, 0.1f, height * 0.8f], Palette.Sea);
    }

    /// <summary>A golden egg on a pillar.</summary>
    static void Statue(PropMeshBuilder m, Colour _, Colour __)
    {
        // Each tier starts where the one below ends: 0.8, then 0.8 + 1.9 = 2.7, then 2.7 + 0.4 =
        // 3.1 for the egg. A changed height must be carried upwards.
        m.Box(default, new(3.8f, 0.8f, 3.8f), Palette.Rock);
        m.Box(new(0, 0.8f, 0), new(2.6f, 1.9f, 2.6f), Palette.Stone, new(0.85f));
        m.Box(new(0, 2.7f, 0), new(2.9f, 0.4f, 2.9f), Palette.Stone);
        m.Lathe(new(0, 3.1f, 0), 14, Palette.Gold,
            [0.6f, 0, 1.3f, 0.6f, 1.5f, 1.4f, 1.3f, 2.4f, 0.8f, 3.2f, 0.25f, 3.55f], Palette.Glow);
    }

    static void Well(PropMeshBuilder m, Colour roof, Colour _)
    {
        Basin(m, default, 1.9f, 1.5f, 12);
        // The posts start at 1, below the basin's rim at 1.5, and end at 4, just inside the roof
        // that starts at 3.9.
        for (int side = -1; side <= 1; side += 2) m.Box(new(1.7f * side, 1, 0), new(0.35f, 3, 0.35f), Palette.Bark);
        m.Box(new(0, 3.9f, 0), new(4.6f, 1.4f, 3.4f), roof, new(0.85f, 0.06f));
    }

    static void Stall(PropMeshBuilder m, Colour awning, Colour _)
    {
        // An odd number puts one stripe in the middle and the awning's own colour at both ends.
        const int Stripes = 5;
        m.Box(new(0, 0, 0.3f), new(3.8f, 1.5f, 1.8f), Palette.Plank);
        for (int side = -1; side <= 1; side += 2)
            m.Box(new(1.85f * side, 0, -0.5f), new(0.25f, 4, 0.25f), Palette.Bark);
        // Integer division gives offsets from -2 to 2, so the middles run from -1.8 to 1.8 and the
        // stripes touch, 4.5 wide in all.
        for (int i = 0; i < Stripes; i++)
            m.Box(new(0.9f * (i - Stripes / 2), 3.7f, -0.2f), new(0.9f, 1, 3), i % 2 == 0 ? awning : Palette.Peak,
                new(1, 0.2f));
        // Uses entries 1 to 4 of Crops, which therefore needs at least five. The balls reach down
        // to 1.35, a little into the counter of 1.5.
        for (int i = 0; i < 4 && m.IsDetailed; i++)
            m.Ball(new(0.85f * i - 1.27f, 1.75f, 0.6f), 0.4f, Palette.Crops[i + 1], 6);
    }

    static void Lamp(PropMeshBuilder m, Colour _, Colour __)
    {
        m.Lathe(default, 6, Palette.Iron, [0.4f, 0, 0.16f, 0.7f, 0.13f, 4.2f], Palette.Iron);
        // Overlaps the post, which ends at 4.2, by 0.1 and ends at 5, where the cap starts.
        m.Lathe(new(0, 4.1f, 0), 6, Palette.Glow, [0.3f, 0, 0.52f, 0.9f], Colour.White);
        m.Lathe(new(0, 5, 0), 6, Palette.Iron, [0.7f, 0, 0, 0.55f], Palette.Iron);
    }

    static void Bench(PropMeshBuilder m, Colour _, Colour __)
    {
        for (int side = -1; side <= 1; side += 2) m.Box(new(1.2f * side, 0, 0), new(0.25f, 0.95f, 1), Palette.Iron);
        m.Box(new(0, 0.9f, 0), new(3.2f, 0.22f, 1.2f), Palette.Plank);
        // The back is at negative Z, so a sitter looks the way the thing faces.
        m.Box(new(0, 1.25f, -0.55f), new(3.2f, 0.8f, 0.2f), Palette.Plank);
    }

    static void Pot(PropMeshBuilder m, Colour petals, Colour leaves)
    {
        m.Lathe(default, 8, Palette.Plank.Mix(Palette.Roofs[0], 0.4), [0.55f, 0, 0.85f, 1.1f]);
        m.Ball(new(0, 1.4f, 0), 0.85f, leaves);
        for (int i = 0; i < 5 && m.IsDetailed; i++) m.Ball(Around(i, 5, 0.6f, 1.95f), 0.27f, petals, 5);
    }

    static void Boat(PropMeshBuilder m, Colour stripe, Colour sail)
    {
        m.Sway = 0.2f;
        m.Sheet(sail, new(0, 1.6f, 0.3f), new(0, 6, 0.3f), new(0.9f, 1.7f, -2.6f));
        m.Sheet(stripe, new(0, 1.5f, 0.6f), new(0, 5, 0.5f), new(-0.4f, 1.4f, 2.7f));
        m.Box(new(0, 0, 0.4f), new(0.2f, 6.2f, 0.2f), Palette.Bark);
        // Squeezes X before the thing's own transform applies, so the round hull and deck become
        // 0.45 times as wide as they are long. The mast and sails are added earlier and keep their
        // shape.
        m.Transform = Matrix4x4.CreateScale(0.45f, 1, 1) * m.Transform;
        m.Lathe(default, 14, stripe, [2.3f, 0, 3.1f, 1.1f], stripe);
        m.Disc(new(0, 1.13f, 0), 3.1f, Palette.Plank);
    }

    static void Snowman(PropMeshBuilder m, Colour hat, Colour _)
    {
        m.Ball(new(0, 0.9f, 0), 1.25f, Palette.Peak, 10);
        m.Ball(new(0, 2.5f, 0), 0.88f, Palette.Peak, 10);
        m.Lathe(new(0, 3.1f, 0), 8, hat, [0.7f, 0, 0.4f, 0.6f, 0, 1]);
        for (int side = -1; side <= 1; side += 2) m.Ball(new(0.3f * side, 2.75f, 0.78f), 0.11f, Palette.Iron, 4);
        m.Ball(new(0, 2.5f, 0.9f), 0.17f, Palette.Autumn, 4);
    }

    static void Fence(PropMeshBuilder m, Colour _, Colour paint)
    {
        // The posts stand at -1.1 and 1.1, so where pieces meet end to end the posts are still 2.2
        // apart.
        for (int side = -1; side <= 1; side += 2)
            m.Box(new(side * FencePieceLength / 4, 0, 0), new(0.35f, 1.7f, 0.35f), paint);
        for (int rail = 0; rail < 2; rail++)
            m.Box(new(0, 0.55f + 0.6f * rail, 0), new(FencePieceLength, 0.25f, 0.15f), paint);
    }

    static void Hay(PropMeshBuilder m, Colour _, Colour __) =>
        m.Lathe(default, 10, Palette.Hay, [1.4f, 0, 1.5f, 0.9f, 1.1f, 1.9f, 0.3f, 2.6f]);
}
