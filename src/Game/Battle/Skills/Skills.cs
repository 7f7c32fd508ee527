using System.Collections.Frozen;
using Engine;

namespace Game;

/// <summary>
/// The tables name skills, buffs and passives by class. Every class below <see cref="BaseSkill"/> is known here, and
/// nothing else.
/// </summary>
public static class Skills
{
    static readonly FrozenDictionary<string, Type> classes = typeof(BaseSkill).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(BaseSkill)) && !type.IsAbstract && type.GetConstructor([]) is not null)
        .ToFrozenDictionary(static type => type.Name);

    public static IEnumerable<string> Names<T>() where T : BaseSkill => classes.Keys.Where(Is<T>);
    public static bool Is<T>(string name) where T : BaseSkill =>
        classes.TryGetValue(name, out var known) && known.IsAssignableTo(typeof(T));

    /// <summary>How tables say "nothing".</summary>
    public static bool IsNone(string? name) => name is null or "" or "0";

    /// <summary>Adds the class of exactly that name. One that is unknown or of another branch is logged once and adds nothing.</summary>
    public static T? Add<T>(string? name, Node node) where T : BaseSkill
    {
        if (IsNone(name)) return null;
        if (Is<T>(name!)) return (T)node.Add((T)Activator.CreateInstance(classes[name!])!);
        Journal.Once($"{name} {typeof(T).Name} not found!");
        return null;
    }
}
