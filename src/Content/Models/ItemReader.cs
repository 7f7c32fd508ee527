using System.Numerics;

namespace Content.Models;

/// <summary>Reads the lines of a part: shapes, features of a face, floors and placed models.</summary>
static class ItemReader
{
    public static Item Read(TokenReader line, Vector3 pivot)
    {
        var word = line.Word("a shape");
        var verb = word.TrimStart('*');
        var pair = word.StartsWith('*');
        switch (verb)
        {
            case "eyes":
                var position = line.TwoNumbers("place");
                var radii = line.TwoNumbers("radius");
                var iris = line.Word("iris", "iris");
                var lid = line.Take("lid") ? line.TwoNumbers("the lid's share and slant") : default;
                return new EyesItem(position, radii, iris, lid.X, lid.Y, line.Take("wink"), line.Source, line.When());
            case "spot":
                return new SpotItem(line.TwoNumbers("place"), line.TwoNumbers("radius"),
                    line.NumberFollows ? line.Number("turn") : 0, line.Word("a colour"), pair,
                    line.Source, line.When());
            case "smile":
                return new SmileItem(line.TwoNumbers("place"), line.TwoNumbers("width and depth"),
                    line.Word("a colour"), pair, line.Source, line.When());
            case "mouth":
                return new MouthItem(line.TwoNumbers("place"), line.TwoNumbers("width and depth"),
                    line.Source, line.When());
            case "floor":
                return new FloorItem(line.Vector("centre"), line.TwoNumbers("radius"), line.Word("a colour"),
                    line.Source, line.When());
            case "place":
                return new PlaceItem(line.Word("a model"), line.Vector("place"), line.Number("turn", 0),
                    line.Number("size", 1), Count: 1, Near: 0, Far: 0, line.Source, line.When());
            case "strew":
                return new PlaceItem(line.Word("a model"), line.Vector("centre"), Turn: 0,
                    line.Number("size", 1), (int)line.Number("count"), line.Number("nearest"), line.Number("farthest"),
                    line.Source, line.When());
            case "with":
                return new TrimItem(line.Word("a model"), line.Vector("place"), line.Number("size"),
                    line.Word("a colour"), line.Turn(), ReadFan(line, pivot), pair, line.Source, line.When());
            default:
                bool paint = verb == "paint";
                var (shape, colours) = ReadShape(line, paint ? line.Word("a shape") : verb);
                if (shape.Thickness <= 0) throw line.Error("the shape has no thickness");
                bool blends = verb is "ball" or "rod" or "ring";
                float defaultRadius = blends ? MathF.Min(0.08f, shape.Thickness * 0.4f) : 0;
                shape = shape with
                {
                    Turn = line.Turn(),
                    BlendRadius = line.Number("melt", defaultRadius),
                    Paint = paint,
                };
                return new ShapeItem(shape, colours, ReadFan(line, pivot), pair, line.Source, line.When());
        }
    }

    static (Shape, string[] Colours) ReadShape(TokenReader line, string verb)
    {
        if (verb == "curve") return ReadCurve(line);
        var a = line.Vector("centre");
        if (verb == "vase") return ReadVase(line, a);
        var shape = verb switch
        {
            "ball" => CreateShape(ShapeKind.Ball, a, line.Vector("radii")),
            "bead" => CreateShape(ShapeKind.Ball, a, BeadRadii(line)),
            "dome" => CreateShape(ShapeKind.Form, a, line.Vector("radii")) with { Form = Lathe.Dome },
            "rod" => CreateShape(ShapeKind.Rod, a, line.Vector("end"),
                line.Number("radius"), line.Number("second radius")),
            "box" => CreateShape(ShapeKind.Box, a, line.Vector("radii"), line.Number("radius")),
            "drum" => CreateShape(ShapeKind.Drum, a, new(line.Number("radius"), line.Number("half height"), 0),
                line.Number("radius")),
            "ring" => CreateShape(ShapeKind.Ring, a, default, line.Number("radius"), line.Number("second radius")),
            _ => throw line.Error($"'{verb}' is not one of ball, bead, dome, rod, curve, vase, box, drum, ring, paint, with, "
                + "eyes, spot, smile, mouth, floor, place, strew"),
        };
        if (shape.Kind == ShapeKind.Rod && a == shape.B) throw line.Error("the rod has no length");
        return (shape, [line.Word("a colour")]);
    }

    static Shape CreateShape(ShapeKind kind, Vector3 a, Vector3 b, float r = 0, float r2 = 0) =>
        new(kind, a, b, r, r2, default, 0, Quaternion.Identity, false);

    /// <summary>Reads one radius for all directions, or three.</summary>
    static Vector3 BeadRadii(TokenReader line)
    {
        float first = line.Number("radius");
        return line.NumberFollows ? new(first, line.Number("radii"), line.Number("radii")) : new(first);
    }

    static (Shape, string[]) ReadCurve(TokenReader line)
    {
        var (points, bands, colours) = ReadPoints(line,
            () => new Vector4(line.Vector("point"), line.Number("radius")), p => p.AsVector3());
        var (flatDirection, flat) = line.Take("flat") ? (ReadAxis(line), line.Number("share")) : (Vector3.UnitZ, 1);
        if (flat is <= 0 or > 1) throw line.Error("'flat' needs a fraction between 0 and 1");
        var curve = new Curve(points, bands, flatDirection, flat);
        return (CreateShape(ShapeKind.Form, default, Vector3.One) with { Form = curve }, colours);
    }

    static (Shape, string[]) ReadVase(TokenReader line, Vector3 position)
    {
        var (points, bands, colours) = ReadPoints(line, () => line.TwoNumbers("radius and height"), p => new(p, 0));
        var lathe = new Lathe(points, bands, (int)line.Number("sides", 0));
        return (CreateShape(ShapeKind.Form, position, Vector3.One) with { Form = lathe }, colours);
    }

    /// <summary>Reads one or more bands, each of them points followed by their colour.</summary>
    static (List<T> Points, List<int> Bands, string[] Colours) ReadPoints<T>(
        TokenReader line, Func<T> read, Func<T, Vector3> toPosition)
    {
        var points = new List<T>();
        var bands = new List<int>();
        var colours = new List<string>();
        while (line.NumberFollows)
        {
            points.Add(read());
            bands.Add(colours.Count);
            if (points.Count > 1 && toPosition(points[^1]) == toPosition(points[^2]))
                throw line.Error("two points in a row are the same");
            if (!line.NumberFollows) colours.Add(line.Word("a colour"));
        }
        return points.Count < 2 ? throw line.Error("two points or more are needed") : (points, bands, [.. colours]);
    }

    static Fan ReadFan(TokenReader line, Vector3 pivot) =>
        line.Take("fan")
            ? new(ReadAxis(line), (int)line.Number("count"), line.Number("degrees"), line.Vector("about", pivot))
            : Fan.One;

    static Vector3 ReadAxis(TokenReader line) => line.Word("x, y or z") switch
    {
        "x" => Vector3.UnitX,
        "y" => Vector3.UnitY,
        "z" => Vector3.UnitZ,
        var other => throw line.Error($"'{other}' is not one of x, y, z"),
    };
}
