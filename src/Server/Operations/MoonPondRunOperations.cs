using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>A run at the pond of moon. The server counts the chain itself: a round is won when the next opponent is asked for.</summary>
static class MoonPondRunOperations
{
    /// <summary>The battle's clock begins a little below the arena's time.</summary>
    const int SecondsShort = 10;

    static PondRun RunOf(Player player) => player.Own<Pond>().Run ?? throw new Refusal(eResult.Failed);

    /// <summary>The opponent of the first round, or in a run of the next. The rounds take the four decks in turn.</summary>
    public static ResMoonPondMatchList Match(Player player, ReqMoonPondMatchList request)
    {
        var pond = player.Own<Pond>();
        if (pond.Run is { State: PondState.Lost }) pond.EndRun(player);
        bool isNewRound = pond.Run == null || HasWonRound(player, pond.Run);
        if (pond.Run is { } run)
        {
            if (isNewRound)
            {
                run.Wins++;
                run.HoldsChallenge = false;
                pond.Note(player, run); // the day may end before the next place to rest
            }
            run.State = PondState.Fighting;
            if (isNewRound || !player.IsInBattle(EBattleType.PondMoon, 0)) player.BeginBattle(EBattleType.PondMoon, 0);
            else player.Own<Battle>().Began = player.Now; // another try, which has been paid for
        }

        if (isNewRound || player.Rivals.Find(pond.Opponent) == null) ChooseOpponent(player, pond);
        var deck = DeckOfRound(player, pond);
        var opponent = player.Rivals.Find(pond.Opponent)!;
        int strength = Strength.Points(player.MembersOf(deck).Select(Player.Described), places: 1);
        var team = Pond.TeamOf(opponent, Round(pond), strength, Decks.Places(deck));
        return new() { deck_type = deck.deck_type, match_list = [Introduce(player, opponent)], match_roraz1 = team };
    }

    /// <summary>Who asks for an opponent in the middle of a battle has just won it, unless that was too short.</summary>
    static bool HasWonRound(Player player, PondRun run) =>
        run.State == PondState.Fighting
        && player.IsInBattle(EBattleType.PondMoon, 0)
        && player.CanHaveFought(Player.ShortestRound);

    static int Round(Pond pond) => (pond.Run?.Wins ?? 0) + 1;

    static AccountDeckVO DeckOfRound(Player player, Pond pond)
    {
        var decks = player.Read<Decks>().Of(ERorazDeckType.PondMoon);
        return decks[(Round(pond) - 1) % decks.Count];
    }

    static void ChooseOpponent(Player player, Pond pond)
    {
        var others = Altar.Nearest(player.Rivals.All.Where(rival => rival.Sid != pond.Opponent), Pond.Aim(player.BestPower, Round(pond)));
        pond.Opponent = Rivals.Pick(others, Lots.Source.NextDouble()).Sid;
    }

    static AccountMoonPondMatchVO Introduce(Player player, Rival opponent) => new()
    {
        account_sid = opponent.Sid,
        account_name = opponent.Name,
        account_level = opponent.Level,
        avatar_key = opponent.Avatar,
        ranking = Ladder.Of(player).PlaceOf(opponent),
    };

    public static ResMoonPondBattleStart Start(Player player, ReqMoonPondBattleStart request)
    {
        var pond = player.Own<Pond>();
        long opponent = pond.Opponent;
        Refusal.If(opponent == 0 || opponent != request.target_sid, eResult.NotExist);
        NeedDecks(player);
        Refusal.If(!TakeChallenge(player), eResult.MoonPondGameCountOver);
        pond.EndRun(player);
        pond.Run = new() { Day = player.Today, HoldsChallenge = true };
        pond.Opponent = opponent;
        player.BeginBattle(EBattleType.PondMoon, 0);
        return new() { account_sid = player.Sid };
    }

    static void NeedDecks(Player player) =>
        Refusal.If(!player.Read<Decks>().Of(ERorazDeckType.PondMoon).TrueForAll(deck => player.CanFight(deck)));

    static bool TakeChallenge(Player player)
    {
        var today = player.Daily<PondDay>();
        if (today.Games >= SystemValues.PondChallenges) return false;
        today.Games++;
        return true;
    }

    /// <summary>
    /// Comes at each place to rest, and after a round that was lost or won when its time ran out. Also late, of a win after
    /// which the game broke off before the next opponent was asked for. On a new day the run has to end.
    /// </summary>
    [Report]
    public static ResMoonPondSavePoint Save(Player player, ReqMoonPondSavePoint request)
    {
        var pond = player.Own<Pond>();
        var run = RunOf(player);
        if (run.State is PondState.Fighting or PondState.Lost) EndRound(player, pond, run, request);
        if (run.State == PondState.Resting) run.Rested = run.Wins;
        pond.Note(player, run);
        return new()
        {
            result = run.Day == player.Today ? eResult.Success : eResult.MoonPondDayOver,
            add_item = MoonPondOperations.RewardMission(player),
            mission_level = MoonPondOperations.MissionKey(player),
            moonpond_maxChainPoint = pond.BestChain,
            moonpond_today_gamecount = player.Daily<PondDay>().Games,
        };
    }

    /// <summary>Whether it was won only the client knows. A longer chain than here means that the win is still to be counted.</summary>
    static void EndRound(Player player, Pond pond, PondRun run, ReqMoonPondSavePoint request)
    {
        player.CloseBattle(EBattleType.PondMoon);
        run.HoldsChallenge = false;
        bool isNewWin = request.moonpond_chainpoint > run.Wins && player.CanHaveFought(Player.ShortestRound);
        if (isNewWin)
        {
            run.Wins++;
            ChooseOpponent(player, pond);
        }
        bool isPlaceToRest = run.Wins > run.Rested && run.Wins == PondRules.Saved(run.Wins);
        bool isWonOnTime = isNewWin && request.time_over && player.CanHaveFought(RoundSeconds - SecondsShort);
        run.State = isPlaceToRest || isWonOnTime ? PondState.Resting
            : isNewWin || request.win ? PondState.Retrying
            : PondState.Lost;
    }

    static int RoundSeconds =>
        table_world.Data._list.Find(stage => stage._type_1 == (int)EWorldType.PondMoon)?._game_time / 100 ?? 0;

    /// <summary>The lost round once more, for a challenge or, when none is left, for Kolva.</summary>
    public static ResMoonPondBattleRevive Retry(Player player, ReqMoonPondBattleRevive request)
    {
        var run = RunOf(player);
        Refusal.If(run.State is PondState.Fighting or PondState.Resting);
        Refusal.If(run.Day != player.Today, eResult.MoonPondDayOver);
        NeedDecks(player);
        if (run.State != PondState.Retrying)
        {
            player.BeginBattle(EBattleType.PondMoon, 0);
            run.HoldsChallenge = TakeChallenge(player);
            if (!run.HoldsChallenge)
                player.Stake(AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, SystemValues.PondReplayPrice);
        }
        run.State = PondState.Retrying;
        return new() { account_sid = player.Sid, moonPond_gameCount = player.Daily<PondDay>().Games };
    }

    [Report]
    public static ResMoonPondBattleFinish Finish(Player player, ReqMoonPondBattleFinish request)
    {
        var pond = player.Own<Pond>();
        Refusal.If(pond.Run == null);
        return new()
        {
            receive_reward = pond.EndRun(player),
            moonpond_chainPoint = player.Daily<PondDay>().BestChain,
            moonpond_maxChainPoint = pond.BestChain,
            moonpond_today_gameCount = player.Daily<PondDay>().Games,
        };
    }
}
