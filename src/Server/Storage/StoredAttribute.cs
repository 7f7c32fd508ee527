using System.Reflection;

namespace Server;

/// <summary>
/// Marks a class that is stored as JSON documents. Never change its kind or the names of its public members: existing
/// accounts would lose that data.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
sealed class StoredAttribute(string kind) : Attribute
{
    public string Kind => kind;

    /// <summary>True if an empty document may replace a damaged one, as always for <see cref="Daily"/> ones.</summary>
    public bool IsExpendable;

    public static readonly Dictionary<string, Type> Classes = Assembly.GetExecutingAssembly().GetTypes()
        .Where(type => type.IsDefined(typeof(StoredAttribute))).ToDictionary(KindOf);

    static StoredAttribute Of(Type type) =>
        type.GetCustomAttribute<StoredAttribute>() ?? throw new InvalidOperationException($"{type.Name} is not marked as stored.");

    public static string KindOf(Type type) => Of(type).Kind;

    public static bool CanDiscard(Type type) => Of(type).IsExpendable || type.IsSubclassOf(typeof(Daily));
}
