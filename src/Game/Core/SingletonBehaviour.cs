using Engine;

namespace Game;

/// <summary>
/// A manager of which there is one: standing in the scene, or made at its first use and then kept for the whole run.
/// </summary>
public abstract class SingletonBehaviour<T> : Component where T : SingletonBehaviour<T>, new()
{
    static T? _singleton;
    static bool appIsQuitting;

    /// <summary>The manager, made when there is none yet; nothing once the program ends.</summary>
    public static T Instance
    {
        get
        {
            if (appIsQuitting)
            {
                Log.Info($"[Singleton<{typeof(T).FullName}>] : already destroyed on application quit");
                return null!;
            }
            if (_singleton != null) return _singleton!;
            var placed = Stage.FindAll<T>();
            if (placed.Count > 1) Journal.Error($"[Singleton<{typeof(T).FullName}>] : singleton instance is duplicated");
            if (placed.Count > 0) return _singleton = placed[0];

            var node = new Node("");
            _singleton = node.Add<T>();
            node.Name = typeof(T).Name;
            node.Keep();
            return _singleton;
        }
    }

    /// <summary>The manager if it is there; never makes one.</summary>
    public static T? Existing => _singleton != null ? _singleton : null;

    public virtual void Init() { }

    protected override void OnCreate()
    {
        if (_singleton != null) return;
        _singleton = (T)this;
        Init();
    }

    protected override void OnQuit()
    {
        appIsQuitting = true;
        _singleton = null;
    }
}
