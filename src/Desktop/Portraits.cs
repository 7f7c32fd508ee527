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
        const float step = 1f / Columns;
        float u = cell % Columns * step, v = cell % Cells / Columns * step;
        return new(sheets[cell / Cells].Texture.Id, u, v + step, u + step, v, Cell, Cell, default, 0, 0);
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
        // the head fills the picture: look at the upper part from a little to the side
        var size = model.Bounds.Size;
        float reach = Math.Max(size.X * 0.55f, size.Y * 0.42f) * 0.78f;
        var centre = new Vector3(model.Bounds.Centre.X, model.Bounds.High.Y - reach * 0.95f, 0);
        var eye = centre + new Vector3(1.2f, 0.5f, 5);
        var view = Matrix4x4.CreateLookAtLeftHanded(eye, centre, Vector3.UnitY);
        toon.Begin(view, Matrix4x4.CreateOrthographicLeftHanded(reach * 2, reach * 2, 0.1f, 20));
        var places = new Matrix4x4[model.Parts.Length];
        for (int i = 0; i < places.Length; i++)
            places[i] = Matrix4x4.CreateTranslation(model.Parts[i].Rest) * (model.Parts[i].Parent < 0 ? Matrix4x4.Identity : places[model.Parts[i].Parent]);
        for (int i = 0; i < places.Length; i++) if (model.Parts[i].Mesh is { } mesh) toon.DrawPart(mesh, places[i]);
        for (int i = 0; i < places.Length; i++) if (model.Parts[i].Mesh is { } mesh) toon.DrawOutline(mesh, places[i], reach * 0.018f);
        toon.End();
    }

    public void Dispose()
    {
        if (easel.Id != 0) Raylib.UnloadRenderTexture(easel);
        sheets.ForEach(Raylib.UnloadRenderTexture);
    }
}
