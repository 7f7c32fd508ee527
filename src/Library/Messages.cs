using Engine;

namespace EventSystem.Msg
{
    // Messages that no part of the game sends.

    public sealed class EffectDespawnedAutomatically(Node effect) : Base(eType.EffectDespawnedAutomatically)
    {
        public Node pEffect { get; } = effect;
    }

    /// <summary>A map was dragged beyond its edge.</summary>
    public sealed class EffectTouchDragLimit() : Base(eType.EffectTouchDragLimit);
    public sealed class BattleNextRound() : Base(eType.BattleNextRound);
    public sealed class LobbyBottomMenu(int instanceID) : Base(eType.LobbyBottomMenu) { public int instanceID { get; } = instanceID; }
    public sealed class TouchDragPossibility(bool possibility) : Base(eType.TouchDragPossibility)
    {
        public bool possibility { get; } = possibility;
    }

    public sealed class AltarGuardian_Step(int step) : Base(eType.AltarGuardian_Step) { public int step { get; } = step; }
    public sealed class UpdateDeckData() : Base(eType.Inventory);
}

namespace EventSystem
{
    public static class Listeners
    {
        /// <summary>Sends a message to these listeners in order, whether or not they are registered.</summary>
        public static void Broadcast(this IEnumerable<Handler.OnEvent> listeners, Msg.Base msg)
        {
            foreach (var listener in listeners) listener(msg);
        }
    }
}
