using System.Reflection;
using Engine;
using GalderEvent;
using Game;
using Tests.Journeys;

namespace Tests.Battle;

/// <summary>
/// Base class of tests that fight battles in their scene, with the real server. Each battle starts with the request or
/// the setup of its mode.
/// </summary>
public abstract class BattleJourney : Journey
{
    protected const int FirstStage = 10010101;

    /// <summary>All requests that were answered in the battle scene.</summary>
    protected readonly List<ReqBase> Sent = [];

    protected static NetManager Net => NetManager.Instance;
    protected static BattleManager Battle => BattleManager.Instance;
    protected static Scene_Game Scene => Scene_Game.Instance!;
    protected static CPlayerAccount Account => Data.GetAccount();

    /// <summary>
    /// The names of the sent requests, without their folders. The name of a failed one is followed by its result.
    /// </summary>
    protected string SentRequestNames => string.Join(' ', Sent.Select(static request =>
        Path.GetFileNameWithoutExtension(request.Path)
        + (request.Result == eResult.Success ? "" : $"({request.Result})")));

    protected BattleJourney()
    {
        StartInLobby();
        Prepare();
    }

    /// <summary>Restarts game and server, whatever is in progress, and enters the lobby.</summary>
    protected void Restart()
    {
        Player.Restart();
        Player.EnterLobby();
        Prepare();
    }

    protected T Last<T>() => Sent.OfType<T>().Last();

    protected void UntilPage(EUIPage page) =>
        Until(() => Screens.m_eCurScene == eSCENE_TYPE.LOBBY && Screens.IsOpen(page), page.ToString(), 60);

    void Prepare()
    {
        Settings.IsAutoBattle = Settings.IsSpeedUp = true;
        foreach (var reply in typeof(ResponseEvent).Assembly
            .GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(ResponseEvent)) && !type.IsAbstract))
        {
            typeof(BattleJourney)
                .GetMethod(nameof(RecordRequests), BindingFlags.NonPublic | BindingFlags.Instance)!
                .MakeGenericMethod(reply)
                .Invoke(this, null);
        }
    }

    void RecordRequests<T>() where T : ResponseEvent =>
        EventManager.Instance.AddListener<T>(reply => { if (Scene_Game.Instance != null) Sent.Add(reply.Request!); });

    protected static Panel_MessageDialog Dialog => Stage.Find<Panel_MessageDialog>()!;

    protected void Answer(bool yes) =>
        Press(widget => Stage.Find<Panel_MessageDialog>() is { } box && widget.Node == (yes ? box.btnYes : box.btnNo),
            "the answer");

    protected void GiveUp()
    {
        UntilFighting();
        Back();
        Answer(yes: true);
    }

    protected void WaitForSuccess(ReqBase request)
    {
        Until(() => request.Done, request.Path);
        Assert.Equal(eResult.Success, request.Result);
    }

    protected void UntilFighting() =>
        Until(static () => BattleManager.Existing is { IsFighting: true }, "a round", 60);

    /// <summary>Wins or loses the next round, after a second of fighting so that the server accepts it.</summary>
    protected void DecideRound(bool win)
    {
        UntilFighting();
        RunFor(1);
        Until(() =>
        {
            EndRound(win);
            return !Battle.IsFighting || Scene.IsShowMsgBox();
        }, "the decision");
    }

    /// <summary>Waits for the lobby, and returns the page that it is about to open.</summary>
    protected EUIPage UntilLobby(float timeout = 60)
    {
        Until(static () => Screens.m_eCurScene == eSCENE_TYPE.LOBBY && Stage.SceneName == "Scene_Lobby",
            "the lobby", timeout);
        return Screens.m_eReservePage;
    }
}
