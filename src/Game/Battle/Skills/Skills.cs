using System.Collections.Frozen;
using Engine;

namespace Game;

/// <summary>
/// Finds skills, buffs and passives by the class names in the tables. Only subclasses of <see cref="BaseSkill"/>
/// count.
/// </summary>
public static class Skills
{
    static readonly FrozenDictionary<string, Type> classes = typeof(BaseSkill).Assembly.GetTypes()
        .Where(static type =>
            type.IsSubclassOf(typeof(BaseSkill)) && !type.IsAbstract && type.GetConstructor([]) is not null)
        .ToFrozenDictionary(static type => type.Name);

    public static IEnumerable<string> Names<T>() where T : BaseSkill => classes.Keys.Where(Is<T>);
    public static bool Is<T>(string name) where T : BaseSkill =>
        classes.TryGetValue(name, out var known) && known.IsAssignableTo(typeof(T));

    /// <summary>True if a table cell names no skill, buff or passive: it is empty or "0".</summary>
    public static bool IsNone(string? name) => name is null or "" or "0";

    /// <summary>
    /// Adds a component by its exact class name. Returns null if the name <see cref="IsNone"/>, or if there is no such
    /// <typeparamref name="T"/>. Only the latter is logged, once for each name.
    /// </summary>
    public static T? Add<T>(string? name, Node node) where T : BaseSkill
    {
        if (IsNone(name)) return null;
        if (Is<T>(name!)) return (T)node.Add((T)Activator.CreateInstance(classes[name!])!);
        Logger.WarnOnce($"{name} {typeof(T).Name} not found!");
        return null;
    }
}
