/*
 * Runs the Maha clans: listing their hours, opening them, and the battles in them. Start checks
 * that the clan is open and available, counts the visit, starts the battle and takes the masks;
 * Revive and Finish then refer to that battle by the same key, built from clan and difficulty.
 * UndoVisit takes the key apart again to give a visit back. Openings are stored for good in
 * Opened, while Visits holds the counts of a day. Prices, hours, limits and rewards come from the
 * tables.
 */
using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>The Maha clans. Some are only available at certain times, and some have to be opened for hearts.</summary>
static class MahaOperations
{
    /// <summary>
    /// Titles are numbered in step with the clans: clan 103 has string 8101 + 103 - 101 = 8103.
    /// </summary>
    [Text(Count = 5)] const int FirstTitle = 8101;
    const int FirstClan = 101;

    [Stored("maha")]
    sealed class Opened
    {
        public List<AccountMahaVO> List = [];
    }

    [Stored("maha-day")]
    sealed class Visits : Daily
    {
        public List<AccountMahaDailyVO> List = [];
    }

    public static ResMahaList List(Player player, ReqMahaList request) => new()
    {
        list = [.. table_mahatribe.Data._list.Select(clan => Schedule(clan, player.Now))],
        account_open_list = player.Read<Opened>().List,
        account_daily_list = player.EditDaily<Visits>().List,
    };

    /// <summary>Returns when a clan is available: now, or the next time.</summary>
    static MahaVO Schedule(table_mahatribe.Data.Values clan, DateTime now)
    {
        var title = table_string.Data.GetItem(FirstTitle + clan._key - FirstClan);
        // Today is tested at the present time, later days at midnight, which is before any closing
        // hour. Eight days are needed: if a clan opens only on Tuesdays until 20:00 and it is
        // Tuesday 21:00, the next chance is 7 days ahead. First throws if no day fits, so the open
        // days in the table must contain a digit from 1 to 7 or be empty.
        var day = Enumerable.Range(0, 8)
            .Select(days => now.Date.AddDays(days))
            .First(day => IsAvailable(clan, day == now.Date ? now : day));
        var entry = new MahaVO { id = clan._key, maha_key = clan._key, title = title?._ko_KR ?? "", title_en = title?._en_US ?? "" };
        // Clans with fixed weekdays are sent as a weekday, from 1 for Sunday like the digits in
        // the table; the others get a first and last moment.
        if (HoursOf(clan)._open_days != "")
        {
            entry.week_flag = 1;
            entry.week = (int)day.DayOfWeek + 1;
        }
        else
        {
            entry.date_begin = Player.FormatTime(day);
            // Closing hour 20 gives 19:59:59; without one, 24 gives 23:59:59 of the same day.
            entry.date_end = Player.FormatTime(day.AddHours(ClosingHour(clan)).AddSeconds(-1));
        }
        // Left unset if the clan is closed now, or if no closing is found within the next 7 days.
        if (IsAvailable(clan, now) && ClosingTime(clan, now) is { } end) entry.date_shut = Player.FormatTime(end);
        return entry;
    }

    /// <summary>Returns when a clan that is available now will close, perhaps days later; null if never.</summary>
    static DateTime? ClosingTime(table_mahatribe.Data.Values clan, DateTime now) =>
        Enumerable.Range(1, 7 * 24).Select(hours => now.Date.AddHours(now.Hour + hours))
            .Where(hour => !IsAvailable(clan, hour)).Select(static hour => (DateTime?)hour).FirstOrDefault();

    /// <summary>
    /// A clan without a row gets a new one instead of null, so callers can read its fields
    /// directly.
    /// </summary>
    static table_maha_hours.Data.Values HoursOf(table_mahatribe.Data.Values clan) =>
        table_maha_hours.Data.GetItem(clan._key) ?? new();

    /// <summary>
    /// The first hour in which the clan is closed. Zero or less in the table means 24, which no
    /// hour of a day reaches, so the clan stays available until midnight.
    /// </summary>
    static int ClosingHour(table_mahatribe.Data.Values clan) =>
        HoursOf(clan)._close_hour is > 0 and var hour ? hour : 24;

    /// <summary>True if a clan is available at a time. Its days are digits, from 1 for Sunday to 7.</summary>
    static bool IsAvailable(table_mahatribe.Data.Values clan, DateTime time) =>
        time.Hour < ClosingHour(clan)
            && (HoursOf(clan)._open_days is var days
                && (days == "" || days.Contains((char)('1' + (int)time.DayOfWeek))));

    static table_mahatribe.Data.Values Clan(int key) =>
        table_mahatribe.Data.GetItem(key) ?? throw new RefusedException(eResult.NotExist);

    /// <summary>
    /// A 1 in the table opens the clan to everybody; any other needs an entry that Open has stored.
    /// </summary>
    static bool IsOpen(Player player, table_mahatribe.Data.Values clan) =>
        clan._dungeon_opne == 1 || player.Read<Opened>().List.Exists(opened => opened.maha_id == clan._key);

    /// <summary>Opens a clan. If it is open already, that costs nothing.</summary>
    public static ResMahaOpen Open(Player player, ReqMahaOpen request)
    {
        var clan = Clan(request.maha_key);
        // Leaving here prevents both a second payment and a second entry for the same clan.
        if (IsOpen(player, clan)) return new();
        // Types other than 2, 3 and 4 are paid in Kolva.
        int goods = clan._dungeon_opne_type switch
        {
            2 => GOODS_TYPE_HART,
            3 => GOODS_TYPE_MANABIT,
            4 => GOODS_TYPE_COIN,
            _ => GOODS_TYPE_KOLVA,
        };
        player.Pay(goods, clan._dungeon_opne_type_value);
        var opened = player.Edit<Opened>().List;
        opened.Add(new()
        {
            sid = player.World.NewSid(), account_sid = player.Sid, maha_id = clan._key,
            reg_date = Player.FormatTime(player.Now),
        });
        return new();
    }

    /// <summary>
    /// One difficulty of a clan, picked from the numbered columns of its row. The masks are what
    /// entering takes; coins, experience and reward are for a win.
    /// </summary>
    readonly record struct Difficulty(int Waves, int MaskKey, int MaskCount, int Coins, int Exp, int Reward);

    /// <summary>
    /// Waves also tells whether a difficulty exists: a number outside 1 to 4 gives the default with
    /// 0 waves, and is refused just like a difficulty whose column holds 0.
    /// </summary>
    static Difficulty DifficultyOf(table_mahatribe.Data.Values c, int number) => (number switch
    {
        1 => new(c._reference_deploy_1, c._Ipjang_key_1, c._Ipjang_key_value_1, c._clear_coin_1, c._clear_exp_1, c._clear_reward_key_1),
        2 => new(c._reference_deploy_2, c._Ipjang_key_2, c._Ipjang_key_value_2, c._clear_coin_2, c._clear_exp_2, c._clear_reward_key_2),
        3 => new(c._reference_deploy_3, c._Ipjang_key_3, c._Ipjang_key_value_3, c._clear_coin_3, c._clear_exp_3, c._clear_reward_key_3),
        4 => new(c._reference_deploy_4, c._Ipjang_key_4, c._Ipjang_key_value_4, c._clear_coin_4, c._clear_exp_4, c._clear_reward_key_4),
        _ => default(Difficulty),
    }) is { Waves: not 0 } offered ? offered : throw new RefusedException(eResult.NotExist);

    /// <summary>
    /// Start and Finish pass the same rule along, so both judge the team by the clan's entry limit.
    /// </summary>
    static Predicate<AccountInventoryRorazVO> Admits(table_mahatribe.Data.Values clan) =>
        monster => EntryLimit.Of(clan).Admits(new(monster.roraz_key));

    /// <summary>
    /// The last digit is the difficulty, the rest the clan: clan 103 at difficulty 2 gives 1032.
    /// This only works with one-digit difficulties, so a tenth one would need another key here, in
    /// UndoVisit and in Revive.
    /// </summary>
    static long BattleKey(int clan, int difficulty) => clan * 10L + difficulty;

    public static ResMahaStart Start(Player player, ReqMahaStart request)
    {
        var clan = Clan(request.maha_key);
        var difficulty = DifficultyOf(clan, request.ipjang_key);
        RefusedException.ThrowIf(!IsOpen(player, clan));
        RefusedException.ThrowIf(!IsAvailable(clan, player.Now), eResult.MahaClosed);
        var visits = player.EditDaily<Visits>().List;
        var today = visits.Find(visit => visit.maha_key == clan._key);
        if (today == null)
        {
            today = new() { account_sid = player.Sid, maha_key = clan._key, reg_date = Player.FormatTime(player.Now) };
            visits.Add(today);
        }
        today.count++;
        // The count already includes this visit: with a limit of 3, the third entry passes and the
        // fourth is refused. A limit of 0 means that there is none.
        RefusedException.ThrowIf(clan._dungeon_available_value != 0 && today.count > clan._dungeon_available_value,
            eResult.MahaNoEntryLeft);

        StageBattles.Start(
            player, EBattleType.MahaClan, BattleKey(clan._key, request.ipjang_key), request.friend_sid, Admits(clan));
        if (difficulty.MaskCount == 0) return new();
        // Notes the masks in the battle with the same key and amount that are taken from the
        // inventory below, so the two have to be changed together.
        player.Edit<Battle>().Stakes.Add(new()
        {
            Type = AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM, Key = difficulty.MaskKey, Amount = difficulty.MaskCount,
        });
        return new() { use_item_list = [player.TakeItem(difficulty.MaskKey, difficulty.MaskCount)] };
    }

    /// <summary>Takes a visit off the day's count, because the game was closed during its battle.</summary>
    internal static void UndoVisit(Player player, long battleKey)
    {
        var visits = player.EditDaily<Visits>().List;
        // Dividing drops the difficulty: 1032 becomes clan 103. Without a visit in the day's list,
        // or with a count of 0, nothing happens, so the count cannot become negative.
        if (visits.Find(visit => visit.maha_key == battleKey / 10) is { count: > 0 } visit) visit.count--;
    }

    /// <summary>Revives the team. The request has no difficulty, so that of the current battle is used.</summary>
    public static ResMahaRevival Revive(Player player, ReqMahaRevival request)
    {
        // The clan comes from the request and the difficulty from the last digit of the battle's
        // key. A request for another clan thus gives a key that differs from that of the battle.
        long battleKey = BattleKey(request.maha_key, (int)(player.Read<Battle>().Key % 10));
        int price = Clan(request.maha_key)._revival_cost;
        int revivals = player.Revive(EBattleType.MahaClan, battleKey, AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, price);
        return new() { revival_count = revivals };
    }

    /// <summary>
    /// Ends the battle under the key that Start gave it, then pays out. A lost battle also goes
    /// through GiveEarnings, with 0 coins and experience, so that the reply is filled in the same
    /// way; stars, the reward and mission progress are only for a win.
    /// </summary>
    [Report]
    public static ResMahaFinish Finish(Player player, ReqMahaFinish request)
    {
        var clan = Clan(request.maha_key);
        var difficulty = DifficultyOf(clan, request.ipjang_key);
        player.EndBattle(EBattleType.MahaClan, BattleKey(clan._key, request.ipjang_key), request.win ? 1 : 0);
        var team = player.MembersOf(player.DeckThatFought(request.deck_sid, ERorazDeckType.MahaClan, Admits(clan)));
        var reply = new ResMahaFinish();
        (reply.receive_coin, reply.receive_exp, reply.upgrade_roraz_list) =
            request.win
                ? StageBattles.GiveEarnings(player, team, difficulty.Coins, difficulty.Exp)
                : StageBattles.GiveEarnings(player, team, 0, 0);
        // Read after the earnings are given, so the reply has the level as it stands then.
        reply.character_level = player.Profile.Level;
        if (!request.win) return reply;

        reply.star = StageBattles.Rate(player, clan._game_time, request.battle_time).Stars;
        reply.resReward = player.GiveReward(difficulty.Reward);
        // The reply carries the reward's items and monsters twice, inside resReward and in its own
        // lists.
        reply.update_item_list = reply.resReward.item_list;
        reply.update_roraz_list = reply.resReward.roraz_list;
        player.AdvanceMissions(MissionGoal.FortressBeaten);
        return reply;
    }
}
