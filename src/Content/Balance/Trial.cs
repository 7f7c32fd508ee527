using Game;

namespace Content;

/// <param name="ClockUsed">The fraction of the time limit that was used.</param>
/// <param name="Wave">
/// The wave or round in which the battle ended, from 0; in the castle the room, from 1; at the pond the number of
/// wins.
/// </param>
readonly record struct Outcome(bool Won, float Seconds, float Health, float ClockUsed, int Wave);

/// <summary>One battle, repeated with several seeds. It runs on auto unless <see cref="IsManual"/> is set.</summary>
sealed class Trial(Func<BattleSetup> setup, int seeds = Trial.Seeds, int firstSeed = 0)
{
    public const int Seeds = 20;
    public const string Heading = "seconds health  wins";

    /// <summary>True if auto is off, so that only <see cref="OnFrame"/> can use the team's skills.</summary>
    public bool IsManual { get; init; }
    /// <summary>True if the battle ends after its first round.</summary>
    public bool IsOneRound { get; init; }

    /// <summary>Runs before the first frame, for example to change the skills of a team.</summary>
    public Action<BattleManager> OnStart { get; init; } = static _ => { };

    /// <summary>Runs before every frame, for example to use skills as a player would.</summary>
    public Action<BattleManager> OnFrame { get; init; } = static _ => { };

    /// <summary>The opponents that follow the first one.</summary>
    public IEnumerable<Team> LaterOpponents { get; init; } = [];

    public List<Outcome> Outcomes { get; } = [];

    public float Wins => Outcomes.Average(outcome => outcome.Won ? 1f : 0);
    public float Health => Outcomes.Average(outcome => outcome.Health);
    public float Seconds => TimedOutcomes.Average(outcome => outcome.Seconds);
    public float ClockUsed => TimedOutcomes.Average(outcome => outcome.ClockUsed);

    /// <summary>The battles that count for the average length: the wins, if any, because defeats end early.</summary>
    List<Outcome> TimedOutcomes => Wins > 0 ? Outcomes.FindAll(outcome => outcome.Won) : Outcomes;

    public Trial Fight()
    {
        for (var seed = 0; seed < seeds; seed++)
        {
            var simulation = new BattleSimulation(
                setup() with { Seed = firstSeed + seed, Auto = !IsManual }, LaterOpponents);
            OnStart(simulation.Battle);
            // varies, otherwise the same two hits would always land in the same frame
            var frameTime = BattleSimulation.FrameTime * (0.8f + 0.4f * new Random(firstSeed + seed).NextSingle());
            simulation.Run(() =>
            {
                OnFrame(simulation.Battle);
                return IsOneRound && simulation.Battle.battleRoundEndChecker.battle_winType != eWinType.none;
            }, frameTime);
            var clock = simulation.Battle.Clock;
            Outcomes.Add(new(simulation.Won, simulation.Seconds, simulation.HealthLeft,
                clock.AccumConsumeTime / (clock.AccumConsumeTime + clock.RemainedTime),
                simulation.Battle.nCurrWave));
        }
        return this;
    }

    public override string ToString() => $"{Seconds,7:0} {Health,6:0%} {Wins,5:0%}";
}
