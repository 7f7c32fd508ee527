using Engine;
using Game;

namespace Desktop;

/// <summary>Draws every page, panel, slot, creature and effect, filled with data, into artifacts/gallery.</summary>
static class Gallery
{
    public static int Run(Options options)
    {
        Play.Prepare(options);
        using var window = new GameWindow(Play.ContentFolder, options.Width, options.Height, visible: false, sound: false);
        string folder = Path.GetFullPath(Path.Combine(Play.ContentFolder, "../gallery"));
        bool Wanted(Template template) => template.Path.Contains(options.Name, StringComparison.OrdinalIgnoreCase);

        foreach (var template in Templates.FindAll("Gallery").Where(Wanted))
        {
            Stage.Reset();
            SetCamera();
            template.Instantiate();
            Picture(template.Name);
        }
        var screens = Templates.FindAll("Prefabs/UI/Page").Where(Wanted).ToList();
        var panels = Templates.FindAll("Prefabs").Where(t => (t.Name.StartsWith("Panel_") || t.Name is "UILogin" or "UI_StageLoading") && Wanted(t)).ToList();
        var slots = Templates.FindAll("Prefabs/UI/Slot").Where(Wanted).ToList();
        if (screens.Count + panels.Count + slots.Count > 0)
        {
            using var visitor = new Visitor(window);
            visitor.EnterLobby();
            UIManager.Instance.HideAllUI(bStackClear: true);
            foreach (var template in screens) DrawPage(Enum.Parse<EUIPage>(template.Name));
            foreach (var template in panels) DrawOnTop(template, Samples.Panel);
            foreach (var template in slots) DrawOnTop(template, Samples.Slot);
        }
        CastGallery.Draw(Play.Models, options.Name, folder);
        EffectGallery.Draw(window, options.Name, folder);
        Console.WriteLine(folder);
        return 0;

        void Picture(string name, float seconds = 0.8f)
        {
            for (int i = 0; i < seconds * 60; i++) window.Frame(1 / 60f);
            window.SavePicture(Path.Combine(folder, name + ".png"));
        }

        void DrawPage(EUIPage page)
        {
            UIManager.Instance.ResetLobbyUI();
            Samples.Show(page);
            Picture(page.ToString(), Samples.Length(page));
            UIManager.Instance.HideAllUI(bStackClear: true);
        }

        void DrawOnTop(Template template, Action<Node> fill)
        {
            var stand = new Node("Stand", SceneBase.GetInstantPanel());
            fill(template.Instantiate(stand));
            Picture(template.Name);
            stand.DestroyNow();
        }
    }

    static void SetCamera()
    {
        var camera = new Node("UICamera") { LocalPosition = new(0, 0, -500) }.Add<Camera>();
        (camera.Interface, camera.Orthographic, camera.Size, camera.Mask) = (true, true, 960, ~0ul);
    }
}
