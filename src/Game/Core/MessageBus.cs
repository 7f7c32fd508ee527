namespace EventSystem;

/// <summary>
/// The types of messages. Battle states have a handler for each type up to
/// <see cref="EventSystem_FSMGameBattle_MAX"/>.
/// </summary>
public enum eType
{
    None, Show_Panel, ShowBattleResult, BattleStarted, BattleFinished, RoundReady, RoundStarted, RoundEnded, ProjectileHited,
    RorazHpChanged, AttackHited, AnimSkillEnded, AnimKnockBackMoveEnd, AnimKnockBackBeforeStandUp, AnimKnockBackEnd,
    AnimThrowProjectile, AnimUseItem, AnimStop, AnimPlay, EffectDespawnedAutomatically, FadeOut, FadeIn, AnimTornadoEnd,
    EventSystem_FSMGameBattle_MAX, BuffRemove, BattleNextRound, EffectTouchDragLimit, LobbyBottomMenu, TouchDragPossibility,
    AltarGuardian_Step, Inventory, GPSEvent, BrakkaAttackMgrEvent, GotoLoading, SommonPlay_BattleStarted,
    SommonPlay_BattleFinished, SommonPlay_LevelUp, SommonPlay_EnemyKill, SommonPlay_ItemTime, BrakkaFieldEvent,
}

public interface Listener { void OnEvent(Msg.Base msg); }

/// <summary>
/// Sends messages between objects that do not know each other. If listeners register or unregister during a message,
/// that takes effect with the next one. A listener that registers twice is called twice.
/// </summary>
public static class Handler
{
    public delegate void OnEvent(Msg.Base msg);

    static readonly OnEvent?[] dictionaryListener = new OnEvent?[Enum.GetValues<eType>().Length];

    internal static int ListenerCount =>
        dictionaryListener.Sum(static chain => chain?.GetInvocationList().Length ?? 0);

    public static void RegListner(OnEvent listener, eType type) => dictionaryListener[(int)type] += listener;

    public static void RemoveListner(OnEvent listener)
    {
        for (int i = 0; i < dictionaryListener.Length; i++) dictionaryListener[i] -= listener;
    }

    public static void Broadcast(Msg.Base msg) => dictionaryListener[(int)msg.Type]?.Invoke(msg);

    /// <summary>Sends a message to one listener only, registered or not.</summary>
    public static void Broadcast(OnEvent listener, Msg.Base msg) => listener(msg);

    /// <summary>Sends a message to all listeners but one, which is then registered as the last.</summary>
    public static void BroadcastIgnore(OnEvent listener, Msg.Base msg)
    {
        ref var chain = ref dictionaryListener[(int)msg.Type];
        if (chain is null) return;
        chain -= listener;
        chain?.Invoke(msg);
        chain += listener;
    }
}
