using Engine;
using Engine.Models;
using QZO.TBL;

namespace Game;

public sealed partial class ResourceManager
{
    const string Models = "Bundle/Models/";
    const string Buildings = "Bundle/Buildings/";

    // Each method creates an instance under the parent, on the parent's layer, and returns null for an unknown key or
    // an empty name. A model that does not exist yet is replaced by a placeholder.

    public static Node? LoadRoraz(string modelName, Node? parent = null, bool shadow = false) =>
        Load(Models, modelName, parent, shadow);
    public static Node? LoadRoraz(int tableKey, Node? parent = null, bool shadow = false) =>
        Load(Models, TableManager.GetRoraz(tableKey)?._model, tableKey, parent, shadow);
    public static Node? LoadSummoner(int tableKey, Node? parent = null, bool shadow = false) =>
        Load(Models, table_character.Data.GetItem(tableKey)?._model, tableKey, parent, shadow);
    public static Node? LoadWeapon(string weaponName, Node? parent = null, bool shadow = false) =>
        Load(Models, weaponName, parent, shadow);
    /// <summary>Loads an object of the field: a marker, box or tree.</summary>
    public static Node? LoadAttackOfBrakkaResources(string name, Node? parent = null, bool shadow = false) =>
        Load(Models, name, parent, shadow);
    public static Node? LoadBuilding(string name, Node? parent = null) => Load(Buildings, name, parent);
    public static Node? LoadBuilding(int tableKey, Node? parent = null) =>
        Load(Buildings, table_decoopt.Data.GetItem(tableKey)?._md_file, tableKey, parent);
    public static Node? LoadMap(string map_name, Node? parent = null) => Load("Bundle/Maps/", map_name, parent);

    static Node? Load(string folder, string? name, int tableKey, Node? parent, bool shadow = false)
    {
        if (name is not null) return Load(folder, name, parent, shadow);
        Logger.Error($"no table row {tableKey} with a model");
        return null;
    }

    static Node? Load(string folder, string name, Node? parent, bool shadow = false)
    {
        if (IsNameless(name)) return null;
        if (Templates.Find(folder + name) is { } template) return LoadObject(template, parent);
        var node = new Node(name, parent);
        var figure = node.Add<Figure>();
        figure.Shadow = shadow ? 1 : 0;
        figure.ModelName = name;
        if (parent != null) node.SetLayer(parent.Layer);
        if (figure.Model is { Clips.Clips.Length: > 0 }) node.Add<Animator>();
        return node;
    }

    /// <summary>Creates an instance of a template, on the layer of its parent.</summary>
    public static Node? LoadObject(Template? template, Node? parent = null)
    {
        if (template is null) return null;
        var node = template.Instantiate(parent);
        if (parent != null) node.SetLayer(parent.Layer);
        return node;
    }

    /// <summary>
    /// Returns the template of an effect, or null. <see cref="ObjectPools"/> and <see cref="EffectManager"/> show
    /// effects by name.
    /// </summary>
    public static Template? LoadEffectPrefab(string prefabName) =>
        IsNameless(prefabName) ? null : Templates.Find("Bundle/Effects/" + prefabName);

    static bool IsNameless(string name)
    {
        if (name != "") return false;
        Log.Info("AssetBundle name is null");
        return true;
    }
}
