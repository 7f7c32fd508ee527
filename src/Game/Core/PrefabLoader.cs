/*
 * Looks up templates through one shared Find, which returns null and logs a warning when there is
 * none, so callers must handle null.
 */
using Engine;

namespace Game;

/// <summary>Finds templates of the user interface by name, whatever folder they are in.</summary>
public static class PrefabLoader
{
    public static void Init() => Templates.TextOf = TableManager.GetString;

    public static Template? GetPrefab(string name) => Find(name, $"There is no \"{name}\" in {Templates.Prefabs}");

    public static Template? GetUISlot(EUIScrollSlot slot) => Find(slot.ToString(), "GetUI ERROR : " + slot);

    /// <summary>
    /// For "Smoke" this looks up "Particles/Smoke", while the warning names just "Smoke".
    /// </summary>
    public static Template? GetParticle(string name) => Find("Particles/" + name, "GetParticle ERROR : " + name);

    static Template? Find(string path, string problem)
    {
        var template = Templates.Find(path);
        if (template is null) Logger.WarnOnce(problem);
        return template;
    }
}
