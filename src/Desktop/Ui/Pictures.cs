using Engine;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>The sprites and pictures of the content by name, loaded when first shown. A missing one has a stand-in.</summary>
public sealed class Pictures : IDisposable
{
    /// <summary>A part of a texture: from U, V to U2, V2. Slice borders are in interface units.</summary>
    public readonly record struct Region(uint Texture, float U, float V, float U2, float V2, float Width, float Height,
        SpriteSlice Slice, float SliceU, float SliceV);

    const float MostStretched = 1.3f;

    readonly string folder;
    SpriteIndex index = new([]);
    string indexFile = "";
    readonly Dictionary<string, Region> regions = [];
    readonly Dictionary<string, Texture2D> pages = [];
    /// <summary>The names under which icons are found large; none for the others.</summary>
    readonly Dictionary<string, string?> enlarged = [];
    /// <summary>Pictures that are drawn by the program itself, such as portraits.</summary>
    public Func<string, Region?>? Own;

    internal Bitmaps Painted { get; } = new();

    public Pictures(string folder, int height)
    {
        this.folder = folder;
        Suit(height);
        Sprite.NativeSizeOf = name => index.Find(name) is { } info ? new(info.Width, info.Height) : null;
    }

    /// <summary>Takes the pages that are sharp at this height of the window.</summary>
    public void Suit(int height)
    {
        string file = Path.Combine(folder, height <= 1000 ? "sprites/small.txt" : "sprites/large.txt");
        if (file == indexFile) return;
        indexFile = file;
        Journal.Try(Path.GetFileName(file), () => index = SpriteIndex.Load(file));
        Unload();
    }

    public Region Find(string name)
    {
        if (regions.TryGetValue(name, out var region)) return region;
        if (Own?.Invoke(name) is { } own) return own; // these may move, so they are asked for again
        return regions[name] = Load(name);
    }

    /// <summary>The same drawing with more pixels, for an icon that is shown much larger than its page has it.</summary>
    public Region Sharpen(string name, Region region, float width)
    {
        if (width <= region.Width * MostStretched) return region;
        if (!enlarged.TryGetValue(name, out string? large)) enlarged[name] = large = index.Find(SpriteInfo.EnlargedName(name))?.Name;
        return large is null ? region : Find(large);
    }

    Region Load(string name)
    {
        if (index.Find(name) is not { } info)
        {
            if (name != "") Journal.Once($"no picture \"{name}\"");
            return StandIn(name);
        }
        if (!pages.TryGetValue(info.Page, out var page))
        {
            page = Raylib.LoadTexture(Path.Combine(folder, info.Page));
            if (page.Id == 0) Journal.Once($"{info.Page} cannot be read");
            else
            {
                Raylib.SetTextureFilter(page, TextureFilter.Bilinear);
                Raylib.SetTextureWrap(page, TextureWrap.Clamp); // or an edge shows a line of the opposite one
            }
            pages[info.Page] = page;
        }
        if (page.Id == 0) return StandIn(name) with { Width = info.Width, Height = info.Height };
        var r = info.Rect;
        return new(page.Id, (float)r.X / page.Width, (float)r.Y / page.Height,
            (float)(r.X + r.Width) / page.Width, (float)(r.Y + r.Height) / page.Height,
            info.Width, info.Height, info.Slice, (float)r.Width / info.Width / page.Width, (float)r.Height / info.Height / page.Height);
    }

    /// <summary>The picture for what is missing; where that is missing too, plain white.</summary>
    Region StandIn(string name) =>
        (name == "missing" ? new(Rlgl.GetTextureIdDefault(), 0, 0, 1, 1, 0, 0, default, 0, 0) : Find("missing")) with
        {
            Width = 100,
            Height = 100,
        };

    /// <summary>A picture file from outside the content, such as a downloaded banner.</summary>
    public Region LoadFile(string path)
    {
        if (regions.TryGetValue(path, out var region)) return region;
        var texture = Raylib.LoadTexture(path);
        if (texture.Id == 0) return regions[path] = StandIn(path);
        pages[path] = texture;
        return regions[path] = new(texture.Id, 0, 0, 1, 1, texture.Width, texture.Height, default, 0, 0);
    }

    /// <summary>Keeps only the pages of sprites; a picture that is still shown comes back by itself.</summary>
    public void DropPictures()
    {
        foreach (var (file, page) in pages)
            if (!file.StartsWith("sprites", StringComparison.Ordinal) && pages.Remove(file)) Raylib.UnloadTexture(page);
        regions.Clear();
    }

    void Unload()
    {
        foreach (var page in pages.Values) Raylib.UnloadTexture(page);
        pages.Clear();
        regions.Clear();
    }

    public void Dispose()
    {
        Unload();
        Painted.Dispose();
    }
}
