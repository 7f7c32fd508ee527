using Game;

namespace Server;

/// <summary>
/// The one battle that a player is in. Battles are fought in the client; the server books the end of what it has seen begin.
/// A start replaces whatever was open, so that who gives up without a word is never kept out.
/// </summary>
[Stored("battle", CanBeginAnew = true)]
sealed class Battle
{
    /// <summary>Null once it has ended.</summary>
    public EBattleType? Type;

    /// <summary>Tells it from others of its type: a stage, an opponent, a room.</summary>
    public long Key;

    public DateTime Began;
    public int Revivals;

    /// <summary>Somebody's agent fights along.</summary>
    public bool IsHelped;

    /// <summary>What that brings when the battle ends, whatever its result.</summary>
    public int Hearts;

    /// <summary>What has been paid for it, and is given back if the game breaks off in the middle.</summary>
    public List<Stake> Stakes = [];

    /// <summary>Its player has logged in since it began.</summary>
    public bool IsBrokenOff;

    /// <summary>
    /// The <see cref="Digest"/> of the latest <see cref="ReportAttribute">report</see>, and what that was answered.
    /// </summary>
    public string Report = "", Answer = "";
}

/// <summary>What a battle has cost, in the kinds and keys of rewards.</summary>
sealed class Stake
{
    public int Type, Key, Amount;
}

/// <summary>
/// Marks an operation that books a result. Until the next battle begins, the same request gets the same reply and books
/// nothing.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class ReportAttribute : Attribute;
