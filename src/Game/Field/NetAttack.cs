using GalderEvent;

namespace Game;

/// <summary>Handles the replies to the field's requests. Other screens ask for some of them too, so it listens only after asking.</summary>
public partial class NetAttack : NetBase
{
    readonly Dictionary<Type, Action> listen = [];

    /// <summary>The marker whose capture was last asked for.</summary>
    internal DeployVO? m_CaptureVO;

    /// <summary>Names, among <see cref="NetBase.Handlers"/>, the handler of a reply that the field asks for.</summary>
    protected void OnAsked<T>(EventManager.EventDelegate<T> handler) where T : ResponseEvent =>
        listen[typeof(T)] = () => EventManager.Instance.AddListener(handler, once: true);

    /// <summary>Hears the next reply of that kind, at least to hide the overlay and show a failure.</summary>
    internal void Expect<T>() where T : ResponseEvent
    {
        if (listen.TryGetValue(typeof(T), out var start)) start();
        else EventManager.Instance.AddListener<T>(Answered, once: true);
    }
}
