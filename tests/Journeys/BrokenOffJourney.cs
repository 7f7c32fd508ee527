using Engine;
using Game;
using Server;
using Tests.Battle;
using static Game.AccountGoodsVO;
using Record = Server.Record;

namespace Tests.Journeys;

/// <summary>The game ends while "VICTORY!" is still on the screen, or the line does.</summary>
public sealed class BrokenOffJourney : BattleJourney
{
    const int LastSecond = 6, PremiumEgg = 2001;

    long Count(Func<global::Server.Player, long> figure)
    {
        long count = 0;
        Arrange(player => count = figure(player));
        return count;
    }

    /// <summary>Wins a battle again and again, and ends the game one second later each time.</summary>
    /// <param name="booked">How many wins the server knows of.</param>
    void WinAndQuit(Action begin, Func<long> booked, int rounds = 1)
    {
        for (int second = 0; second <= LastSecond; second++)
        {
            begin();
            long before = booked();
            for (int round = 0; round < rounds; round++) Decide(win: true);
            RunFor(second);
            bool unheard = Prefs.Has(PendingBattleReport.Name);
            Assert.True(unheard || second > 0);
            Restart();
            if (unheard) Read("Your last");
            Assert.Equal((second, before + 1, false), (second, booked(), Prefs.Has(PendingBattleReport.Name)));
        }
    }

    void Read(string words)
    {
        See(words);
        Press("OK");
    }

    static void Meet(long sid, List<AccountInventoryRorazVO> team)
    {
        CUserAccount user = new() { nSid = sid };
        user.SetDeck(team);
        Data.SetMatchPlayer(user, ERorazDeckType.Altar);
    }

    [Fact]
    public void A_stage_counts_once() => WinAndQuit(
        () => Done(Net.RequestStageStart(FirstStage, 0)),
        () => Count(static player => player.Edit<Record>().adventure_play_count), rounds: 2);

    /// <summary>Once the team has fallen again, what the revival was for is over.</summary>
    [Theory]
    [InlineData(false, 0, 0)]
    [InlineData(true, 3, 5)]
    public void A_revival_is_paid_back_unless_the_team_has_fallen_again(bool fallen, int bananas, int kolva)
    {
        int Spent(EGoodsType goods, int before) => before - Data.GetGoodsCount(goods);
        var bananasBefore = Data.GetGoodsCount(EGoodsType.Banana);
        var kolvaBefore = Data.GetGoodsCount(EGoodsType.Kolva);
        Done(Net.RequestStageStart(FirstStage, 0));
        Decide(win: false);
        Answer(yes: true);
        Until(() => !Battle.IsWaitingForRevive && Spent(EGoodsType.Kolva, kolvaBefore) == 5, "the revival");
        if (fallen) Decide(win: false);
        Restart();
        if (!fallen) Read("Kolva +5");
        Assert.Equal((bananas, kolva), (Spent(EGoodsType.Banana, bananasBefore), Spent(EGoodsType.Kolva, kolvaBefore)));
        Assert.False(Shows("was interrupted"));
    }

    [Fact]
    public void A_fortress_counts_once()
    {
        CStageData fortress = new();
        fortress.InitMahaClan(101, EDifficulty.Easy, "");
        WinAndQuit(() =>
        {
            var clan = QZO.TBL.table_mahatribe.Data.GetItem(101)!;
            clan._dungeon_available_value = 0; // as often as one likes
            Arrange(player => player.AddItem(clan._Ipjang_key_1, clan._Ipjang_key_value_1));
            Account.cMahaStage = fortress;
            Done(Net.RequestMahaClanStart(101, EDifficulty.Easy, 0));
        }, () => Count(static player => player.Edit<Record>().maha_play_count), rounds: fortress.nLastWaveIndex + 1);
    }

    [Fact]
    public void A_match_at_the_altar_counts_once_and_is_no_defeat() => WinAndQuit(() =>
    {
        Arrange(static player => player.Set(GOODS_TYPE_ALTAR_TICKET, 5));
        var found = Player.Ask(new ReqAltarFindOpponent()).data;
        Player.Ask(new ReqAltarBattleStart());
        Meet(found.sid, found.roraz);
        Scene_Game.Enter(EBattleType.Altar);
    }, () => Count(static player => player.Edit<Record>().altar_win_count - 10 * player.Edit<Record>().altar_lose_count));

    [Fact]
    public void A_ranking_match_takes_its_place() => WinAndQuit(() =>
    {
        Arrange(static player => player.Set(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles));
        var ranks = Player.Ask(new ReqAbsRankList()).data;
        var next = ranks.rank_list[(ranks.my_ranking == 0 ? ranks.rank_list.Count : (int)ranks.my_ranking - 1) - 1];
        Player.Ask(new ReqAbsRankBattleStart { target_account_sid = next.account_sid });
        Meet(next.account_sid, Player.Ask(new ReqAltarFindOpponent()).data.roraz);
        Scene_Game.Enter(EBattleType.RankBattle);
    },
    () =>
        Player.Ask(new ReqAbsRankList()).data is { my_ranking: > 0 and var place } ranks
            ? ranks.rank_list.Count + 1 - place
            : 0,
    rounds: 2);

    [Fact]
    public void A_room_of_the_castle_stays_won() => WinAndQuit(
        () =>
        {
            Arrange(static player => player.Set(GOODS_TYPE_BANANA, 60));
            Done(Net.RequestCroudBattleStart(0));
            UntilFighting();
        }, () => Count(static player => player.Edit<Castle>().Run?.Rooms ?? 0));

    [Fact]
    public void A_win_at_the_pond_lengthens_the_chain_without_another_round() => WinAndQuit(() =>
    {
        Arrange(static player => player.Edit<Pond>().BestChain = player.EditDaily<PondDay>().Games =
            player.EditDaily<PondDay>().BestChain = 0);
        Done(Net.RequestPondFindMatchList(0, 0));
        UntilFighting();
    }, () => Count(static player => player.Edit<Pond>().BestChain));

    [Fact]
    public void A_territory_waits_for_the_winners_tree()
    {
        Player.Ask(new ReqAttackGetList { user_latitude = 10, user_longitude = 10 }); // home is somewhere else
        var held = new Queue<KingAreaVO>(Enumerable.Range(27930, 80)
            .Select(x => Player.Ask(new ReqKingInfo { king_area_x = x, king_area_y = 12690 }).data.kingArea)
            .Where(static area => area is { owner_tree_sid: > 0, area_condition: 2 }));
        KingAreaVO area = new();
        WinAndQuit(() =>
        {
            Arrange(static player => player.Add(GOODS_TYPE_COIN, 10_000));
            area = held.Dequeue();
            Challenge(area);
            var field = BrakkaAttackContainer.Instance;
            field.fieldZoneCondition = 2;
            field.kingFieldZoneInfo = area;
            field.battleTreeSid = area.owner_tree_sid;
            Data.SetBrakkaDeckIndex(1);
            Meet(area.owner_account_sid, Player.Ask(new ReqAltarFindOpponent()).data.roraz);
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
            Player.Ask(new ReqAttackGetList { user_latitude = (float)lat, user_longitude = (float)lon });
            var start = new ReqKingBattleStart
            {
                king_area_x = area.area_x, king_area_y = area.area_y, zoneobj_sid = area.owner_tree_sid,
            };
            Assert.Equal(eResult.Success, Player.Ask(start).data.result);
        }
    }

    [Fact]
    public void A_battle_that_no_longer_counts_is_told_of_once()
    {
        ReqBase[] ends =
        [
            new ReqAdventureStageFinish(), new ReqMahaFinish(), new ReqAltarBattleFinish(), new ReqAbsRankBattleFinish(),
            new ReqCrowdBattleNextStart(), new ReqCrowdBattleFinish(), new ReqMoonPondSavePoint(), new ReqKingBattleFinish(),
            new ReqAttackArBattleFinish(),
        ];
        using var told = new NetRecorder();
        foreach (var end in ends)
        {
            PendingBattleReport.Save(end);
            Screens.StartRoutine(PendingBattleReport.Resend());
            Read("Your last battle can no longer be counted.");
            Assert.DoesNotContain(told.Calls, static call => call.StartsWith("error"));
        }
    }

    /// <summary>The server's answer came too late, or the egg was still to be opened.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_hatched_unseen_is_shown_in_the_next_lobby(bool answered)
    {
        int before = Data.GetInvenRorazList().Count;
        if (answered)
        {
            Done(Net.RequestShopBuy(PremiumEgg, 1));
            See("Tap the egg");
        }
        else Arrange(static player => player.AddMonster(1021215));
        Restart();
        See("You received");
        See(Data.GetInvenRorazList().MaxBy(static roraz => roraz.m_nSID)!.m_strName);
        Assert.Equal(before + 1, Data.GetInvenRorazList().Count);
        Restart();
        Assert.False(Shows("You received"));
    }

    [Fact]
    public void A_match_that_was_left_is_lost_and_told_of_at_the_altar()
    {
        var found = Player.Ask(new ReqAltarFindOpponent()).data;
        Player.Ask(new ReqAltarBattleStart());
        Meet(found.sid, found.roraz);
        Scene_Game.Enter(EBattleType.Altar);
        UntilFighting();
        Restart();
        Assert.Equal(0, Count(static player => player.Edit<Record>().altar_lose_count));
        Press("Altar");
        Read("counts as a defeat");
        Assert.Equal(1, Count(static player => player.Edit<Record>().altar_lose_count));
    }
}
