namespace Game;

/// <summary>The parts of the user interface that the player's data uses.</summary>
public interface IDataScreen
{
    /// <summary>The user interface; null until it exists.</summary>
    static IDataScreen? Current { get; set; }

    /// <summary>The type of the battle that is being prepared or fought.</summary>
    EBattleType CurrBattleType { get; }
    /// <summary>True if the player is in the lobby or on the territory map.</summary>
    bool IsAtHome { get; }
}
