/*
 * Builds houses, towers and a mill by adding boxes, lathed rings and flat panes to the builder it
 * is given. Each building stands on y = 0 around the origin, with its door towards +z. Walls,
 * Gable, Door and the other parts add to the same mesh, under the current Transform. Rotate
 * changes that Transform for whatever follows, so a loop over the sides either completes a full
 * turn or comes last. If IsDetailed is false, small parts are left out. Layers on one wall are
 * stepped forward by a few hundredths, since surfaces in the same plane would flicker.
 */
using System.Numerics;
using Engine;

namespace Game.Country;

static partial class PropModels
{
    static void Cottage(PropMeshBuilder m, Colour roof, Colour walls)
    {
        Walls(m, new(7.4f, 4, 7), walls, storeys: 1);
        Gable(m, new(7.4f, 4, 7), 3.4f, roof, walls);
        Door(m, 3.5f, roof.Darker(0.2));
        // Sits in the triangle of the gable, which is upright and flush with the front wall at
        // 3.5.
        if (m.IsDetailed) Window(m, new(0, 4.4f, 3.5f), 1.1f);
        // The foot at 5 is hidden, as the roof is about 6.1 high at x = 2.1.
        Chimney(m, new(2.1f, 5, -1.4f));
    }

    static void TownHouse(PropMeshBuilder m, Colour roof, Colour walls)
    {
        Walls(m, new(7.6f, 6.8f, 6.8f), walls.Mix(roof, 0.14), storeys: 2);
        m.Box(new(0, 6.5f, 0), new(9, 0.45f, 8.2f), roof.Darker());
        // Starts at 6.95, where the slab below ends (6.5 + 0.45), and narrows to a short ridge of
        // about 3.8 by 1.1.
        m.Box(new(0, 6.95f, 0), new(9, 2.9f, 8.2f), roof, new(0.42f, 0.14f));
        Door(m, 3.4f, Palette.Bark);
        // A small canopy: it reaches from z = 3.2, inside the wall at 3.4, out to 4.6, and ends
        // below the upper windows.
        m.Box(new(0, 3, 3.9f), new(2.8f, 0.7f, 1.4f), roof, new(0.9f, 0.3f));
        Chimney(m, new(-2.2f, 7.6f, -1));
    }

    static void Barn(PropMeshBuilder m, Colour _, Colour trim)
    {
        var red = Palette.Roofs[0].Darker(0.08);
        m.Box(default, new(7.4f, 4.4f, 8.6f), red);
        Gable(m, new(7.4f, 4.4f, 8.6f), 3.2f, Palette.Iron.Mix(Palette.Rock, 0.45), red);
        m.Pane(new(0, 0, 4.34f), 4, 3.9f, trim);
        // The two leaves cover x from 0.15 to 1.65 on either side, so the trim behind shows
        // between and around them.
        for (int side = -1; side <= 1; side += 2) m.Pane(new(0.9f * side, 0, 4.38f), 1.5f, 3.55f, red.Darker());
        Window(m, new(0, 4.7f, 4.3f), 1.1f);
    }

    static void RoundHouse(PropMeshBuilder m, Colour roof, Colour walls)
    {
        m.Lathe(default, 16, walls, [3.5f, 0, 3.4f, 4.1f], walls);
        // The lowest ring at 3.6 overlaps the wall, which ends at 4.1, so no gap shows under the
        // roof.
        m.Lathe(default, 16, roof, [3.9f, 3.6f, 4.5f, 3.95f, 3.5f, 5.4f, 1.7f, 6.9f, 0.3f, 8.2f]);
        m.Ball(new(0, 8.4f, 0), 0.45f, Palette.Gold, 6);
        Door(m, 3.5f, Palette.Bark);
        // Five steps of a sixth put windows on all sixths but the one with the door. The Transform
        // is left turned, so parts that belong at the front must be added before.
        for (int i = 0; i < 5 && m.IsDetailed; i++)
        {
            m.Rotate(1 / 6f);
            Window(m, new(0, 1.5f, 3.48f), 1.1f);
        }
    }

    static void Lighthouse(PropMeshBuilder m, Colour stripes, Colour _)
    {
        // Each section starts with the radius at which the one below ends, for example 2.72 for
        // the second, so the wall tapers without a step. The top is at 10, where the gallery
        // begins.
        for (int i = 0; i < 4; i++)
            m.Lathe(new(0, 2.5f * i, 0), 14, i % 2 == 0 ? Palette.Peak : stripes,
                [3 - 0.28f * i, 0, 2.72f - 0.28f * i, 2.5f]);
        m.Lathe(new(0, 10, 0), 14, Palette.Stone, [2, -0.3f, 2.7f, 0.2f, 2.7f, 0.5f]);
        m.Lathe(new(0, 10.5f, 0), 10, Palette.Glow, [1.4f, 0, 1.4f, 1.9f]);
        m.Lathe(new(0, 12.3f, 0), 14, stripes, [2.1f, 0, 1.1f, 1.1f, 0, 1.9f]);
        Door(m, 2.98f, Palette.Bark);
    }

    static void ClockTower(PropMeshBuilder m, Colour roof, Colour walls)
    {
        m.Box(default, new(5.2f, 0.9f, 5.2f), Palette.Rock);
        m.Box(default, new(4.8f, 10, 4.8f), walls);
        m.Box(new(0, 5.6f, 0), new(5.3f, 0.4f, 5.3f), roof);
        m.Box(new(0, 9.7f, 0), new(6.2f, 0.4f, 6.2f), roof.Darker());
        m.Box(new(0, 10.1f, 0), new(6.2f, 4.4f, 6.2f), roof, new(0.05f));
        m.Ball(new(0, 14.7f, 0), 0.48f, Palette.Gold, 6);
        Door(m, 2.6f, Palette.Bark);
        // Rotate runs after each pass, so side 0 is the front, and four quarters bring the
        // Transform back to where it was.
        for (int side = 0; side < 4; side++, m.Rotate(0.25f))
        {
            Dial(m, new(0, 7.8f, 2.44f), 1.55f, Palette.Gold);
            Dial(m, new(0, 7.8f, 2.48f), 1.3f, Colour.White);
            m.Pane(new(0, 7.7f, 2.52f), 0.2f, 1.1f, Palette.Iron);
            m.Pane(new(0.35f, 7.7f, 2.52f), 0.8f, 0.2f, Palette.Iron);
            // The front has the door in this place.
            if (side > 0) Window(m, new(0, 2.6f, 2.4f), 1.1f);
        }
    }

    static void Mill(PropMeshBuilder m, Colour roof, Colour walls)
    {
        m.Lathe(default, 14, walls, [3.4f, 0, 2.3f, 8.2f], walls);
        m.Lathe(default, 14, roof, [2.5f, 7.7f, 2.9f, 8.1f, 2.1f, 9.8f, 0.2f, 11.2f]);
        Door(m, 3.38f, Palette.Bark);
        // The plane z = 3.3 is clear of the roof, whose largest radius is 2.9, and of the wall,
        // whose radius is about 3 where the sails reach lowest.
        Vector3 hub = new(0, 8.4f, 3.3f);
        m.Ball(hub, 0.6f, Palette.Bark);
        for (int i = 0; i < 4; i++)
        {
            // The four arms are a quarter turn apart and start at a tenth of a turn, so the cross
            // stands askew.
            Vector3 direction = new(Flat.Direction(0.1f + i / 4f), 0);
            Vector3 side = new(-direction.Y, direction.X, 0);
            m.Sheet(Palette.Bark, hub, hub + direction * 5.4f, hub + direction * 5.4f - side * 0.3f,
                hub - side * 0.3f);
            // The cloth lies on the +side of the arm and the spar on the other, so they touch but
            // do not overlap in their common plane.
            m.Sheet(Palette.Peak, hub + direction * 1.3f, hub + direction * 5.3f, hub + direction * 5.3f + side * 1.6f,
                hub + direction * 1.3f + side * 1.1f);
        }
    }

    // ---- parts of houses

    /// <summary>Adds walls with two windows per side and storey.</summary>
    static void Walls(PropMeshBuilder m, Vector3 size, Colour colour, int storeys)
    {
        m.Box(default, size, colour);
        if (m.IsDetailed) m.Box(default, new(size.X + 0.2f, 0.7f, size.Z + 0.2f), colour.Mix(Palette.Rock, 0.6));
        for (int side = 0; side < 4; side++, m.Rotate(0.25f))
            for (int i = 0; i < 2 * storeys; i++)
            {
                // The door surround reaches 1.1 to each side. At 2.4 a framed window starts at
                // about 1.6, but at 1.7 it would start at 0.9 and cut into it.
                float lateral = (i % 2 * 2 - 1) * (side == 0 ? 2.4f : 1.7f); // the door is between those in front
                float front = (side % 2 == 0 ? size.Z : size.X) / 2;
                // Integer division gives the storey: i = 3 is the second window of the upper one,
                // at 1.4 + 2.8 = 4.2.
                Window(m, new(lateral, 1.4f + 2.8f * (i / 2), front), 1.25f);
            }
    }

    /// <summary>Adds a roof of two thick slopes over walls of this size. The ridge runs from back to front.</summary>
    static void Gable(PropMeshBuilder m, Vector3 walls, float rise, Colour roof, Colour colour)
    {
        const float Over = 0.8f, Thick = 0.6f;
        const int Courses = 3;
        // Fills the space under the slopes. Only the width tapers, so the gable ends stay upright.
        m.Box(Vector3.UnitY * walls.Y, walls with { Y = rise }, colour, new(0.01f, 1));
        Vector3 ridge = new(0, walls.Y + rise, 0);
        // Continues the slope past the wall: for the cottage it drops 0.8 * 3.4 / 3.7 = 0.74 below
        // the wall top.
        Vector3 eave = new(walls.X / 2 + Over, walls.Y - Over * rise * 2 / walls.X, 0);
        Vector3 front = new(0, 0, walls.Z / 2 + Over);
        Vector3 up = new(0, Thick, 0);
        // Perpendicular to the slope, which runs by (-walls.X / 2, rise). Its length does not
        // matter, as AddVertex normalizes it.
        Vector3 outward = new(rise, walls.X / 2, 0);
        for (int side = 0; side < 2; side++, m.Rotate(0.5f))
        {
            for (int course = 0; course < Courses; course++)
            {
                Vector3 a = Vector3.Lerp(eave, ridge, (float)course / Courses) + up;
                Vector3 b = Vector3.Lerp(eave, ridge, (course + 1f) / Courses) + up;
                m.Face(outward, roof.Lighter(0.09 * course), a - front, a + front, b + front, b - front);
            }
            m.Face(Vector3.UnitX, roof.Darker(), eave - front, eave + front, eave + up + front, eave + up - front);
            m.Face(-outward, roof.Darker(), eave - front, eave + front, ridge + front, ridge - front);
            foreach (var end in (ReadOnlySpan<Vector3>)[front, -front])
                m.Face(end, roof.Darker(), eave + end, ridge + end, ridge + up + end, eave + up + end);
        }
    }

    static void Door(PropMeshBuilder m, float wall, Colour colour)
    {
        // Must be more than 0.1 in front of the wall, because the plinth from Walls sticks out
        // that far.
        if (m.IsDetailed) m.Pane(new(0, 0, wall + 0.12f), 2.2f, 3.15f, Colour.White, arched: true);
        m.Pane(new(0, 0, wall + 0.16f), 1.75f, 2.9f, colour, arched: true);
        if (m.IsDetailed) m.Pane(new(0.5f, 1.3f, wall + 0.2f), 0.22f, 0.22f, Palette.Gold);
    }

    static void Window(PropMeshBuilder m, Vector3 sill, float width)
    {
        if (m.IsDetailed)
            m.Pane(sill + new Vector3(0, -0.18f, 0.04f), width + 0.36f, width * 1.25f + 0.36f, Palette.Plank,
                arched: true);
        // From afar a plain rectangle of 4 vertices replaces two arched panes of 8 each.
        m.Pane(sill + new Vector3(0, 0, 0.08f), width, width * 1.25f, Palette.Glass, arched: m.IsDetailed);
    }

    /// <summary>
    /// The foot has to lie inside the roof, since Box adds no underside.
    /// </summary>
    static void Chimney(PropMeshBuilder m, Vector3 foot)
    {
        m.Box(foot, new(1.1f, 2.7f, 1.1f), Palette.Paving);
        if (m.IsDetailed) m.Box(foot + Vector3.UnitY * 2.7f, new(1.45f, 0.35f, 1.45f), Palette.Plank);
    }

    static void Dial(PropMeshBuilder m, Vector3 middle, float radius, Colour colour)
    {
        int first = m.Count;
        for (int i = 0; i < 14; i++)
            m.AddVertex(middle + new Vector3(Flat.Direction(i / 14f) * radius, 0), Vector3.UnitZ, colour);
        m.Fan(first);
    }
}
