using Engine;

namespace QizoUtilities;

/// <summary>A singleton that is created on first use.</summary>
public abstract class NativeSingleton<T> where T : NativeSingleton<T>, new()
{
    static T? _instance;
    public static T Instance => _instance ??= new();
}

public abstract class GenericSingleton<T> : NativeSingleton<T> where T : GenericSingleton<T>, new();

/// <summary>
/// A singleton component, never created automatically. Instance is the newest one, or null once any of its type has
/// been destroyed.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    static T? _instance;
    public static T? Instance => _instance;

    protected override void OnCreate() => _instance = (T)this;
    protected override void OnDestroy() => _instance = null;
}

/// <summary>A singleton component, never created automatically. Instance is the first in the scene.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>
{
    static T? instance;
    public static T? Instance => instance != null ? instance : instance = Stage.Find<T>();

    protected override void OnQuit() => instance = null;
}
