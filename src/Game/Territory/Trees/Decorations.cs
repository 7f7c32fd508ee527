using QZO.TBL;

namespace Game;

/// <summary>What the popups and the field say of buildings.</summary>
static class Decorations
{
    public static string Name(int decoKey) => table_decoopt.Data.GetItem(decoKey) is { } row ? TableManager.GetString(row._name_key) : "";

    public static string Model(int decoKey) => table_decoopt.Data.GetItem(decoKey)?._md_file ?? "";

    /// <summary>What it gives its owner's monsters in a battle for the area.</summary>
    public static string Effect(int decoKey) =>
        table_decoopt.Data.GetItem(decoKey) is { } row ? CommonUtil.Format(row._use_opt_desc_key, row._use_value_1 / 100f) : "";

    /// <summary>The name that its owner gave it, or else that of its kind.</summary>
    public static string Title(this AccountZoneObjVO thing) => thing.deploy_name != "" ? thing.deploy_name : Name(thing.deploy_key);
}
