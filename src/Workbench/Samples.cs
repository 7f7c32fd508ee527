using Engine;
using Game;

namespace Workbench;

/// <summary>One way to see a template with something in it.</summary>
/// <param name="Variant">Tells several samples of one template apart, such as "empty".</param>
/// <param name="Seconds">After which it has shown all it has.</param>
sealed record Sample(string Template, string Variant, float Seconds, Action Open)
{
    /// <summary>With more than one it is a strip, with a picture after each <see cref="Seconds"/>.</summary>
    public int Pictures { get; init; } = 1;
    public string Name => Path.GetFileName(Template) + (Variant == "" ? "" : "-" + Variant);
}

/// <summary>
/// How a feature's templates are opened for the gallery and for the test of all pages. Each feature has its class of
/// them in a folder of its name. Every sample begins in the lobby, once with a new player's things and once
/// <see cref="Overfull"/>.
/// </summary>
abstract class Samples
{
    const float Usual = 0.8f;
    const string Stand = "Stand";

    readonly List<Sample> samples = [];

    public static IReadOnlyList<Sample> All { get; } = [.. typeof(Samples).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Samples)))
        .SelectMany(static type => ((Samples)Activator.CreateInstance(type)!).samples)];

    protected static Visitor Player { get; private set; } = null!;

    /// <summary>The player has the longest name, the largest numbers and everything there is; what a sample adds should match.</summary>
    protected static bool Overfull => Player.Overfull;

    /// <summary>Puts back, before the next sample, what this one took away.</summary>
    protected static Action? Afterwards { get; set; }

    protected static UIManager Screens => UIManager.Instance;
    protected static DataManager Data => DataManager.Instance;

    public static void Show(Sample sample, Visitor visitor)
    {
        if (Player == visitor) Afterwards?.Invoke();
        Player = visitor;
        Afterwards = null;
        if (Stage.SceneName != "Scene_Lobby") visitor.EnterLobby();
        if (Stage.Find(Stand) is { } stand) stand.DestroyNow();
        Screens.GetUI<UIPopup>()!.HideAllPopup();
        Screens.ShowConnect(false);
        Screens.HideAllUI(stackClear: true);
        if (Overfull) visitor.Overfill();
        Screens.ResetLobbyUI();
        sample.Open();
    }

    /// <summary>The longest of some texts when overfull, else the first.</summary>
    protected static string Words(params IEnumerable<string> texts) => Overfull ? texts.MaxBy(static text => text.Length)! : texts.First();
    protected static string Words(params IEnumerable<int> keys) => Words(keys.Select(TableManager.GetString));

    /// <summary>Any template, brought up by <paramref name="open"/>.</summary>
    protected void Add(string template, Action open, string variant = "", float seconds = Usual) =>
        samples.Add(new(template, variant, seconds, open));

    /// <summary>Something that moves, as a strip of pictures.</summary>
    protected void Strip(string template, Action open, string variant, int pictures, float every) =>
        samples.Add(new(template, variant, every, open) { Pictures = pictures });

    /// <summary>Pages that only need to be shown.</summary>
    protected void Pages(params EUIPage[] pages)
    {
        foreach (var page in pages) Add(page.ToString(), () => Show(page));
    }

    /// <summary>The page named as its class, with what is done before and after it is shown.</summary>
    protected void Page<T>(Action<T>? before = null, Action<T>? after = null, string variant = "",
        float seconds = Usual) where T : UIBase =>
        Add(typeof(T).Name, () =>
        {
            var number = Enum.Parse<EUIPage>(typeof(T).Name, ignoreCase: true);
            var page = Screens.GetUI<T>(number)!;
            before?.Invoke(page);
            Show(number);
            after?.Invoke(page);
        }, variant, seconds);

    /// <summary>A template that is no page, on its own over the lobby.</summary>
    protected void Panel<T>(string template, Action<T>? fill = null, string variant = "", float seconds = Usual) where T : class =>
        Add(template, () =>
        {
            var panel = PrefabLoader.GetPrefab(template)!.Instantiate(new Node(Stand, SceneBase.GetInstantPanel()));
            fill?.Invoke(panel.GetInChildren<T>(inactive: true)!);
        }, variant, seconds);

    static void Show(EUIPage page)
    {
        if (Screens.GetUI(page) is { Stands: EUILayer.Page, Stays: false }) Screens.ShowUIPage(page, true);
        else Screens.GetUI(page)!.Show(true);
    }
}
