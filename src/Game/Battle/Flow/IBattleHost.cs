using Engine;

namespace Game;

/// <summary>Answers what a battle cannot know by itself: the scene asks the player and the server, a <see cref="Bout"/> nobody.</summary>
public interface IBattleHost
{
    /// <summary>Hides the field while the next round takes its places.</summary>
    Wait Cover();

    /// <summary>All have fallen. Asked again and again until the team is revived, has surrendered or the battle is left.</summary>
    void OfferRevival();

    /// <summary>The outcome of a round stands, and must not be lost with the game. The battle's own is in the checker.</summary>
    void Decided();

    /// <summary>
    /// A round in the castle or at the pond is won. The answer is <see cref="BattleRoundEndChecker.SetOpponentDeck"/>.
    /// </summary>
    void AskNextOpponent();

    /// <summary>The player has tapped one of the two switches: later battles begin like this.</summary>
    void Remember(Action<SettingInfo> choice) { }

    /// <summary>The player has tapped what does nothing in this battle.</summary>
    void TellNobodyCommands() { }

    /// <summary>The battle is over and its result has been seen.</summary>
    void Finish();
}
