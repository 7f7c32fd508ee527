using Game;
using static Game.AccountGoodsVO;

namespace Server;

// What an area yields: coins for its owner, and Kolva for all who have a tree in it.
sealed partial class Land
{
    IEnumerable<Thing> Family => Tenure.Family.Select(Find).OfType<Thing>();

    /// <summary>The things that earn tax: the owner's tree or tower, and each tree of the family.</summary>
    IEnumerable<Thing> TaxSources => Find(Tenure.Seat) is { } seat ? Family.Prepend(seat) : [];

    /// <summary>The coins that a thing has earned since the last tax. It stops earning after some hours.</summary>
    int TaxOf(Thing thing)
    {
        double hours = Math.Clamp((viewer.Now - thing.Taxed).TotalHours, 0, SystemValues.TaxHours);
        return (int)(hours * HourlyTax(thing.Sid == Tenure.Seat ? SystemValues.HourlyTax : SystemValues.FamilyTax));
    }

    int HourlyTax(int baseTax) => Owner?.ScaleByLevel(baseTax) ?? baseTax;

    public int Tax => TaxSources.Sum(TaxOf);

    /// <summary>True if a visit is worthwhile for the owner: an hour's tax is due, or the tree is ripe.</summary>
    public bool IsRipe => Tax >= HourlyTax(SystemValues.HourlyTax) || RipeKolva(TreeOf(viewer.Sid)) > 0;

    public int CollectTax()
    {
        int sum = 0;
        foreach (var thing in EditAsOwner().TaxSources)
        {
            int coins = TaxOf(thing);
            if (coins == 0) continue;
            thing.Taxed = viewer.Now;
            thing.Earned.AddCoins(coins, viewer.Today);
            sum += coins;
        }
        viewer.Edit<Holdings>().Earned.AddCoins(sum, viewer.Today);
        viewer.Add(GOODS_TYPE_COIN, sum);
        return sum;
    }

    /// <summary>The Kolva that can be harvested from a tree; 0 if it is null or not ripe yet.</summary>
    int RipeKolva(Thing? tree) => RipeKolva(tree, viewer.Now);

    int RipeKolva(Thing? tree, DateTime time) =>
        tree == null || time < tree.Harvested.AddMinutes(SystemValues.HarvestMinutes)
            ? 0
            : KolvaTree.Yield(Family.Count());

    /// <summary>Harvests the player's tree, if it is ripe, and returns the number of Kolva.</summary>
    public int Harvest() => Harvest(viewer, viewer.Now);

    /// <summary>
    /// Harvests ripe trees for their owners. Call this before the number of trees changes, since the yield of each
    /// depends on it. An event may be booked late: owners who have been online since then also get what they have
    /// seen ripe.
    /// </summary>
    void HarvestForOwners(IEnumerable<Thing> trees)
    {
        foreach (var tree in trees)
            if (viewer.Find(tree.Owner) is Player owner)
                Harvest(owner, owner.LastSeen > viewer.Now ? owner.LastSeen : viewer.Now);
    }

    int Harvest(Player owner, DateTime time)
    {
        var tree = TreeOf(owner.Sid);
        if (RipeKolva(tree, time) is not (> 0 and var kolva)) return 0;
        Edit();
        tree!.Harvested = time;
        tree.Earned.Kolva += kolva;
        owner.Edit<Holdings>().Earned.Kolva += kolva;
        owner.Edit<Record>().king_get_kolva_count += kolva;
        owner.Add(GOODS_TYPE_KOLVA, kolva);
        return kolva;
    }
}
