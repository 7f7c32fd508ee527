using Engine;

namespace Game;

/// <summary>
/// Handles what a battle cannot decide by itself. The scene asks the player and the server; a
/// <see cref="BattleSimulation"/> answers on its own.
/// </summary>
public interface IBattleHost
{
    /// <summary>Waits before the teams of the next round take their positions.</summary>
    Wait WaitBeforeRound();

    /// <summary>Called repeatedly while the whole team has fallen, until it is revived or surrenders.</summary>
    void OfferRevival();

    /// <summary>
    /// Called when a round is decided. The host should save the result, in case the game is closed.
    /// <see cref="BattleRoundEndChecker.IsDecided"/> tells whether the whole battle is over.
    /// </summary>
    void OnRoundDecided();

    /// <summary>
    /// Requests the next opponent in the castle or at the pond. The host passes it to
    /// <see cref="BattleRoundEndChecker.SetOpponentDeck"/>.
    /// </summary>
    void RequestNextOpponent();

    /// <summary>Saves a switch that the player has changed, as the default for later battles.</summary>
    void Remember(Action<SettingInfo> choice) { }

    /// <summary>Tells the player that the team fights on its own in this type of battle.</summary>
    void TellNobodyCommands() { }

    /// <summary>Called when the battle is over and its result has been shown.</summary>
    void Finish();
}
