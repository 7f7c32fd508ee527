using System.Numerics;
using Desktop.Toon;
using Desktop.Ui;
using Engine.Models;
using Raylib_cs;
using Model = Engine.Models.Model;

namespace Desktop;

/// <summary>Heads of the creatures for cards and lists, drawn from their models when first shown and kept on sheets.</summary>
sealed class Portraits(ToonRenderer toon, Func<string, Model?> find) : IDisposable
{
    const string folder = "Bundle/roraz_deck_icon/";
    const int Cell = 200, Columns = 5, Cells = Columns * Columns;
    /// <summary>Pixels at the edge of a cell that are never shown, so that nothing of its neighbour is.</summary>
    const int Gutter = 2;

    readonly Dictionary<string, int> cells = [];
    readonly Queue<(int Cell, Model Model)> waiting = [];
    readonly List<RenderTexture2D> sheets = [];
    RenderTexture2D easel;

    public Pictures.Region? Find(string path)
    {
        if (!path.StartsWith(folder, StringComparison.Ordinal)) return null;
        if (!cells.TryGetValue(path, out int cell))
        {
            var model = find(path[folder.Length..]);
            cells.Add(path, cell = model is null ? -1 : cells.Count);
            if (model is not null) waiting.Enqueue((cell, model));
        }
        if (cell < 0) return null;
        while (sheets.Count <= cell / Cells) sheets.Add(Raylib.LoadRenderTexture(Cell * Columns, Cell * Columns));
        const float step = 1f / Columns, gutter = step * Gutter / Cell;
        float u = cell % Columns * step, v = cell % Cells / Columns * step;
        return new(sheets[cell / Cells].Texture.Id, u + gutter, v + step - gutter, u + step - gutter, v + gutter, Cell, Cell, default, 0, 0);
    }

    /// <summary>Draws what was asked for since the last frame. Call it outside of other drawing.</summary>
    public void DrawWaiting()
    {
        // a few a frame: a list that moves fast must not stand still for them
        for (int drawn = 0; drawn < 2 && waiting.TryDequeue(out var next); drawn++)
        {
            if (easel.Id == 0)
            {
                easel = Raylib.LoadRenderTexture(Cell * 2, Cell * 2);
                Raylib.SetTextureFilter(easel.Texture, TextureFilter.Bilinear);
            }
            Raylib.BeginTextureMode(easel);
            Raylib.ClearBackground(new Color(0, 0, 0, 0));
            Draw(next.Model);
            Raylib.EndTextureMode();

            // drawn twice as large, its edges get smooth on the way to its sheet
            int x = next.Cell % Columns * Cell, y = (Columns - 1 - next.Cell % Cells / Columns) * Cell;
            Raylib.BeginTextureMode(sheets[next.Cell / Cells]);
            Rlgl.DisableColorBlend();
            Raylib.DrawTexturePro(easel.Texture, new(0, 0, Cell * 2, -Cell * 2), new(x, y, Cell, Cell), Vector2.Zero, 0, Color.White);
            Rlgl.DrawRenderBatchActive();
            Rlgl.EnableColorBlend();
            Raylib.EndTextureMode();
        }
    }

    void Draw(Model model)
    {
        var places = model.Places();
        var (centre, reach) = Head(model, places);
        var view = Matrix4x4.CreateLookAtLeftHanded(centre + new Vector3(1.2f, 0.5f, 5), centre, Vector3.UnitY);
        toon.Begin(view, Matrix4x4.CreateOrthographicLeftHanded(reach * 2, reach * 2, 0.1f, 20));
        for (int i = 0; i < places.Length; i++) if (model.Parts[i].Mesh is { } mesh) toon.DrawPart(mesh, places[i]);
        for (int i = 0; i < places.Length; i++) if (model.Parts[i].Mesh is { } mesh) toon.DrawOutline(mesh, places[i], reach * 0.018f);
        toon.End();
    }

    /// <summary>The middle of the picture and half its height: by the eyes, whatever towers above them. What has no eyes is shown whole.</summary>
    static (Vector3 Centre, float Reach) Head(Model model, Matrix4x4[] places)
    {
        int right = model.IndexOf("eye_r"), left = model.IndexOf("eye_l");
        if (right < 0) return (model.Bounds.Centre, Math.Max(model.Bounds.Size.X, model.Bounds.Size.Y) * 0.55f);
        Vector3 a = places[right].Translation, b = places[left].Translation;
        float reach = Vector3.Distance(a, b) * 1.5f + 0.13f;
        return ((a + b) / 2 + new Vector3(0, 0.22f, -0.3f) * reach, reach);
    }

    public void Dispose()
    {
        if (easel.Id != 0) Raylib.UnloadRenderTexture(easel);
        sheets.ForEach(Raylib.UnloadRenderTexture);
    }
}
