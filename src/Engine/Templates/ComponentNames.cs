using System.Reflection;

namespace Engine;

/// <summary>The component types that templates may name. Filled once from our own assemblies.</summary>
public static class ComponentNames
{
    static readonly Dictionary<string, Type> types = new(StringComparer.OrdinalIgnoreCase);

    static ComponentNames() => Register(typeof(ComponentNames).Assembly);

    public static void Register(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
            if (type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !type.ContainsGenericParameters
                && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is not null)
                types.TryAdd(type.Name, type);
    }

    public static Type? Find(string name) => types.GetValueOrDefault(name);
    public static Component? Create(string name) =>
        Find(name) is { } type ? (Component)Activator.CreateInstance(type, nonPublic: true)! : null;
}
