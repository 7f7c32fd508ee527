using System.Numerics;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>Texture atlases with square cells, for images that the program renders once and keeps.</summary>
sealed class TextureAtlas(int cellSize, int columns) : IDisposable
{
    /// <summary>Pixels at the edge of a cell that are never shown, as neighbouring cells bleed into them.</summary>
    const int Gutter = 2;

    readonly List<RenderTexture2D> pages = [];
    RenderTexture2D drawTarget;
    int reservedCells;

    public int CellSize => cellSize;
    public int PageCount => pages.Count;
    int CellsPerPage => columns * columns;

    /// <summary>Reserves an empty cell and returns its number.</summary>
    public int ReserveCell()
    {
        if (reservedCells % CellsPerPage == 0)
            pages.Add(UseBilinearFilter(FlatTarget.Load(cellSize * columns, cellSize * columns)));
        return reservedCells++;
    }

    public TextureCache.Region RegionOf(int cell)
    {
        float step = 1f / columns;
        float gutter = step * Gutter / cellSize;
        float u = cell % columns * step;
        float v = cell % CellsPerPage / columns * step;
        // render textures are upside down: v counts from the bottom
        return new(pages[cell / CellsPerPage].Texture.Id, u + gutter, v + step - gutter, u + step - gutter, v + gutter,
            cellSize, cellSize, default, 0, 0);
    }

    /// <summary>
    /// Starts drawing the image of a cell, at twice its size. <see cref="End"/> scales it down, which smooths its
    /// edges.
    /// </summary>
    public void Begin()
    {
        if (drawTarget.Id == 0) drawTarget = UseBilinearFilter(Raylib.LoadRenderTexture(cellSize * 2, cellSize * 2));
        Raylib.BeginTextureMode(drawTarget);
        Raylib.ClearBackground(new Color(0, 0, 0, 0));
    }

    public void End(int cell)
    {
        Raylib.EndTextureMode();
        int x = cell % columns * cellSize;
        int y = (columns - 1 - cell % CellsPerPage / columns) * cellSize;
        Raylib.BeginTextureMode(pages[cell / CellsPerPage]);
        Rlgl.DisableColorBlend();
        Raylib.DrawTexturePro(drawTarget.Texture, new(0, 0, cellSize * 2, -cellSize * 2),
            new(x, y, cellSize, cellSize), Vector2.Zero, 0, Color.White);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
        Raylib.EndTextureMode();
    }

    static RenderTexture2D UseBilinearFilter(RenderTexture2D texture)
    {
        Raylib.SetTextureFilter(texture.Texture, TextureFilter.Bilinear);
        return texture;
    }

    /// <summary>Frees all textures. Cells can be reserved again afterwards.</summary>
    public void Dispose()
    {
        if (drawTarget.Id != 0) Raylib.UnloadRenderTexture(drawTarget);
        pages.ForEach(Raylib.UnloadRenderTexture);
        pages.Clear();
        drawTarget = default;
        reservedCells = 0;
    }
}
