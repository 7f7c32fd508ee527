using Engine;

namespace Game;

/// <summary>
/// Base of managers with a single instance, which is found in the scene, or created on first use and then kept across
/// scenes.
/// </summary>
public abstract class SingletonBehaviour<T> : Component where T : SingletonBehaviour<T>, new()
{
    static T? _singleton;
    static bool appIsQuitting;

    /// <summary>The instance, created if necessary; null once the program is quitting.</summary>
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
            if (placed.Count > 1)
                Logger.Error($"[Singleton<{typeof(T).FullName}>] : singleton instance is duplicated");
            if (placed.Count > 0) return _singleton = placed[0];

            var node = new Node("");
            _singleton = node.Add<T>();
            node.Name = typeof(T).Name;
            node.KeepAcrossScenes();
            return _singleton;
        }
    }

    /// <summary>The instance if it exists, otherwise null.</summary>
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
