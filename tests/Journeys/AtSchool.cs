using Engine;
using Game;
using Lessons = Server.Lessons;

namespace Tests.Journeys;

/// <summary>A new player who does what the lessons show: taps the light, reads on, and fights when nobody explains.</summary>
public abstract class AtSchool : Journey
{
    static readonly string[] waysOn = ["Light", "Tap", "Next", "OK", "Lobby", "Go on"];

    protected static GameManagerContainer Progress => GameManagerContainer.Instance;
    protected static UILobbyTutorial? Lesson => UILobbyTutorial.Running;

    /// <summary>An account with a name, which has come so far.</summary>
    protected void Enrol(params (int Track, int Progress)[] reached)
    {
        Begin(Language.English, named: true, Lessons.All);
        Arrange(player => { foreach (var (track, progress) in reached) global::Server.Road.Reach(player, track, progress); });
        Restart();
    }

    /// <summary>Quits, starts again, and goes where the tap on the title leads.</summary>
    protected void Restart()
    {
        Player.Restart();
        FirstScene.Open(FirstScene.Choose(Progress));
        Pass(0.05f);
    }

    /// <param name="meanwhile">Is asked before every tap; true when it has done something in its place.</param>
    protected void Follow(Func<bool> arrived, Func<bool>? meanwhile = null)
    {
        for (int taps = 0; ; taps++)
        {
            Assert.True(taps < 5000, "the lessons go round in circles");
            Widget? way = null;
            Until(() => arrived() || Clock.Frame % 6 == 0 && (way = WayOn()) != null, $"a way on from {Lesson?.Track.Progress} {Lesson?.m_nTutorialStep}", 200);
            if (way == null) return;
            if (meanwhile?.Invoke() == true) continue;
            Tap(Middle(way));
        }
    }

    Widget? WayOn()
    {
        if (Stage.Find<Speech>() is { GoesOn: true } || Stage.Find<Prologue>() != null) return Stage.Find("Beside")?.Get<Widget>();
        // on a walk the pointer reaches the game, and a tap on the lit goal leads there
        if (Stage.Find("Glow") is { } glow && Stage.Find("Beside") == null) return glow.Get<Widget>();
        var pressable = Pressable().ToList();
        if (Lesson is null && Stage.SceneName != "Scene_Game") return null;
        return waysOn.Select(words => pressable.Find(widget => Bears(widget, words))).FirstOrDefault(static found => found != null)
            ?? pressable.Find(static widget => widget.Get<UIBattlePortait>() != null || widget.Name == "Circle");
    }
}
