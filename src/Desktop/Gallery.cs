using Engine;

namespace Desktop;

/// <summary>Draws every template, filled with data, into artifacts/gallery.</summary>
static class Gallery
{
    public static int Run(Options options)
    {
        Play.Prepare(options);
        using var window = new GameWindow(Play.ContentFolder, options.Width, options.Height, visible: false, sound: false);
        string folder = Path.Combine(Play.ContentFolder, "../gallery");
        foreach (var template in Templates.FindAll("Gallery").Concat(Templates.FindAll("Prefabs")))
        {
            if (!template.Path.Contains(options.Name, StringComparison.OrdinalIgnoreCase)) continue;
            Stage.Reset();
            var camera = new Node("UICamera") { LocalPosition = new(0, 0, -500) }.Add<Camera>();
            (camera.Interface, camera.Orthographic, camera.Size, camera.Mask) = (true, true, 960, ~0ul);
            template.Instantiate();
            for (int i = 0; i < 30; i++) window.Frame(1 / 60f);
            window.SavePicture(Path.Combine(folder, template.Name + ".png"));
        }
        CastGallery.Draw(window, Play.Models, options.Name, folder);
        EffectGallery.Draw(window, options.Name, folder);
        return 0;
    }
}
