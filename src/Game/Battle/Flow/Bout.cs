using Engine;

namespace Game;

/// <summary>
/// A battle fought from its order alone, unseen and unheard, with nothing but the tables loaded:
/// <c>Bout.Fight(BattleOrder.Adventure(10010101, Team.Of(1021216, 1041232))).Won</c>.
/// It takes the whole stage for itself, and leaves the battle standing there to be looked at.
/// </summary>
public sealed class Bout : IBattleHost
{
    public const float FrameTime = 1 / 60f;

    readonly Queue<Team> opponents;

    public BattleManager Battle { get; }
    public bool IsOver { get; private set; }
    public bool Won => Battle.battleRoundEndChecker.battle_winType == eWinType.win;
    /// <summary>What a player would have sat through.</summary>
    public float Seconds => (float)Clock.RealTime;
    /// <summary>The share of its full health that the own team has left.</summary>
    public float HealthLeft => Battle.Mine.HealthShare();
    /// <summary>How often the fallen team will get up again.</summary>
    public int Revivals { get; set; }

    /// <summary>Sets the battle up and begins it; it moves only when it is stepped.</summary>
    /// <param name="later">Who follows the order's opponent. When none is left the castle's bosses come, and the pond's chain ends as won.</param>
    public Bout(BattleOrder order, params IEnumerable<Team> later) : this(order, watched: false, later) { }

    /// <param name="watched">With models, effects and sounds.</param>
    public Bout(BattleOrder order, bool watched, IEnumerable<Team> later)
    {
        opponents = new(later);
        Stage.Reset();
        if (watched) Templates.Find("Kit/Battlefield")!.Instantiate();
        Battle = BattleManager.ReadyBattle(order, this);
        Battle.StartBattle();
    }

    /// <summary>Fights a battle to its end, with every skill used as soon as auto battle would.</summary>
    public static Bout Fight(BattleOrder order, params IEnumerable<Team> later) => new Bout(order with { Auto = true }, later).Run();

    /// <summary>Steps until the battle is over or the condition holds.</summary>
    /// <exception cref="TimeoutException">Neither has come about within two hours of its time.</exception>
    public Bout Run(Func<bool>? until = null, float frameTime = FrameTime)
    {
        for (double limit = Clock.RealTime + 7200; !IsOver && until?.Invoke() != true; Stage.Step(frameTime))
            if (Clock.RealTime > limit) throw new TimeoutException($"the battle hangs in {Battle.CurrentStateID}");
        return this;
    }

    Wait IBattleHost.Cover() => Wait.Frame;
    void IBattleHost.Decided() { }
    void IBattleHost.Finish() => IsOver = true;

    void IBattleHost.OfferRevival()
    {
        if (Revivals-- > 0) Battle.Revive_MyTeam();
        else Battle.SurrenderBattle();
    }

    void IBattleHost.AskNextOpponent()
    {
        var order = Battle.Order with { Opponent = opponents.TryDequeue(out var next) ? next : null };
        int cleared = next is null ? Math.Max(Battle.nCurrWave, SystemValues.CroudRooms) : Battle.nCurrWave;
        if (order.Type == EBattleType.CroudCastle)
            Battle.battleRoundEndChecker.SetOpponentDeck(order with { CroudPoint = cleared });
        else if (next is null) IsOver = true;
        else Battle.battleRoundEndChecker.SetOpponentDeck(order);
    }
}
