using Engine;

namespace QizoUtilities;

/// <summary>An object of which there is one, made at its first use.</summary>
public abstract class NativeSingleton<T> where T : NativeSingleton<T>, new()
{
    static T? _instance;
    public static T Instance => _instance ??= new();
}

public abstract class GenericSingleton<T> : NativeSingleton<T> where T : GenericSingleton<T>, new();

/// <summary>A component of which the newest counts. Nothing makes it, and the end of any of its kind empties the place.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    static T? _instance;
    public static T? Instance => _instance;

    protected override void OnCreate() => _instance = (T)this;
    protected override void OnDestroy() => _instance = null;
}

/// <summary>A component of which the first one found in the scene counts. Nothing makes it.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>
{
    static T? instance;
    public static T? Instance => instance != null ? instance : instance = Stage.Find<T>();

    protected override void OnQuit() => instance = null;
}
