namespace Game;

/// <summary>What the player's data needs of the user interface.</summary>
public interface IDataScreen
{
    /// <summary>The user interface, once it is there.</summary>
    static IDataScreen? Current { get; set; }

    /// <summary>The kind of the battle being prepared or fought.</summary>
    EBattleType CurrBattleType { get; }
    /// <summary>The player is where the pages of the bag and the shop open.</summary>
    bool IsAtHome { get; }
}
