using System.Reflection;

namespace Server;

/// <summary>
/// Marks a class of documents. Its kind, and the names of its fields, are how stored accounts know it: they never
/// change.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
sealed class StoredAttribute(string kind) : Attribute
{
    public string Kind => kind;

    /// <summary>One that cannot be read is no loss, like what only lasts a <see cref="Daily">day</see>.</summary>
    public bool CanBeginAnew;

    public static readonly Dictionary<string, Type> Classes = Assembly.GetExecutingAssembly().GetTypes()
        .Where(type => type.IsDefined(typeof(StoredAttribute))).ToDictionary(KindOf);

    static StoredAttribute Of(Type type) =>
        type.GetCustomAttribute<StoredAttribute>() ?? throw new InvalidOperationException($"{type.Name} is not marked as stored.");

    public static string KindOf(Type type) => Of(type).Kind;

    public static bool BeginsAnew(Type type) => Of(type).CanBeginAnew || type.IsSubclassOf(typeof(Daily));
}
