namespace Content;

/// <summary>Creates all classes in this assembly that implement T, so that new ones need no list.</summary>
static class Implementations
{
    public static IEnumerable<T> CreateAll<T>() =>
        typeof(Implementations).Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(T)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (T)Activator.CreateInstance(type)!);
}
