/*
 * Draws a contact sheet for each group of models whose names differ only in a final digit, and
 * saves it as a PNG. Draw picks the models and clears the stage before each sheet, Build fills it
 * with a camera and a grid of frozen figures, and the window then renders one frame.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Desktop;

/// <summary>One picture for each line of creatures: its looks side by side, each row in the middle of another clip.</summary>
static class CastGallery
{
    static readonly (string Clip, float At)[] rows = [("idle", 0.3f), ("move", 0.25f), ("atk", 0.6f), ("skilla", 0.5f), ("dam", 0.4f), ("win", 0.5f)];

    public static void Draw(GameWindow window, ModelStore models, string wanted, string folder)
    {
        // Names such as "x_1" and "x_2" form the group "x"; names without an underscore and a
        // digit at the end are left out.
        var lines = models.Names.Where(n => n.Length > 2 && n[^2] == '_' && char.IsDigit(n[^1])).GroupBy(n => n[..^2]);
        foreach (var line in lines)
        {
            var looks = line.Order().Where(n => models.Find(n)!.Clips.Find("atk") is not null).ToArray();
            if (looks.Length == 0 || !line.Key.Contains(wanted, StringComparison.OrdinalIgnoreCase)) continue;
            Stage.Reset();
            Build(looks, models);
            window.Frame(0);
            window.SavePicture(Path.Combine(folder, "creatures", line.Key + ".png"));
        }
        Stage.Reset();
    }

    static void Build(string[] looks, ModelStore models)
    {
        var tallest = looks.Select(n => models.Find(n)!.Bounds.Size).Aggregate(Vector3.Max);
        float across = Math.Max(tallest.X * 1.15f, tallest.Z), down = tallest.Y * 1.25f;
        // Size is half the height of the view, whose width is 9/16 of its height. The larger need
        // wins, plus 2 percent: three looks 2 wide, 2 high and 1 deep need 7.5 for six rows and
        // 6.13 for the columns, so size is 7.65.
        float size = Math.Max(down * rows.Length / 2, across * looks.Length / 2 * 16 / 9) * 1.02f;

        var eye = new Node("Camera") { LocalPosition = new(0, 0, -50) };
        var camera = eye.Add<Camera>();
        (camera.Orthographic, camera.Size, camera.SkyTop, camera.SkyBottom) = (true, size, new(0x8F, 0xC6, 0xF5), new(0xD8, 0xEE, 0xC8));
        for (int row = 0; row < rows.Length; row++)
            for (int column = 0; column < looks.Length; column++)
            {
                var node = new Node(looks[column])
                {
                    LocalPosition = new((column - (looks.Length - 1) / 2f) * size * 2 * 9 / 16 / looks.Length, size - (row + 0.93f) * size * 2 / rows.Length, 0),
                    LocalEuler = new(0, 155, 0),
                };
                var figure = node.Add<Figure>();
                (figure.ModelName, figure.Shadow) = (looks[column], 0);
                var animator = node.Add<Animator>();
                animator.Play(rows[row].Clip);
                // The clip is moved to its chosen moment by hand, and the animator is then
                // switched off so that the pose stays.
                animator.Advance(animator.Length(rows[row].Clip) * rows[row].At);
                animator.Enabled = false;
            }
    }
}
