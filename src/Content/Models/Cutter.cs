/*
 * Turns a recipe into pieces with meshes for one order. The public Cut starts at the root, and the
 * private one calls itself for worn recipes, after the colours and parts of the recipe that wears
 * them. CutPart gathers the shapes of a part, meshes them singly or melted together, then draws
 * flat features onto them. Colours and pieces are shared by the whole run, so the order of lines
 * in a recipe matters, and a second call of Cut would add to the pieces of the first.
 */
using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>Goes through the lines of a recipe that hold for one order, and cuts a piece for each part.</summary>
/// <param name="torn">If given, it gets file and line of each part that would tear, and no mesh is made.</param>
sealed class Cutter(ModelMaker maker, Order order, List<string>? torn = null)
{
    /// <summary>
    /// A copy, because colour lines and trims overwrite entries, which must not reach the order.
    /// </summary>
    readonly Dictionary<string, Colour> colours = new(order.Colours);
    readonly List<Piece> pieces = [];

    /// <summary>Where the lines of a part land: worn parts are moved and sized, the left one of a pair is mirrored.</summary>
    readonly record struct Spot(Vector3 At, float Size, bool Left = false)
    {
        public Vector3 Point(Vector3 point) => At + (Left ? Shape.Mirror(point) : point) * Size;
        /// <summary>
        /// Left is not looked at here; the side comes from Sides, which yields -1 for a left part.
        /// With At.X 1, Size 2 and x 0.5, side 1 gives 2 and side -1 gives 0.
        /// </summary>
        public Vector2 Point(Vector2 point, float side) => new(At.X + point.X * Size * side, At.Y + point.Y * Size);
        public float[] Sides(Item item) => item.Pair ? [1, -1] : [Left ? -1 : 1];
    }

    public List<Piece> Cut(Recipe recipe)
    {
        Cut(recipe, "", new(default, 1));
        return pieces;
    }

    public Colour Colour(string name, string source) =>
        colours.TryGetValue(name, out var colour) || Engine.Colour.TryHex(name, out colour) ? colour
        : throw new ContentException($"{source}: no colour '{name}'");

    /// <summary>
    /// An empty list holds. "!hat" holds if the order lacks the tag "hat".
    /// </summary>
    bool Holds(string[] when) => when.All(tag => tag[0] == '!' ? !order.Tags.Contains(tag[1..]) : order.Tags.Contains(tag));

    void Cut(Recipe recipe, string parent, Spot spot)
    {
        // Each value is resolved before the next line, so a colour may refer to one set above it.
        // Worn recipes write to the same dictionary, and their colours stay in force afterwards.
        foreach (var line in recipe.Colours.Where(c => Holds(c.When))) colours[line.Name] = Colour(line.Value, line.Source);
        foreach (var part in recipe.Parts.Where(p => Holds(p.When)))
        {
            // A part that names no parent hangs on whatever its recipe is worn on; at the root
            // that is nothing.
            var on = part.Parent == "" ? parent : part.Parent;
            if (!part.Pair) CutPart(part, part.Name, on, spot);
            else
            {
                CutPart(part, part.Name + "_r", Sided(on, "_r"), spot);
                CutPart(part, part.Name + "_l", Sided(on, "_l"), spot with { Left = true });
            }
        }
        foreach (var worn in recipe.Worn.Where(w => Holds(w.When)))
            Cut(maker.Find(worn.Recipe, worn.Source), worn.Parent, new(spot.Point(worn.At), worn.Size * spot.Size));

        // a pair on a pair hangs on its own side
        string Sided(string name, string side) => pieces.Exists(p => p.Name == name + side) ? name + side : name;
    }

    void CutPart(PartRecipe part, string name, string on, Spot spot)
    {
        // Only pieces cut earlier are found, so parents precede their children in the list.
        // Footing.FallHeight needs this order to look up a parent's matrix.
        var parent = on == "" ? null
            : pieces.Find(p => p.Name == on)
                ?? throw new ContentException($"{part.Source}: part {name} hangs on {on}, which is not above it");
        var items = part.Items.FindAll(i => Holds(i.When));
        // One list per item, under the same index as in items, so that a feature can later take
        // just the shapes above it.
        var shapes = items.ConvertAll(item => Shapes(item, spot).ToList());
        var piece = new Piece(name, parent, spot.Point(part.Pivot), new([.. shapes.SelectMany(s => s)]), new()) { By = part.By };
        // Applied from left to right: the pivot goes to the origin, size and turn act about it,
        // then it goes to its shifted place. In a spot of size 1 at the origin, pivot height 1 and
        // shift 0.2 give 1.2.
        piece.Stance = Matrix4x4.CreateTranslation(-piece.Pivot) * Matrix4x4.CreateScale(part.Size)
            * Matrix4x4.CreateFromQuaternion(spot.Left ? Shape.Mirror(part.Turn) : part.Turn)
            * Matrix4x4.CreateTranslation(spot.Point(part.Pivot + part.Shift)) * piece.Stance;
        pieces.Add(piece);
        var (singles, melted) = Sort(piece.Solid.Shapes);
        // A cell size from the recipe must be scaled by the spot; one from Cell is measured on
        // shapes already placed. Dividing by the piece's size gives enlarged pieces finer cells.
        float cell = melted.IsEmpty ? 0 : (part.Cell > 0 ? part.Cell * spot.Size : Cell(melted)) / piece.Size;
        if (torn is not null)
        {
            if (!melted.IsEmpty && SolidMesher.Tears(melted, cell)) torn.Add(part.Source);
            return;
        }
        foreach (var (shape, paints) in singles)
            if (shape.Form is null) SingleMesher.Add(piece.Mesh, shape, paints, piece.Size);
            else FormMesher.Add(piece.Mesh, shape, paints, piece.Size);
        if (!melted.IsEmpty) SolidMesher.Add(piece.Mesh, melted, cell);

        // every feature of a face lies a little above those before it
        float lift = 0.008f;
        for (int i = 0; i < items.Count; i++)
            switch (items[i])
            {
                case FloorItem floor:
                    Scenery.AddFloor(piece.Mesh, floor, Colour(floor.Colour, floor.Source));
                    break;
                case PlaceItem place:
                    Scenery.Place(piece.Mesh, place,
                        maker.Make(new(place.Model, place.Model, place.Source, [], new() { ["ink"] = Face.Ink })));
                    break;
                case FaceItem feature:
                    // A feature lands only on shapes written above it in the recipe, so moving its
                    // line can change the surface it lies on.
                    var front = new Solid([.. shapes.Take(i).SelectMany(s => s)]);
                    if (front.IsEmpty) throw new ContentException($"{feature.Source}: the part has no face");
                    foreach (float side in spot.Sides(feature)) Draw(feature, piece, front, spot, side, lift);
                    // Only spots raise the level: the first lies at 0.008, the second at 0.011.
                    // Other features add 0.003 to the current level when drawn.
                    if (feature is SpotItem) lift += 0.003f;
                    break;
            }
        // Comes last, so that the features in this mesh bend along with the shapes. Eyes have
        // meshes of their own and are not bent here.
        piece.Mesh.Bend(piece.Pivot.X, part.Bend / spot.Size);
    }

    IEnumerable<Shape> Shapes(Item item, Spot spot) =>
        from shape in Shapes(item)
        from side in spot.Sides(item)
        select (side < 0 ? shape.Mirrored() : shape).Placed(spot.At, spot.Size, Quaternion.Identity);

    IEnumerable<Shape> Shapes(Item item)
    {
        if (item is ShapeItem one)
        {
            var bands = Array.ConvertAll(one.Colours, name => Colour(name, item.Source));
            return one.Fan.Of(one.Shape with { Colour = bands[0], Bands = bands });
        }
        if (item is not TrimItem trim) return [];
        // Shapes of the trim's model that use the colour "own" take the colour given here. The
        // result below is built at once, while this entry still holds.
        colours["own"] = Colour(trim.Colour, item.Source);
        var lines = maker.Find(trim.Model, item.Source).Parts.SelectMany(p => p.Items).Where(i => Holds(i.When));
        return [.. lines.SelectMany(i => Shapes(i, new(default, 1))).SelectMany(s => trim.Fan.Of(s.Placed(trim.At, trim.Size, trim.Turn)))];
    }

    void Draw(FaceItem item, Piece piece, Solid front, Spot spot, float side, float lift)
    {
        var face = new Face(front, item is EyesItem ? new() : piece.Mesh, item.Source);
        var at = spot.Point(item.At, side);
        var size = item.Size * spot.Size;
        switch (item)
        {
            case EyesItem eyes:
                pieces.Add(new(side > 0 ? "eye_r" : "eye_l", piece, face.At(at), new([]), face.Mesh));
                // A wink closes only the eye on side -1, whatever the lid says.
                float lid = eyes.Wink && side < 0 ? 1 : eyes.Lid;
                float slope = MathF.Tan(float.DegreesToRadians(eyes.Slant)) * side;
                // An iris name missing from the dictionary gives ink instead of an exception, and
                // is not tried as hex.
                face.Eye(at, size, colours.GetValueOrDefault(eyes.Iris, Face.Ink), lid, slope, lift + 0.003f);
                break;
            case SpotItem oval:
                face.Oval(at, size, oval.Turn * side, Colour(oval.Colour, item.Source), lift);
                break;
            case SmileItem smile:
                face.Line(at, size.X, size.Y, Colour(smile.Colour, item.Source), lift + 0.003f);
                break;
            case MouthItem:
                face.Mouth(at, size.X, size.Y, lift + 0.003f);
                break;
        }
    }

    /// <summary>Shapes with nothing to melt into are wrapped one by one, under the paint that is written below them.</summary>
    static (List<(Shape Shape, List<Shape> Paints)> Singles, Solid Melted) Sort(IReadOnlyList<Shape> shapes)
    {
        // A single melting shape has no partner, so it may be wrapped alone like those that do not
        // melt.
        bool alone = shapes.Count(s => !s.Paint && s.Melt > 0) == 1;
        var singles = new List<(Shape, List<Shape>)>();
        var rest = new List<Shape>();
        for (int i = 0; i < shapes.Count; i++)
        {
            var shape = shapes[i];
            var paints = shapes.Skip(i).Where(s => s.Paint).ToList();
            // Paint also stays in the rest, in its old order, so that it still colours the melted
            // shapes it follows.
            if (shape.Paint || shape.Melt > 0 && !alone || !SingleMesher.Takes(shape, paints.Count > 0)) rest.Add(shape);
            else singles.Add((shape, paints));
        }
        return (singles, new(rest));
    }

    /// <summary>Coarse on bodies, fine on what is thin.</summary>
    static float Cell(Solid solid) => Math.Clamp(solid.Bodies.Min(b => b.Thickness) * 0.6f, 0.055f, 0.09f);
}
