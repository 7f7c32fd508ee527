/*
 * Lays out sprites on pages of fixed width and paints them into PNG files. The constructor only
 * measures: it gives each distinct drawing a page and a position, and tracks how tall each page
 * gets. Save then paints at the same scale, so the pixels fit the space reserved for them.
 */
using Engine;
using SkiaSharp;

namespace Content;

/// <summary>Packs sprites into atlas pages, row by row.</summary>
sealed class Atlas
{
    const int PageSize = 2048;

    // identical drawings share a position
    readonly List<(Sprite[] Sprites, int Page, int X, int Y)> _entries = [];
    readonly float _scale;
    readonly List<int> _pageHeights = [];

    public Atlas(IEnumerable<Sprite> sprites, float scale)
    {
        _scale = scale;
        var x = 0;
        var y = 0;
        var rowHeight = 0;
        // The first sprite of a row is its tallest, which wastes little height; names settle ties
        // between equal sizes.
        var largestFirst = sprites
            .OrderByDescending(s => s.Height)
            .ThenByDescending(s => s.Width)
            .ThenBy(s => s.Name, StringComparer.Ordinal);
        foreach (var identical in largestFirst.GroupBy(s => s.Svg).Select(g => g.ToArray()))
        {
            var (width, height) = Painter.Size(identical[0], scale);
            width += 2 * Painter.Padding;
            height += 2 * Painter.Padding;
            // At scale 1, a drawing of 100 by 50 takes 104 by 54 pixels: 19 fill 1976 of a row,
            // and the 20th would reach 2080, so it starts a row at y = 54.
            if (x + width > PageSize)
            {
                x = 0;
                y += rowHeight;
                rowHeight = 0;
            }
            if (_pageHeights.Count == 0 || y + height > PageSize)
            {
                x = 0;
                y = 0;
                rowHeight = 0;
                _pageHeights.Add(0);
            }
            _entries.Add((identical, _pageHeights.Count - 1, x, y));
            x += width;
            rowHeight = Math.Max(rowHeight, height);
            _pageHeights[^1] = y + rowHeight;
        }
    }

    /// <summary>Paints the pages into a folder and returns the position of each sprite.</summary>
    public IEnumerable<SpriteInfo> Save(string output, string folder)
    {
        // In an iterator, nothing is painted or saved until the caller enumerates the result.
        var pages = _pageHeights
            .Select(height =>
                new SKBitmap(new SKImageInfo(PageSize, height, SKColorType.Rgba8888, SKAlphaType.Unpremul)))
            .ToArray();
        // Entries cover separate rectangles, so threads can share a page without a lock.
        Parallel.ForEach(_entries, entry =>
        {
            using var pixels = Painter.Paint(entry.Sprites[0], _scale, Painter.Padding);
            var page = pages[entry.Page];
            for (var y = 0; y < pixels.Height; y++)
                pixels.GetPixelSpan().Slice(y * pixels.RowBytes, pixels.RowBytes)
                    .CopyTo(page.GetPixelSpan()[((entry.Y + y) * page.RowBytes + entry.X * 4)..]);
        });
        Parallel.For(0, pages.Length, i => Png.Save(pages[i], Path.Combine(output, PageName(folder, i))));
        foreach (var page in pages)
            page.Dispose();
        foreach (var entry in _entries)
            foreach (var sprite in entry.Sprites)
            {
                var (width, height) = Painter.Size(sprite, _scale);
                // The rectangle is in pixels and leaves out the padding; the sprite's own width
                // and height stay in units of the drawing.
                yield return new(sprite.Name, PageName(folder, entry.Page),
                    new(entry.X + Painter.Padding, entry.Y + Painter.Padding, width, height),
                    sprite.Width, sprite.Height, sprite.Slice);
            }
    }

    static string PageName(string folder, int page) => $"{folder}/page{page}.png";
}
