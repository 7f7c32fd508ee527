using Engine;
using Game;
using Tests.Engine;

namespace Tests.App;

/// <summary>Base of tests that need a scene's user interface, which is created from the authored templates.</summary>
public abstract class ScreenTest : StageTest
{
    protected readonly UIManager Screens;

    protected ScreenTest()
    {
        ComponentNames.Register(typeof(UIManager).Assembly);
        Templates.Clear();
        Templates.Folder = Path.Combine(Content.Build.Root, "content");
        Templates.LoadTheme(File.ReadAllText(Path.Combine(Templates.Folder, "theme.xml")));
        PrefabLoader.Init();
        Screens = UIManager.Instance;
        Screens.SetRoot();
    }

    protected static void PressBack()
    {
        Keys.Report(Key.Back, true);
        Frames();
        Keys.Report(Key.Back, false);
        Frames();
    }
}
