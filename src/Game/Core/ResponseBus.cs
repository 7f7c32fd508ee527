using Game;

namespace GalderEvent;

/// <summary>
/// The response bus. Passes server replies, and a few events between pages, to the listeners of their exact class.
/// </summary>
public class EventManager : SingletonBehaviour<EventManager>
{
    public delegate void EventDelegate<in T>(T reply) where T : CBaseEvent;

    delegate void EventDelegate(CBaseEvent reply);

    readonly Dictionary<Type, EventDelegate> m_dicDelegate = [];
    readonly Dictionary<Delegate, EventDelegate> m_dicDelegateLookup = [];

    internal int ListenerCount => m_dicDelegateLookup.Count;

    /// <param name="once">Removes the listener after its first event.</param>
    public void AddListener<T>(EventDelegate<T> Callback, bool once = false) where T : CBaseEvent
    {
        EventDelegate wrapper = reply =>
        {
            if (once) DelListener(Callback);
            Callback((T)reply);
        };
        if (m_dicDelegateLookup.TryAdd(Callback, wrapper))
            m_dicDelegate[typeof(T)] = m_dicDelegate.GetValueOrDefault(typeof(T)) + wrapper;
    }

    public void DelListener<T>(EventDelegate<T> Callback) where T : CBaseEvent
    {
        if (!m_dicDelegateLookup.Remove(Callback, out var wrapper)) return;
        if (m_dicDelegate.GetValueOrDefault(typeof(T)) - wrapper is { } rest) m_dicDelegate[typeof(T)] = rest;
        else m_dicDelegate.Remove(typeof(T));
    }

    /// <summary>Raises an event for all listeners registered at that moment, in the order of registration.</summary>
    public void ExcuteEvent(CBaseEvent reply) => m_dicDelegate.GetValueOrDefault(reply.GetType())?.Invoke(reply);

    public void Clear()
    {
        m_dicDelegate.Clear();
        m_dicDelegateLookup.Clear();
    }

    protected override void OnDestroy()
    {
        Clear();
        Log.Info("Destroy CEventManager..");
    }
}

/// <summary>Base of all events on the response bus.</summary>
public class CBaseEvent
{
    public int nIndex;
}

/// <summary>Raised when a craft order is confirmed. <see cref="CBaseEvent.nIndex"/> is the craft slot.</summary>
public class CUIEventCraftConfirm : CBaseEvent
{
    public int nItemID, nMakeVolume, nType, nCostValue;
}
