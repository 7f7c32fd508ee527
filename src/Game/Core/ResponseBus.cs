using Game;

namespace GalderEvent;

/// <summary>Carries server replies, and a few events between screens, to whoever listens for their exact class.</summary>
public class EventManager : SingletonBehaviour<EventManager>
{
    public delegate void EventDelegate<in T>(T reply) where T : CBaseEvent;

    delegate void EventDelegate(CBaseEvent reply);

    readonly Dictionary<Type, EventDelegate> m_dicDelegate = [];
    readonly Dictionary<Delegate, EventDelegate> m_dicDelegateLookup = [];

    internal int ListenerCount => m_dicDelegateLookup.Count;

    /// <param name="once">Hears one event only.</param>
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

    /// <summary>Calls those who listened when the event was raised, in the order in which they registered.</summary>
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

/// <summary>Base of everything the response bus carries.</summary>
public class CBaseEvent
{
    public int nIndex;
}

/// <summary>The player confirmed a craft order; <see cref="CBaseEvent.nIndex"/> is the craft slot.</summary>
public class CUIEventCraftConfirm : CBaseEvent
{
    public int nItemID, nMakeVolume, nType, nCostValue;
}
