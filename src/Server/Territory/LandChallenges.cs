using Game;
using static Game.AccountMailboxVO;

namespace Server;

/// <summary>What the rivals do to a player's land: they challenge its guards, take it, and join its family.</summary>
static class LandChallenges
{
    enum Lot { Challenge, Challenger, Who, Fight, Rematch, Move, Kin }

    public static IEnumerable<Happening> Of(Player player, DateTime day)
    {
        foreach (var tile in player.Read<Holdings>().Held)
        {
            var tenure = new Land(player, tile).Tenure;
            if (player.Find(tenure.Winner) is Rival) yield return new(tenure.GuardEnd, then => Rematch(then, tile));
            if (Chance(player, tile, day, Lot.Challenge) * 100 < SystemValues.LandChallengePercent)
                yield return new(player.Rivals.Hour(day, Purpose.Challenge, tile.Number), then => Challenge(then, tile));
            if (tenure.AllowsFamily && Chance(player, tile, day, Lot.Move) * 100 < SystemValues.FamilyMovePercent)
                yield return new(player.Rivals.Hour(day, Purpose.Land, tile.Number), then => MoveIn(then, tile));
        }
        foreach (var tile in player.Read<Holdings>().Joined)
        {
            var land = new Land(player, tile);
            bool stands = !land.IsMine && land.TreeOf(player.Sid) != null;
            // another player may have been there first, for whom the area was drawn anew
            yield return new(stands ? land.Lapses : Player.Dawn(day).AddMinutes(1), then => Uproot(then, tile));
        }
    }

    static double Chance(Player player, AreaTile tile, DateTime day, Lot lot) =>
        player.Rivals.Chance(Purpose.Challenge, tile.Number, Rivals.DayOf(day), 1 + (int)lot);

    static void Challenge(Player then, AreaTile tile)
    {
        var land = new Land(then, tile);
        if (!then.IsAround || land.IsBeaten || land.IsHidden || then.Now < land.Tenure.Since.AddDays(SystemValues.LandGraceDays)) return;
        var challenged = then.Own<Holdings>().Challenged;
        challenged.RemoveAll(time => Player.DayOf(time) != then.Today);
        if (challenged.Count >= SystemValues.LandChallengesADay) return;
        challenged.Add(then.Now);

        int points = PointsOf(land.GuardPoints, then.Now - land.Tenure.Since,
            Chance(then, tile, then.Today, Lot.Challenger));
        var challenger = then.Rivals.Near(points, Chance(then, tile, then.Today, Lot.Who));
        if (Beats(then, challenger, land, Lot.Fight)) land.Yield(challenger, TimeSpan.FromHours(SystemValues.WarningHours));
        else land.Repel(challenger);
    }

    /// <summary>
    /// The challenger stands between the guards and what there was time to make of them, so that weak guards cost land
    /// sooner. What else their holder has does not count: nobody loses land by growing.
    /// </summary>
    public static int PointsOf(int guards, TimeSpan held, double chance)
    {
        int growth = (int)(SystemValues.GuardGrowth * Math.Min(held.TotalDays, SystemValues.GuardGrowthDays));
        return (guards + SystemValues.FirstGuards + growth) / 2 - (int)(2 * SystemValues.GuardSpread * chance);
    }

    /// <summary>When the warning is over the winner must beat the guards once more, as they stand by then.</summary>
    static void Rematch(Player then, AreaTile tile)
    {
        var land = new Land(then, tile).Change();
        var challenger = then.Find(land.Tenure.Winner)!;
        var seat = land.Find(land.Tenure.Seat)!;
        var lost = then.Own<Holdings>().Lost;
        land.Tenure.Winner = 0;
        lost.RemoveAll(time => time <= then.LastSeen);
        if (lost.Count >= SystemValues.LandsLostAway || !Beats(then, challenger, land, Lot.Rematch))
        {
            land.Repel(challenger);
            return;
        }
        lost.Add(then.Now);
        land.HandTo(challenger, 0, seat.Lat, seat.Lon);
    }

    static bool Beats(Player then, IPerson challenger, Land land, Lot lot) =>
        Chance(then, land.Tile, then.Today, lot) < land.ChanceOf(challenger);

    /// <summary>A neighbour takes a free place in the family, at one corner of the holder's tree.</summary>
    static void MoveIn(Player then, AreaTile tile)
    {
        var land = new Land(then, tile);
        var place = Array.IndexOf(land.Tenure.Family, 0);
        var seat = land.Find(land.Tenure.Seat)!;
        if (place < 0) return;
        var kin = then.Rivals.Near(then.BestPower + (place - 2) * SystemValues.GuardSpread, Chance(then, tile, then.Today, Lot.Kin));
        var (lat, lon) = tile.Beside(seat.Lat, seat.Lon, place % 2 * 2 - 1, place / 2 * 2 - 1);
        if (land.TreeOf(kin.Sid) == null && land.IsFree(lat, lon)) land.Admit(kin, lat, lon);
    }

    /// <summary>When an area has been drawn anew, the player's tree has gone with its holder.</summary>
    static void Uproot(Player then, AreaTile tile)
    {
        var land = new Land(then, tile).Change();
        then.Own<Holdings>().Joined.Remove(tile);
        land.SendSeedBack(then, MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY, land.Holder);
    }
}
