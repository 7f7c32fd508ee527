namespace Content;

/// <summary>Finds the small classes of one kind in this assembly, so that a new one needs no list to be added to.</summary>
static class Parts
{
    public static IEnumerable<T> Of<T>() =>
        typeof(Parts).Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(T)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (T)Activator.CreateInstance(type)!);
}
