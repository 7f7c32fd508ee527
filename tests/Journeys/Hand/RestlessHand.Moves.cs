using System.Numerics;
using System.Text.RegularExpressions;
using Desktop;
using Engine;
using Game;

namespace Tests.Journeys;

// What the hand does, and what befalls it meanwhile.
public sealed partial class RestlessHand
{
    /// <summary>To quit, to sign out and to link the account: the hand mostly says no.</summary>
    static readonly int[] lastQuestions = [80038, 824, 81364];
    static readonly string[] typings =
    [
        "Willow", "하늘", "a", "\n", "\b\b\b", "Fern7\n", "[FF0000]x[-]", "{0} %s\\\"'", "שלום 🙂", new('W', 40),
    ];

    /// <summary>For each kind of thing that it has touched, how many moves lay between that and something new.</summary>
    readonly Dictionary<string, int> staleness = [];

    /// <summary>The share of its moves that press on into what is open.</summary>
    double eagerness;

    static bool IsFighting => BattleManager.Existing is { IsFighting: true };
    static bool IsAtSchool => GameManagerContainer.Instance.IsCheckTutorial(ETutorialType.NewBrakkaGo_2);
    static bool IsInOpenField => UIAttackField.Existing != null && Field.TakesTaps;

    void Move()
    {
        Look();
        if (window != null && random.Next(100) == 0) Resize(window);
        if (Stage.Quitting || random.Next(Stage.SceneName == "Scene_Game" ? 200 : 2500) == 0) Restart(fromSplash: random.Next(2) == 0);
        else if (random.Next(60) == 0) Befall();
        else if (Screens.m_bTutorial && random.Next(8) > 0) Learn();
        else if (random.Next(25) == 0
            || random.Next(10) > 0 && lastQuestions.Any(question => Shows(TableManager.GetString(question))))
            PressBack();
        else if (TextInput.Focused != null && random.Next(2) == 0) TypeSomething();
        else if (IsFighting && random.Next(3) == 0) Decide();
        else if (IsInOpenField && (Field.isBuildCamMode || Field.isDiriBattleWin) && random.Next(3) == 0) Plant();
        else if (IsInOpenField && random.Next(2) == 0) Roam();
        else if (random.Next(Stage.SceneName == "Scene_GoogleMap" ? 4 : 20) == 0) Touch("anywhere", Anywhere());
        else if (Choose() is { } kind)
        {
            Touch(kind.Key, Middle(OneOf([.. kind])));
            staleness[kind.Key] = 1 + Math.Max(Staleness(kind.Key) / 2, Pressable().Select(Kind).Select(Staleness).DefaultIfEmpty().Min());
        }
        else
        {
            Touch("anywhere", Anywhere());
            Player.Within(OneOf(0, 1, 5), () => Clock.Frame % 4 == 0 && Pressable().Any());
        }
    }

    /// <summary>What promises something new; when it is eager, among what does not lead away.</summary>
    IGrouping<string, Widget>? Choose()
    {
        var kinds = Pressable().GroupBy(Kind).ToList();
        if (random.NextDouble() >= eagerness)
            return kinds.MinBy(kind => Staleness(kind.Key) + 2 * random.NextSingle());
        var onward = kinds.Where(static kind => kind.First().Get<ScrollView>() is null && !Aside().IsMatch(kind.Key)).ToArray();
        return onward is [] ? kinds.MinBy(_ => random.Next()) : OneOf(onward);
    }

    [GeneratedRegex(@"Close|Back|Cancel|\bNo\b|Empty|Sort|Tab|Help|Skill order|Lobby|Give up|ModelView|UIMyInfo|UIMenu")]
    private static partial Regex Aside();

    void Look()
    {
        window?.DrawWhole();
        foreach (var page in Enum.GetValues<EUIPage>().Where(Screens.IsOpen)) reached.Add($"{page}");
        if (Screens.FindUI(EUIPage.UIPopup) is { IsActivate: true } popup)
            moves.Add(
                $"  reads \"{popup.Node.GetAllInChildren<Label>().MaxBy(static label => label.Text.Length)!.Text.ReplaceLineEndings(" ")}\"");
        if (Stage.Find<TextInput>() == null)
        {
            layoutFaults.Check(
                $"{Stage.SceneName} {Enum.GetValues<EUIPage>().LastOrDefault(page => page != EUIPage.UIAlarm && Screens.IsOpen(page))}");
            Assert.False(Shows("{0}") || Shows("{1}"), "a text has not been filled in");
        }
        Assert.False(!troubled && Shows("That didn't work"), "a page has offered what the server refuses");
    }

    int Staleness(string kind) => staleness.GetValueOrDefault(kind);

    /// <summary>All tiles of a list count as one thing, and so do words that differ in their numbers.</summary>
    string Kind(Widget widget) => $"{widget.Node.GetInParents<UIBase>()?.Name}/{widget.Name} "
        + (widget.Get<Tile>() is null && widget.Name != "Radio"
            ? string.Concat((Words(widget).FirstOrDefault() ?? "").Where(static letter => !char.IsDigit(letter)))
            : "");

    Vector2 Anywhere() => new(random.Next((int)(-Camera.ScreenWidth / 2), (int)(Camera.ScreenWidth / 2)), random.Next(-960, 960));

    void Touch(string what, Vector2 place)
    {
        var (how, times, held, way, wheel) = random.Next(24) switch
        {
            0 => ("holds", 1, 1.2f, Vector2.Zero, 0),
            1 or 2 => ("drags", 1, 0.1f, Anywhere(), 0),
            3 => ("turns the wheel over", 0, 0, default, OneOf(-5, -1, 1, 5)),
            4 or 5 => ("presses twice", 2, 0, default, 0),
            _ => ("presses", 1, 0, default, 0),
        };
        moves.Add($"{how} {what}");
        Pointer.Report(place, false, wheel);
        for (; times > 0; times--)
        {
            Pointer.Report(place, true);
            RunFor(held / 2);
            Pointer.Report(place + way / 2, true);
            if (held > 0) RunFor(held / 2);
            if (random.Next(80) == 0) PressBack(); // with the other hand
            Pointer.Report(place + way, false);
            Player.Step();
        }
        if (Stage.Find<PlayActiveSkill>() is { m_isBattleStart: true }) RunFor(OneOf(0, 5)); // its time must run out
        RunFor(IsFighting ? OneOf(0, 0.5f, 2) : OneOf(0, 0.2f, 0.5f, 0.5f));
    }

    void PressBack()
    {
        moves.Add("the back key");
        Back();
    }

    void TypeSomething()
    {
        string text = OneOf(typings);
        moves.Add($"types {text.ReplaceLineEndings(" and enter")}");
        foreach (char letter in text) Keys.Type(letter);
        RunFor(0.1f);
    }

    /// <summary>Walks by the keys, or stands before a marker, tree or building and taps it.</summary>
    void Roam()
    {
        var field = UIAttackField.Existing!;
        (string Sort, Vector3 Spot)[] things =
        [
            .. field.mGPSItemBox.Markers.Select(static marker => ($"marker {marker.data.type}", marker.objMarker.Position)),
            .. Stage.FindAll<GroundThing>().Select(static thing => (thing.GetType().Name, thing.Node.Position)),
            ("summoner", field.mOurFavor.Position),
        ];
        if (random.Next(12) == 0)
        {
            moves.Add("comes to another area");
            field.mAvatar.Jump(field.mOurFavor.Position + new Vector3(random.Next(-1000, 1000), 0, random.Next(-1000, 1000)));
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
        var (sort, spot) = OneOf([.. OneOf([.. things.GroupBy(static thing => thing.Sort)])]);
        if (sort != "summoner") field.mAvatar.Jump(spot - Vector3.UnitZ * OneOf(15, 20, 20, 60));
        field.mCameraControl.degree = 0;
        RunFor(0.5f);
        if (Camera.Main is { } eye)
            Touch($"a {sort}",
                (eye.WorldToViewport(spot + Vector3.UnitY * 2).AsVector2() - new Vector2(0.5f))
                    * new Vector2(Camera.ScreenWidth, Camera.ScreenHeight));
    }

    void Plant()
    {
        if (!Field.isBuildCamMode) Array.ForEach(["Seed", "Yes"], WaitAndPress);
        RunFor(1);
        Touch("the ground", Anywhere() / 3);
        Array.ForEach(["Put it here", "Yes"], WaitAndPress);
    }

    /// <summary>Its own taps would win few battles, and those slowly.</summary>
    void Decide()
    {
        bool win = random.Next(4) > 0;
        moves.Add(win ? "wins the round" : "loses the round");
        RunFor(2);
        if (!IsFighting || Clock.Scale == 0) return;
        EndRound(win);
        RunFor(OneOf(0, 3, 6));
    }

    /// <summary>To any shape, as while its border is dragged.</summary>
    void Resize(GameWindow dragged)
    {
        var (width, height) = staysWide
            ? (random.Next(800, 1920), random.Next(320, 1400))
            : (random.Next(180, OneOf(900, 1920)), random.Next(320, 1400));
        moves.Add($"resizes the window to {width} x {height}");
        dragged.Resize(width, height);
    }

    static void LeaveWindow()
    {
        Stage.Focus(false);
        Stage.Focus(true);
    }

    void Befall()
    {
        var (what, happen) = OneOf<(string, Action)>(
            ("the window is left and comes back", LeaveWindow),
            ("waits", () => RunFor(8)),
            ("waits", () => RunFor(8)),
            ("the machine sleeps", () => Sleep(TimeSpan.FromMinutes(OneOf(2, 45, 400, 400, 800, 9000)))),
            ("the day turns", TurnDay));
        moves.Add(what);
        happen();
    }

    /// <summary>The server learns that the player is still there, or the game that its session has ended.</summary>
    static void AskForSession() { if (NetManager.Instance.bInitialized) NetManager.Instance.RequestSessionCheck(); }

    void Sleep(TimeSpan time)
    {
        troubled = true;
        Player.ServerClock.Now += time;
        Clock.Skip(time);
    }

    /// <summary>Up to a moment before midnight, with a look at the game halfway, which keeps the session alive.</summary>
    void TurnDay()
    {
        var left = TimeSpan.Zero;
        Player.Server.RunTransaction(0, nobody => left = nobody.DayLeft - TimeSpan.FromSeconds(OneOf(0, 3, 10)));
        for (int half = 0; half < 2 && left > TimeSpan.Zero; half++)
        {
            Sleep(left / 2);
            AskForSession();
            Player.Step();
        }
    }

    void Restart(bool fromSplash)
    {
        moves.Add("restarts");
        double trouble = line.Trouble;
        line.Trouble = 0;
        Player.Restart();
        if (fromSplash || Screens.bNoNickname || IsAtSchool)
        {
            Game.Session.End();
            Stage.LoadScene("Scene_Splash");
        }
        else Player.EnterLobby();
        RunFor(1);
        line.Trouble = trouble;
    }
}
