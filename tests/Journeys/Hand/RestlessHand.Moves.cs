using System.Numerics;
using System.Text.RegularExpressions;
using Desktop;
using Engine;
using Game;

namespace Tests.Journeys;

// The random moves, and what happens in between without the player.
public sealed partial class RestlessHand
{
    /// <summary>Keys of questions that mostly get a no: to quit, to sign out, and to link the account.</summary>
    static readonly int[] riskyQuestions = [80038, 824, 81364];

    /// <summary>What is typed at random. \b is the backspace key, and \n the enter key.</summary>
    static readonly string[] texts =
    [
        "Willow", "하늘", "a", "\n", "\b\b\b", "Fern7\n", "[FF0000]x[-]", "{0} %s\\\"'", "שלום 🙂", new('W', 40),
    ];

    /// <summary>
    /// For each kind of widget that has been used, an estimate of how many moves it takes from there to one that has
    /// not.
    /// </summary>
    readonly Dictionary<string, int> movesToUntried = [];

    /// <summary>The fraction of moves, from 0 to 1, that avoid what only closes, cancels or sorts.</summary>
    double onwardRate;

    static bool IsFighting => BattleManager.Existing is { IsFighting: true };
    static bool IsInLessons => GameManagerContainer.Instance.IsCheckTutorial(ETutorialType.NewBrakkaGo_2);
    static bool IsInOpenField => UIAttackField.Existing != null && Field.TakesTaps;

    void MakeMove()
    {
        CheckScreen();
        if (window != null && random.Next(100) == 0) Resize(window);
        if (Stage.Quitting || random.Next(Stage.SceneName == "Scene_Game" ? 200 : 2500) == 0)
            Restart(fromSplash: random.Next(2) == 0);
        else if (random.Next(60) == 0) Interrupt();
        else if (Screens.m_bTutorial && random.Next(8) > 0) PlayLesson();
        else if (random.Next(25) == 0
            || random.Next(10) > 0 && riskyQuestions.Any(question => Shows(TableManager.GetString(question))))
            PressBack();
        else if (TextInput.Focused != null && random.Next(2) == 0) TypeSomething();
        else if (IsFighting && random.Next(3) == 0) EndRoundAtRandom();
        else if (IsInOpenField && (Field.isBuildCamMode || Field.isDiriBattleWin) && random.Next(3) == 0) Plant();
        else if (IsInOpenField && random.Next(2) == 0) Roam();
        else if (random.Next(Stage.SceneName == "Scene_GoogleMap" ? 4 : 20) == 0)
            UsePointer("anywhere", RandomPosition());
        else if (ChooseKind() is { } kind)
        {
            UsePointer(kind.Key, Middle(OneOf([.. kind])));
            int fromHere = Pressable().Select(KindOf).Select(MovesToUntried).DefaultIfEmpty().Min();
            movesToUntried[kind.Key] = 1 + Math.Max(MovesToUntried(kind.Key) / 2, fromHere);
        }
        else
        {
            UsePointer("anywhere", RandomPosition());
            Player.Within(OneOf(0, 1, 5), () => Clock.Frame % 4 == 0 && Pressable().Any());
        }
    }

    /// <summary>Chooses the widgets that are closest to something untried, or any that lead further on.</summary>
    IGrouping<string, Widget>? ChooseKind()
    {
        var kinds = Pressable().GroupBy(KindOf).ToList();
        if (random.NextDouble() >= onwardRate)
            return kinds.MinBy(kind => MovesToUntried(kind.Key) + 2 * random.NextSingle());
        var onward = kinds
            .Where(static kind => kind.First().Get<ScrollView>() is null && !LeadsNowhere().IsMatch(kind.Key))
            .ToArray();
        return onward is [] ? kinds.MinBy(_ => random.Next()) : OneOf(onward);
    }

    [GeneratedRegex(
        @"Close|Back|Cancel|\bNo\b|Clear|Sort|Tab|Help|Skill order|Lobby|Give up|ModelView|UIMyInfo|UIMenu")]
    private static partial Regex LeadsNowhere();

    /// <summary>
    /// Draws the game if there is a window, notes the open pages, and fails if they show something wrong.
    /// </summary>
    void CheckScreen()
    {
        window?.DrawWhole();
        foreach (var page in Enum.GetValues<EUIPage>().Where(Screens.IsOpen)) reached.Add($"{page}");
        if (Screens.FindUI(EUIPage.UIPopup) is { IsActivate: true } popup)
        {
            var longest = popup.Node.GetAllInChildren<Label>().MaxBy(static label => label.Text.Length)!;
            moves.Add($"  reads \"{longest.Text.ReplaceLineEndings(" ")}\"");
        }
        if (Stage.Find<TextInput>() == null) // what was typed at random may be too long, or contain {0}
        {
            var topPage = Enum.GetValues<EUIPage>()
                .LastOrDefault(page => page != EUIPage.UIAlarm && Screens.IsOpen(page));
            layoutFaults.Check($"{Stage.SceneName} {topPage}");
            Assert.False(Shows("{0}") || Shows("{1}"), "a text lacks its values");
        }
        Assert.False(!expectsRefusals && Shows("That didn't work"), "a page has offered what the server refuses");
    }

    int MovesToUntried(string kind) => movesToUntried.GetValueOrDefault(kind);

    /// <summary>Returns the same for all tiles of a list, and for texts that differ only in their numbers.</summary>
    string KindOf(Widget widget) => $"{widget.Node.GetInParents<UIBase>()?.Name}/{widget.Name} "
        + (widget.Get<Tile>() is null && widget.Name != "Radio"
            ? string.Concat((Words(widget).FirstOrDefault() ?? "").Where(static letter => !char.IsDigit(letter)))
            : "");

    Vector2 RandomPosition()
    {
        int right = (int)(Camera.ScreenWidth / 2);
        return new(random.Next(-right, right), random.Next(-960, 960));
    }

    /// <summary>Mostly presses a position; sometimes holds, drags, presses twice or turns the wheel there.</summary>
    void UsePointer(string target, Vector2 position)
    {
        var (action, pressCount, holdSeconds, drag, wheel) = random.Next(24) switch
        {
            0 => ("holds", 1, 1.2f, Vector2.Zero, 0),
            1 or 2 => ("drags", 1, 0.1f, RandomPosition(), 0),
            3 => ("turns the wheel over", 0, 0, default, OneOf(-5, -1, 1, 5)),
            4 or 5 => ("presses twice", 2, 0, default, 0),
            _ => ("presses", 1, 0, default, 0),
        };
        moves.Add($"{action} {target}");
        Pointer.Report(position, false, wheel);
        for (; pressCount > 0; pressCount--)
        {
            Pointer.Report(position, true);
            RunFor(holdSeconds / 2);
            Pointer.Report(position + drag / 2, true);
            if (holdSeconds > 0) RunFor(holdSeconds / 2);
            if (random.Next(80) == 0) PressBack(); // while the pointer is still pressed
            Pointer.Report(position + drag, false);
            Player.Step();
        }
        // this battle lasts until its time is up
        if (Stage.Find<PlayActiveSkill>() is { m_isBattleStart: true }) RunFor(OneOf(0, 5));
        RunFor(IsFighting ? OneOf(0, 0.5f, 2) : OneOf(0, 0.2f, 0.5f, 0.5f));
    }

    void PressBack()
    {
        moves.Add("the back key");
        Back();
    }

    void TypeSomething()
    {
        string text = OneOf(texts);
        moves.Add($"types {text.ReplaceLineEndings(" and enter")}");
        foreach (char letter in text) Keys.Type(letter);
        RunFor(0.1f);
    }

    /// <summary>
    /// Jumps to another area, holds a key, or uses the pointer on a marker, zone object or the summoner.
    /// </summary>
    void Roam()
    {
        var field = UIAttackField.Existing!;
        (string Kind, Vector3 Position)[] targets =
        [
            .. field.mGPSItemBox.Markers
                .Select(static marker => ($"marker {marker.data.type}", marker.objMarker.Position)),
            .. Stage.FindAll<ZoneObject>()
                .Select(static zoneObject => (zoneObject.GetType().Name, zoneObject.Node.Position)),
            ("summoner", field.mOurFavor.Position),
        ];
        if (random.Next(12) == 0)
        {
            moves.Add("comes to another area");
            var offset = new Vector3(random.Next(-1000, 1000), 0, random.Next(-1000, 1000));
            field.mAvatar.Teleport(field.mOurFavor.Position + offset);
            RunFor(OneOf(0, 2));
            return;
        }
        if (random.Next(8) == 0)
        {
            var key = OneOf(Enum.GetValues<Key>()[1..]);
            moves.Add($"holds the key {key}");
            Keys.Report(key, true);
            RunFor(OneOf(0, 1, 4));
            Keys.Report(key, false);
            return;
        }
        var targetsOfKind = OneOf([.. targets.GroupBy(static target => target.Kind)]);
        var (kind, position) = OneOf([.. targetsOfKind]);
        if (kind != "summoner") field.mAvatar.Teleport(position - Vector3.UnitZ * OneOf(15, 20, 20, 60));
        field.mCameraControl.degree = 0;
        RunFor(0.5f);
        if (Camera.Main != null) UsePointer($"a {kind}", OnScreen(position + Vector3.UnitY * 2));
    }

    /// <summary>Plants a tree, or places what is being built.</summary>
    void Plant()
    {
        if (!Field.isBuildCamMode) Array.ForEach(["Seed", "Yes"], WaitAndPress);
        RunFor(1);
        UsePointer("the ground", RandomPosition() / 3);
        Array.ForEach(["Put it here", "Yes"], WaitAndPress);
    }

    /// <summary>
    /// Wins three of four rounds, and loses the others. With random taps, battles would be long and mostly lost.
    /// </summary>
    void EndRoundAtRandom()
    {
        bool win = random.Next(4) > 0;
        moves.Add(win ? "wins the round" : "loses the round");
        RunFor(2);
        if (!IsFighting || Clock.Scale == 0) return;
        EndRound(win);
        RunFor(OneOf(0, 3, 6));
    }

    /// <summary>Gives the window a random shape, as when a player drags its border.</summary>
    void Resize(GameWindow window)
    {
        var (width, height) = staysWide
            ? (random.Next(800, 1920), random.Next(320, 1400))
            : (random.Next(180, OneOf(900, 1920)), random.Next(320, 1400));
        moves.Add($"resizes the window to {width} x {height}");
        window.Resize(width, height);
    }

    static void LoseFocus()
    {
        Stage.Focus(false);
        Stage.Focus(true);
    }

    void Interrupt()
    {
        var (description, interruption) = OneOf<(string, Action)>(
            ("the window loses the focus and gets it back", LoseFocus),
            ("waits", () => RunFor(8)),
            ("waits", () => RunFor(8)),
            ("the computer sleeps", () => Sleep(TimeSpan.FromMinutes(OneOf(2, 45, 400, 400, 800, 9000)))),
            ("the day ends", SleepUntilDayEnds));
        moves.Add(description);
        interruption();
    }

    /// <summary>Keeps the session alive, or lets the game notice that it has ended.</summary>
    static void CheckSession()
    {
        if (NetManager.Instance.bInitialized) NetManager.Instance.RequestSessionCheck();
    }

    void Sleep(TimeSpan time)
    {
        expectsRefusals = true;
        Player.ServerClock.Now += time;
        Clock.Skip(time);
    }

    /// <summary>
    /// Sleeps until the day ends, or nearly. Wakes up once on the way, which keeps the session alive.
    /// </summary>
    void SleepUntilDayEnds()
    {
        var remaining = TimeSpan.Zero;
        Player.Server.RunTransaction(0, shared => remaining = shared.DayLeft - TimeSpan.FromSeconds(OneOf(0, 3, 10)));
        for (int half = 0; half < 2 && remaining > TimeSpan.Zero; half++)
        {
            Sleep(remaining / 2);
            CheckSession();
            Player.Step();
        }
    }

    void Restart(bool fromSplash)
    {
        moves.Add("restarts");
        double faultRate = network.FaultRate;
        network.FaultRate = 0;
        Player.Restart();
        if (fromSplash || Screens.bNoNickname || IsInLessons)
        {
            Game.Session.End();
            Stage.LoadScene("Scene_Splash");
        }
        else Player.EnterLobby();
        RunFor(1);
        network.FaultRate = faultRate;
    }
}
