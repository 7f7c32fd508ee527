using Engine;
using Game;

namespace Workbench;

/// <summary>A template with sample data in it.</summary>
/// <param name="Variant">Distinguishes several samples of one template, such as "empty".</param>
/// <param name="Seconds">Seconds until everything in it is visible.</param>
sealed record Sample(string Template, string Variant, float Seconds, Action Open)
{
    /// <summary>Number of pictures. Several of them form a strip, at intervals of <see cref="Seconds"/>.</summary>
    public int Pictures { get; init; } = 1;
    public string Name => Path.GetFileName(Template) + (Variant == "" ? "" : "-" + Variant);
}

/// <summary>
/// Opens the templates of one feature, for the gallery and the test of all pages. Each feature has its own class, in a
/// folder with its name. Every sample begins in the lobby, once with a new player's data and once
/// <see cref="UsesMaxValues"/>.
/// </summary>
abstract class Samples
{
    const float DefaultSeconds = 0.8f;
    const string PanelRoot = "Stand";

    readonly List<Sample> samples = [];

    public static IReadOnlyList<Sample> All { get; } = [.. typeof(Samples).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Samples)))
        .SelectMany(static type => ((Samples)Activator.CreateInstance(type)!).samples)];

    protected static GameHarness Player { get; private set; } = null!;

    /// <summary>
    /// True if the player has the longest name, the largest numbers and all items, as a sample's data should.
    /// </summary>
    protected static bool UsesMaxValues => Player.UsesMaxValues;

    /// <summary>Called before the next sample, to undo changes of this one.</summary>
    protected static Action? CleanUp { get; set; }

    protected static UIManager Screens => UIManager.Instance;
    protected static DataManager Data => DataManager.Instance;

    public static void Show(Sample sample, GameHarness harness)
    {
        if (Player == harness) CleanUp?.Invoke();
        Player = harness;
        CleanUp = null;
        if (Stage.SceneName != "Scene_Lobby") harness.EnterLobby();
        if (Stage.Find(PanelRoot) is { } stand) stand.DestroyNow();
        Screens.GetUI<UIPopup>()!.HideAllPopup();
        Screens.ShowConnect(false);
        Screens.HideAllUI(stackClear: true);
        if (UsesMaxValues) harness.FillWithMaxValues();
        Screens.ResetLobbyUI();
        sample.Open();
    }

    /// <summary>Returns the longest of the texts if <see cref="UsesMaxValues"/>, otherwise the first.</summary>
    protected static string ChooseText(params IEnumerable<string> texts) =>
        UsesMaxValues ? texts.MaxBy(static text => text.Length)! : texts.First();
    protected static string ChooseText(params IEnumerable<int> keys) =>
        ChooseText(keys.Select(TableManager.GetString));

    /// <summary>Adds a sample of any template, which <paramref name="open"/> shows.</summary>
    protected void Add(string template, Action open, string variant = "", float seconds = DefaultSeconds) =>
        samples.Add(new(template, variant, seconds, open));

    /// <summary>Adds a sample that moves, drawn as a strip of pictures.</summary>
    protected void AddStrip(string template, Action open, string variant, int pictures, float interval) =>
        samples.Add(new(template, variant, interval, open) { Pictures = pictures });

    /// <summary>Adds pages that only need to be shown.</summary>
    protected void AddPages(params EUIPage[] pages)
    {
        foreach (var page in pages) Add(page.ToString(), () => Show(page));
    }

    /// <summary>Adds the page with the name of its class, and what to do before and after it is shown.</summary>
    protected void AddPage<T>(Action<T>? before = null, Action<T>? after = null, string variant = "",
        float seconds = DefaultSeconds) where T : UIBase =>
        Add(typeof(T).Name, () =>
        {
            var number = Enum.Parse<EUIPage>(typeof(T).Name, ignoreCase: true);
            var page = Screens.GetUI<T>(number)!;
            before?.Invoke(page);
            Show(number);
            after?.Invoke(page);
        }, variant, seconds);

    /// <summary>Adds a template that is not a page, shown alone over the lobby.</summary>
    protected void AddPanel<T>(string template, Action<T>? fill = null, string variant = "",
        float seconds = DefaultSeconds) where T : class =>
        Add(template, () =>
        {
            var root = new Node(PanelRoot, SceneBase.GetInstantPanel());
            var panel = PrefabLoader.GetPrefab(template)!.Instantiate(root);
            fill?.Invoke(panel.GetInChildren<T>(inactive: true)!);
        }, variant, seconds);

    static void Show(EUIPage page)
    {
        if (Screens.GetUI(page) is { Stands: EUILayer.Page, Stays: false }) Screens.ShowUIPage(page, stack: true);
        else Screens.GetUI(page)!.Show(true);
    }
}
