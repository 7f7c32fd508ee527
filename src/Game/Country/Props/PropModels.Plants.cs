/*
 * Builds trees, bushes, crops, flowers and water plants by adding lathed rings, balls and sheets
 * to the builder it is given. Each plant is modelled around the origin, and the caller's Transform
 * places it, as no method here changes that. The methods take two colours alike, and those that
 * have no use for one discard it. FruitTree extends Tree, while Tuft and Reeds share Blades. If
 * IsDetailed is false, many of them drop small parts such as fruit or use simpler rings, and Lathe
 * halves its sides.
 */
using System.Numerics;
using Engine;

namespace Game.Country;

static partial class PropModels
{
    static void Tree(PropMeshBuilder m, Colour leaves, Colour _)
    {
        m.Lathe(default, 6, Palette.Bark, m.IsDetailed ? [0.85f, 0, 0.5f, 0.6f, 0.42f, 2.8f] : [0.6f, 0, 0.45f, 2.6f],
            Palette.Bark);
        if (!m.IsDetailed)
        {
            // One crown replaces crown and balls. Its widest ring of 2.95 lies between the 2.65 of
            // the detailed crown and the 3.3 that the balls reach.
            m.Lathe(default, 14, leaves, [1.7f, 2.2f, 2.95f, 3.5f, 2.4f, 5.4f, 0.9f, 6.7f]);
            return;
        }
        m.Lathe(default, 12, leaves, [1.2f, 2.3f, 2.3f, 3, 2.65f, 4.2f, 2.3f, 5.5f, 1.45f, 6.4f, 0.5f, 6.8f]);
        for (int i = 0; i < 3; i++) m.Ball(Around(i, 3, 1.75f, 3.4f + 0.35f * i), 1.55f - 0.1f * i, leaves);
    }

    static void FruitTree(PropMeshBuilder m, Colour leaves, Colour fruit)
    {
        Tree(m, leaves, fruit);
        // The places follow the rings of Tree's crown, whose radius is 2.3 at a height of 5.5, so
        // that fruit is half sunk in the leaves. Change both together.
        for (int i = 0; i < 7 && m.IsDetailed; i++)
            m.Ball(i % 2 == 0 ? Around(i, 7, 2.3f, 5.6f) : Around(i, 7, 2.75f, 4.7f), 0.42f, fruit, 6);
    }

    static void OldTree(PropMeshBuilder m, Colour leaves, Colour blossom)
    {
        m.Lathe(default, 10, Palette.Bark, [2.1f, 0, 1.25f, 0.9f, 1, 2.6f, 1.3f, 5], Palette.Bark);
        m.Lathe(default, 16, leaves, [2, 4.2f, 3.9f, 5.3f, 4.4f, 7, 3.8f, 8.9f, 2.4f, 10.2f, 0.8f, 10.8f]);
        // These reach 3.3 + 2.3 = 5.6 from the axis and make the crown much wider than its rings,
        // which end at 4.4.
        for (int i = 0; i < 5; i++) m.Ball(Around(i, 5, 3.3f, 5.8f + 0.5f * (i % 2)), 2.3f, leaves, 12);
        for (int i = 0; i < 11 && m.IsDetailed; i++)
            m.Ball(i % 2 == 0 ? Around(i, 11, 3.7f, 9.1f) : Around(i, 11, 4.35f, 8.1f), 0.36f, blossom, 6);
    }

    static void Pine(PropMeshBuilder m, Colour needles, Colour tips)
    {
        m.Lathe(default, 6, Palette.Bark, [0.6f, 0, 0.45f, 1.8f], Palette.Bark);
        for (int tier = 0; tier < 3; tier++)
        {
            // The radii are 2.5, 1.92 and 1.34. Tiers start 1.9 apart but are 3.1 high or more, so
            // each hides the tip of the one below.
            float r = 2.5f - 0.58f * tier;
            m.Lathe(new(0, 1.3f + 1.9f * tier, 0), 12, needles,
                m.IsDetailed ? [r * 0.8f, 0, r, 0.35f, r * 0.55f, 1.7f, 0.1f, 3.1f] : [r * 1.1f, 0, 0, 3.2f],
                needles.Mix(tips, 1.5 - 0.25 * tier));
        }
    }

    static void Palm(PropMeshBuilder m, Colour _, Colour __)
    {
        Vector3 top = new(0.96f, 6.7f, 0);
        // The offset grows with the square of i (0, 0.1, 0.4, 0.9), which bends the trunk. Pieces
        // are 1.8 high but only 1.65 apart, so the joints are covered.
        for (int i = 0; i < 4; i++)
            m.Lathe(new(0.1f * i * i, 1.65f * i, 0), 7, Palette.Plank, [0.42f, 0, 0.6f - 0.04f * i, 1.8f]);
        for (int i = 0; i < 7; i++)
        {
            Vector3 direction = Around(i, 7, 1, 0);
            Vector3 side = direction.ToGround().Left().AtHeight(-0.35f);
            // Not simply the negative of side, as that would lift this edge by 0.35 where both
            // halves of the leaf should hang.
            Vector3 other = (-direction.ToGround().Left()).AtHeight(-0.35f);
            // Odd leaves bend 0.3 higher and end 0.6 higher than even ones, which gives two
            // layers.
            Vector3 bend = top + direction * 2 + Vector3.UnitY * (1.1f + 0.3f * (i % 2));
            Vector3 tip = top + direction * 4.2f - Vector3.UnitY * (0.7f - 0.6f * (i % 2));
            m.Sheet(Palette.Leaf, top, bend + side * 0.9f, tip, bend);
            m.Sheet(Palette.Fern, top, bend + other * 0.9f, tip, bend);
        }
        for (int i = 0; i < 3 && m.IsDetailed; i++) m.Ball(top + Around(i, 3, 0.6f, -0.3f), 0.42f, Palette.Bark, 6);
    }

    static void Cactus(PropMeshBuilder m, Colour _, Colour __)
    {
        m.Lathe(default, 10, Palette.Cactus, [0.75f, 0, 0.9f, 2, 0.85f, 4, 0.4f, 4.7f]);
        for (int side = -1; side <= 1; side += 2)
        {
            // Reaches from 0.3, inside the trunk, to 1.7, the axis of the upright part. The arm at
            // +x is 0.7 higher than the other.
            m.Box(new(side, 1.85f + 0.35f * side, 0), new(1.4f, 0.7f, 0.7f), Palette.Cactus);
            m.Lathe(new(1.7f * side, 1.8f + 0.35f * side, 0), 8, Palette.Cactus,
                [0.3f, 0, 0.55f, 0.4f, 0.52f, 1.6f, 0.25f, 2]);
        }
        if (m.IsDetailed) m.Ball(new(0, 4.85f, 0), 0.35f, Palette.Blossom, 6);
    }

    static void Bush(PropMeshBuilder m, Colour leaves, Colour berries)
    {
        m.Ball(new(0, 0.7f, 0), 1.2f, leaves);
        if (!m.IsDetailed) return;
        m.Ball(new(1.1f, 0.45f, 0.3f), 0.8f, leaves, 7);
        for (int i = 0; i < 3; i++) m.Ball(Around(i, 3, 0.8f, 1.5f), 0.2f, berries, 6);
    }

    static void Hedge(PropMeshBuilder m, Colour leaves, Colour _)
    {
        // With a third of the length between balls, pieces set one length apart continue at the
        // same spacing.
        for (int i = -1; i <= 1; i++) m.Ball(new(i * FencePieceLength / 3, 0.7f, 0), i == 0 ? 1.15f : 1, leaves, 7);
    }

    static void Rock(PropMeshBuilder m, Colour _, Colour __)
    {
        m.Lathe(default, 7, Palette.Rock, [1.1f, 0, 1.15f, 0.5f, 0.6f, 1.15f], Palette.Stone);
        if (m.IsDetailed) m.Lathe(new(1.2f, 0, 0.5f), 5, Palette.Rock, [0.55f, 0, 0.3f, 0.55f], Palette.Stone);
    }

    static void Crop(PropMeshBuilder m, Colour crop, Colour leaves)
    {
        // Radii of 1.25 and 0.5 in turn make a long diamond, and the second one lies a quarter
        // turn from the first, as a cross of four leaves.
        for (int i = 0; i < 2; i++)
            m.Face(Vector3.UnitY, leaves,
                Around(i, 4, 1.25f, 0.3f), Around(i + 1, 4, 0.5f, 0.2f),
                Around(i + 2, 4, 1.25f, 0.3f), Around(i + 3, 4, 0.5f, 0.2f));
        m.Lathe(default, 7, crop, [0.5f, 0.1f, 0.72f, 0.65f, 0.35f, 1.2f]);
    }

    static void Flowers(PropMeshBuilder m, Colour petals, Colour leaves)
    {
        for (int i = 0; i < 3; i++)
        {
            var head = Around(i, 3, 0.75f, 0.75f + 0.2f * i);
            // A narrow triangle from two points on the ground up to the head serves as stem and
            // leaf.
            m.Sheet(leaves, Around(i, 3, 0.4f, 0), Around(i * 4 + 1, 12, 0.55f, 0), head);
            int heart = m.AddVertex(head, Vector3.UnitY, petals);
            // Every third point is drawn in to 0.24, which leaves five petals. Rim 15 repeats the
            // place of rim 0, as Fan does not close the circle by itself.
            for (int rim = 0; rim <= 15; rim++)
                m.AddVertex(head + Around(rim, 15, rim % 3 == 0 ? 0.24f : 0.46f, 0.05f), Vector3.UnitY, petals);
            // Takes all vertices from heart on, so the disc can only be added afterwards.
            m.Fan(heart);
            m.Disc(head + Vector3.UnitY * 0.08f, 0.15f, Palette.Gold);
        }
    }

    static void Tuft(PropMeshBuilder m, Colour grass, Colour _) => Blades(m, grass, 1);

    static void Blades(PropMeshBuilder m, Colour grass, float height)
    {
        // Each blade has its foot 3/20 of a turn to either side of its tip: for i = 1 at 1/20 and
        // 7/20, around 1/5. The tips reach 0.8, 0.95 or 1.1 times the height.
        for (int i = 0; i < 5; i++)
            m.Sheet(grass.Lighter(0.1 * (i % 3)), Around(i * 4 - 3, 20, 0.25f, 0), Around(i * 4 + 3, 20, 0.25f, 0),
                Around(i, 5, 0.65f, height * (0.8f + 0.15f * (i % 3))));
    }

    static void Reeds(PropMeshBuilder m, Colour grass, Colour heads)
    {
        Blades(m, grass, 2.1f);
        // Heads sit on every other blade and enclose its tip: for i = 2 the tip is at 2.31 and the
        // head spans 2.0 to 2.65.
        for (int i = 0; i < 5; i += 2)
            m.Lathe(Around(i, 5, 0.6f, 1.4f + 0.3f * (i % 3)), 4, heads, [0.14f, 0, 0.14f, 0.65f]);
    }

    static void Mushroom(PropMeshBuilder m, Colour _, Colour stem)
    {
        m.Lathe(default, 5, stem, [0.28f, 0, 0.2f, 0.7f]);
        m.Lathe(default, 8, Palette.Roofs[0], [0.75f, 0.55f, 0.62f, 0.95f, 0.25f, 1.15f]);
        // At 1.14 the spots just clear the cap, which is about that high at their inner edge, 0.27
        // from the axis.
        for (int i = 0; i < 3; i++) m.Disc(Around(i, 3, 0.4f, 1.14f), 0.13f, Colour.White);
    }

    static void Lily(PropMeshBuilder m, Colour petals, Colour pad)
    {
        m.Disc(new(0, 0.06f, 0), 1, pad);
        // The centres are 1.71 apart and the radii add up to 1.65, so the pads do not overlap at
        // their common height.
        m.Disc(new(1.6f, 0.06f, 0.6f), 0.65f, pad.Lighter());
        m.Ball(new(0, 0.3f, 0), 0.35f, petals, 6);
    }

    /// <summary>A ring on the water, thick on one side and open on the other.</summary>
    static void Ripple(PropMeshBuilder m, Colour _, Colour __)
    {
        const int Parts = 12;
        var colour = Palette.Foam.Mix(Palette.Shallow, 0.5);
        Vector3 Outer(int i) => Around(i, Parts + 2, 1.5f, 0.05f);
        // The width is 0 at both ends and 0.26 in the middle, at i = 6. Only 12 of 14 steps are
        // drawn, which leaves a seventh of the circle open.
        Vector3 Inner(int i) => Around(i, Parts + 2, 1.5f - 0.26f * float.SinPi((float)i / Parts), 0.05f);
        // 20 * 0.05 gives 1, the most that AddVertex lets through. The value stays set for later
        // shapes until Build resets it.
        m.Sway = 20; // per metre of height, which is only 0.05
        for (int i = 0; i < Parts; i++) m.Face(Vector3.UnitY, colour, Outer(i), Outer(i + 1), Inner(i + 1), Inner(i));
    }
}
