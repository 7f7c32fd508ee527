using System.Reflection;

namespace Engine;

/// <summary>Finds the component types that templates name, in the registered assemblies.</summary>
public static class ComponentNames
{
    static readonly Dictionary<string, Type> types = new(StringComparer.OrdinalIgnoreCase);

    static ComponentNames() => Register(typeof(ComponentNames).Assembly);

    /// <summary>
    /// If several types have the same name, the one registered first gets it; within an assembly, the one with the
    /// shortest full name. The others are found by their full names.
    /// </summary>
    public static void Register(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes().OrderBy(type => type.FullName!.Length))
            if (type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !type.ContainsGenericParameters
                && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is not null)
            {
                types.TryAdd(type.Name, type);
                types.TryAdd(type.FullName!, type);
            }
    }

    public static Type? Find(string name) => types.GetValueOrDefault(name);
    public static Component? Create(string name) =>
        Find(name) is { } type ? (Component)Activator.CreateInstance(type, nonPublic: true)! : null;
}
