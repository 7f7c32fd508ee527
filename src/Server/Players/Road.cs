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

    /// <summary>Who joins the player with a step.</summary>
    static readonly Dictionary<(int Track, int Progress), int> friends = new() { [(TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 1)] = WonHill.Clovercat };

    public static void Begin(Player player, Lessons lessons)
    {
        var profile = player.Profile;
        foreach (var (track, done) in main.Concat(byTheWay)) profile.Tutorials[track] = lessons == Lessons.None ? done : 0;
        foreach (int track in tour) profile.Tutorials[track] = lessons == Lessons.Tour ? 0 : 1;
        if (lessons == Lessons.None)
        {
            foreach (var lesson in Enum.GetValues<EGrowthLesson>()) Learn(player, lesson);
            profile.EventTutorials = [ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5];
            RaiseFirstFriend(player);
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
        if (!Advance(player, track, progress)) return false;
        if (track == TUTORIAL_TYPE_NEW_BRAKKA_GO_2) Finish(player);
        return true;
    }

    /// <summary>Gives what waits on the way there, also where a report in between was left out.</summary>
    static bool Advance(Player player, int track, int progress)
    {
        var reached = player.Profile.Tutorials;
        int before = reached.GetValueOrDefault(track);
        int after = track == TUTORIAL_TYPE_NEW_RENEW ? GrowthLessons.Joined(before, progress) : progress;
        if (after <= before) return false;
        reached[track] = after;
        foreach (var (_, earned) in earnings.Where(gift => IsOnTheWay(gift.Key))) player.Add(earned.Goods, earned.Amount);
        foreach (var (_, friend) in friends.Where(gift => IsOnTheWay(gift.Key)))
        {
            player.AddMonster(friend);
            player.Did(Feat.Caught); // so the lesson shows it
        }
        return true;

        bool IsOnTheWay((int Track, int Progress) step) => step.Track == track && step.Progress > before && step.Progress <= after;
    }

    /// <summary>Who has just joined the player with that step.</summary>
    public static AccountInventoryRorazVO? FriendOf(Player player, int track, int progress) =>
        friends.TryGetValue((track, progress), out int friend) ? player.Monsters.List.FindLast(one => one.roraz_key == friend) : null;

    /// <summary>Written down with the deed itself, so that a report that is lost has nobody do it twice.</summary>
    public static bool Learn(Player player, EGrowthLesson lesson) =>
        Advance(player, TUTORIAL_TYPE_NEW_RENEW,
            GrowthLessons.After(player.Profile.Tutorials.GetValueOrDefault(TUTORIAL_TYPE_NEW_RENEW), lesson));

    /// <summary>
    /// The last lesson ends them all. Who has skipped some finds what they give; only the hill is for those who have
    /// won it.
    /// </summary>
    static void Finish(Player player)
    {
        player.Profile.HasPackedHill = player.Profile.Tutorials.GetValueOrDefault(TUTORIAL_TYPE_NEW_BRAKKA_GO_1)
            >= main[TUTORIAL_TYPE_NEW_BRAKKA_GO_1];
        RaiseFirstFriend(player);
        foreach (var (track, done) in main) Advance(player, track, done);
        var (stage, attack) = TaughtDecks(player);
        long[] team = [.. player.Monsters.List.Select(monster => monster.sid).Order().Take(Decks.Size)];
        foreach (var deck in new[] { stage, attack }.Where(deck => Decks.Members(deck).Contains(0))) Decks.Fill(deck, team);
    }

    /// <summary>By the grade that the lessons bring.</summary>
    static void RaiseFirstFriend(Player player)
    {
        if (player.Monsters.List.Find(one => one.roraz_key == SystemValues.LessonCreature) is { } friend)
            player.Collect(++friend.roraz_key, friend.awakening);
    }

    /// <summary>
    /// On the first free land that the player enters the hill is set up for good, with the tree and the cottage of the lessons.
    /// </summary>
    public static void Unpack(Player player, Land land, Coordinates place)
    {
        if (!player.Profile.HasPackedHill || !land.SetUpHill(place)) return;
        player.Profile.HasPackedHill = false;
        player.Own<Record>().use_kolva_tree_count++;
        player.Own<Record>().set_object_count++;
    }

    static (AccountDeckVO Stage, AccountDeckVO Attack) TaughtDecks(Player player) =>
        (player.Own<Decks>().Of(ERorazDeckType.Stage)[0], player.Own<Decks>().Of(ERorazDeckType.Attack)[0]);
}
