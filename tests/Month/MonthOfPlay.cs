using Engine;
using Game;
using Server;
using Tests.Journeys;

namespace Tests.Month;

/// <summary>
/// Simulates a sensible player day after day, through the client's own requests and battles: two days in every test
/// run, thirty by <c>./workbench month</c>. After each action, client and server must have the same data. The
/// activities are in the other files of this class.
/// </summary>
public sealed partial class MonthOfPlay(ITestOutputHelper output) : InTheField
{
    /// <summary>Seconds that a player takes to decide and to press a button.</summary>
    const float DecisionSeconds = 2;
    const int StagesPerVisit = 5;

    readonly PlayLog log = new();
    PlayerProfile profile = null!;
    string habit = "";

    static NetManager Net => NetManager.Instance;

    [Fact]
    public void Client_and_server_agree_and_the_economy_stays_within_its_targets()
    {
        int days = int.Parse(Setting("DAYS") ?? "2");
        int seed = int.Parse(Setting("SEED") ?? "1");
        profile = PlayerProfile.All.Single(one => one.Name == (Setting("PLAYER") ?? "keen"));
        if (Setting("DAYS") is null)
            profile = profile with { Stages = 3, Fortresses = 1, AltarBattles = 1, Catches = 2 };
        Dice.Source = new(seed);
        ServerRandom.Source = new(seed);
        TakeLessons(seed);
        if (Setting("KEEP") is { } folder) Player.SaveFolder = Path.Combine(folder, profile.Name);

        for (var dayStart = Player.ServerClock.Now; log.Days.Count < days; dayStart += TimeSpan.FromDays(1))
        {
            Player.ServerClock.Now = dayStart;
            Player.Restart();
            PlayADay();
            log.EndDay();
        }
        var review = new EconomyReview(profile, log);
        output.WriteLine(string.Join('\n', review.Tables()));
        if (review.FindDeviations().ToList() is [_, ..] deviations)
            Assert.Fail($"Outside of the target ranges:\n{string.Join('\n', deviations)}");

        static string? Setting(string name) => Environment.GetEnvironmentVariable("MONTH_" + name);
    }

    /// <summary>
    /// Plays the lessons by pointer, or skips them. Their rewards belong to the first hour in both cases.
    /// </summary>
    void TakeLessons(int seed)
    {
        Player.Dispose();
        BeginLessonsAt();
        OnServer(server => server.World.Edit<Calendar>(0).Seed = seed);
        Player.Stepped = () => log.Seconds += Player.FrameDelta;
        if (profile.SkipsLessons)
        {
            Press("Skip");
            See("Skip all");
            Press("Skip");
        }
        FollowLessons(static () => Stage.SceneName == "Scene_BrakkaAttack");
        Player.Stepped = null;
    }

    void PlayADay()
    {
        newStageDefeats = 0;
        lostOldStages.Clear();
        InLobby(Mail, Friends, Shop, Workshop, Boosters);
        for (int left = profile.Stages; left > 0; left -= StagesPerVisit)
        {
            InLobby(Eggs, Growth, Decks, Cards, Workshop);
            InLobby(() => Stages(Math.Min(left, StagesPerVisit)), nameof(Stages));
        }
        InLobby(Growth, Decks, Workshop, Fortresses, Altar, Castle, Pond, Outdoors, Estate, Summoning);
        InLobby(Missions, Book, Mail, Shop, Eggs, Farewells, Sales, Growth, Decks, Cards, Workshop);
    }

    void InLobby(params Action[] habits)
    {
        foreach (var one in habits) InLobby(one, one.Method.Name);
    }

    void InLobby(Action habit, string name)
    {
        ToLobby();
        this.habit = name.ToLowerInvariant();
        habit();
    }

    void ToLobby()
    {
        if (Screens.m_eCurScene == eSCENE_TYPE.LOBBY && Net.bInitialized) return;
        Player.EnterLobby();
        if (Lesson is not null) FollowLessons(static () => Lesson is null);
        Synchronise();
    }

    /// <summary>
    /// Waits for a request, which must succeed: the client only makes it if its data says that it is possible.
    /// </summary>
    T Do<T>(T request) where T : ReqBase
    {
        Player.Until(() => request.Done);
        Assert.True(request.Result == eResult.Success,
            $"day {log.Today}, {habit}: {request.Path} {Json.Write(request)} came to {request.Result}");
        log.Requests.Add(request.GetType());
        Synchronise();
        return request;
    }

    /// <summary>Runs code that sends a request itself.</summary>
    void Exchange(Action request)
    {
        request();
        Player.Step();
        Synchronise();
    }

    /// <summary>Closes popups, compares the client with the server, and records the progress.</summary>
    void Synchronise()
    {
        AdvanceTime(DecisionSeconds);
        Player.Step();
        Player.Step(); // a mail may cause another request
        Screens.HideAllPopup();
        try { AssertSameAsServer(); }
        catch (Exception error) { throw new InvalidOperationException($"day {log.Today}, {habit}: client and server disagree", error); }
        log.Record(habit, ProgressSnapshot.Now());
    }

    /// <summary>Advances client and server by one frame of any length.</summary>
    void AdvanceTime(float seconds)
    {
        Routine.AwaitWork();
        Player.ServerClock.Now += TimeSpan.FromSeconds(seconds);
        log.Seconds += seconds;
        Stage.Step(seconds);
    }

    static int Owned(EGoodsType goods) => Data.GetGoodsCount(goods);
    static int Owned(int item) => Data.GetInvenItemVolume(Data.GetBaseItem(item)!.eCategory, item);
}
