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
/// Base of tests that play the whole game as a person does, with a real server but without a window: they read the
/// texts on the screen and press its buttons. A test that waits in vain fails with a list of what was on the screen.
/// </summary>
public abstract partial class Journey : StageTest
{
    /// <summary>How long to wait for something on the screen, in seconds of play.</summary>
    const float DefaultTimeout = 20;

    readonly UiDrawList screen = new();
    readonly List<string> errors = [];
    GameHarness? player;
    Vector2 lastTap;
    double lastTapTime;

    internal GameHarness Player => player!;
    protected static UIManager Screens => UIManager.Instance;
    protected static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    protected static DataManager Data => DataManager.Instance;

    /// <summary>Starts the game for the first time, at the splash screen.</summary>
    protected void Start(Language language = Language.English, Lessons lessons = Lessons.None)
    {
        Begin(language, named: false, lessons);
        Stage.LoadScene("Scene_Splash");
    }

    /// <summary>Starts the game in the lobby, with a new player who already has a name.</summary>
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
        if (SoundAudit.IsEnabled) SoundAudit.Attach(player);
    }

    public override void Dispose()
    {
        player?.Dispose();
        base.Dispose();
        Assert.Empty(errors);
    }

    /// <summary>
    /// Changes the account on the server, to save playing up to that point. The client is not notified.
    /// </summary>
    private protected void OnServer(Action<global::Server.Player> change) =>
        Player.Server.RunTransaction(Data.GetAccount().nSid, change);

    /// <summary>Creates another player on the same server. Returns the id of their account.</summary>
    private protected long Join(string name)
    {
        long sid = 0;
        Player.Server.RunTransaction(0, newPlayer =>
        {
            AccountOperations.Login(newPlayer, new() { account_id = "id of " + name });
            AccountOperations.CreateCharacter(newPlayer, new() { nick_name = name, character_key = 1 });
            sid = newPlayer.Sid;
        });
        return sid;
    }

    /// <summary>Ends a round of the current battle: every unit of the losing side dies.</summary>
    protected static void EndRound(bool win) =>
        Battle.BattleTest.Defeat(win ? BattleManager.Instance.Opponent : BattleManager.Instance.Mine);

    /// <summary>From now on, the reply to each new request arrives this many seconds late.</summary>
    protected static void DelayReplies(float seconds) => WebAgent.WaitForTransfer = transfer =>
    {
        transfer.Wait();
        return Wait.RealSeconds(seconds);
    };

    /// <summary>Keeps the errors logged so far from failing the test, because it provoked them.</summary>
    protected void ClearErrors()
    {
        lock (errors) errors.Clear();
    }

    // ---- what a person does

    /// <summary>Presses the topmost widget that has this text or name, as soon as it has stopped moving.</summary>
    protected void Press(string words, float timeout = DefaultTimeout) =>
        Press(widget => HasTextOrName(widget, words), $"\"{words}\"", timeout);

    /// <summary>Presses a widget that a text or name alone does not identify.</summary>
    /// <param name="description">Names the widget if the test fails.</param>
    protected void Press(Func<Widget, bool> isTarget, string description, float timeout = DefaultTimeout)
    {
        const int StillFrames = 5;
        Vector2 position = default;
        int stillCount = 0;
        Until(() =>
        {
            var found = Find(isTarget);
            bool isStill = found is { } current && Vector2.Distance(position, current) < 4;
            stillCount = isStill ? stillCount + 1 : 0;
            position = found ?? default;
            return stillCount == StillFrames;
        }, $"{description} to press", timeout);
        TapOnce(position);
    }

    /// <summary>Taps, but after a tap at the same position waits until this cannot be a double tap.</summary>
    protected void TapOnce(Vector2 position)
    {
        const float DoubleTapTime = 0.45f;
        double elapsed = Clock.RealTime - lastTapTime; // below 0 after a restart of the game
        if (Vector2.Distance(position, lastTap) < 30 && elapsed >= 0) RunFor(DoubleTapTime - (float)elapsed);
        Tap(position);
    }

    protected void Tap(Vector2 position)
    {
        lastTap = position;
        lastTapTime = Clock.RealTime;
        Pointer.Report(position, true);
        RunFor(0.05f);
        Pointer.Report(position, false);
        Player.Step();
    }

    protected void Type(string text)
    {
        Press(static widget => widget is TextInput, "a field to type in");
        foreach (char letter in text) Keys.Type(letter);
        Player.Step();
    }

    /// <summary>Chooses a summoner and a name, and enters the game from the title screen.</summary>
    protected void ChooseNameAndPlay()
    {
        Press("Ziro");
        Press("That's me!");
        Type("Mina");
        Press("Check name");
        Press("Done");
        PassTitleScreen();
    }

    /// <summary>Closes the news, and enters the game from the title screen.</summary>
    protected void PassTitleScreen()
    {
        CloseNews();
        Press("Tap to play");
    }

    /// <summary>Closes the news that every start shows over the title screen.</summary>
    protected void CloseNews()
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

    protected bool Shows(string words) =>
        VisibleWidgets().OfType<Label>().Any(label => PlainText(label).Contains(words));

    protected bool CanPress(string words) => Find(widget => HasTextOrName(widget, words)) is not null;

    protected void See(string words, float timeout = DefaultTimeout) =>
        Until(() => Shows(words), $"\"{words}\"", timeout);

    /// <summary>Runs the game until a condition is true, and fails if that takes too long.</summary>
    /// <param name="description">Names what the test has waited for if it fails.</param>
    protected void Until(Func<bool> condition, string description, float timeout = DefaultTimeout)
    {
        if (Player.Within(timeout, condition)) return;
        var texts = VisibleWidgets().OfType<Label>().Select(PlainText).Where(static text => text != "");
        var pressable = Pressable().Select(widget => Words(widget).FirstOrDefault() ?? widget.Name);
        Assert.Fail($"""
            Waited {timeout} s for {description} in {Stage.SceneName}.
            On the screen: {string.Join(" | ", texts)}
            Could be pressed: {string.Join(" | ", pressable)}
            """);
    }

    /// <summary>Returns how much popups and message boxes dim what is behind them, from 0 to 1 (black).</summary>
    protected float Darkness()
    {
        screen.Fill(Camera.UiMask);
        return 1 - screen.Items
            .Where(static item => item.Component.Name == "Dim")
            .Aggregate(1f, static (light, dim) => light * (1 - dim.Alpha));
    }

    /// <summary>Returns the visible widgets in z-order from back to front.</summary>
    IEnumerable<Widget> VisibleWidgets()
    {
        screen.Fill(Camera.UiMask);
        return
        [
            .. screen.Items
                .Where(static item => item.Alpha > 0.5f)
                .Select(static item => item.Component)
                .OfType<Widget>(),
        ];
    }

    /// <summary>
    /// Returns the widgets that a person could press now, the topmost first: at their centre, no other widget would
    /// get the press. A popup that has just begun to open is too small.
    /// </summary>
    protected IEnumerable<Widget> Pressable() => VisibleWidgets().Reverse().Where(widget =>
        widget.Touch && widget.Node.WorldScale.Y > 0.1f
        && widget.Get<IPointerTarget>() is not null && Middle(widget) is var middle
        && Math.Abs(middle.X) < Camera.ScreenWidth / 2 && Math.Abs(middle.Y) < Camera.ScreenHeight / 2
        && screen.Hit(middle) == widget);

    Vector2? Find(Func<Widget, bool> isTarget) =>
        Pressable().FirstOrDefault(isTarget) is { } found ? Middle(found) : null;

    protected static Vector2 Middle(Widget widget) => widget.Node.Position.AsVector2();

    /// <summary>True if a widget has this name, or exactly this text among its texts.</summary>
    protected bool HasTextOrName(Widget widget, string words) => widget.Name == words || Words(widget).Contains(words);

    /// <summary>
    /// Returns the texts of a widget: of its own labels, and of those in front of it that are not part of another one
    /// that can be pressed.
    /// </summary>
    protected IEnumerable<string> Words(Widget widget) => screen.Items
        .Select(static item => item.Component)
        .SkipWhile(component => component != widget)
        .OfType<Label>()
        .Where(label =>
            label.Node.GetInParents<IPointerTarget>() is Component owner
                ? owner.Node == widget.Node
                : screen.Hit(Middle(label)) == widget)
        .Select(PlainText);

    static string PlainText(Label label) => ColourMarks().Replace(label.Text, "");

    [GeneratedRegex(@"\[(-|[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})\]")]
    private static partial Regex ColourMarks();
}
