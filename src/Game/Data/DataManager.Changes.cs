namespace Game;

/// <summary>The topics of the player's data, as pages show them.</summary>
[Flags]
public enum EData
{
    None = 0,
    /// <summary>Name, level, summoner, standings.</summary>
    Account = 1 << 0,
    /// <summary>Currencies, stamina, tickets and boosts.</summary>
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
    readonly long[] changes = new long[32];

    /// <summary>Every operation of the store says this itself; a handler does when it has changed a record in place.</summary>
    public void Changed(EData topics)
    {
        for (int i = 0; i < changes.Length; i++) changes[i] += (int)topics >> i & 1;
    }

    /// <summary>Grows with every change of one of the topics. Pages compare it, so the store needs to know none of them.</summary>
    public long CountChanges(EData topics)
    {
        long count = 0;
        for (int i = 0; i < changes.Length; i++) count += changes[i] * ((int)topics >> i & 1);
        return count;
    }
}
