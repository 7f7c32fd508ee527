using Engine;
using Game;
using Server;
using Tests.Journeys;

namespace Tests.Month;

/// <summary>
/// A sensible person plays day after day, through the client's own requests and battles: two days in every run, thirty
/// by <c>./workbench month</c>. After each thing they do, the client must hold what the server holds. Their habits are the
/// other files of this class.
/// </summary>
public sealed partial class MonthOfPlay(ITestOutputHelper output) : InTheField
{
    /// <summary>What a person takes to decide and press.</summary>
    const float Thought = 2;
    const int StagesInARow = 5;

    readonly Diary diary = new();
    Temper temper = null!;
    string habit = "";

    static NetManager Net => NetManager.Instance;

    [Fact]
    public void Client_and_server_agree_and_there_is_always_a_next_wish()
    {
        int days = int.Parse(Setting("DAYS") ?? "2");
        int seed = int.Parse(Setting("SEED") ?? "1");
        temper = Temper.All.Single(one => one.Name == (Setting("PLAYER") ?? "keen"));
        if (Setting("DAYS") is null) temper = temper with { Stages = 3, Fortresses = 1, AltarBattles = 1, Catches = 2 };
        Dice.Source = new(seed);
        ServerRandom.Source = new(seed);
        TakeLessons(seed);
        if (Setting("KEEP") is { } place) Player.SaveFolder = Path.Combine(place, temper.Name);

        for (var morning = Player.ServerClock.Now; diary.Days.Count < days; morning += TimeSpan.FromDays(1))
        {
            Player.ServerClock.Now = morning;
            Player.Restart();
            PlayADay();
            diary.EndDay();
        }
        var review = new Review(temper, diary);
        output.WriteLine(string.Join('\n', review.Tables()));
        if (review.Strays().ToList() is [_, ..] strays) Assert.Fail($"Strays from the aims:\n{string.Join('\n', strays)}");

        static string? Setting(string name) => Environment.GetEnvironmentVariable("MONTH_" + name);
    }

    /// <summary>By pointer, as everybody begins: what the lessons give belongs to the first hour, also of who skips them.</summary>
    void TakeLessons(int seed)
    {
        Player.Dispose();
        Enrol();
        Arrange(server => server.World.Edit<Calendar>(0).Seed = seed);
        Player.Stepped = () => diary.Seconds += Player.FrameDelta;
        if (temper.SkipsLessons)
        {
            Press("Skip");
            See("Skip all");
            Press("Skip");
        }
        Follow(static () => Stage.SceneName == "Scene_BrakkaAttack");
        Player.Stepped = null;
    }

    void PlayADay()
    {
        defeatsAtTheFront = 0;
        tooHard.Clear();
        InLobby(Mail, Friends, Shop, Workshop, Boosters);
        for (int left = temper.Stages; left > 0; left -= StagesInARow)
        {
            InLobby(Eggs, Growth, Decks, Cards, Workshop);
            InLobby(() => Stages(Math.Min(left, StagesInARow)), nameof(Stages));
        }
        InLobby(Growth, Decks, Workshop, Fortresses, Altar, Castle, Pond, Outdoors, Estate, Summoning);
        InLobby(Missions, Book, Mail, Shop, Eggs, Farewells, Sales, Growth, Decks, Cards, Workshop);
    }

    void InLobby(params Action[] habits)
    {
        foreach (var one in habits) InLobby(one, one.Method.Name);
    }

    void InLobby(Action act, string name)
    {
        ToLobby();
        habit = name.ToLowerInvariant();
        act();
    }

    void ToLobby()
    {
        if (Screens.m_eCurScene == eSCENE_TYPE.LOBBY && Net.bInitialized) return;
        Player.EnterLobby();
        if (Lesson is not null) Follow(static () => Lesson is null);
        Look();
    }

    /// <summary>Nothing that the player asks for may be refused: the client's data has said that it can be had.</summary>
    T Do<T>(T request) where T : ReqBase
    {
        Player.Until(() => request.Done);
        Assert.True(request.Result == eResult.Success,
            $"day {diary.Today}, {habit}: {request.Path} {Json.Write(request)} came to {request.Result}");
        diary.Requests.Add(request.GetType());
        Look();
        return request;
    }

    /// <summary>For what sends its request itself.</summary>
    void Exchange(Action ask)
    {
        ask();
        Player.Step();
        Look();
    }

    /// <summary>Takes in what has happened, and puts away what has opened.</summary>
    void Look()
    {
        Spend(Thought);
        Player.Step();
        Player.Step(); // news in the mail may call for another list
        Screens.HideAllPopup();
        try { AgreeWithServer(); }
        catch (Exception fault) { throw new InvalidOperationException($"day {diary.Today}, {habit}: client and server disagree", fault); }
        diary.Note(habit, Standing.Now());
    }

    /// <summary>One frame of any length, on both clocks.</summary>
    void Spend(float seconds)
    {
        Routine.AwaitWork();
        Player.ServerClock.Now += TimeSpan.FromSeconds(seconds);
        diary.Seconds += seconds;
        Stage.Step(seconds);
    }

    static int Held(EGoodsType goods) => Data.GetGoodsCount(goods);
    static int Held(int item) => Data.GetInvenItemVolume(Data.GetBaseItem(item)!.eCategory, item);
}
