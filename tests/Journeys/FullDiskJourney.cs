/*
 * Plays battles whose result the server refuses, and checks that the game keeps the result, offers
 * it again and charges once. A test names the refused operation in `disk.RefusedPath`, decides
 * rounds through the base class, answers the messages, and sets the path to null when the server
 * may save again. The handler sits in the static `Http.Client` from construction to disposal, so
 * it must be disposed before another journey starts.
 */
using System.Net;
using Engine;
using Game;
using Tests.Battle;

namespace Tests.Journeys;

/// <summary>The server cannot save anything when it receives the result of a battle.</summary>
public sealed class FullDiskJourney : BattleJourney
{
    readonly FullDisk disk;

    public FullDiskJourney() => disk = new();

    public override void Dispose()
    {
        // Goes first, so that the base class cleans up with the original client in place.
        disk.Dispose();
        base.Dispose();
    }

    void ReadAndPress(string words, string button)
    {
        See(words, timeout: 60);
        Press(button);
    }

    [Fact]
    public void A_won_stage_counts_as_soon_as_the_server_can_save_it()
    {
        int bananas = Data.GetGoodsCount(EGoodsType.Banana);
        WaitForSuccess(Net.RequestStageStart(FirstStage, 0));
        disk.RefusedPath = "stage_finish.do";
        DecideRound(win: true);
        DecideRound(win: true);
        ReadAndPress("Your battle is kept", "OK");
        Until(static () => Stage.SceneName == "Scene_Lobby", "the lobby");
        ReadAndPress("Your battle is kept", "Try again");
        // Lets the first retry be sent and refused while the path is still set. Without this pause
        // it might succeed, and the message would not come again.
        RunFor(1);
        disk.RefusedPath = null;
        ReadAndPress("Your battle is kept", "Try again");
        ReadAndPress("Your last victory still counts", "OK");
        UntilPage(EUIPage.UIAdventure);
        // `bananas` was read before the start, so 3 is the cost of the whole journey; a second
        // charge for the retries would show here.
        Assert.Equal((3, true),
            (bananas - Data.GetGoodsCount(EGoodsType.Banana), Data.GetStageData(FirstStage)!.IsClear));
        Assert.False(Prefs.Has(PendingBattleReport.PrefsKey));
    }

    [Fact]
    public void A_revival_that_has_failed_is_offered_again()
    {
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        WaitForSuccess(Net.RequestStageStart(FirstStage, 0));
        disk.RefusedPath = "stage_revival.do";
        DecideRound(win: false);
        Answer(yes: true);
        ReadAndPress("Nothing was spent", "OK");
        disk.RefusedPath = null;
        Answer(yes: true);
        // Counted from before the battle: exactly 5 shows that the refused attempt cost nothing.
        Until(() => !Battle.IsWaitingForRevive && kolva - Data.GetGoodsCount(EGoodsType.Kolva) == 5, "the revival");
        disk.RefusedPath = "stage_revival.do";
        DecideRound(win: false);
        Answer(yes: true);
        ReadAndPress("Nothing was spent", "OK");
        Answer(yes: false);
        UntilPage(EUIPage.UIAdventure);
    }

    [Fact]
    public void A_resting_place_at_the_pond_is_not_lost()
    {
        int coins = Data.GetGoodsCount(EGoodsType.Coin);
        Press("Moon Pond");
        Press("Close"); // the guide
        Press("Start");
        disk.RefusedPath = "moonPond_savepoint.do";
        for (int round = 0; round < 3; round++) DecideRound(win: true);
        ReadAndPress("Your battle is kept", "OK");
        Until(static () => Stage.SceneName == "Scene_Lobby", "the lobby");
        disk.RefusedPath = null;
        ReadAndPress("streak of 3 still counts", "OK");
        UntilPage(EUIPage.UIPondOfMoonMain);
        Assert.Equal(coins + PondRules.Coins(3, resting: true), Data.GetGoodsCount(EGoodsType.Coin));
    }
}

/// <summary>Refuses requests of one operation, like a server that cannot save anything.</summary>
sealed class FullDisk : DelegatingHandler
{
    /// <summary>
    /// Read before the constructor's body replaces the client, because field initializers run
    /// first.
    /// </summary>
    readonly HttpClient originalClient = Http.Client;

    /// <summary>The end of the operation's address; null to refuse none.</summary>
    public string? RefusedPath { get; set; }

    public FullDisk() : base(new SocketsHttpHandler { UseProxy = false }) => Http.Client = new(this);

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        if (RefusedPath is not { } path || !request.RequestUri!.AbsolutePath.EndsWith(path))
            return base.SendAsync(request, cancel);
        // The refusal is an ordinary 200 reply with an error result, not a broken connection, and
        // the request never reaches the server.
        var refusal = new StringContent("{\"data\":{\"result\":" + (int)eResult.UnknownError + "}}");
        return Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = refusal });
    }

    protected override void Dispose(bool disposing)
    {
        Http.Client = originalClient;
        base.Dispose(disposing);
    }
}
