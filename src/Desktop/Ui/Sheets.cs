using System.Numerics;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>Textures with square cells of so many pixels, for pictures that the program draws once and keeps.</summary>
sealed class Sheets(int pixels, int columns) : IDisposable
{
    /// <summary>Pixels at the edge of a cell that are never shown, so that nothing of its neighbour is.</summary>
    const int Gutter = 2;

    readonly List<RenderTexture2D> sheets = [];
    RenderTexture2D easel;
    int taken;

    public int Cell => pixels;
    public int Count => sheets.Count;
    int PerSheet => columns * columns;

    /// <summary>The number of a new, empty cell.</summary>
    public int Take()
    {
        if (taken % PerSheet == 0) sheets.Add(Smooth(FlatTarget.Load(pixels * columns, pixels * columns)));
        return taken++;
    }

    public Pictures.Region RegionOf(int cell)
    {
        float step = 1f / columns;
        float gutter = step * Gutter / pixels;
        float u = cell % columns * step;
        float v = cell % PerSheet / columns * step;
        return new(sheets[cell / PerSheet].Texture.Id, u + gutter, v + step - gutter, u + step - gutter, v + gutter,
            pixels, pixels, default, 0, 0);
    }

    /// <summary>What is drawn from now on is drawn twice as large: its edges get smooth on the way to its cell.</summary>
    public void Begin()
    {
        if (easel.Id == 0) easel = Smooth(Raylib.LoadRenderTexture(pixels * 2, pixels * 2));
        Raylib.BeginTextureMode(easel);
        Raylib.ClearBackground(new Color(0, 0, 0, 0));
    }

    public void End(int cell)
    {
        Raylib.EndTextureMode();
        int x = cell % columns * pixels;
        int y = (columns - 1 - cell % PerSheet / columns) * pixels;
        Raylib.BeginTextureMode(sheets[cell / PerSheet]);
        Rlgl.DisableColorBlend();
        Raylib.DrawTexturePro(easel.Texture, new(0, 0, pixels * 2, -pixels * 2), new(x, y, pixels, pixels), Vector2.Zero, 0, Color.White);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
        Raylib.EndTextureMode();
    }

    static RenderTexture2D Smooth(RenderTexture2D sheet)
    {
        Raylib.SetTextureFilter(sheet.Texture, TextureFilter.Bilinear);
        return sheet;
    }

    /// <summary>Cells can be taken again afterwards.</summary>
    public void Dispose()
    {
        if (easel.Id != 0) Raylib.UnloadRenderTexture(easel);
        sheets.ForEach(Raylib.UnloadRenderTexture);
        sheets.Clear();
        easel = default;
        taken = 0;
    }
}
