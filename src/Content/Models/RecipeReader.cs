using System.Numerics;

namespace Content.Models;

/// <summary>Reads recipe files; content/models/README.md explains them.</summary>
static class RecipeReader
{
    public static Dictionary<string, Recipe> ReadAll(string folder)
    {
        var recipes = new Dictionary<string, Recipe>();
        foreach (var path in Directory.EnumerateFiles(folder, "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            Read(Words.In(path, $"content/models/{Path.GetRelativePath(folder, path)}"), recipes);
        return recipes;
    }

    public static void Read(IEnumerable<Words> lines, Dictionary<string, Recipe> recipes)
    {
        Recipe? recipe = null;
        PartRecipe? part = null;
        foreach (var line in lines)
        {
            if (line.Indented)
            {
                if (part is null) throw line.Error("a shape needs a part above it");
                part.Items.Add(ReadItem(line));
                continue;
            }
            var verb = line.Word("a word");
            if (verb == "model")
            {
                recipe = new(line.Word("the model's name"), line.Source);
                if (!recipes.TryAdd(recipe.Name, recipe)) throw line.Error($"model {recipe.Name} is already at {recipes[recipe.Name].Source}");
                if (line.Take("like")) Copy(line, recipes, recipe);
                line.When();
                part = null;
                continue;
            }
            if (recipe is null) throw line.Error("the file must start with a model");
            switch (verb)
            {
                case "moves":
                    recipe.Moves = line.Word("the name of the clips");
                    line.When();
                    break;
                case "sky":
                    recipe.Sky = (line.Word("the upper colour"), line.Word("the lower colour"));
                    line.When();
                    break;
                case "lean":
                    recipe.Lean = line.Number("the angle");
                    line.When();
                    break;
                case "colour":
                    recipe.Colours.Add(new(line.Word("the colour's name"), line.Word("the colour"), line.Source, line.When()));
                    break;
                case "wear":
                    recipe.Worn.Add(new(line.Word("the recipe's name"), Option(line, "on", ""), line.Take("at") ? line.Vector("at") : default,
                        line.Number("size", 1), line.Source, line.When()));
                    break;
                case "part":
                    recipe.Parts.Add(part = ReadPart(line));
                    break;
                default:
                    throw line.Error($"'{verb}' is not one of model, moves, sky, lean, colour, wear, part");
            }
        }
    }

    static void Copy(Words line, Dictionary<string, Recipe> recipes, Recipe recipe)
    {
        var name = line.Word("the other model's name");
        if (!recipes.TryGetValue(name, out var other)) throw line.Error($"model {name} must be written above");
        recipe.Moves = other.Moves;
        recipe.Sky = other.Sky;
        recipe.Lean = other.Lean;
        recipe.Parts.AddRange(other.Parts);
        recipe.Colours.AddRange(other.Colours);
        recipe.Worn.AddRange(other.Worn);
    }

    static PartRecipe ReadPart(Words line)
    {
        var name = line.Word("the part's name");
        return new(name.TrimEnd('*'), name.EndsWith('*'), Option(line, "of", ""), line.Take("at") ? line.Vector("at") : default,
            line.Number("cell", 0), line.Source, line.When());
    }

    static string Option(Words line, string word, string otherwise) => line.Take(word) ? line.Word(word) : otherwise;

    static Item ReadItem(Words line)
    {
        var verb = line.Word("a shape");
        bool pair = verb.StartsWith('*');
        switch (verb.TrimStart('*'))
        {
            case "eyes":
                return new EyesItem(Flat(line, "place"), Flat(line, "radius"), Option(line, "iris", "iris"), line.Source, line.When());
            case "spot":
                return new SpotItem(Flat(line, "place"), Flat(line, "radius"), line.NumberFollows ? line.Number("turn") : 0,
                    line.Word("a colour"), pair, line.Source, line.When());
            case "smile":
                return new SmileItem(Flat(line, "place"), line.Number("width"), line.Number("depth"), line.Word("a colour"), pair, line.Source, line.When());
            case "floor":
                return new FloorItem(line.Vector("centre"), Flat(line, "radius"), line.Word("a colour"), line.Source, line.When());
            case "place":
                return new PlaceItem(line.Word("a model"), line.Vector("place"), line.Number("turn", 0), line.Number("size", 1), 1, 0, 0, line.Source, line.When());
            case "strew":
                return new PlaceItem(line.Word("a model"), line.Vector("centre"), 0, line.Number("size", 1), (int)line.Number("count"),
                    line.Number("nearest"), line.Number("farthest"), line.Source, line.When());
            case "paint":
                return ReadShape(line, line.Word("a shape"), pair, true);
            default:
                return ReadShape(line, verb.TrimStart('*'), pair, false);
        }
    }

    static ShapeItem ReadShape(Words line, string verb, bool pair, bool paint)
    {
        var a = line.Vector("centre");
        Vector3 b = default;
        float r = 0, r2 = 0;
        var kind = verb switch
        {
            "ball" => ShapeKind.Ball,
            "rod" => ShapeKind.Rod,
            "box" => ShapeKind.Box,
            "drum" => ShapeKind.Drum,
            "ring" => ShapeKind.Ring,
            _ => throw line.Error($"'{verb}' is not one of ball, rod, box, drum, ring, paint, eyes, spot, smile, floor, place, strew"),
        };
        if (kind == ShapeKind.Drum) b = new(line.Number("radius"), line.Number("half height"), 0);
        else if (kind != ShapeKind.Ring) b = line.Vector(kind == ShapeKind.Rod ? "end" : "radii");
        if (kind != ShapeKind.Ball) r = line.Number("radius");
        if (kind is ShapeKind.Rod or ShapeKind.Ring) r2 = line.Number("second radius");
        if (kind == ShapeKind.Rod && a == b) throw line.Error("the rod has no length");

        var colour = line.Word("a colour");
        var turn = line.Take("turn") ? Turn(line.Vector("turn")) : Quaternion.Identity;
        float melt = line.Number("melt", -1);
        var shape = new Shape(kind, a, b, r, r2, default, melt, turn, paint);
        if (shape.Thickness <= 0) throw line.Error("the shape has no thickness");
        bool soft = kind is ShapeKind.Ball or ShapeKind.Rod or ShapeKind.Ring;
        return new(melt < 0 ? shape with { Melt = soft ? MathF.Min(0.08f, shape.Thickness * 0.4f) : 0 } : shape, colour, pair, line.Source, line.When());
    }

    static Quaternion Turn(Vector3 degrees)
    {
        var turn = degrees * MathF.PI / 180;
        return Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z);
    }

    static Vector2 Flat(Words line, string what) => new(line.Number(what), line.Number(what));
}
