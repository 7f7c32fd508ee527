/*
 * Turns a recipe into a list of pieces, each with a solid, a transform and a mesh. The public
 * Assemble starts a recursion: a recipe's colours are set first, then its parts are added in
 * order, then the recipes it wears are assembled in the same way at their own placement. AddPart
 * makes shapes from the items, meshes them and adds floors, placed models and face features. The
 * colour table and the piece list are shared by the whole recursion, so a parent must be added
 * before its children, and an instance serves one model.
 */
using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>Builds the pieces of a model, one for each part, from the recipe lines that apply to a variant.</summary>
/// <param name="tooThin">Receives file and line of parts too thin for their grid. If given, no mesh is built.</param>
sealed class ModelAssembler(ModelMaker maker, ModelVariant variant, List<string>? tooThin = null)
{
    /// <summary>
    /// A copy, because recipes and trims write to it and the variant's own dictionary must not
    /// change.
    /// </summary>
    readonly Dictionary<string, Colour> colours = new(variant.Colours);
    readonly List<Piece> pieces = [];

    /// <summary>Where a part is placed: worn parts are moved and scaled, the left one of a pair is mirrored.</summary>
    readonly record struct Placement(Vector3 Position, float Size, bool IsLeft = false)
    {
        public Vector3 Transform(Vector3 point) => Position + (IsLeft ? Shape.Mirror(point) : point) * Size;
        public Vector2 Transform(Vector2 point, float side) =>
            new(Position.X + point.X * Size * side, Position.Y + point.Y * Size);
        /// <summary>Returns 1 for the right side and -1 for the left one, which is mirrored.</summary>
        public float[] SidesOf(Item item) => item.Pair ? [1, -1] : [IsLeft ? -1 : 1];
    }

    public List<Piece> Assemble(Recipe recipe)
    {
        Assemble(recipe, "", new(default, 1));
        return pieces;
    }

    /// <summary>
    /// A defined name wins over a hex reading of the same text.
    /// </summary>
    public Colour FindColour(string name, string source) =>
        colours.TryGetValue(name, out var colour) || Engine.Colour.TryHex(name, out colour) ? colour
        : throw new ContentException($"{source}: no colour '{name}'");

    /// <summary>
    /// Every tag must hold, so an empty list applies to any variant. A leading '!' demands that the
    /// variant lacks the tag.
    /// </summary>
    bool Applies(string[] when) =>
        when.All(tag => tag[0] == '!' ? !variant.Tags.Contains(tag[1..]) : variant.Tags.Contains(tag));

    void Assemble(Recipe recipe, string parent, Placement placement)
    {
        // Resolved one by one, so a line may use a colour set by the line before it. A colour of
        // the same name from the variant is overwritten.
        foreach (var line in recipe.Colours.Where(c => Applies(c.When)))
            colours[line.Name] = FindColour(line.Value, line.Source);
        foreach (var part in recipe.Parts.Where(p => Applies(p.When)))
        {
            var parentName = part.Parent == "" ? parent : part.Parent;
            if (!part.Pair) AddPart(part, part.Name, parentName, placement);
            else
            {
                AddPart(part, part.Name + "_r", OnSameSide(parentName, "_r"), placement);
                AddPart(part, part.Name + "_l", OnSameSide(parentName, "_l"), placement with { IsLeft = true });
            }
        }
        // Comes after the parts, so that worn recipes can hang on them. Sizes multiply: a recipe
        // worn at 0.5 by one worn at 0.8 is built at 0.4.
        foreach (var worn in recipe.Attachments.Where(w => Applies(w.When)))
            Assemble(maker.Find(worn.Recipe, worn.Source), worn.Parent,
                new(placement.Transform(worn.Position), worn.Size * placement.Size));

        // a pair on a pair: the right part is attached to the right one, the left to the left
        string OnSameSide(string name, string side) => pieces.Exists(p => p.Name == name + side) ? name + side : name;
    }

    void AddPart(PartRecipe part, string name, string parentName, Placement placement)
    {
        var parent = parentName == "" ? null
            : pieces.Find(p => p.Name == parentName)
                ?? throw new ContentException(
                    $"{part.Source}: part {name} hangs on {parentName}, which is not above it");
        var items = part.Items.FindAll(i => Applies(i.When));
        // Stays parallel to items: an item without shapes gets an empty list, so that an index
        // means the same item in both.
        var shapes = items.ConvertAll(item => CreateShapes(item, placement).ToList());
        var solid = new SignedDistanceField([.. shapes.SelectMany(s => s)]);
        var piece = new Piece(name, parent, placement.Transform(part.Pivot), solid, new())
        {
            Landmark = part.Landmark,
        };
        // Applied from left to right: pivot to the origin, scale, turn, back to the shifted pivot,
        // then the parent's transform, which Piece's initializer has put in Transform. With the
        // pivot at height 1 and size 2, a point at 1.5 goes to 0.5, 1 and then 2. The scale omits
        // placement.Size because the shapes already contain it.
        piece.Transform = Matrix4x4.CreateTranslation(-piece.Pivot) * Matrix4x4.CreateScale(part.Size)
            * Matrix4x4.CreateFromQuaternion(placement.IsLeft ? Shape.Mirror(part.Turn) : part.Turn)
            * Matrix4x4.CreateTranslation(placement.Transform(part.Pivot + part.Shift)) * piece.Transform;
        pieces.Add(piece);
        var (singles, blended) = SeparateShapes(piece.Solid.Shapes);
        // The grid lies in the solid's coordinates, so dividing by the piece's scale keeps the
        // cell size in the finished model: 0.06 at scale 2 becomes 0.03. An authored cell still
        // needs placement.Size, whereas ComputeCellSize measures shapes that are already scaled.
        float cell = blended.IsEmpty
            ? 0
            : (part.Cell > 0 ? part.Cell * placement.Size : ComputeCellSize(blended)) / piece.Size;
        if (tooThin is not null)
        {
            if (!blended.IsEmpty && SurfaceNets.IsTooThin(blended, cell)) tooThin.Add(part.Source);
            return;
        }
        foreach (var (shape, paints) in singles)
            if (shape.Form is null) PrimitiveMesher.Add(piece.Mesh, shape, paints, piece.Size);
            else FormMesher.Add(piece.Mesh, shape, paints, piece.Size);
        if (!blended.IsEmpty) SurfaceNets.Add(piece.Mesh, blended, cell);

        // each spot raises the features after it, so that they cover it
        float lift = 0.008f;
        for (int i = 0; i < items.Count; i++)
            switch (items[i])
            {
                case FloorItem floor:
                    Scenery.AddFloor(piece.Mesh, floor, FindColour(floor.Colour, floor.Source));
                    break;
                case PlaceItem place:
                    // Built by a separate assembler, which gets none of this variant's tags or
                    // colours, only ink.
                    Scenery.AddModels(piece.Mesh, place,
                        maker.Make(new(place.Model, place.Model, place.Source, [], new() { ["ink"] = Face.Ink })));
                    break;
                case FaceItem feature:
                    // Only shapes from items above the feature count, so the order of the items
                    // decides what a face can lie on.
                    var front = new SignedDistanceField([.. shapes.Take(i).SelectMany(s => s)]);
                    if (front.IsEmpty) throw new ContentException($"{feature.Source}: a face needs a shape above it");
                    foreach (float side in placement.SidesOf(feature))
                        AddFeature(feature, piece, front, placement, side, lift);
                    // Raised after both sides, so that a pair is level. A smile below two spots
                    // gets 0.008 + 2 * 0.003 + 0.003 = 0.017.
                    if (feature is SpotItem) lift += 0.003f;
                    break;
            }
        // Moves only vertices already in the mesh, so it comes last. The offset grows with the
        // square of the distance, hence the division: at size 0.5 a depth of 0.4 becomes 0.8, and
        // 0.8 * 0.5 * 0.5 = 0.2 is half of the full-size offset.
        piece.Mesh.Bend(piece.Pivot.X, part.Bend / placement.Size);
    }

    IEnumerable<Shape> CreateShapes(Item item, Placement placement) =>
        from shape in CreateShapes(item)
        from side in placement.SidesOf(item)
        select (side < 0 ? shape.Mirrored() : shape)
            .Transformed(placement.Position, placement.Size, Quaternion.Identity);

    IEnumerable<Shape> CreateShapes(Item item)
    {
        if (item is ShapeItem one)
        {
            var bands = Array.ConvertAll(one.Colours, name => FindColour(name, item.Source));
            return one.Fan.CopiesOf(one.Shape with { Colour = bands[0], Bands = bands });
        }
        if (item is not TrimItem trim) return [];
        // the small recipe's name for the colour that it is given
        colours["own"] = FindColour(trim.Colour, item.Source);
        // Pools the items of all parts and checks only the items' own conditions; pivot, size and
        // turn of those parts play no role here.
        var lines = maker.Find(trim.Model, item.Source).Parts.SelectMany(p => p.Items).Where(i => Applies(i.When));
        return
        [
            .. from line in lines
               from shape in CreateShapes(line, new(default, 1))
               from copy in trim.Fan.CopiesOf(shape.Transformed(trim.Position, trim.Size, trim.Turn))
               select copy,
        ];
    }

    void AddFeature(FaceItem item, Piece piece, SignedDistanceField front, Placement placement, float side, float lift)
    {
        var face = new Face(front, item is EyesItem ? new() : piece.Mesh, item.Source);
        var position = placement.Transform(item.Position, side);
        var size = item.Size * placement.Size;
        switch (item)
        {
            case EyesItem eyes:
                // Eyes become a child piece with its own mesh and a pivot on the face. Its
                // transform starts as the parent's, so it needs no placement of its own.
                var pivot = face.ProjectOntoFace(position);
                pieces.Add(new(side > 0 ? "eye_r" : "eye_l", piece, pivot, new([]), face.Mesh));
                float lid = eyes.Wink && side < 0 ? 1 : eyes.Lid;
                float slope = MathF.Tan(float.DegreesToRadians(eyes.Slant)) * side;
                // Unlike FindColour, this reads no hex value, and an unknown name gives ink
                // instead of an error.
                face.AddEye(position, size, colours.GetValueOrDefault(eyes.Iris, Face.Ink), lid, slope, lift + 0.003f);
                break;
            case SpotItem oval:
                face.AddOval(position, size, oval.Turn * side, FindColour(oval.Colour, item.Source), lift);
                break;
            case SmileItem smile:
                face.AddLine(position, size.X, size.Y, FindColour(smile.Colour, item.Source), lift + 0.003f);
                break;
            case MouthItem:
                face.AddMouth(position, size.X, size.Y, lift + 0.003f);
                break;
        }
    }

    /// <summary>
    /// Separates shapes that blend with no other, and can have a mesh of their own, from the rest. Each is coloured by
    /// the paint written below it.
    /// </summary>
    static (List<(Shape Shape, List<Shape> Paints)> Singles, SignedDistanceField Blended) SeparateShapes(
        IReadOnlyList<Shape> shapes)
    {
        // A lone shape with a blend radius has no partner, so it needs no grid. Unpainted balls
        // with radii 0.1, 0 and 0 are all singles; with 0.1, 0.1 and 0 the first two go to the
        // grid.
        bool onlyOneBlends = shapes.Count(s => !s.Paint && s.BlendRadius > 0) == 1;
        var singles = new List<(Shape, List<Shape>)>();
        var rest = new List<Shape>();
        for (int i = 0; i < shapes.Count; i++)
        {
            var shape = shapes[i];
            var paints = shapes.Skip(i).Where(s => s.Paint).ToList();
            bool blends = shape.BlendRadius > 0 && !onlyOneBlends;
            // Paint also stays in the rest, in its written order, so that it colours the blended
            // shapes above it too.
            if (shape.Paint || blends || !PrimitiveMesher.Supports(shape, paints.Count > 0)) rest.Add(shape);
            else singles.Add((shape, paints));
        }
        return (singles, new(rest));
    }

    /// <summary>Returns the cell size of the grid: the thinner the thinnest shape, the finer.</summary>
    static float ComputeCellSize(SignedDistanceField solid) =>
        Math.Clamp(solid.Bodies.Min(b => b.Thickness) * 0.6f, 0.055f, 0.09f);
}
