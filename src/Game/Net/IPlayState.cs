namespace Game;

/// <summary>What requests need of the game in progress.</summary>
public interface IPlayState
{
    static IPlayState? Current { get; set; }

    /// <summary>Key of the adventure stage being fought, 0 in any other battle.</summary>
    int AdventureStage { get; }

    /// <summary>Key of the maha clan being fought, 0 in any other battle.</summary>
    int MahaStage { get; }
}
