/*
 * Turns one line of a part into an item, which Cutter later cuts or draws. Read takes the first
 * word and picks the kind of item; shapes go through ReadShape, which hands curves and vases to
 * ReadPoints for their lists of points. The only state is the position of the TokenReader, so the
 * order of the read calls is the order of words in the line. Tags come last for each kind, and are
 * stored with the item rather than tested here.
 */
using System.Numerics;

namespace Content.Models;

/// <summary>
/// Reads the lines of a part: shapes, features of a face, floors and placed models. content/models/README.md describes
/// each kind of line.
/// </summary>
static class ItemReader
{
    /// <summary>
    /// The pivot is only the default centre of a fan. Arguments are evaluated from left to right,
    /// so reordering the read calls inside a constructor call changes the format of the line.
    /// </summary>
    public static Item Read(TokenReader line, Vector3 pivot)
    {
        var word = line.ReadWord("a shape");
        // Only spot, smile, with and the shapes pass this on. The star belongs to the first word:
        // "*paint ball" is a pair, while "paint *ball" is rejected as an unknown shape.
        var isPair = word.StartsWith('*'); // "*ball" adds a ball on both sides
        var keyword = word.TrimStart('*');
        switch (keyword)
        {
            case "eyes":
                var position = line.ReadVector2("position");
                var radii = line.ReadVector2("radii");
                // Without the option, the name "iris" itself is stored, and Cutter looks it up
                // among the order's and recipe's colours.
                var iris = line.ReadOption("iris", "iris");
                // A lid of 0 leaves the eye uncovered, see Face.Eye. Lid and slant are given
                // together or not at all.
                float lid = 0, slant = 0;
                if (line.TryTake("lid"))
                {
                    lid = line.ReadNumber("the fraction that the lid covers");
                    slant = line.ReadNumber("the lid's slant");
                }
                return new EyesItem(position, radii, iris, lid, slant, line.TryTake("wink"),
                    line.Source, line.ReadTags());
            case "spot":
                return new SpotItem(line.ReadVector2("position"), line.ReadVector2("radii"),
                    line.NumberFollows ? line.ReadNumber("the angle") : 0, line.ReadWord("a colour"), isPair,
                    line.Source, line.ReadTags());
            case "smile":
                return new SmileItem(line.ReadVector2("position"), line.ReadVector2("width and depth"),
                    line.ReadWord("a colour"), isPair, line.Source, line.ReadTags());
            case "mouth":
                return new MouthItem(line.ReadVector2("position"), line.ReadVector2("width and depth"),
                    line.Source, line.ReadTags());
            case "floor":
                return new FloorItem(line.ReadVector("centre"), line.ReadVector2("radii"), line.ReadWord("a colour"),
                    line.Source, line.ReadTags());
            case "place":
                // A placed model is the same item as strewn ones, with a count of 1 and no
                // distance from its position.
                return new PlaceItem(line.ReadWord("a model"), line.ReadVector("position"), line.ReadOption("turn", 0),
                    line.ReadOption("size", 1), Count: 1, Near: 0, Far: 0, line.Source, line.ReadTags());
            case "strew":
                // Strewn models take no turn from the line. The cast cuts off fractions of the
                // count, so 3.9 gives 3.
                return new PlaceItem(line.ReadWord("a model"), line.ReadVector("centre"), Turn: 0,
                    line.ReadOption("size", 1), (int)line.ReadNumber("count"),
                    line.ReadNumber("nearest"), line.ReadNumber("farthest"),
                    line.Source, line.ReadTags());
            case "with":
                return new TrimItem(line.ReadWord("a model"), line.ReadVector("position"), line.ReadNumber("size"),
                    line.ReadWord("a colour"), line.ReadRotation(), ReadFan(line, pivot), isPair,
                    line.Source, line.ReadTags());
            default:
                // For paint, the next word names the shape, and the rest of the line is read as
                // for that shape.
                bool paint = keyword == "paint";
                var (shape, colours) = ReadShape(line, paint ? line.ReadWord("a shape") : keyword);
                // Tested before the thickness is used for the default blend radius below.
                if (shape.Thickness <= 0) throw line.Error("the shape has no thickness");
                // all others, also a bead (a small ball), keep their own mesh, which needs far fewer vertices
                bool blendsByDefault = keyword is "ball" or "rod" or "ring";
                // Thickness 0.1 gives 0.04; from 0.2 upwards the limit of 0.08 holds. A painted
                // ball gets 0, because its keyword is "paint". The option "melt" overrides the
                // default for any shape.
                float defaultBlendRadius = blendsByDefault ? MathF.Min(0.08f, shape.Thickness * 0.4f) : 0;
                // The initialisers run from top to bottom, so the rotation is read before "melt".
                // The fan follows after both.
                shape = shape with
                {
                    Turn = line.ReadRotation(),
                    BlendRadius = line.ReadOption("melt", defaultBlendRadius),
                    Paint = paint,
                };
                return new ShapeItem(shape, colours, ReadFan(line, pivot), isPair, line.Source, line.ReadTags());
        }
    }

    static (Shape, string[] Colours) ReadShape(TokenReader line, string keyword)
    {
        // A curve has no centre to read, as its points are already in the coordinates of the part.
        if (keyword == "curve") return ReadCurve(line);
        var position = line.ReadVector("centre");
        // Leaves early, as a vase may have several colours, while the shapes below end with
        // exactly one.
        if (keyword == "vase") return ReadVase(line, position);
        // Only the matching arm runs, so just the numbers of that shape are taken from the line. A
        // dome stores its radii as the scale of the shared form Lathe.Dome.
        var shape = keyword switch
        {
            "ball" => CreateShape(ShapeKind.Ball, position, line.ReadVector("radii")),
            "bead" => CreateShape(ShapeKind.Ball, position, BeadRadii(line)),
            "dome" => CreateShape(ShapeKind.Form, position, line.ReadVector("radii")) with { Form = Lathe.Dome },
            "rod" => CreateShape(ShapeKind.Rod, position, line.ReadVector("end"),
                line.ReadNumber("radius"), line.ReadNumber("radius at the end")),
            "box" => CreateShape(ShapeKind.Box, position, line.ReadVector("half sizes"), line.ReadNumber("rounding")),
            "drum" => CreateShape(ShapeKind.Drum, position,
                new(line.ReadNumber("radius"), line.ReadNumber("half height"), 0), line.ReadNumber("rounding")),
            "ring" => CreateShape(ShapeKind.Ring, position, default, line.ReadNumber("radius"),
                line.ReadNumber("radius of the tube")),
            _ => throw line.Error($"'{keyword}' is not one of ball, bead, dome, rod, curve, vase, box, drum, ring, "
                + "paint, with, eyes, spot, smile, mouth, floor, place, strew"),
        };
        // Equal ends would leave the rod without a direction.
        if (shape.Kind == ShapeKind.Rod && position == shape.B) throw line.Error("the rod has no length");
        return (shape, [line.ReadWord("a colour")]);
    }

    /// <summary>Creates a shape. <see cref="Shape"/> says what a, b, r and r2 are for each kind.</summary>
    static Shape CreateShape(ShapeKind kind, Vector3 a, Vector3 b, float r = 0, float r2 = 0) =>
        new(kind, a, b, r, r2, default, 0, Quaternion.Identity, false);

    /// <summary>Reads one radius for all directions, or three.</summary>
    static Vector3 BeadRadii(TokenReader line)
    {
        float first = line.ReadNumber("radius");
        // A colour follows the radii, so a second number means that all three are given. "0.1"
        // alone gives 0.1 in each direction.
        return line.NumberFollows ? new(first, line.ReadNumber("radii"), line.ReadNumber("radii")) : new(first);
    }

    static (Shape, string[]) ReadCurve(TokenReader line)
    {
        // The radius travels as the fourth component. It is dropped when points are compared, so
        // two points at one place are refused even if their radii differ.
        var (points, bands, colours) = ReadPoints(line,
            () => new Vector4(line.ReadVector("point"), line.ReadNumber("radius")), p => p.AsVector3());
        // A fraction of 1 keeps the full thickness, so the default axis has no effect.
        var (flatDirection, flat) = line.TryTake("flat")
            ? (ReadAxis(line), line.ReadNumber("the fraction of the thickness"))
            : (Vector3.UnitZ, 1);
        if (flat is <= 0 or > 1) throw line.Error("'flat' needs a fraction between 0 and 1");
        var curve = new Curve(points, bands, flatDirection, flat);
        // Position zero and scale one leave the curve's points where the line puts them.
        return (CreateShape(ShapeKind.Form, default, Vector3.One) with { Form = curve }, colours);
    }

    static (Shape, string[]) ReadVase(TokenReader line, Vector3 position)
    {
        var (points, bands, colours) = ReadPoints(line, () => line.ReadVector2("radius and height"), p => new(p, 0));
        // The option is cut to a whole number; 0 stands for a vase without given sides.
        var lathe = new Lathe(points, bands, (int)line.ReadOption("sides", 0));
        return (CreateShape(ShapeKind.Form, position, Vector3.One) with { Form = lathe }, colours);
    }

    /// <summary>
    /// Reads one or more bands, each of them points followed by their colour. Bands contains the band's index for each
    /// point.
    /// </summary>
    static (List<T> Points, List<int> Bands, string[] Colours) ReadPoints<T>(
        TokenReader line, Func<T> read, Func<T, Vector3> toPosition)
    {
        // A word after a point ends the band. Two points, "red", one point, "blue" give the bands
        // 0, 0, 1 and two colours. The segment from the second to the third point is blue, since a
        // segment takes the band of the point it ends at.
        var points = new List<T>();
        var bands = new List<int>();
        var colours = new List<string>();
        while (line.NumberFollows)
        {
            points.Add(read());
            // The number of colours read so far is the index of the band still open. Its colour is
            // read before the loop can end, so each index has one.
            bands.Add(colours.Count);
            // Only neighbours are compared, also across bands, so a curve may return to an earlier
            // point.
            if (points.Count > 1 && toPosition(points[^1]) == toPosition(points[^2]))
                throw line.Error("two points in a row are the same");
            if (!line.NumberFollows) colours.Add(line.ReadWord("a colour"));
        }
        return points.Count < 2 ? throw line.Error("two points or more are needed") : (points, bands, [.. colours]);
    }

    /// <summary>
    /// Without "about", the copies turn around the part's pivot. Without "fan", Fan.One is used.
    /// </summary>
    static Fan ReadFan(TokenReader line, Vector3 pivot) =>
        line.TryTake("fan")
            ? new(ReadAxis(line), (int)line.ReadNumber("count"), line.ReadNumber("degrees"),
                line.ReadOption("about", pivot))
            : Fan.One;

    static Vector3 ReadAxis(TokenReader line) => line.ReadWord("x, y or z") switch
    {
        "x" => Vector3.UnitX,
        "y" => Vector3.UnitY,
        "z" => Vector3.UnitZ,
        var other => throw line.Error($"'{other}' is not one of x, y, z"),
    };
}
