using System.Numerics;
using Engine;
using Game;
using static Game.AccountGoodsVO;
using Lessons = Server.Lessons;

namespace Tests.Journeys;

/// <summary>
/// Base of tests with a new player who follows the lessons: taps the highlight, reads the dialogues, and fights
/// without help when nothing is explained.
/// </summary>
public abstract class InTheLessons : Journey
{
    const int FirstCard = 1150001, FirstBooster = 6100002;

    /// <summary>The buttons that continue, by name or text.</summary>
    static readonly string[] continueButtons = ["Light", "Tap", "Next", "OK", "확인", "To the lobby", "로비로", "Go on"];

    protected static GameManagerContainer Progress => GameManagerContainer.Instance;
    protected static UILobbyTutorial? Lesson => UILobbyTutorial.Running;

    /// <summary>Starts with an account that has a name and this progress in the lessons.</summary>
    protected void BeginLessonsAt(params (int Type, int Progress)[] reached)
    {
        Begin(Language.English, named: true, Lessons.All);
        OnServer(player =>
        {
            foreach (var (type, progress) in reached)
                global::Server.LessonProgress.ReportProgress(player, type, progress);
        });
        Restart();
    }

    /// <summary>Quits, starts again, and opens the scene that follows the title.</summary>
    protected void Restart()
    {
        Player.Restart();
        FirstScene.Open(FirstScene.Choose(Progress));
        RunFor(0.05f);
    }

    /// <summary>Follows the lessons until this is reached.</summary>
    /// <param name="meanwhile">Called before every tap. Returns true if it has done something instead.</param>
    protected void FollowLessons(Func<bool> arrived, Func<bool>? meanwhile = null)
    {
        for (int taps = 0; ; taps++)
        {
            Assert.True(taps < 5000, "the lessons repeat without end");
            Vector2? next = null;
            Until(() =>
            {
                if (arrived()) return true;
                if (Clock.Frame % 6 == 0) next = FindNextTap();
                return next is not null;
            }, $"something to tap in {Lesson?.Plan.Progress} {Lesson?.m_nTutorialStep}", 200);
            if (next is not { } position) return;
            if (meanwhile?.Invoke() == true) continue;
            TapOnce(position);
        }
    }

    /// <summary>Asserts that the player has the monsters, growth and goods of all lessons, each once.</summary>
    /// <param name="card">The card of the first monster; 0 if it is still in the bag, as after Skip.</param>
    protected void AssertLessonRewards(int card = FirstCard)
    {
        var monster = Data.GetDeck(ERorazDeckType.Stage, 0)!.Slots[0]!;
        Assert.Equal((SystemValues.LessonTeam[0].Value, 1, 2, 2, card),
            (monster.m_nKey, monster.m_nAwakeningCount, monster.m_nSkillLevel, monster.m_nLeaderSkillLevel,
                monster.CardKeyIn(0)));
        Assert.All([ERorazDeckType.Stage, ERorazDeckType.Attack], static kind =>
            Assert.Equal(SystemValues.LessonTeam.Select(static key => key.Value),
                Data.GetDeck(kind, 0)!.Members.Select(static one => one.m_nKey)));
        Assert.Single(Data.GetInvenRorazList(), static one => one.m_nKey == UIBrakkaGOTutorial.Clovercat);
        OnServer(player =>
        {
            // compared with a new account
            var newcomer = player.Other(player.World.NewGuest());
            global::Server.NewAccount.Create(newcomer, "another login");
            Assert.All([CRorazData.AwakeningFruit, FirstBooster],
                item => Assert.Equal(CountOf(newcomer, item), CountOf(player, item)));
            Assert.Equal(CountOf(newcomer, FirstCard), CountOf(player, FirstCard) + (card == 0 ? 0 : 1));
            long Gained(int goods) => player.Count(goods) - newcomer.Count(goods);
            Assert.Equal(2 * SystemValues.CatchLessonHearts, Gained(GOODS_TYPE_HART));
            Assert.True(Gained(GOODS_TYPE_COIN) >= SystemValues.TerritoryLessonReward);
            Assert.True(Gained(GOODS_TYPE_KOLVA) >= SystemValues.HarvestLessonKolva);
        });

        static int CountOf(global::Server.Player player, int item) =>
            player.Bag.List.Where(stack => stack.item_key == item).Sum(static stack => stack.count);
    }

    /// <summary>Returns the position of the next tap; null while there is nothing to tap.</summary>
    Vector2? FindNextTap()
    {
        // during a walk, a tap on the goal leads there
        if (Stage.Find<LessonWorld>()?.Goal is { } goal)
            return Spot.Of(goal, height: 0, goal, mustTakeTouch: false)?.Middle;
        return FindNextButton() is { } button ? Middle(button) : null;
    }

    Widget? FindNextButton()
    {
        if (Stage.Find<Speech>() is { CanContinue: true } || Stage.Find<Prologue>() != null)
            return Stage.Find("Beside")?.Get<Widget>();
        // a step that lets input reach the game may highlight something too
        if (Stage.Find("Glow") is { } glow && Stage.Find("Beside") == null) return glow.Get<Widget>();
        var pressable = Pressable().ToList();
        if (Lesson is null && Stage.SceneName != "Scene_Game") return null;
        return continueButtons
            .Select(words => pressable.Find(widget => HasTextOrName(widget, words)))
            .FirstOrDefault(static found => found != null)
            ?? pressable.Find(static widget => widget.Get<UIBattlePortait>() != null || widget.Name == "Circle");
    }
}
