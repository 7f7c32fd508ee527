namespace Game;

/// <summary>Topics of the player's data. Pages declare which of them they show.</summary>
[Flags]
public enum EData
{
    None = 0,
    /// <summary>Name, level, summoner and ranks.</summary>
    Account = 1 << 0,
    /// <summary>Currencies, bananas, tickets and boosts.</summary>
    Goods = 1 << 1,
    Creatures = 1 << 2,
    Items = 1 << 3,
    Decks = 1 << 4,
    Stages = 1 << 5,
    Missions = 1 << 6,
    Book = 1 << 7,
    Mail = 1 << 8,
    Craft = 1 << 9,
    Shop = 1 << 10,
    /// <summary>Friends and helpers.</summary>
    Friends = 1 << 11,
    Rankings = 1 << 12,
    /// <summary>Clans, castle and pond.</summary>
    Modes = 1 << 13,
    Areas = 1 << 14,
    Events = 1 << 15,
}

public partial class DataManager
{
    readonly long[] changeCounts = new long[32];

    /// <summary>
    /// Marks topics as changed, so that pages refresh. Most operations of this class call it; a handler that changes a
    /// record directly must call it too.
    /// </summary>
    public void Changed(EData topics)
    {
        for (int i = 0; i < changeCounts.Length; i++) changeCounts[i] += (int)topics >> i & 1;
    }

    /// <summary>
    /// Returns a number that grows with every change of these topics. Pages compare it, so this class need not know
    /// them.
    /// </summary>
    public long CountChanges(EData topics)
    {
        long count = 0;
        for (int i = 0; i < changeCounts.Length; i++) count += changeCounts[i] * ((int)topics >> i & 1);
        return count;
    }
}
