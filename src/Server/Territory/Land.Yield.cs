using Game;
using static Game.AccountGoodsVO;

namespace Server;

// What an area yields: coins for its holder, and Kolva for all who have a tree in it.
sealed partial class Land
{
    IEnumerable<Thing> Family => Tenure.Family.Select(Find).OfType<Thing>();

    /// <summary>The seat pays for the area, each tree of the family adds its share.</summary>
    IEnumerable<Thing> Taxpayers => Find(Tenure.Seat) is { } seat ? Family.Prepend(seat) : [];

    int TaxOf(Thing thing) => (int)(Math.Clamp((viewer.Now - thing.Taxed).TotalHours, 0, SystemValues.TaxHours)
        * HourlyTax(thing.Sid == Tenure.Seat ? SystemValues.HourlyTax : SystemValues.FamilyTax));

    int HourlyTax(int plain) => Holder?.Worth(plain) ?? plain;

    public int Tax => Taxpayers.Sum(TaxOf);

    /// <summary>Something worth the way waits there for its holder.</summary>
    public bool IsRipe => Tax >= HourlyTax(SystemValues.HourlyTax) || Ripe(TreeOf(viewer.Sid)) > 0;

    public int CollectTax()
    {
        int sum = 0;
        foreach (var thing in AsHolder().Taxpayers)
        {
            int coins = TaxOf(thing);
            if (coins == 0) continue;
            thing.Taxed = viewer.Now;
            thing.Earned.AddCoins(coins, viewer.Today);
            sum += coins;
        }
        viewer.Own<Holdings>().Earned.AddCoins(sum, viewer.Today);
        viewer.Add(GOODS_TYPE_COIN, sum);
        return sum;
    }

    /// <summary>The Kolva that hang on a tree.</summary>
    int Ripe(Thing? tree) => Ripe(tree, viewer.Now);

    int Ripe(Thing? tree, DateTime time) =>
        tree == null || time < tree.Harvested.AddMinutes(SystemValues.HarvestMinutes)
            ? 0
            : KolvaTree.Yield(Family.Count());

    /// <summary>Picks what is ripe on the player's own tree.</summary>
    public int Harvest() => Harvest(viewer, viewer.Now);

    /// <summary>
    /// Another number of trees lets another number of Kolva hang on each. Before it changes, people get what is ripe:
    /// also what has ripened since this moment passed, and they have seen.
    /// </summary>
    void HarvestFor(IEnumerable<Thing> trees)
    {
        foreach (var tree in trees)
            if (viewer.Find(tree.Owner) is Player owner)
                Harvest(owner, owner.LastSeen > viewer.Now ? owner.LastSeen : viewer.Now);
    }

    int Harvest(Player owner, DateTime time)
    {
        var tree = TreeOf(owner.Sid);
        if (Ripe(tree, time) is not (> 0 and var kolva)) return 0;
        Change();
        tree!.Harvested = time;
        tree.Earned.Kolva += kolva;
        owner.Own<Holdings>().Earned.Kolva += kolva;
        owner.Own<Record>().king_get_kolva_count += kolva;
        owner.Add(GOODS_TYPE_KOLVA, kolva);
        return kolva;
    }
}
