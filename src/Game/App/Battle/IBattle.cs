using Engine;

namespace Game;

/// <summary>What its scene needs of a battle.</summary>
public interface IBattle
{
    /// <summary>The battle that stands in the scene.</summary>
    static IBattle? Current => Stage.Find<IBattle>();

    /// <summary>The stage being fought, where there is one.</summary>
    CStageData? stageData { get; }
    /// <summary>The units of the wave stand ready.</summary>
    bool IsCompleteLoadRoraz { get; }
    /// <summary>It has begun, and has yet to come to its end.</summary>
    bool IsUnderWay { get; }
    /// <summary>A box is open: the clocks of the HUD stand still, whatever else may stop them.</summary>
    bool IsPaused { set; }

    /// <summary>What it costs to get up again.</summary>
    int nAddedReviveCost { get; }
    /// <summary>Nothing is decided until the revival that the player has asked for.</summary>
    bool IsWaitingForRevive { set; }
    bool IsUsedCroudRevive { set; }

    /// <summary>Sets up the next battle: its bounds, sides and units, the map and the HUD.</summary>
    void ReadyBattle();
    void StartBattle();
    /// <summary>Lost, by the usual way to the result.</summary>
    /// <param name="bMenu">The run of battles ends too.</param>
    void SurrenderBattle(bool bMenu);
}
