using System.Net;
using Engine;
using Game;
using Tests.Battle;

namespace Tests.Journeys;

/// <summary>The server can save nothing when it hears how a battle has ended.</summary>
public sealed class FullDiskJourney : BattleJourney
{
    readonly FullDisk disk;

    public FullDiskJourney() => disk = new();

    public override void Dispose()
    {
        disk.Dispose();
        base.Dispose();
    }

    void Read(string words, string button)
    {
        See(words, patience: 60);
        Press(button);
    }

    [Fact]
    public void A_stage_is_won_as_soon_as_there_is_room()
    {
        int bananas = Data.GetGoodsCount(EGoodsType.Banana);
        Done(Net.RequestStageStart(FirstStage, 0));
        disk.Refuses = "stage_finish.do";
        Decide(win: true);
        Decide(win: true);
        Read("Your battle is kept", "OK");
        Until(static () => Stage.SceneName == "Scene_Lobby", "the lobby");
        Read("Your battle is kept", "Try again");
        RunFor(1);
        disk.Refuses = null;
        Read("Your battle is kept", "Try again");
        Read("Your last victory still counts", "OK");
        UntilPage(EUIPage.UIAdventure);
        Assert.Equal((3, true), (bananas - Data.GetGoodsCount(EGoodsType.Banana), Data.GetStageData(FirstStage)!.IsClear));
        Assert.False(Prefs.Has(PendingBattleReport.Name));
    }

    [Fact]
    public void A_revival_is_offered_again()
    {
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        Done(Net.RequestStageStart(FirstStage, 0));
        disk.Refuses = "stage_revival.do";
        Decide(win: false);
        Answer(yes: true);
        Read("Nothing was spent", "OK");
        disk.Refuses = null;
        Answer(yes: true);
        Until(() => !Battle.IsWaitingForRevive && kolva - Data.GetGoodsCount(EGoodsType.Kolva) == 5, "the revival");
        disk.Refuses = "stage_revival.do";
        Decide(win: false);
        Answer(yes: true);
        Read("Nothing was spent", "OK");
        Answer(yes: false);
        UntilPage(EUIPage.UIAdventure);
    }

    [Fact]
    public void A_place_to_rest_at_the_pond_stays_reached()
    {
        int coins = Data.GetGoodsCount(EGoodsType.Coin);
        Press("Moon Pond");
        Press("Close");
        Press("Start");
        disk.Refuses = "moonPond_savepoint.do";
        for (int round = 0; round < 3; round++) Decide(win: true);
        Read("Your battle is kept", "OK");
        Until(static () => Stage.SceneName == "Scene_Lobby", "the lobby");
        disk.Refuses = null;
        Read("streak of 3 still counts", "OK");
        UntilPage(EUIPage.UIPondOfMoonMain);
        Assert.Equal(coins + PondRules.Coins(3, resting: true), Data.GetGoodsCount(EGoodsType.Coin));
    }
}

/// <summary>Lies between game and server, and refuses an operation as a server does that can save nothing.</summary>
sealed class FullDisk : DelegatingHandler
{
    readonly HttpClient before = Http.Client;

    /// <summary>The end of its address.</summary>
    public string? Refuses { get; set; }

    public FullDisk() : base(new SocketsHttpHandler { UseProxy = false }) => Http.Client = new(this);

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        if (Refuses is not { } path || !request.RequestUri!.AbsolutePath.EndsWith(path)) return base.SendAsync(request, cancel);
        var refusal = new StringContent("{\"data\":{\"result\":" + (int)eResult.UnknownError + "}}");
        return Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = refusal });
    }

    protected override void Dispose(bool disposing)
    {
        Http.Client = before;
        base.Dispose(disposing);
    }
}
