using System.Numerics;
using Desktop.Toon;
using Desktop.Ui;
using Game;
using Model = Engine.Models.Model;

namespace Desktop;

/// <summary>
/// Renders portraits and full figures of creatures and people from their models when first shown, and caches them in
/// texture atlases.
/// </summary>
sealed class Portraits(ToonRenderer toon, Func<string, Model?> find) : IDisposable
{
    /// <summary>The largest number of images that scrolling a list brings into view in one frame.</summary>
    const int MaxNewInList = 6;

    static readonly Vector3 cameraOffset = new(1.2f, 0.5f, 5);

    readonly Dictionary<string, TextureCache.Region?> regions = [];
    readonly Queue<(string Path, Model Model, TextureAtlas Atlas, int Cell)> pending = [];
    TextureAtlas heads = new(0, 1), figures = new(0, 1);

    /// <summary>The images for the previous window height, kept until all requested ones have been redrawn.</summary>
    Dictionary<string, TextureCache.Region?> oldRegions = [];
    TextureAtlas[] oldAtlases = [];

    /// <summary>Sets the resolution for this window height: images that are scaled down a lot look jagged.</summary>
    public void SetWindowHeight(int height)
    {
        int scale = height <= 1000 ? 1 : 2;
        if (heads.CellSize == 120 * scale) return;
        // otherwise some entries would still point to the atlases that are dropped here
        while (HasPending) DrawPending();
        DropOld();
        oldRegions = new(regions);
        oldAtlases = [heads, figures];
        regions.Clear();
        heads = new(120 * scale, columns: 8);
        figures = new(248 * scale, columns: 3);
    }

    public TextureCache.Region? Find(string path)
    {
        if (regions.TryGetValue(path, out var region)) return region;
        var atlas = path.StartsWith(CommonUtil.PortraitFolder, StringComparison.Ordinal) ? heads
            : path.StartsWith(CommonUtil.FigureFolder, StringComparison.Ordinal) ? figures : null;
        if (atlas is null) return null;
        if (find(path[(path.LastIndexOf('/') + 1)..]) is not { } model) return regions[path] = null;
        int cell = atlas.ReserveCell();
        pending.Enqueue((path, model, atlas, cell));
        return regions[path] = oldRegions.GetValueOrDefault(path) ?? atlas.RegionOf(cell);
    }

    /// <summary>Clears the cache if it is larger than a scene usually needs.</summary>
    public void TrimCache()
    {
        if (heads.PageCount + figures.PageCount > 3) Dispose();
    }

    public bool HasPending => pending.Count > 0;

    /// <summary>Draws requested images: a few per frame, or a whole page. Call it outside of other drawing.</summary>
    public void DrawPending()
    {
        if (!HasPending) return;
        // only a few per frame, so that a list scrolls smoothly; a page that opens needs more, and has the time
        int max = pending.Count > MaxNewInList ? pending.Count : 3;
        for (int drawn = 0; drawn < max && pending.TryDequeue(out var next); drawn++)
        {
            next.Atlas.Begin();
            Draw(next.Model, whole: next.Atlas == figures);
            next.Atlas.End(next.Cell);
            regions[next.Path] = next.Atlas.RegionOf(next.Cell);
        }
        if (!HasPending) DropOld();
    }

    void Draw(Model model, bool whole)
    {
        var transforms = model.PartTransforms();
        var (centre, halfHeight) = whole ? FrameModel(model, transforms) : FrameHead(model, transforms);
        toon.Begin(ViewOf(centre), Matrix4x4.CreateOrthographicLeftHanded(halfHeight * 2, halfHeight * 2, 0.1f, 20));
        float outline = halfHeight * (whole ? 0.011f : 0.018f);
        List<int> parts = [.. from i in Enumerable.Range(0, transforms.Length)
            where model.Parts[i].Mesh is { } mesh
                && (whole || !IsBarelyVisible(mesh.Positions, transforms[i] * ViewOf(centre), halfHeight))
            select i];
        foreach (int i in parts) toon.DrawPart(model.Parts[i].Mesh!, transforms[i]);
        foreach (int i in parts) toon.DrawOutline(model.Parts[i].Mesh!, transforms[i], outline);
        toon.End();
    }

    /// <summary>True if only the edge of a part would be visible, which would look like a stray line.</summary>
    static bool IsBarelyVisible(IEnumerable<Vector3> points, Matrix4x4 toView, float halfHeight)
    {
        var bounds = Engine.Models.Bounds.None;
        foreach (var point in points.Select(point => Vector3.Transform(point, toView)))
            if (Math.Max(Math.Abs(point.X), Math.Abs(point.Y)) < halfHeight * 1.1f) bounds = bounds.With(point);
        float edge = halfHeight * 0.74f;
        return bounds.High.X < -edge || bounds.Low.X > edge || bounds.High.Y < -edge || bounds.Low.Y > edge;
    }

    static Matrix4x4 ViewOf(Vector3 target) =>
        Matrix4x4.CreateLookAtLeftHanded(target + cameraOffset, target, Vector3.UnitY);

    /// <summary>Returns the centre and half the height of an image with the whole model at its lower edge.</summary>
    static (Vector3 Centre, float HalfHeight) FrameModel(Model model, Matrix4x4[] transforms)
    {
        var view = ViewOf(model.Bounds.Centre);
        var bounds = Engine.Models.Bounds.None;
        for (int i = 0; i < transforms.Length; i++)
        {
            var toView = transforms[i] * view;
            foreach (var point in model.Parts[i].Mesh?.Positions ?? [])
                bounds = bounds.With(Vector3.Transform(point, toView));
        }
        float half = Math.Max(bounds.Size.X, bounds.Size.Y) / 2;
        Matrix4x4.Invert(view, out var back);
        return (Vector3.Transform(bounds.Centre with { Y = bounds.Low.Y + half }, back), half * 1.04f);
    }

    /// <summary>
    /// Returns the centre and half the height of a portrait, framed around the eyes. A model without eyes is shown
    /// whole.
    /// </summary>
    static (Vector3 Centre, float HalfHeight) FrameHead(Model model, Matrix4x4[] transforms)
    {
        int right = model.IndexOf("eye_r");
        int left = model.IndexOf("eye_l");
        if (right < 0) return (model.Bounds.Centre, Math.Max(model.Bounds.Size.X, model.Bounds.Size.Y) * 0.55f);
        Vector3 a = transforms[right].Translation;
        Vector3 b = transforms[left].Translation;
        float halfHeight = Vector3.Distance(a, b) * 1.5f + 0.13f;
        return ((a + b) / 2 + new Vector3(0, 0.22f, -0.3f) * halfHeight, halfHeight);
    }

    void DropOld()
    {
        oldRegions.Clear();
        foreach (var atlas in oldAtlases) atlas.Dispose();
        oldAtlases = [];
    }

    public void Dispose()
    {
        regions.Clear();
        pending.Clear();
        DropOld();
        heads.Dispose();
        figures.Dispose();
    }
}
