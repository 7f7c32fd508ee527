using Game;
using static Game.ReqTutorial;

namespace Server;

/// <summary>Which lessons new accounts have before them.</summary>
public enum Lessons
{
    None,
    /// <summary>From the first battle to the free field, and those of altar, workshop and shop.</summary>
    All,
    /// <summary>Before all that, a tour of the world for those who have no name yet.</summary>
    Tour,
}

/// <summary>A player's way through the lessons. Progress never falls, so what a step gives it gives once.</summary>
static class Road
{
    // the progress at which the client counts each as done
    static readonly Dictionary<int, int> main = new()
    {
        [TUTORIAL_TYPE_NORMAL] = 100, [TUTORIAL_TYPE_ATTACK] = 1, [TUTORIAL_TYPE_RENEW] = 14, [TUTORIAL_TYPE_NEW_RENEW] = 100,
        [TUTORIAL_TYPE_KING_1] = 1, [TUTORIAL_TYPE_KING_2] = 1, [TUTORIAL_TYPE_KING_3] = 1,
        [TUTORIAL_TYPE_NEW_BRAKKA_GO_1] = 6, [TUTORIAL_TYPE_NEW_BRAKKA_GO_2] = 1, [TUTORIAL_TYPE_HOW_TO_BRAKKA] = 1,
    };
    static readonly Dictionary<int, int> byTheWay = new() { [TUTORIAL_TYPE_ALTAR] = 1, [TUTORIAL_TYPE_MAKING] = 3 };
    static readonly int[] tour = [TUTORIAL_PREVIEW_1, TUTORIAL_PREVIEW_2, TUTORIAL_PREVIEW_3, TUTORIAL_PREVIEW_4];
    // what the staged catches, harvest and taxes show
    static readonly Dictionary<(int Track, int Progress), (int Goods, SystemValue Amount)> earnings = new()
    {
        [(TUTORIAL_TYPE_NEW_RENEW, 2)] = (AccountGoodsVO.GOODS_TYPE_HART, SystemValues.CatchLessonHearts),
        [(TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 1)] = (AccountGoodsVO.GOODS_TYPE_HART, SystemValues.CatchLessonHearts),
        [(TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 6)] = (AccountGoodsVO.GOODS_TYPE_KOLVA, SystemValues.HarvestLessonKolva),
        [(TUTORIAL_TYPE_KING_3, 1)] = (AccountGoodsVO.GOODS_TYPE_COIN, SystemValues.TerritoryLessonReward),
    };

    public static void Begin(Player player, Lessons lessons)
    {
        var profile = player.Profile;
        foreach (var (track, done) in main.Concat(byTheWay)) profile.Tutorials[track] = lessons == Lessons.None ? done : 0;
        foreach (int track in tour) profile.Tutorials[track] = lessons == Lessons.Tour ? 0 : 1;
        if (lessons == Lessons.None)
        {
            profile.EventTutorials = [ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5];
            return;
        }
        // the player fills these
        var (stage, attack) = TaughtDecks(player);
        Decks.SetMembers(stage, []);
        Decks.SetMembers(attack, [attack.roraz1_inven_sid]);
    }

    /// <summary>True when that is further than the player has been.</summary>
    public static bool Reach(Player player, int track, int progress)
    {
        var reached = player.Profile.Tutorials;
        if (reached.GetValueOrDefault(track) >= progress) return false;
        reached[track] = progress;
        if (earnings.TryGetValue((track, progress), out var earned)) player.Add(earned.Goods, earned.Amount);
        if (track == TUTORIAL_TYPE_NEW_BRAKKA_GO_2) Finish(player);
        return true;
    }

    /// <summary>Written down with the deed itself, so that a report that is lost has nobody do it twice.</summary>
    public static bool Learn(Player player, EGrowthLesson lesson) => Reach(player, TUTORIAL_TYPE_NEW_RENEW, (int)lesson);

    /// <summary>The last lesson ends them all. Who has skipped them finds the decks filled.</summary>
    static void Finish(Player player)
    {
        var reached = player.Profile.Tutorials;
        foreach (var (track, done) in main) reached[track] = Math.Max(reached.GetValueOrDefault(track), done);
        var (stage, attack) = TaughtDecks(player);
        long[] team = [.. player.Monsters.List.Select(monster => monster.sid).Order().Take(Decks.Size)];
        foreach (var deck in new[] { stage, attack }.Where(deck => Decks.Members(deck).Contains(0))) Decks.Fill(deck, team);
    }

    static (AccountDeckVO Stage, AccountDeckVO Attack) TaughtDecks(Player player) =>
        (player.Own<Decks>().Of(ERorazDeckType.Stage)[0], player.Own<Decks>().Of(ERorazDeckType.Attack)[0]);
}
