using System.Numerics;
using Engine;
using Game;
using static Game.AccountGoodsVO;
using Lessons = Server.Lessons;

namespace Tests.Journeys;

/// <summary>A new player who does what the lessons show: taps the light, reads on, and fights when nobody explains.</summary>
public abstract class AtSchool : Journey
{
    const int FirstCard = 1150001;

    static readonly string[] waysOn = ["Light", "Tap", "Next", "OK", "확인", "To the lobby", "로비로", "Go on"];

    protected static GameManagerContainer Progress => GameManagerContainer.Instance;
    protected static UILobbyTutorial? Lesson => UILobbyTutorial.Running;

    /// <summary>An account with a name, which has come so far.</summary>
    protected void Enrol(params (int Track, int Progress)[] reached)
    {
        Begin(Language.English, named: true, Lessons.All);
        Arrange(player =>
        {
            foreach (var (track, progress) in reached) global::Server.LessonProgress.ReportProgress(player, track, progress);
        });
        Restart();
    }

    /// <summary>Quits, starts again, and goes where the tap on the title leads.</summary>
    protected void Restart()
    {
        Player.Restart();
        FirstScene.Open(FirstScene.Choose(Progress));
        RunFor(0.05f);
    }

    /// <param name="meanwhile">Is asked before every tap; true when it has done something in its place.</param>
    protected void Follow(Func<bool> arrived, Func<bool>? meanwhile = null)
    {
        for (int taps = 0; ; taps++)
        {
            Assert.True(taps < 5000, "the lessons go round in circles");
            Vector2? way = null;
            Until(() => arrived() || Clock.Frame % 6 == 0 && (way = WayOn()) is not null,
                $"a way on from {Lesson?.Track.Progress} {Lesson?.m_nTutorialStep}", 200);
            if (way is not { } place) return;
            if (meanwhile?.Invoke() == true) continue;
            TapCalmly(place);
        }
    }

    /// <summary>Creatures, growth and goods of the whole road, each once.</summary>
    /// <param name="card">What the first friend wears; who skips that lesson keeps the card in the bag.</param>
    protected void HasWhatTheLessonsGive(int card = FirstCard)
    {
        var friend = Data.GetDeck(ERorazDeckType.Stage, 0)!.Slots[0]!;
        Assert.Equal((SystemValues.LessonTeam[0].Value, 1, 2, 2, card),
            (friend.m_nKey, friend.m_nAwakeningCount, friend.m_nSkillLevel, friend.m_nLeaderSkillLevel, friend.CardIn(0)));
        Assert.All([ERorazDeckType.Stage, ERorazDeckType.Attack], static kind =>
            Assert.Equal(SystemValues.LessonTeam.Select(static key => key.Value),
                Data.GetDeck(kind, 0)!.Members.Select(static one => one.m_nKey)));
        Assert.Single(Data.GetInvenRorazList(), static one => one.m_nKey == UIBrakkaGOTutorial.Clovercat);
        Arrange(player =>
        {
            // against an account that has just begun
            var fresh = player.Other(player.World.NewGuest());
            global::Server.NewAccount.Create(fresh, "another login");
            Assert.All([CRorazData.AwakeningFruit, 6100002],
                item => Assert.Equal(Held(fresh, item), Held(player, item)));
            Assert.Equal(Held(fresh, FirstCard), Held(player, FirstCard) + (card == 0 ? 0 : 1));
            Assert.Equal(2 * SystemValues.CatchLessonHearts, player.Count(GOODS_TYPE_HART) - fresh.Count(GOODS_TYPE_HART));
            Assert.True(player.Count(GOODS_TYPE_COIN) >= fresh.Count(GOODS_TYPE_COIN) + SystemValues.TerritoryLessonReward);
            Assert.True(player.Count(GOODS_TYPE_KOLVA) >= fresh.Count(GOODS_TYPE_KOLVA) + SystemValues.HarvestLessonKolva);
        });

        static int Held(global::Server.Player player, int item) =>
            player.Bag.List.Where(stack => stack.item_key == item).Sum(static stack => stack.count);
    }

    Vector2? WayOn()
    {
        // a tap on the goal of a walk leads there
        if (Stage.Find<LessonWorld>()?.Goal is { } goal)
            return Spot.Of(goal, height: 0, goal, mustTakeTouch: false)?.Middle;
        return ButtonOn() is { } button ? Middle(button) : null;
    }

    Widget? ButtonOn()
    {
        if (Stage.Find<Speech>() is { CanContinue: true } || Stage.Find<Prologue>() != null) return Stage.Find("Beside")?.Get<Widget>();
        // where the pointer reaches the game, something may be lit all the same
        if (Stage.Find("Glow") is { } glow && Stage.Find("Beside") == null) return glow.Get<Widget>();
        var pressable = Pressable().ToList();
        if (Lesson is null && Stage.SceneName != "Scene_Game") return null;
        return waysOn.Select(words => pressable.Find(widget => Bears(widget, words))).FirstOrDefault(static found => found != null)
            ?? pressable.Find(static widget => widget.Get<UIBattlePortait>() != null || widget.Name == "Circle");
    }
}
