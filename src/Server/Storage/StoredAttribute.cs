using System.Reflection;

namespace Server;

/// <summary>Marks a class of documents. Its kind, and the names of its fields, are how stored accounts know it: they never change.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
sealed class StoredAttribute(string kind) : Attribute
{
    public string Kind => kind;

    public static readonly Dictionary<string, Type> Classes = Assembly.GetExecutingAssembly().GetTypes()
        .Where(type => type.IsDefined(typeof(StoredAttribute))).ToDictionary(KindOf);

    public static string KindOf(Type type) =>
        type.GetCustomAttribute<StoredAttribute>()?.Kind ?? throw new InvalidOperationException($"{type.Name} is not marked as stored.");
}
