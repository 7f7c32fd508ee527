using QZO.TBL;

namespace Game;

/// <summary>Texts and models of buildings.</summary>
static class Decorations
{
    public static string Name(int decoKey) =>
        table_decoopt.Data.GetItem(decoKey) is { } row ? TableManager.GetString(row._name_key) : "";

    public static string Model(int decoKey) => table_decoopt.Data.GetItem(decoKey)?._md_file ?? "";

    /// <summary>The bonus that a building gives to its owner's monsters in battles for the area.</summary>
    public static string Effect(int decoKey) =>
        table_decoopt.Data.GetItem(decoKey) is { } row
            ? CommonUtil.Format(row._use_opt_desc_key, row._use_value_1 / 100f)
            : "";

    /// <summary>The name given by the owner, otherwise that of its type.</summary>
    public static string Title(this AccountZoneObjVO building) =>
        building.deploy_name != "" ? building.deploy_name : Name(building.deploy_key);
}
