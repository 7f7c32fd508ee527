/*
 * Checks that a battle is booked once when the game is closed around its end. WinAndQuit starts a
 * battle, wins it, waits some seconds and restarts; the server's count must then have risen by
 * one, whether the report had been sent or was still kept in Prefs. The victory tests differ in
 * how they begin a battle and which count they read. The others cover revivals, reports that come
 * too late, monsters hatched unseen and a battle abandoned before its end.
 */
using Engine;
using Game;
using Server;
using Tests.Battle;
using static Game.AccountGoodsVO;
using Record = Server.Record;

namespace Tests.Journeys;

/// <summary>The game is closed during a victory's animation, or before the server has booked the battle.</summary>
public sealed class BrokenOffJourney : BattleJourney
{
    const int LastSecond = 6, PremiumEgg = 2001, Dewshell = 1021215;

    long Count(Func<global::Server.Player, long> read)
    {
        // OnServer returns nothing, so the value leaves the callback through this variable.
        long count = 0;
        OnServer(player => count = read(player));
        return count;
    }

    /// <summary>Wins a battle several times, and closes the game one second later each time.</summary>
    /// <param name="countBooked">Returns how many wins the server has booked.</param>
    void WinAndQuit(Action begin, Func<long> countBooked, int rounds = 1)
    {
        // Seven runs, from 0 to 6 seconds after the victory, so begin must be able to start a new
        // battle each time.
        for (int second = 0; second <= LastSecond; second++)
        {
            begin();
            // Read after begin, because begin may itself change the count: the one for the pond
            // sets it back to 0.
            long before = countBooked();
            for (int round = 0; round < rounds; round++) DecideRound(win: true);
            RunFor(second);
            // Must be read before the restart, which sends the report and removes it. Right after
            // the victory it has to be pending; later it may have been booked already, and then no
            // message appears.
            bool isPending = Prefs.Has(PendingBattleReport.PrefsKey);
            Assert.True(isPending || second > 0);
            Restart();
            if (isPending) CloseMessage("Your last");
            // The second is part of both tuples only so that a failure tells which run it was.
            Assert.Equal((second, before + 1, false),
                (second, countBooked(), Prefs.Has(PendingBattleReport.PrefsKey)));
        }
    }

    /// <summary>Waits for a message, and closes it.</summary>
    void CloseMessage(string words)
    {
        See(words);
        Press("OK");
    }

    /// <summary>
    /// The opponent is stored under the Altar deck for ranking and territory battles too, and has
    /// to be set before Scene_Game is entered.
    /// </summary>
    static void SetOpponent(long sid, List<AccountInventoryRorazVO> team)
    {
        CUserAccount user = new() { nSid = sid };
        user.SetDeck(team);
        Data.SetMatchPlayer(user, ERorazDeckType.Altar);
    }

    [Fact]
    public void A_won_stage_is_booked_once() => WinAndQuit(
        () => WaitForSuccess(Net.RequestStageStart(FirstStage, 0)),
        () => Count(static player => player.Edit<Record>().adventure_play_count), rounds: 2);

    /// <summary>A second defeat uses up the revival.</summary>
    [Theory]
    [InlineData(false, 0, 0)]
    [InlineData(true, 3, 5)]
    public void A_revival_is_refunded_unless_the_team_has_been_defeated_again(bool isDefeated, int bananas, int kolva)
    {
        int Spent(EGoodsType goods, int before) => before - Data.GetGoodsCount(goods);
        // Read before the stage starts, because starting already costs bananas.
        var bananasBefore = Data.GetGoodsCount(EGoodsType.Banana);
        var kolvaBefore = Data.GetGoodsCount(EGoodsType.Kolva);
        WaitForSuccess(Net.RequestStageStart(FirstStage, 0));
        DecideRound(win: false);
        Answer(yes: true);
        Until(() => !Battle.IsWaitingForRevive && Spent(EGoodsType.Kolva, kolvaBefore) == 5, "the revival");
        if (isDefeated) DecideRound(win: false);
        Restart();
        if (!isDefeated) CloseMessage("Kolva +5");
        // After one defeat, closing the game gives back both the entry and the revival, so nothing
        // is spent. After the second, 3 bananas and 5 Kolva stay spent.
        Assert.Equal((bananas, kolva),
            (Spent(EGoodsType.Banana, bananasBefore), Spent(EGoodsType.Kolva, kolvaBefore)));
        Assert.False(Shows("was interrupted"));
    }

    [Fact]
    public void A_won_fortress_is_booked_once()
    {
        CStageData fortress = new();
        fortress.InitMahaClan(101, EDifficulty.Easy, "");
        WinAndQuit(() =>
        {
            var clan = QZO.TBL.table_mahatribe.Data.GetItem(101)!;
            clan._dungeon_available_value = 0; // no limit of entries
            // Adds the keys that the table names for an entry, for every run anew.
            OnServer(player => player.AddItem(clan._Ipjang_key_1, clan._Ipjang_key_value_1));
            Account.cMahaStage = fortress;
            WaitForSuccess(Net.RequestMahaClanStart(101, EDifficulty.Easy, 0));
        }, () => Count(static player => player.Edit<Record>().maha_play_count), rounds: fortress.nLastWaveIndex + 1);
    }

    /// <summary>
    /// A win adds 1 and a defeat takes away 10. A battle booked as both would change the value by
    /// −9 instead of +1.
    /// </summary>
    [Fact]
    public void A_won_altar_battle_is_booked_once_and_not_as_a_defeat() => WinAndQuit(() =>
    {
        OnServer(static player => player.Set(GOODS_TYPE_ALTAR_TICKET, 5));
        var found = Player.Ask(new ReqAltarFindOpponent()).data;
        Player.Ask(new ReqAltarBattleStart());
        SetOpponent(found.sid, found.roraz);
        Scene_Game.Enter(EBattleType.Altar);
    },
    () => Count(static player =>
        // a booked defeat would make this negative
        player.Edit<Record>().altar_win_count - 10 * player.Edit<Record>().altar_lose_count));

    [Fact]
    public void A_won_ranking_battle_takes_the_opponents_rank() => WinAndQuit(() =>
    {
        OnServer(static player => player.Set(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles));
        var ranks = Player.Ask(new ReqAbsRankList()).data;
        // Picks the opponent one rank above. With 10 in the list, a player without a rank (0)
        // meets index 9, the last; at rank 5 it is index 3, which is rank 4. The count is the
        // length of the list + 1 − rank, so it goes from 0 to 1 at rank 10 and to 2 at rank 9.
        var next = ranks.rank_list[(ranks.my_ranking == 0 ? ranks.rank_list.Count : (int)ranks.my_ranking - 1) - 1];
        Player.Ask(new ReqAbsRankBattleStart { target_account_sid = next.account_sid });
        SetOpponent(next.account_sid, Player.Ask(new ReqAltarFindOpponent()).data.roraz);
        Scene_Game.Enter(EBattleType.RankBattle);
    },
    () =>
        Player.Ask(new ReqAbsRankList()).data is { my_ranking: > 0 and var rank } ranks
            ? ranks.rank_list.Count + 1 - rank
            : 0,
    rounds: 2);

    [Fact]
    public void A_won_room_of_the_castle_is_booked_once() => WinAndQuit(
        () =>
        {
            // Filled up before each run, so that the entry can be paid seven times.
            OnServer(static player => player.Set(GOODS_TYPE_BANANA, 60));
            WaitForSuccess(Net.RequestCroudBattleStart(0));
            UntilFighting();
        }, () => Count(static player => player.Edit<Castle>().Run?.Rooms ?? 0));

    [Fact]
    public void A_won_round_at_the_pond_is_booked_without_another_round() => WinAndQuit(() =>
    {
        OnServer(static player =>
        {
            // The count read is a best value: a chain of one win raises it only from 0. Without
            // the reset, the second run would see no change.
            player.Edit<Pond>().BestChain = 0;
            player.EditDaily<PondDay>().Games = 0;
            player.EditDaily<PondDay>().BestChain = 0;
        });
        WaitForSuccess(Net.RequestPondFindMatchList(0, 0));
        UntilFighting();
    }, () => Count(static player => player.Edit<Pond>().BestChain));

    [Fact]
    public void A_conquered_area_is_reserved_for_the_winners_tree()
    {
        // the first area that the player enters becomes their home: it must not be one of those below
        Player.Ask(new ReqAttackGetList { user_latitude = 10, user_longitude = 10 });
        // Asks for 80 neighbouring areas and keeps the private ones that have an owner's tree.
        // Each run takes another one, so at least seven must be found, or Dequeue throws.
        var ownedAreas = new Queue<KingAreaVO>(Enumerable.Range(27930, 80)
            .Select(x => Player.Ask(new ReqKingInfo { king_area_x = x, king_area_y = 12690 }).data.kingArea)
            .Where(static area => area is { owner_tree_sid: > 0, area_condition: (int)EAreaType.Private }));
        // Shared by begin, which replaces it, and NextOwner, which reads it; each run thus starts
        // with an area not yet reserved for the player.
        KingAreaVO area = new();
        WinAndQuit(() =>
        {
            OnServer(static player => player.Add(GOODS_TYPE_COIN, 10_000));
            area = ownedAreas.Dequeue();
            Challenge(area);
            var field = BrakkaAttackContainer.Instance;
            field.fieldZoneCondition = (int)EAreaType.Private;
            field.kingFieldZoneInfo = area;
            field.battleTreeSid = area.owner_tree_sid;
            Data.SetBrakkaDeckIndex(1);
            SetOpponent(area.owner_account_sid, Player.Ask(new ReqAltarFindOpponent()).data.roraz);
            Scene_Game.Enter(EBattleType.BrakkaGo);
        }, () => NextOwner() == Account.nSid ? 1 : 0);

        long NextOwner()
        {
            var request = new ReqKingInfo { king_area_x = area.area_x, king_area_y = area.area_y };
            return Player.Ask(request).data.kingArea.next_owner_account_sid;
        }

        void Challenge(KingAreaVO area)
        {
            var (lat, lon) = new MapCell(area.area_x, area.area_y).Middle;
            // Reports a position in the middle of the area before the battle there is requested.
            Player.Ask(new ReqAttackGetList { user_latitude = (float)lat, user_longitude = (float)lon });
            var start = new ReqKingBattleStart
            {
                king_area_x = area.area_x, king_area_y = area.area_y, zoneobj_sid = area.owner_tree_sid,
            };
            // Stops here when the server refuses the battle, rather than later at a count that has
            // not changed.
            Assert.Equal(eResult.Success, Player.Ask(start).data.result);
        }
    }

    [Fact]
    public void The_player_is_told_once_that_a_battle_can_no_longer_be_booked()
    {
        ReqBase[] reports =
        [
            new ReqAdventureStageFinish(), new ReqMahaFinish(), new ReqAltarBattleFinish(),
            new ReqAbsRankBattleFinish(), new ReqCrowdBattleNextStart(), new ReqCrowdBattleFinish(),
            new ReqMoonPondSavePoint(), new ReqKingBattleFinish(), new ReqAttackArBattleFinish(),
        ];
        using var recorder = new NetRecorder();
        foreach (var report in reports)
        {
            // No battle was started for these reports, so the server cannot book them. Saving and
            // resending imitates what a start of the game does with a pending report.
            PendingBattleReport.Save(report);
            Screens.StartRoutine(PendingBattleReport.Resend());
            CloseMessage("Your last battle can no longer be counted.");
            Assert.DoesNotContain(recorder.Calls, static call => call.StartsWith("error"));
        }
    }

    /// <summary>Either the reply came too late, or the player had not opened the egg yet.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_monster_that_has_hatched_unseen_is_shown_in_the_next_lobby(bool hasReply)
    {
        // With a reply, the egg is on the screen but untapped; without one, the server adds the
        // monster and the client hears nothing of it.
        int before = Data.GetInvenRorazList().Count;
        if (hasReply)
        {
            WaitForSuccess(Net.RequestShopBuy(PremiumEgg, 1));
            See("Tap the egg");
        }
        else OnServer(static player => player.AddMonster(Dewshell));
        Restart();
        See("You received");
        See(Data.GetInvenRorazList().MaxBy(static roraz => roraz.m_nSID)!.m_strName);
        Assert.Equal(before + 1, Data.GetInvenRorazList().Count);
        // Shown once, the monster must not be announced again at the next start.
        Restart();
        Assert.False(Shows("You received"));
    }

    [Fact]
    public void An_abandoned_altar_battle_is_lost_and_reported_at_the_altar()
    {
        var found = Player.Ask(new ReqAltarFindOpponent()).data;
        Player.Ask(new ReqAltarBattleStart());
        SetOpponent(found.sid, found.roraz);
        Scene_Game.Enter(EBattleType.Altar);
        UntilFighting();
        Restart();
        // Restarting alone books no defeat; that happens when the altar is opened, together with
        // the message.
        Assert.Equal(0, Count(static player => player.Edit<Record>().altar_lose_count));
        Press("Altar");
        CloseMessage("counts as a defeat");
        Assert.Equal(1, Count(static player => player.Edit<Record>().altar_lose_count));
    }
}
