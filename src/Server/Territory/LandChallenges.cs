using Game;
using static Game.AccountMailboxVO;

namespace Server;

/// <summary>What the rivals do to a player's land: they challenge its guards, take it, and join its family.</summary>
static class LandChallenges
{
    /// <summary>What the random numbers of a day decide. They are seeded by this order: never change it.</summary>
    enum Roll { IsChallenged, ChallengerStrength, ChallengerChoice, Battle, Rematch, JoinsFamily, MemberChoice }

    public static IEnumerable<TimelineEvent> EventsOf(Player player, DateTime day)
    {
        foreach (var tile in player.Read<Holdings>().Held)
        {
            var tenure = new Land(player, tile).Tenure;
            if (player.Find(tenure.Winner) is Rival)
                yield return new(tenure.GuardEnd, playerThen => Rematch(playerThen, tile));
            if (Chance(player, tile, day, Roll.IsChallenged) * 100 < SystemValues.LandChallengePercent)
            {
                var time = player.Rivals.RandomTime(day, Purpose.Challenge, tile.Number);
                yield return new(time, playerThen => Challenge(playerThen, tile));
            }
            if (tenure.AllowsFamily
                && Chance(player, tile, day, Roll.JoinsFamily) * 100 < SystemValues.FamilyMovePercent)
            {
                var time = player.Rivals.RandomTime(day, Purpose.Land, tile.Number);
                yield return new(time, playerThen => JoinFamily(playerThen, tile));
            }
        }
        foreach (var tile in player.Read<Holdings>().Joined)
        {
            var land = new Land(player, tile);
            bool hasTree = !land.IsMine && land.TreeOf(player.Sid) != null;
            // the tree may be gone already, if another player has changed the area after it was regenerated
            var time = hasTree ? land.RegenerationTime : Player.DayStart(day).AddMinutes(1);
            yield return new(time, playerThen => new Land(playerThen, tile).Edit().LeaveRegeneratedFamily(playerThen));
        }
    }

    static double Chance(Player player, AreaTile tile, DateTime day, Roll roll) =>
        player.Rivals.Chance(Purpose.Challenge, tile.Number, Rivals.DayNumber(day), 1 + (int)roll);

    /// <summary>Has a rival challenge the guards of an area, unless the player is protected from that now.</summary>
    static void Challenge(Player player, AreaTile tile)
    {
        var land = new Land(player, tile);
        if (!player.IsActive || land.IsBeaten || land.IsHidden) return;
        if (player.Now < land.Tenure.Since.AddDays(SystemValues.LandGraceDays)) return;
        var challenged = player.Edit<Holdings>().Challenged;
        challenged.RemoveAll(time => Player.DayOf(time) != player.Today);
        if (challenged.Count >= SystemValues.LandChallengesADay) return;
        challenged.Add(player.Now);

        int points = ChallengerPoints(land.GuardPoints, player.Now - land.Tenure.Since,
            Chance(player, tile, player.Today, Roll.ChallengerStrength));
        var challenger = player.Rivals.PickNear(points, Chance(player, tile, player.Today, Roll.ChallengerChoice));
        if (Beats(player, challenger, land, Roll.Battle))
            land.MarkBeaten(challenger, TimeSpan.FromHours(SystemValues.WarningHours));
        else land.RecordDefence(challenger);
    }

    /// <summary>
    /// The strength of the next challenger: halfway between the guards and what they could be by now, minus a random
    /// part. So neglected guards lose sooner. The owner's other monsters do not count: nobody may lose land by
    /// getting stronger.
    /// </summary>
    public static int ChallengerPoints(int guards, TimeSpan held, double chance)
    {
        int growth = (int)(SystemValues.GuardGrowth * Math.Min(held.TotalDays, SystemValues.GuardGrowthDays));
        return (guards + SystemValues.NewGuardStrength + growth) / 2 - (int)(2 * SystemValues.GuardSpread * chance);
    }

    /// <summary>
    /// When the time of the warning is up, the rival takes the land if it beats the guards again, as they are by then.
    /// A player who is away loses only a few areas.
    /// </summary>
    static void Rematch(Player player, AreaTile tile)
    {
        var land = new Land(player, tile).Edit();
        var challenger = player.Find(land.Tenure.Winner)!;
        var seat = land.Find(land.Tenure.Seat)!;
        var lost = player.Edit<Holdings>().Lost;
        land.Tenure.Winner = 0;
        lost.RemoveAll(time => time <= player.LastSeen);
        if (lost.Count >= SystemValues.MaxLandsLostWhileAway || !Beats(player, challenger, land, Roll.Rematch))
        {
            land.RecordDefence(challenger);
            return;
        }
        lost.Add(player.Now);
        land.HandTo(challenger, 0, seat.Lat, seat.Lon);
    }

    static bool Beats(Player player, IPerson challenger, Land land, Roll roll) =>
        Chance(player, land.Tile, player.Today, roll) < land.WinChanceOf(challenger);

    /// <summary>Adds a rival to the family, if there is a free slot, with a tree next to the owner's.</summary>
    static void JoinFamily(Player player, AreaTile tile)
    {
        var land = new Land(player, tile);
        var slot = Array.IndexOf(land.Tenure.Family, 0);
        var seat = land.Find(land.Tenure.Seat)!;
        if (slot < 0) return;
        int points = player.BestPower + (slot - 2) * SystemValues.GuardSpread;
        var rival = player.Rivals.PickNear(points, Chance(player, tile, player.Today, Roll.MemberChoice));
        // each of the four slots is at one corner of the owner's tree
        var (lat, lon) = tile.Beside(seat.Lat, seat.Lon, slot % 2 * 2 - 1, slot / 2 * 2 - 1);
        if (land.TreeOf(rival.Sid) == null && land.IsFree(lat, lon)) land.AddToFamily(rival, lat, lon);
    }
}
