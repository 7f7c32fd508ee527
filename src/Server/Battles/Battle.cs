using Game;

namespace Server;

/// <summary>
/// A player's current battle, or the last one. Battles run in the client; the server only books the end of one that it
/// has seen begin. A new battle replaces an open one, so that a player who has left without reporting its end is not
/// locked out.
/// </summary>
[Stored("battle", IsExpendable = true)]
sealed class Battle
{
    /// <summary>Null once it has ended.</summary>
    public EBattleType? Type;

    /// <summary>Identifies the battle among those of its type: a stage, an opponent or a room.</summary>
    public long Key;

    public DateTime Began;
    public int Revivals;

    /// <summary>True if the representative monster of another player or rival helps.</summary>
    public bool IsHelped;

    /// <summary>The hearts for that help, which the player gets when the battle ends, won or lost.</summary>
    public int Hearts;

    /// <summary>What the battle has cost. It is refunded if the game was closed in the middle.</summary>
    public List<Stake> Stakes = [];

    /// <summary>True if the game was closed during the battle: the player has logged in again since.</summary>
    public bool IsBrokenOff;

    /// <summary>
    /// The <see cref="Digest"/> of the latest <see cref="ReportAttribute">report</see>, and the reply to it.
    /// </summary>
    public string Report = "", Answer = "";
}

/// <summary>Something that was paid for a battle. Type and key are the same as in the reward table.</summary>
sealed class Stake
{
    public int Type, Key, Amount;
}

/// <summary>
/// Marks an operation that books a result. If the client repeats the request before its next battle, it gets the same
/// reply and nothing is booked again.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class ReportAttribute : Attribute;
