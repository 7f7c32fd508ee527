using Engine;

namespace Game;

/// <summary>
/// Handles what a battle cannot decide by itself. The scene asks the player and the server; a
/// <see cref="BattleSimulation"/> answers on its own.
/// </summary>
public interface IBattleHost
{
    /// <summary>Waits before the player's team takes its positions for the next round.</summary>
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

    /// <summary>Saves auto battle or the speed, which the player has changed, for later battles.</summary>
    void SaveSetting(Action<SettingInfo> change) { }

    /// <summary>Tells the player that all skills are used automatically in this type of battle.</summary>
    void ExplainAutoLock() { }

    /// <summary>Called when the battle is over and its result has been shown.</summary>
    void Finish();
}
