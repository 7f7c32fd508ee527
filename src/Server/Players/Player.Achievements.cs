using Game;
using QZO.TBL;
using Server.Operations;

namespace Server;

/// <summary>The steps of achievements whose rewards were taken, and what they count that is written down nowhere else.</summary>
[Stored("achievements")]
sealed class Achievements
{
    public Dictionary<int, int> Counts = [];
    public List<int> Received = [];
}

sealed partial class Player
{
    static readonly Feat[] feats = Enum.GetValues<Feat>();

    /// <summary>Counts a feat that is written down nowhere else.</summary>
    public void Did(Feat feat, int times = 1)
    {
        var counts = Own<Achievements>().Counts;
        counts[(int)feat] = counts.GetValueOrDefault((int)feat) + times;
    }

    /// <summary>How often or how far, since the account began where that was written down. A broken document stops no other request.</summary>
    public int Progress(Feat feat) => feat switch
    {
        Feat.StagesWon => Glance<AdventureOperations.Journey>().Stages.Count,
        Feat.LinesMet => Glance<Book>().List.Count,
        Feat.LinesAwakened => Glance<Book>().List.Count(static line => line.max_awakening != 0),
        Feat.AltarWins => Glance<Record>().altar_win_count,
        Feat.PondChain => Glance<Record>().moonpond_max_win_count,
        Feat.CastleRooms => Glance<Record>().crowd_max_count,
        Feat.LandsHeld => Math.Max(Glance<Holdings>().MostHeld, Glance<Holdings>().Held.Count),
        Feat.ThingsMade => Glance<Record>().inven_marking_count,
        Feat.FriendsHelped => Glance<Friends>().Used,
        Feat.DaysPlayed => Glance<Visits>().DaysPlayed,
        _ => Glance<Achievements>().Counts.GetValueOrDefault((int)feat),
    };

    /// <summary>Grows with every feat, which tells the client that its list is out of date. 0 while there are no achievements.</summary>
    public long CountFeats() => Card.HasName && table_achievement.Data._list.Count > 0 ? feats.Sum(Progress) : 0;

    /// <summary>What comes out of an egg.</summary>
    public ResReward Hatch(int rewardKey, ResReward? reward = null)
    {
        Did(Feat.Hatched);
        return Reward(rewardKey, reward);
    }
}
