/*
 * Draws effect templates on labelled sheets and saves pictures of them while they play. Draw picks
 * the templates whose path contains a name, separates interface effects from world effects with
 * IsInterface, and deals each group into sheets. For each sheet it resets the shared Stage, lets
 * SetUp build cameras and cells, and then steps the window frame by frame.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Workbench;

/// <summary>Draws the effects on sheets of twelve, each sheet at three moments.</summary>
static class EffectGallery
{
    const int Columns = 3, Rows = 4;
    /// <summary>
    /// Must ascend, because Draw stops at the last entry. At 60 frames a second these are 0.1, 0.3
    /// and 0.6 seconds.
    /// </summary>
    static readonly int[] moments = [6, 18, 36]; // frames

    public static void Draw(GameWindow window, string name, string folder)
    {
        // A file without parts stands for itself. An empty name matches every path.
        var effects = Templates.FindAll("Bundle/Effects").SelectMany(static file => file.Parts.DefaultIfEmpty(file))
            .Where(effect => effect.Path.Contains(name, StringComparison.OrdinalIgnoreCase));
        // GroupBy reads its whole source before giving the first group, so the trial copies made
        // by IsInterface are gone before any sheet is set up.
        foreach (var kind in effects.GroupBy(IsInterface))
            foreach (var (number, sheet) in kind.Chunk(Columns * Rows).Index())
            {
                Stage.Reset();
                SetUp(sheet, kind.Key);
                for (int frame = 1; frame <= moments[^1]; frame++)
                {
                    window.Frame(1 / 60f);
                    // IndexOf gives -1 for frames in between, which the pattern rejects. Frame 18
                    // gives moment 1, as in effects-world-0-1.png.
                    if (Array.IndexOf(moments, frame) is >= 0 and var moment)
                        window.SavePicture(Path.Combine(folder, $"effects-{(kind.Key ? "interface" : "world")}-{number}-{moment}.png"));
                }
            }
    }

    /// <summary>
    /// Answers by making a copy, looking for its particles and destroying it again. An effect
    /// without particles counts as a world effect.
    /// </summary>
    static bool IsInterface(Template effect)
    {
        var copy = effect.Instantiate();
        bool inInterface = copy.GetInChildren<Particles>() is { InInterface: true };
        copy.DestroyNow();
        return inInterface;
    }

    static void SetUp(Template[] effects, bool inInterface)
    {
        var ui = new Node("UICamera") { LocalPosition = new(0, 0, -500) }.Add<Camera>();
        ui.Interface = true;
        ui.Orthographic = true;
        ui.Depth = 1;
        var view = new Node("Camera") { LocalEuler = new(35, 0, 0) }.Add<Camera>();
        view.Orthographic = true;
        view.Size = 8;
        view.SkyTop = new(140, 203, 120);
        // Moves the camera back along its own view, so it looks at the origin. The angle must be
        // set before.
        view.Node.LocalPosition = view.Node.Forward * -60;

        foreach (var (i, effect) in effects.Index())
        {
            // Fractions of the view, with rows counted from the top: effect 4 is in column 1, row
            // 1, so X is 0.5 and Y is 0.6.
            var cell = new Vector2((i % Columns + 0.5f) / Columns, 1 - (i / Columns + 0.6f) / Rows);
            var position = new Vector3((cell.X - 0.5f) * 1080, (cell.Y - 0.5f) * 1920, 0);
            var label = new Node("name") { LocalPosition = position - new Vector3(0, 170, 0) }.Add<Label>();
            label.Text = effect.Name;
            label.Size = new(340, 40);
            label.FontSize = 26;
            label.Colour = Colour.Black;
            if (inInterface)
            {
                var holder = new Node("place") { LocalPosition = position, LocalScale = new(0.5f) };
                effect.Instantiate(holder);
                continue;
            }
            // moved along the viewing direction to the ground
            var ground = view.ViewportToWorld(new(cell, 0));
            // From height 10 with a forward Y of -0.5 this moves 20 units forward, to height 0. A
            // level camera would divide by zero.
            ground -= view.Node.Forward * (ground.Y / view.Node.Forward.Y);
            var figure = new Node("creature") { LocalPosition = ground, LocalEuler = new(0, 200, 0) }.Add<Figure>();
            figure.ModelName = "dewshell_1";
            figure.Shadow = 0;
            effect.Instantiate(new Node("place") { LocalPosition = ground });
        }
    }
}
