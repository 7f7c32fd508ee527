using System.Numerics;
using Desktop.Toon;
using Desktop.Ui;
using Game;
using Model = Engine.Models.Model;

namespace Desktop;

/// <summary>Heads and whole figures of creatures and people, drawn from their models when first shown and kept on sheets.</summary>
sealed class Portraits(ToonRenderer toon, Func<string, Model?> find) : IDisposable
{
    /// <summary>As many as a list brings into view at once.</summary>
    const int Line = 6;

    static readonly Vector3 eye = new(1.2f, 0.5f, 5);

    readonly Dictionary<string, Pictures.Region?> known = [];
    readonly Queue<(string Path, Model Model, Sheets On, int Cell)> waiting = [];
    Sheets heads = new(0, 1), figures = new(0, 1);

    /// <summary>What was drawn for the last height: it is shown until all that is asked for is drawn anew.</summary>
    Dictionary<string, Pictures.Region?> old = [];
    Sheets[] oldSheets = [];

    /// <summary>Draws them about as large as they are shown in a window of this height: much larger ones would fray.</summary>
    public void Suit(int height)
    {
        int scale = height <= 1000 ? 1 : 2;
        if (heads.Cell == 120 * scale) return;
        while (IsBehind) DrawWaiting(); // or some would still be shown from older sheets
        DropOld();
        old = new(known);
        oldSheets = [heads, figures];
        known.Clear();
        heads = new(120 * scale, columns: 8);
        figures = new(248 * scale, columns: 3);
    }

    public Pictures.Region? Find(string path)
    {
        if (known.TryGetValue(path, out var region)) return region;
        var on = path.StartsWith(CommonUtil.PortraitFolder, StringComparison.Ordinal) ? heads
            : path.StartsWith(CommonUtil.FigureFolder, StringComparison.Ordinal) ? figures : null;
        if (on is null) return null;
        if (find(path[(path.LastIndexOf('/') + 1)..]) is not { } model) return known[path] = null;
        int cell = on.Take();
        waiting.Enqueue((path, model, on, cell));
        return known[path] = old.GetValueOrDefault(path) ?? on.RegionOf(cell);
    }

    /// <summary>Begins anew when more have gathered than a scene usually shows.</summary>
    public void DropSurplus()
    {
        if (heads.Count + figures.Count > 3) Dispose();
    }

    public bool IsBehind => waiting.Count > 0;

    /// <summary>Draws what was asked for since the last frame. Call it outside of other drawing.</summary>
    public void DrawWaiting()
    {
        if (!IsBehind) return;
        // a few a frame: a list that moves fast must not stand still for them. A page that opens wants more, and has the time
        int most = waiting.Count > Line ? waiting.Count : 3;
        for (int drawn = 0; drawn < most && waiting.TryDequeue(out var next); drawn++)
        {
            next.On.Begin();
            Draw(next.Model, whole: next.On == figures);
            next.On.End(next.Cell);
            known[next.Path] = next.On.RegionOf(next.Cell);
        }
        if (!IsBehind) DropOld();
    }

    void Draw(Model model, bool whole)
    {
        var places = model.Places();
        var (centre, reach) = whole ? Whole(model, places) : Head(model, places);
        toon.Begin(Look(centre), Matrix4x4.CreateOrthographicLeftHanded(reach * 2, reach * 2, 0.1f, 20));
        float outline = reach * (whole ? 0.011f : 0.018f);
        List<int> parts = [.. from i in Enumerable.Range(0, places.Length)
            where model.Parts[i].Mesh is { } mesh && (whole || !Peeps(mesh.Positions, places[i] * Look(centre), reach)) select i];
        foreach (int i in parts) toon.DrawPart(model.Parts[i].Mesh!, places[i]);
        foreach (int i in parts) toon.DrawOutline(model.Parts[i].Mesh!, places[i], outline);
        toon.End();
    }

    /// <summary>
    /// Whether a part only just reaches into the picture, like the bend of a tail: it would look like a stray stroke.
    /// </summary>
    static bool Peeps(IEnumerable<Vector3> points, Matrix4x4 toView, float reach)
    {
        var seen = Engine.Models.Bounds.None;
        foreach (var point in points.Select(point => Vector3.Transform(point, toView)))
            if (Math.Max(Math.Abs(point.X), Math.Abs(point.Y)) < reach * 1.1f) seen = seen.With(point);
        float edge = reach * 0.74f;
        return seen.High.X < -edge || seen.Low.X > edge || seen.High.Y < -edge || seen.Low.Y > edge;
    }

    static Matrix4x4 Look(Vector3 at) => Matrix4x4.CreateLookAtLeftHanded(at + eye, at, Vector3.UnitY);

    /// <summary>The middle of the picture and half its height: as large as fits, standing on the lower edge.</summary>
    static (Vector3 Centre, float Reach) Whole(Model model, Matrix4x4[] places)
    {
        var view = Look(model.Bounds.Centre);
        var seen = Engine.Models.Bounds.None;
        for (int i = 0; i < places.Length; i++)
        {
            var toView = places[i] * view;
            foreach (var point in model.Parts[i].Mesh?.Positions ?? []) seen = seen.With(Vector3.Transform(point, toView));
        }
        float half = Math.Max(seen.Size.X, seen.Size.Y) / 2;
        Matrix4x4.Invert(view, out var back);
        return (Vector3.Transform(seen.Centre with { Y = seen.Low.Y + half }, back), half * 1.04f);
    }

    /// <summary>By the eyes, whatever towers above them. What has no eyes is shown whole.</summary>
    static (Vector3 Centre, float Reach) Head(Model model, Matrix4x4[] places)
    {
        int right = model.IndexOf("eye_r");
        int left = model.IndexOf("eye_l");
        if (right < 0) return (model.Bounds.Centre, Math.Max(model.Bounds.Size.X, model.Bounds.Size.Y) * 0.55f);
        Vector3 a = places[right].Translation;
        Vector3 b = places[left].Translation;
        float reach = Vector3.Distance(a, b) * 1.5f + 0.13f;
        return ((a + b) / 2 + new Vector3(0, 0.22f, -0.3f) * reach, reach);
    }

    void DropOld()
    {
        old.Clear();
        foreach (var sheets in oldSheets) sheets.Dispose();
        oldSheets = [];
    }

    public void Dispose()
    {
        known.Clear();
        waiting.Clear();
        DropOld();
        heads.Dispose();
        figures.Dispose();
    }
}
