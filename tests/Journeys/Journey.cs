using System.Numerics;
using System.Text.RegularExpressions;
using Desktop;
using Engine;
using Game;
using Tests.Engine;
using Workbench;
using Lessons = Server.Lessons;
using AccountOperations = Server.Operations.AccountOperations;

namespace Tests.Journeys;

/// <summary>
/// Plays the whole game as a person does, without a window: reads what stands on the screen and presses what can be
/// pressed there, against the real server. Where there is no way on, it fails and tells what the screen showed.
/// </summary>
public abstract partial class Journey : StageTest
{
    const float Patience = 20;

    readonly UiDrawList screen = new();
    readonly List<string> errors = [];
    GameHarness? player;
    Vector2 tapped;
    double tappedAt;

    internal GameHarness Player => player!;
    protected static UIManager Screens => UIManager.Instance;
    protected static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    protected static DataManager Data => DataManager.Instance;

    /// <summary>The very first start, from the splash on.</summary>
    protected void Start(Language language = Language.English, Lessons lessons = Lessons.None)
    {
        Begin(language, named: false, lessons);
        Stage.LoadScene("Scene_Splash");
    }

    /// <summary>A new player who has a name and stands in the lobby.</summary>
    protected void StartInLobby(Language language = Language.English)
    {
        Begin(language, named: true);
        Player.EnterLobby();
    }

    protected void Begin(Language language, bool named, Lessons lessons = Lessons.None)
    {
        Play.Prepare(Options.Read(["--language", language == Language.Korean ? "ko" : "en"])!);
        Logger.Write = line => { if (line.StartsWith("error")) lock (errors) errors.Add(line); };
        player = new(static seconds => Stage.Step(seconds), named, lessons);
        if (Ear.IsOpen) Ear.Follow(player);
    }

    public override void Dispose()
    {
        player?.Dispose();
        base.Dispose();
        Assert.Empty(errors);
    }

    /// <summary>Changes the account on the server, where playing up to that point would be another journey.</summary>
    private protected void Arrange(Action<global::Server.Player> change) => Player.Server.RunTransaction(Data.GetAccount().nSid, change);

    /// <summary>Somebody else begins to play on the same server.</summary>
    private protected long Join(string name)
    {
        long sid = 0;
        Player.Server.RunTransaction(0, nobody =>
        {
            AccountOperations.Login(nobody, new() { account_id = "id of " + name });
            AccountOperations.CreateCharacter(nobody, new() { nick_name = name, character_key = 1 });
            sid = nobody.Sid;
        });
        return sid;
    }

    /// <summary>Decides a round that is not to be left to luck.</summary>
    protected static void EndRound(bool win) =>
        Battle.BattleTest.Fell(win ? BattleManager.Instance.Opponent : BattleManager.Instance.Mine);

    /// <summary>What was logged so far was meant to go wrong.</summary>
    protected void ForgetErrors()
    {
        lock (errors) errors.Clear();
    }

    // ---- what a person does

    /// <summary>Presses the uppermost thing that bears these words, or else has this name, as soon as it stands still.</summary>
    protected void Press(string words, float patience = Patience) => Press(widget => Bears(widget, words), $"\"{words}\"", patience);

    /// <summary>For what is known by its picture.</summary>
    protected void Press(Func<Widget, bool> wanted, string what, float patience = Patience)
    {
        const int Glance = 5; // frames
        Vector2 place = default;
        int still = 0;
        Until(() =>
        {
            var now = Find(wanted);
            still = now is { } at && Vector2.Distance(place, at) < 4 ? still + 1 : 0;
            place = now ?? default;
            return still == Glance;
        }, $"{what} to press", patience);
        TapCalmly(place);
    }

    /// <summary>Not so soon after another tap that it were the second half of a double tap.</summary>
    protected void TapCalmly(Vector2 place)
    {
        const float Haste = 0.45f;
        double since = Clock.RealTime - tappedAt; // below 0 when the game has begun anew
        if (Vector2.Distance(place, tapped) < 30 && since >= 0) RunFor(Haste - (float)since);
        Tap(place);
    }

    protected void Tap(Vector2 place)
    {
        tapped = place;
        tappedAt = Clock.RealTime;
        Pointer.Report(place, true);
        RunFor(0.05f);
        Pointer.Report(place, false);
        Player.Step();
    }

    protected void Type(string text)
    {
        Press(static widget => widget is TextInput, "a field to type in");
        foreach (char letter in text) Keys.Type(letter);
        Player.Step();
    }

    /// <summary>From the choice of a summoner through the gate.</summary>
    protected void TakeANameAndPlay()
    {
        Press("Ziro");
        Press("That's me!");
        Type("Mina");
        Press("Check name");
        Press("Done");
        PassTheGate();
    }

    protected void PassTheGate()
    {
        PassTheNews();
        Press("Tap to play");
    }

    /// <summary>Every start shows them.</summary>
    protected void PassTheNews()
    {
        See("Tap to play");
        Press("Close");
    }

    protected void Back()
    {
        Keys.Report(Key.Back, true);
        Player.Step();
        Keys.Report(Key.Back, false);
        Player.Step();
    }

    protected void RunFor(float seconds) => Player.Within(seconds, static () => false);

    // ---- what a person sees

    protected bool Shows(string words) => Seen().OfType<Label>().Any(label => Plain(label).Contains(words));

    protected bool CanPress(string words) => Find(widget => Bears(widget, words)) is not null;

    protected void See(string words, float patience = Patience) => Until(() => Shows(words), $"\"{words}\"", patience);

    protected void Until(Func<bool> happened, string what, float patience = Patience)
    {
        if (Player.Within(patience, happened)) return;
        var pressable = Pressable().Select(widget => Words(widget).FirstOrDefault() ?? widget.Name);
        Assert.Fail($"""
            Waited {patience} s for {what} in {Stage.SceneName}.
            On the screen: {string.Join(" | ", Seen().OfType<Label>().Select(Plain).Where(static text => text != ""))}
            Could be pressed: {string.Join(" | ", pressable)}
            """);
    }

    /// <summary>How much of the light behind popups and message boxes is taken away.</summary>
    protected float Darkness()
    {
        screen.Fill(Camera.UiMask);
        return 1 - screen.Items.Where(static item => item.Component.Name == "Dim").Aggregate(1f, static (light, dim) => light * (1 - dim.Alpha));
    }

    IEnumerable<Widget> Seen()
    {
        screen.Fill(Camera.UiMask);
        return [.. screen.Items.Where(static item => item.Alpha > 0.5f).Select(static item => item.Component).OfType<Widget>()];
    }

    /// <summary>
    /// What answers to the pointer and lies under nothing else that does, the uppermost first. What has only begun to
    /// grow is a dot that nobody sees.
    /// </summary>
    protected IEnumerable<Widget> Pressable() => Seen().Reverse().Where(widget =>
        widget.Touch && widget.Node.WorldScale.Y > 0.1f
        && widget.Get<IPointerTarget>() is not null && Middle(widget) is { Y: > -960 and < 960 } middle
        && Math.Abs(middle.X) < Camera.ScreenWidth / 2 && screen.Hit(middle) == widget);

    Vector2? Find(Func<Widget, bool> wanted) => Pressable().FirstOrDefault(wanted) is { } found ? Middle(found) : null;

    protected static Vector2 Middle(Widget widget) => widget.Node.Position.AsVector2();

    protected bool Bears(Widget widget, string words) => widget.Name == words || Words(widget).Contains(words);

    /// <summary>The words that belong to it, or that lie on it and belong to nothing else that can be pressed.</summary>
    protected IEnumerable<string> Words(Widget widget) => screen.Items
        .Select(static item => item.Component)
        .SkipWhile(what => what != widget)
        .OfType<Label>()
        .Where(label =>
            label.Node.GetInParents<IPointerTarget>() is Component owner
                ? owner.Node == widget.Node
                : screen.Hit(Middle(label)) == widget)
        .Select(Plain);

    static string Plain(Label label) => ColourMarks().Replace(label.Text, "");

    [GeneratedRegex(@"\[(-|[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})\]")]
    private static partial Regex ColourMarks();
}
