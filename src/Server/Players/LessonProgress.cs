using Game;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;
using static Game.ReqTutorial;

namespace Server;

/// <summary>The lessons that new accounts start with.</summary>
public enum Lessons
{
    None,
    /// <summary>Those from the first battle to the field, and those of altar, workshop and shop.</summary>
    All,
    /// <summary>Like All, after a tour of the world for players who have no name yet.</summary>
    Tour,
}

/// <summary>A player's progress in the lessons. It never decreases, so each step is rewarded only once.</summary>
static class LessonProgress
{
    // the progress with which the client considers each lesson done
    static readonly Dictionary<int, int> mainLessons = new()
    {
        [TUTORIAL_TYPE_NORMAL] = 100, [TUTORIAL_TYPE_ATTACK] = 1, [TUTORIAL_TYPE_RENEW] = 14, [TUTORIAL_TYPE_NEW_RENEW] = 100,
        [TUTORIAL_TYPE_KING_1] = 1, [TUTORIAL_TYPE_KING_2] = 1, [TUTORIAL_TYPE_KING_3] = 1,
        [TUTORIAL_TYPE_NEW_BRAKKA_GO_1] = 6, [TUTORIAL_TYPE_NEW_BRAKKA_GO_2] = 1, [TUTORIAL_TYPE_HOW_TO_BRAKKA] = 1,
    };
    static readonly Dictionary<int, int> sideLessons = new() { [TUTORIAL_TYPE_ALTAR] = 1, [TUTORIAL_TYPE_MAKING] = 3 };
    static readonly int[] tour = [TUTORIAL_PREVIEW_1, TUTORIAL_PREVIEW_2, TUTORIAL_PREVIEW_3, TUTORIAL_PREVIEW_4];
    // the goods that the scripted catches, harvest and taxes show
    static readonly ((int Track, int Progress) Step, int Goods, SystemValue Amount)[] earnings =
    [
        ((TUTORIAL_TYPE_NEW_RENEW, 2), GOODS_TYPE_HART, SystemValues.CatchLessonHearts),
        ((TUTORIAL_TYPE_NEW_RENEW, 2), GOODS_TYPE_DAILY_RANKING_POINT, SystemValues.CatchLessonPoints),
        ((TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 1), GOODS_TYPE_HART, SystemValues.CatchLessonHearts),
        ((TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 1), GOODS_TYPE_DAILY_RANKING_POINT, SystemValues.CatchLessonPoints),
        ((TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 6), GOODS_TYPE_KOLVA, SystemValues.HarvestLessonKolva),
        ((TUTORIAL_TYPE_KING_3, 1), GOODS_TYPE_COIN, SystemValues.TerritoryLessonReward),
    ];

    // the monsters that join the player with a step
    static readonly Dictionary<(int Track, int Progress), int> joiningMonsters = new()
    {
        [(TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 1)] = UIBrakkaGOTutorial.Clovercat,
    };

    public static void Begin(Player player, Lessons lessons)
    {
        var profile = player.Profile;
        foreach (var (track, done) in mainLessons.Concat(sideLessons))
            profile.Tutorials[track] = lessons == Lessons.None ? done : 0;
        foreach (int track in tour) profile.Tutorials[track] = lessons == Lessons.Tour ? 0 : 1;
        if (lessons == Lessons.None)
        {
            profile.EventTutorials = [ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5];
            RaiseGrade(player, FindLessonMonster(player)!);
            return;
        }
        // the player fills these decks during the lessons
        var (stage, attack) = LessonDecks(player);
        Decks.SetMembers(stage, []);
        Decks.SetMembers(attack, [attack.roraz1_inven_sid]);
    }

    /// <summary>Books progress in a lesson. Returns false if the player was that far already.</summary>
    public static bool ReportProgress(Player player, int track, int progress)
    {
        bool isFirstReport = player.Profile.Tutorials.GetValueOrDefault(track) == 0;
        if (!Advance(player, track, progress)) return false;
        if (track == TUTORIAL_TYPE_NEW_BRAKKA_GO_2 && isFirstReport) Finish(player); // the last lesson
        return true;
    }

    /// <summary>Books progress, with the rewards of all steps up to it: the client may have skipped reports.</summary>
    static bool Advance(Player player, int track, int progress)
    {
        var reached = player.Profile.Tutorials;
        int before = reached.GetValueOrDefault(track);
        if (progress <= before) return false;
        reached[track] = progress;
        foreach (var (step, goods, amount) in earnings)
            if (IsNewlyReached(step)) player.Add(goods, amount);
        foreach (var (step, monster) in joiningMonsters)
            if (IsNewlyReached(step)) player.AddMonster(monster);
        return true;

        bool IsNewlyReached((int Track, int Progress) step) =>
            step.Track == track && step.Progress > before && step.Progress <= progress;
    }

    /// <summary>Returns the monster that has joined the player with this step; null if none.</summary>
    public static AccountInventoryRorazVO? FindJoinedMonster(Player player, int track, int progress) =>
        joiningMonsters.TryGetValue((track, progress), out int monster)
            ? player.Monsters.List.FindLast(one => one.roraz_key == monster)
            : null;

    /// <summary>
    /// Books a step of the lessons about growth, together with the action itself: if the report about it is lost, the
    /// player does not have to repeat it. Returns false if it was booked before.
    /// </summary>
    public static bool BookStep(Player player, EGrowthLesson lesson) =>
        Advance(player, TUTORIAL_TYPE_NEW_RENEW, (int)lesson);

    /// <summary>Completes all main lessons. A player who has skipped some gets what they give.</summary>
    static void Finish(Player player)
    {
        if (FindLessonMonster(player) is { } monster) ImproveLessonMonster(player, monster);
        foreach (var (track, done) in mainLessons) Advance(player, track, done);
        var (stage, attack) = LessonDecks(player);
        long[] team = [.. player.Monsters.List.Select(monster => monster.sid).Order().Take(Decks.Size)];
        foreach (var deck in new[] { stage, attack })
            if (Decks.Members(deck).Contains(0)) Decks.Fill(deck, team);
    }

    /// <summary>True for the monster with which the lessons teach growth, in any grade.</summary>
    public static bool IsLessonMonster(AccountInventoryRorazVO monster) =>
        monster.roraz_key / 10 == SystemValues.LessonCreature / 10;

    static AccountInventoryRorazVO? FindLessonMonster(Player player) =>
        player.Monsters.List.Where(IsLessonMonster).MinBy(static monster => monster.sid);

    /// <summary>Improves the lessons' monster as far as the lessons that were skipped would have done.</summary>
    static void ImproveLessonMonster(Player player, AccountInventoryRorazVO monster)
    {
        int learnt = player.Profile.Tutorials.GetValueOrDefault(TUTORIAL_TYPE_NEW_RENEW);
        if (learnt < (int)EGrowthLesson.Grade) RaiseGrade(player, monster);
        if (monster.awakening == 0) player.GainExp(monster.sid, Player.ToRorazData(monster).m_nNextExp);
        monster.skill_level = Math.Max(monster.skill_level, 2);
        monster.leader_skill_level = Math.Max(monster.leader_skill_level, 2);
    }

    static void RaiseGrade(Player player, AccountInventoryRorazVO monster)
    {
        var before = Player.ToRorazData(monster);
        if (before.m_nGrade >= before.m_nMaxGrade) return;
        monster.roraz_key++;
        player.AddToBook(monster.roraz_key, monster.awakening);
    }

    /// <summary>
    /// Lessons of earlier versions gave away their hill. Players who still have to get it receive a seed instead, to
    /// plant on land of their own.
    /// </summary>
    public static void SendSeedForHill(Player player)
    {
        if (!player.Profile.HasPackedHill) return;
        player.Profile.HasPackedHill = false;
        player.SendMail(MAILBOX_TYPE_NORMAL_TUTORIAL, MAILBOX_ITEM_TYPE_ITEM, Attack_Item.Seed, 1);
    }

    static (AccountDeckVO Stage, AccountDeckVO Attack) LessonDecks(Player player) =>
        (player.Edit<Decks>().Of(ERorazDeckType.Stage)[0], player.Edit<Decks>().Of(ERorazDeckType.Attack)[0]);
}
