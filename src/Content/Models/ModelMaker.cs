using System.Numerics;
using Engine;
using Engine.Models;

namespace Content.Models;

/// <summary>One model to make: a recipe with the tags and colours that tell it apart.</summary>
sealed record Order(string Name, string Recipe, float Size, string[] Tags, Dictionary<string, Colour> Colours);

/// <summary>Makes models from recipes. Several threads may use it at once.</summary>
sealed class ModelMaker(Dictionary<string, Recipe> recipes, Dictionary<string, ClipSet> clips)
{
    static readonly Colour Ink = new(31, 26, 46);

    sealed record Piece(string Name, string Parent, string Source, Vector3 Pivot, Solid Solid, MeshBuilder Mesh);

    public Model Make(Order order)
    {
        if (!recipes.TryGetValue(order.Recipe, out var recipe)) throw new ContentException($"content/models: no model {order.Recipe} for {order.Name}");
        var colours = new Dictionary<string, Colour>(order.Colours);
        var pieces = new List<Piece>();
        Cut(recipe, order, colours, "", default, 1, pieces);
        if (pieces.Count == 0) throw new ContentException($"{recipe.Source}: model {recipe.Name} has no parts");

        Shade(pieces);
        var lean = Quaternion.CreateFromAxisAngle(Vector3.UnitX, recipe.Lean * MathF.PI / 180);
        var parts = new List<ModelPart>();
        foreach (var piece in pieces)
        {
            int parent = piece.Parent == "" ? -1 : parts.FindIndex(p => p.Name == piece.Parent);
            if (parent < 0 && piece.Parent != "") throw new ContentException($"{piece.Source}: part {piece.Name} hangs on {piece.Parent}, which is not above it");
            var rest = Vector3.Transform(piece.Pivot - (parent < 0 ? default : pieces[parent].Pivot), lean) * order.Size;
            parts.Add(new(piece.Name, parent, rest, piece.Mesh.Count == 0 ? null : piece.Mesh.Build(piece.Pivot, lean, order.Size, recipe.Sky is not null)));
        }

        var set = ClipSet.None;
        if (recipe.Moves != "" && !clips.TryGetValue(recipe.Moves, out set)) throw new ContentException($"{recipe.Source}: no clips {recipe.Moves}");
        Sky? sky = recipe.Sky is { } s ? new Sky(Find(s.Top, recipe.Source, colours), Find(s.Horizon, recipe.Source, colours)) : null;
        return new(order.Name, [.. parts], set, sky);
    }

    void Cut(Recipe recipe, Order order, Dictionary<string, Colour> colours, string parent, Vector3 at, float size, List<Piece> pieces)
    {
        foreach (var line in recipe.Colours)
            if (Holds(line.When, order.Tags)) colours[line.Name] = Find(line.Value, line.Source, colours);

        foreach (var part in recipe.Parts)
        {
            if (!Holds(part.When, order.Tags)) continue;
            var on = part.Parent == "" ? parent : part.Parent;
            if (!part.Pair) CutPart(part, part.Name, on, false);
            else
            {
                CutPart(part, part.Name + "_r", Sided(on, "_r"), false);
                CutPart(part, part.Name + "_l", Sided(on, "_l"), true);
            }
        }
        foreach (var worn in recipe.Worn)
        {
            if (!Holds(worn.When, order.Tags)) continue;
            if (!recipes.TryGetValue(worn.Recipe, out var other)) throw new ContentException($"{worn.Source}: no model {worn.Recipe}");
            Cut(other, order, colours, worn.Parent, at + worn.At * size, worn.Size * size, pieces);
        }

        // a pair on a pair hangs on its own side
        string Sided(string name, string side) => pieces.Exists(p => p.Name == name + side) ? name + side : name;

        void CutPart(PartRecipe part, string name, string on, bool mirror)
        {
            var items = part.Items.Where(i => Holds(i.When, order.Tags)).ToList();
            var shapes = new List<Shape>();
            foreach (var item in items.OfType<ShapeItem>())
            {
                var shape = item.Shape with { Colour = Find(item.Colour, item.Source, colours) };
                if (!mirror || item.Pair) shapes.Add(shape.Placed(at, size));
                if (mirror || item.Pair) shapes.Add(shape.Mirrored().Placed(at, size));
            }
            var solid = new Solid(shapes);
            var mesh = new MeshBuilder();
            Wrap(mesh, shapes, part.Cell * size);
            pieces.Add(new(name, on, part.Source, at + (mirror ? Shape.Mirror(part.Pivot) : part.Pivot) * size, solid, mesh));

            foreach (var item in items)
                if (item is not ShapeItem) Decorate(item, name, solid, mesh);
        }

        void Decorate(Item item, string part, Solid solid, MeshBuilder mesh)
        {
            if (item is EyesItem or SpotItem or SmileItem && solid.IsEmpty) throw new ContentException($"{item.Source}: the part has no face");
            var face = new Face(solid, mesh, item.Source);
            Colour Of(string colour) => Find(colour, item.Source, colours);
            Vector2 On(Vector2 place, float side) => new(at.X + place.X * size * side, at.Y + place.Y * size);
            float[] sides = item.Pair ? [1, -1] : [1];
            switch (item)
            {
                case EyesItem eyes:
                    foreach (float side in sides)
                    {
                        var eye = new MeshBuilder();
                        var place = On(eyes.At, side);
                        DrawEye(new Face(solid, eye, item.Source), place, eyes.Radii * size, colours.GetValueOrDefault(eyes.Iris, Ink));
                        pieces.Add(new(side > 0 ? "eye_r" : "eye_l", part, item.Source, new(place, solid.FromFront(place.X, place.Y)!.Value.Z), solid, eye));
                    }
                    break;
                case SpotItem spot:
                    foreach (float side in sides) face.Oval(On(spot.At, side), spot.Radii * size, spot.Turn * side, Of(spot.Colour), 0.008f);
                    break;
                case SmileItem smile:
                    foreach (float side in sides) face.Line(On(smile.At, side), smile.Width * size, smile.Depth * size, Of(smile.Colour), 0.012f);
                    break;
                case FloorItem floor:
                    AddFloor(mesh, floor, Of(floor.Colour));
                    break;
                case PlaceItem place:
                    Place(mesh, place);
                    break;
            }
        }
    }

    /// <summary>A dark oval with a coloured lower half and two white glints.</summary>
    static void DrawEye(Face face, Vector2 at, Vector2 radii, Colour iris)
    {
        face.Oval(at, radii, 0, Ink, 0.010f);
        face.Oval(at - new Vector2(0, radii.Y * 0.42f), radii * new Vector2(0.66f, 0.42f), 0, Colour.Lerp(Ink, iris, 0.62f), 0.014f);
        face.Oval(at + radii * new Vector2(-0.26f, 0.40f), new(MathF.Min(radii.X, radii.Y) * 0.42f), 0, Colour.White, 0.018f);
        face.Oval(at + radii * new Vector2(0.34f, -0.40f), new(MathF.Min(radii.X, radii.Y) * 0.17f), 0, Colour.White, 0.018f);
    }

    static void AddFloor(MeshBuilder mesh, FloorItem floor, Colour colour)
    {
        const int corners = 40;
        int centre = mesh.Add(floor.At, Vector3.UnitY, colour);
        for (int i = 0; i < corners; i++)
        {
            var (z, x) = MathF.SinCos(i * MathF.Tau / corners);
            mesh.Add(floor.At + new Vector3(x * floor.Radii.X, 0, z * floor.Radii.Y), Vector3.UnitY, colour);
            mesh.Triangle(centre, centre + 1 + (i + 1) % corners, centre + 1 + i);
        }
    }

    void Place(MeshBuilder mesh, PlaceItem item)
    {
        var model = Make(new(item.Model, item.Model, 1, [], []));
        var strewn = new Random(item.Model.Length * 7919 + item.Count * 131 + (int)(item.Near * 17));
        for (int i = 0; i < item.Count; i++)
        {
            var at = item.At;
            float turn = item.Turn, size = item.Size;
            if (item.Far > 0)
            {
                // even steps around the ring, so that nothing clumps
                var (z, x) = MathF.SinCos((i + strewn.NextSingle() * 0.7f) * MathF.Tau / item.Count);
                at += new Vector3(x, 0, z) * (item.Near + (item.Far - item.Near) * strewn.NextSingle());
                turn = strewn.NextSingle() * 360;
                size *= 0.8f + 0.4f * strewn.NextSingle();
            }
            var places = new Vector3[model.Parts.Length];
            for (int p = 0; p < places.Length; p++)
            {
                var part = model.Parts[p];
                places[p] = part.Rest + (part.Parent < 0 ? default : places[part.Parent]);
                var turned = Vector3.Transform(places[p] * size, Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn * MathF.PI / 180));
                if (part.Mesh is not null) mesh.Add(part.Mesh, at + turned, turn, size);
            }
        }
    }

    static void Shade(List<Piece> pieces)
    {
        var solids = pieces.Where(p => !p.Solid.IsEmpty && !p.Name.StartsWith("eye_")).Select(p => p.Solid).ToArray();
        foreach (var piece in pieces)
            if (!piece.Solid.IsEmpty && !piece.Name.StartsWith("eye_")) piece.Mesh.Shade((at, normal) => Open(at, normal, 0.07f) * 0.55f + Open(at, normal, 0.2f) * 0.45f);

        float Open(Vector3 at, Vector3 normal, float far)
        {
            float free = far;
            foreach (var solid in solids) free = MathF.Min(free, solid.Distance(at + normal * far));
            return free / far;
        }
    }

    /// <summary>Shapes with melt 0, and those that are alone, are wrapped one by one.</summary>
    static void Wrap(MeshBuilder mesh, List<Shape> shapes, float cell)
    {
        var paints = shapes.Where(s => s.Paint).ToList();
        var bodies = shapes.Where(s => !s.Paint).ToList();
        var single = bodies.Where(s => SingleMesher.Takes(s, paints.Count > 0) && (s.Melt == 0 || bodies.Count == 1)).ToList();
        foreach (var shape in single) SingleMesher.Add(mesh, shape, paints);
        var melted = new Solid(shapes.Except(single).ToList());
        if (!melted.IsEmpty) SolidMesher.Add(mesh, melted, cell > 0 ? cell : Cell(melted));
    }

    /// <summary>Coarse on bodies, fine on what is thin.</summary>
    static float Cell(Solid solid) => Math.Clamp(solid.Bodies.Min(b => b.Thickness) * 0.6f, 0.055f, 0.09f);

    static bool Holds(string[] when, string[] tags) => when.All(tag => tag[0] == '!' ? !tags.Contains(tag[1..]) : tags.Contains(tag));

    static Colour Find(string name, string source, Dictionary<string, Colour> colours) =>
        colours.TryGetValue(name, out Colour colour) || Colour.TryHex(name, out colour) ? colour
        : throw new ContentException($"{source}: no colour '{name}'");
}
