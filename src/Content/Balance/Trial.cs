using Game;

namespace Content;

/// <param name="ClockUsed">The share of the time limit.</param>
/// <param name="Wave">The one in which it ended, from 1; in the castle the room.</param>
readonly record struct Outcome(bool Won, float Seconds, float Health, float ClockUsed, int Wave);

/// <summary>One battle, fought on auto with several seeds.</summary>
sealed class Trial(Func<BattleOrder> order, int seeds = Trial.Seeds, int firstSeed = 0)
{
    public const int Seeds = 20;
    public const string Heading = "seconds health  wins";

    /// <summary>The player only watches, and none of the own skills is used.</summary>
    public bool Untouched { get; init; }
    /// <summary>It ends with its first round.</summary>
    public bool OneRound { get; init; }

    /// <summary>Changes the teams before they meet.</summary>
    public Action<BattleManager> Before { get; init; } = static _ => { };

    /// <summary>A player's hand.</summary>
    public Action<BattleManager> EachFrame { get; init; } = static _ => { };

    /// <summary>Who follows the first opponent.</summary>
    public IEnumerable<Team> Later { get; init; } = [];

    public List<Outcome> Outcomes { get; } = [];

    public float Wins => Outcomes.Average(outcome => outcome.Won ? 1f : 0);
    public float Health => Outcomes.Average(outcome => outcome.Health);
    public float Seconds => Finished.Average(outcome => outcome.Seconds);
    public float ClockUsed => Finished.Average(outcome => outcome.ClockUsed);

    /// <summary>A defeat cuts a battle short, so its length is that of the wins, if there are any.</summary>
    List<Outcome> Finished => Wins > 0 ? Outcomes.FindAll(outcome => outcome.Won) : Outcomes;

    public Trial Fight()
    {
        for (var seed = 0; seed < seeds; seed++)
        {
            var bout = new Bout(order() with { Seed = firstSeed + seed, Auto = !Untouched }, Later);
            Before(bout.Battle);
            // or the same two blows would always fall in the same frame
            var frameTime = Bout.FrameTime * (0.8f + 0.4f * new Random(firstSeed + seed).NextSingle());
            bout.Run(() =>
            {
                EachFrame(bout.Battle);
                return OneRound && bout.Battle.battleRoundEndChecker.battle_winType != eWinType.none;
            }, frameTime);
            var clock = bout.Battle.Clock;
            Outcomes.Add(new(bout.Won, bout.Seconds, bout.HealthLeft,
                clock.AccumConsumeTime / (clock.AccumConsumeTime + clock.RemainedTime),
                bout.Battle.nCurrWave));
        }
        return this;
    }

    public override string ToString() => $"{Seconds,7:0} {Health,6:0%} {Wins,5:0%}";
}
