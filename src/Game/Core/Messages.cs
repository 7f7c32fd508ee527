/*
 * Defines the messages that Handler carries between objects. Each class hands its own eType to
 * Base, and Handler.Broadcast calls the listeners registered for that value. They receive a Base,
 * so they must cast it to the concrete class to read its values. No property has a setter, so
 * listeners called one after another read the same values.
 */
namespace EventSystem.Msg;

/// <summary>Base of all messages. Those of a subsystem are next to its code.</summary>
public abstract class Base(eType type)
{
    /// <summary>
    /// Handler uses this as the index of its listener array, so it decides who is called, not the
    /// class.
    /// </summary>
    public eType Type { get; } = type;
}

public sealed class BattleStarted() : Base(eType.BattleStarted);
public sealed class BattleFinished() : Base(eType.BattleFinished);
public sealed class RoundStarted() : Base(eType.RoundStarted);
public sealed class RoundEnded() : Base(eType.RoundEnded);
public sealed class AnimStop() : Base(eType.AnimStop);
public sealed class AnimPlay() : Base(eType.AnimPlay);

/// <summary>Sent when a round is set up and its banner appears.</summary>
public sealed class RoundReady(int roundNum) : Base(eType.RoundReady) { public int pRoundNum { get; } = roundNum; }

public sealed class GotoLoading(string message) : Base(eType.GotoLoading)
{
    public string message { get; } = message;
}

public sealed class SommonPlay_BattleStarted(int todayMaxGold, int todayGold) : Base(eType.SommonPlay_BattleStarted)
{
    public int today_max_gold { get; } = todayMaxGold;
    public int today_gold { get; } = todayGold;
}

public sealed class SommonPlay_BattleFinished(int todayGold) : Base(eType.SommonPlay_BattleFinished)
{
    public int today_gold { get; } = todayGold;
}

public sealed class SommonPlay_LevelUp(int level) : Base(eType.SommonPlay_LevelUp) { public int level { get; } = level; }
public sealed class SommonPlay_EnemyKill(int gold) : Base(eType.SommonPlay_EnemyKill) { public int gold { get; } = gold; }
public sealed class SommonPlay_ItemTime(int sec) : Base(eType.SommonPlay_ItemTime) { public int sec { get; } = sec; }

/// <summary>
/// The field events share one eType, so a listener gets them all and must check eventType. An
/// omitted arg1 reads as 0, just like one passed as 0.
/// </summary>
public sealed class BrakkaFieldEvent(BrakkaFieldEvent.eEventType eventType, int arg1 = 0) : Base(eType.BrakkaFieldEvent)
{
    public enum eEventType { welcomePopup, buildKolvaTree, zoomButton, LocationCheck, buildObject }
    public eEventType eventType { get; } = eventType;
    public int arg1 { get; } = arg1;
}
