using Engine;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>
/// Finds sprites and pictures of the content by name, and loads them when first shown. A missing one is replaced by a
/// placeholder.
/// </summary>
public sealed class TextureCache : IDisposable
{
    /// <summary>A part of a texture: from U, V to U2, V2. Slice borders are in interface units.</summary>
    public readonly record struct Region(uint Texture, float U, float V, float U2, float V2, float Width, float Height,
        SpriteSlice Slice, float SliceU, float SliceV);

    const float MaxStretch = 1.3f;

    readonly string folder;
    SpriteIndex index = new([]);
    string indexFile = "";
    readonly Dictionary<string, Region> regions = [];
    readonly Dictionary<string, Texture2D> pages = [];
    /// <summary>The names of icons' enlarged versions; null for icons without one.</summary>
    readonly Dictionary<string, string?> enlarged = [];
    /// <summary>Finds images that the program renders itself, such as portraits; null for all others.</summary>
    public Func<string, Region?>? FindRendered;

    internal BitmapCache Bitmaps { get; } = new();

    public TextureCache(string folder, int height)
    {
        this.folder = folder;
        SetWindowHeight(height);
        Sprite.NativeSizeOf = name => index.Find(name) is { } info ? new(info.Width, info.Height) : null;
    }

    /// <summary>Chooses the atlas pages that are sharp at this window height.</summary>
    public void SetWindowHeight(int height)
    {
        string file = Path.Combine(folder, height <= 1000 ? "sprites/small.txt" : "sprites/large.txt");
        if (file == indexFile) return;
        indexFile = file;
        Logger.TryRead(Path.GetFileName(file), () => index = SpriteIndex.Load(file));
        Unload();
    }

    public Region Find(string name)
    {
        if (regions.TryGetValue(name, out var region)) return region;
        if (FindRendered?.Invoke(name) is { } own) return own; // not cached here, because these regions may move
        return regions[name] = Load(name);
    }

    /// <summary>Returns an icon's enlarged version if it is shown much larger than its normal size.</summary>
    public Region Sharpen(string name, Region region, float width)
    {
        if (width <= region.Width * MaxStretch) return region;
        if (!enlarged.TryGetValue(name, out string? large))
            enlarged[name] = large = index.Find(SpriteInfo.EnlargedName(name))?.Name;
        return large is null ? region : Find(large);
    }

    Region Load(string name)
    {
        if (index.Find(name) is not { } info)
        {
            if (name != "") Logger.WarnOnce($"no picture \"{name}\"");
            return Placeholder(name);
        }
        if (!pages.TryGetValue(info.Page, out var page))
        {
            page = Raylib.LoadTexture(Path.Combine(folder, info.Page));
            if (page.Id == 0) Logger.WarnOnce($"{info.Page} cannot be read");
            else
            {
                Raylib.SetTextureFilter(page, TextureFilter.Bilinear);
                // otherwise an edge would show a line of the opposite one
                Raylib.SetTextureWrap(page, TextureWrap.Clamp);
            }
            pages[info.Page] = page;
        }
        if (page.Id == 0) return Placeholder(name) with { Width = info.Width, Height = info.Height };
        var r = info.Rect;
        return new(page.Id, (float)r.X / page.Width, (float)r.Y / page.Height,
            (float)(r.X + r.Width) / page.Width, (float)(r.Y + r.Height) / page.Height,
            info.Width, info.Height, info.Slice,
            (float)r.Width / info.Width / page.Width, (float)r.Height / info.Height / page.Height);
    }

    /// <summary>Returns the placeholder for a missing image; plain white if the placeholder is missing too.</summary>
    Region Placeholder(string name) =>
        (name == "missing" ? new(Rlgl.GetTextureIdDefault(), 0, 0, 1, 1, 0, 0, default, 0, 0) : Find("missing")) with
        {
            Width = 100,
            Height = 100,
        };

    /// <summary>Loads an image file from outside the content, such as a downloaded banner.</summary>
    public Region LoadFile(string path)
    {
        if (regions.TryGetValue(path, out var region)) return region;
        var texture = Raylib.LoadTexture(path);
        if (texture.Id == 0) return regions[path] = Placeholder(path);
        pages[path] = texture;
        return regions[path] = new(texture.Id, 0, 0, 1, 1, texture.Width, texture.Height, default, 0, 0);
    }

    /// <summary>Frees all pictures, but not the atlas pages. Pictures that are still shown are loaded again.</summary>
    public void DropPictures()
    {
        foreach (var (file, page) in pages)
            if (!file.StartsWith("sprites", StringComparison.Ordinal) && pages.Remove(file))
                Raylib.UnloadTexture(page);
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
        Bitmaps.Dispose();
    }
}
