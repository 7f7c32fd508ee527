using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>A run at the Moon Pond. A round counts as won when the client requests the next opponent.</summary>
static class MoonPondRunOperations
{
    /// <summary>Tolerance in seconds, because the client's clock starts a little below the time limit.</summary>
    const int ClockTolerance = 10;

    static PondRun RunOf(Player player) => player.Edit<Pond>().Run ?? throw new RefusedException(eResult.Failed);

    /// <summary>Returns the opponent of the first or next round. The rounds use the four decks in turn.</summary>
    public static ResMoonPondMatchList NextOpponent(Player player, ReqMoonPondMatchList request)
    {
        var pond = player.Edit<Pond>();
        if (pond.Run is { State: PondState.Lost }) pond.EndRun(player);
        bool isNewRound = pond.Run == null || HasWonRound(player, pond.Run);
        if (pond.Run is { } run)
        {
            if (isNewRound)
            {
                run.Wins++;
                run.HoldsChallenge = false;
                pond.UpdateRecords(player, run); // the day may end before the next resting place
            }
            run.State = PondState.Fighting;
            if (isNewRound || !player.IsInBattle(EBattleType.PondMoon, 0)) player.BeginBattle(EBattleType.PondMoon, 0);
            else player.Edit<Battle>().Began = player.Now; // a retry: the battle keeps what has been paid for it
        }

        if (isNewRound || player.Rivals.Find(pond.Opponent) == null) ChooseOpponent(player, pond);
        var deck = DeckOfRound(player, pond);
        var opponent = player.Rivals.Find(pond.Opponent)!;
        // slotCount: 1 ignores empty slots, which would otherwise weaken the opponent
        int strength = Strength.Points(player.MembersOf(deck).Select(Player.ToRorazData), slotCount: 1);
        var team = Pond.TeamOf(opponent, RoundNumber(pond), strength, Decks.SlotCount(deck));
        return new()
        {
            deck_type = deck.deck_type, match_list = [DescribeOpponent(player, opponent)], match_roraz1 = team,
        };
    }

    /// <summary>
    /// True if the player has just won: the client requests an opponent during a battle only after a win. A battle
    /// that was too short does not count.
    /// </summary>
    static bool HasWonRound(Player player, PondRun run) =>
        run.State == PondState.Fighting
        && player.IsInBattle(EBattleType.PondMoon, 0)
        && player.CanHaveFought(Player.MinRoundSeconds);

    static int RoundNumber(Pond pond) => (pond.Run?.Wins ?? 0) + 1;

    static AccountDeckVO DeckOfRound(Player player, Pond pond)
    {
        var decks = player.Read<Decks>().Of(ERorazDeckType.PondMoon);
        return decks[(RoundNumber(pond) - 1) % decks.Count];
    }

    static void ChooseOpponent(Player player, Pond pond)
    {
        var others = Altar.Nearest(
            player.Rivals.All.Where(rival => rival.Sid != pond.Opponent),
            Pond.OpponentPoints(player.BestPower, RoundNumber(pond)));
        pond.Opponent = Rivals.Pick(others, ServerRandom.Source.NextDouble()).Sid;
    }

    static AccountMoonPondMatchVO DescribeOpponent(Player player, Rival opponent) => new()
    {
        account_sid = opponent.Sid,
        account_name = opponent.Name,
        account_level = opponent.Level,
        avatar_key = opponent.Avatar,
        ranking = Ladder.Of(player).RankOf(opponent),
    };

    public static ResMoonPondBattleStart Start(Player player, ReqMoonPondBattleStart request)
    {
        var pond = player.Edit<Pond>();
        long opponent = pond.Opponent;
        RefusedException.ThrowIf(opponent == 0 || opponent != request.target_sid, eResult.NotExist);
        RequireDecks(player);
        RefusedException.ThrowIf(!TryUseChallenge(player), eResult.MoonPondGameCountOver);
        pond.EndRun(player);
        pond.Run = new() { Day = player.Today, HoldsChallenge = true };
        pond.Opponent = opponent;
        player.BeginBattle(EBattleType.PondMoon, 0);
        return new() { account_sid = player.Sid };
    }

    static void RequireDecks(Player player) =>
        RefusedException.ThrowIf(
            !player.Read<Decks>().Of(ERorazDeckType.PondMoon).TrueForAll(deck => player.CanFight(deck)));

    static bool TryUseChallenge(Player player)
    {
        var today = player.EditDaily<PondDay>();
        if (today.Games >= SystemValues.PondChallenges) return false;
        today.Games++;
        return true;
    }

    /// <summary>
    /// Saves a run. The client requests this at each resting place, after a defeat, and after a win by timeout. It may
    /// come late, for a win after which the game was closed before the next opponent was requested. If a new day has
    /// begun, the run has to end.
    /// </summary>
    [Report]
    public static ResMoonPondSavePoint Save(Player player, ReqMoonPondSavePoint request)
    {
        var pond = player.Edit<Pond>();
        var run = RunOf(player);
        if (run.State is PondState.Fighting or PondState.Lost) EndRound(player, pond, run, request);
        if (run.State == PondState.Resting) run.Rested = run.Wins;
        pond.UpdateRecords(player, run);
        return new()
        {
            result = run.Day == player.Today ? eResult.Success : eResult.MoonPondDayOver,
            add_item = MoonPondOperations.GiveMissionReward(player),
            mission_level = MoonPondOperations.MissionKey(player),
            moonpond_maxChainPoint = pond.BestChain,
            moonpond_today_gamecount = player.EditDaily<PondDay>().Games,
        };
    }

    /// <summary>
    /// Ends a round. Only the client knows whether it was won: if it reports more wins than the server has, this one
    /// is counted now.
    /// </summary>
    static void EndRound(Player player, Pond pond, PondRun run, ReqMoonPondSavePoint request)
    {
        player.CloseBattle(EBattleType.PondMoon);
        run.HoldsChallenge = false;
        bool isNewWin = request.moonpond_chainpoint > run.Wins && player.CanHaveFought(Player.MinRoundSeconds);
        if (isNewWin)
        {
            run.Wins++;
            ChooseOpponent(player, pond);
        }
        bool isRestingPlace = run.Wins > run.Rested && run.Wins == PondRules.SavedWins(run.Wins);
        bool isWonByTimeout = isNewWin && request.time_over && player.CanHaveFought(RoundSeconds - ClockTolerance);
        run.State = isRestingPlace || isWonByTimeout ? PondState.Resting
            : isNewWin || request.win ? PondState.Ready
            : PondState.Lost;
    }

    static int RoundSeconds =>
        table_world.Data._list.Find(stage => stage._type_1 == (int)EWorldType.PondMoon)?._game_time / 100 ?? 0;

    /// <summary>Lets the player retry a lost round, for a challenge of the day or, without any, for Kolva.</summary>
    public static ResMoonPondBattleRevive Retry(Player player, ReqMoonPondBattleRevive request)
    {
        var run = RunOf(player);
        RefusedException.ThrowIf(run.State is PondState.Fighting or PondState.Resting);
        RefusedException.ThrowIf(run.Day != player.Today, eResult.MoonPondDayOver);
        RequireDecks(player);
        if (run.State != PondState.Ready)
        {
            player.BeginBattle(EBattleType.PondMoon, 0);
            run.HoldsChallenge = TryUseChallenge(player);
            if (!run.HoldsChallenge)
                player.PayForBattle(AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, SystemValues.PondReplayPrice);
        }
        run.State = PondState.Ready;
        return new() { account_sid = player.Sid, moonPond_gameCount = player.EditDaily<PondDay>().Games };
    }

    [Report]
    public static ResMoonPondBattleFinish Finish(Player player, ReqMoonPondBattleFinish request)
    {
        var pond = player.Edit<Pond>();
        RefusedException.ThrowIf(pond.Run == null);
        return new()
        {
            receive_reward = pond.EndRun(player),
            moonpond_chainPoint = player.EditDaily<PondDay>().BestChain,
            moonpond_maxChainPoint = pond.BestChain,
            moonpond_today_gameCount = player.EditDaily<PondDay>().Games,
        };
    }
}
