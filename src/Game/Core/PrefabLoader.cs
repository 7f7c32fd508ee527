using Engine;

namespace Game;

/// <summary>Finds the templates of the interface by their own name, whatever folder they are in.</summary>
public static class PrefabLoader
{
    const string Prefabs = "Prefabs";

    static readonly Dictionary<string, string> paths = [];

    /// <summary>Looks through the folders; the first of equal names counts.</summary>
    public static void Init()
    {
        Templates.TextOf = TableManager.GetString;
        foreach (var path in Templates.Paths(Prefabs)) paths.TryAdd(path[(path.LastIndexOf('/') + 1)..], path);
    }

    /// <param name="name">A template's name, or its path below the folder of prefabs.</param>
    public static Template? GetPrefab(string name) =>
        Find(paths.GetValueOrDefault(name, $"{Prefabs}/{name}"), $"There is no \"{name}\" in {Prefabs}");

    public static Template? GetUISlot(EUIScrollSlot slot) => Find($"{Prefabs}/UI/Slot/{slot}", "GetUI ERROR : " + slot);

    public static Template? GetParticle(string name) => Find("Particles/" + name, "GetParticle ERROR : " + name);

    static Template? Find(string path, string problem)
    {
        var template = Templates.Find(path);
        if (template is null) Log.Error(problem);
        return template;
    }
}
