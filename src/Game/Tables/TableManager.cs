using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Loads the design tables at start-up, and provides the most common look-ups.</summary>
public static class TableManager
{
    /// <summary>The bundle that holds the tables.</summary>
    public const string BundleName = "textassets" + Bundle.Extension;

    // In the order of loading.
    static readonly LoadInfo[] tables =
    [
        Info<table_account_level.Data.Values>(),
        Info<table_ai_set.Data.Values>(),
        Info<Table_Ban.Data.Values>(),
        Info<table_deploy.Data.Values>(),
        Info<table_deploy_r.Data.Values>(),
        Info<table_roraz.Data.Values>(),
        Info<table_roraz_exp.Data.Values>(),
        Info<table_roraz_skill.Data.Values>(),
        Info<table_roraz_upgrade.Data.Values>(),
        Info<table_inven_extend.Data.Values>(),
        Info<table_item.Data.Values>(),
        Info<table_pvp_altar.Data.Values>(),
        Info<table_recipe.Data.Values>(),
        Info<table_reward.Data.Values>(),
        Info<table_string.Data.Values>(),
        Info<table_character.Data.Values>(),
        Info<table_character_skill.Data.Values>(),
        Info<table_shop.Data.Values>(),
        Info<table_system_value.Data.Values>(),
        Info<table_world.Data.Values>(),
        Info<table_boss_set.Data.Values>(),
        Info<table_option_card.Data.Values>(),
        Info<table_roraz_leader_buff.Data.Values>(),
        Info<table_roraz_skill_action.Data.Values>(),
        Info<table_daily_mission.Data.Values>(),
        Info<table_loading_tip.Data.Values>(),
        Info<table_attend.Data.Values>(),
        Info<table_preview_reward.Data.Values>(),
        Info<table_daily_rank.Data.Values>(),
        Info<table_dictionary.Data.Values>(),
        Info<table_mahatribe.Data.Values>(),
        Info<table_setdeck.Data.Values>(),
        Info<table_dialog.Data.Values>(),
        Info<table_deckshop.Data.Values>(),
        Info<table_decoopt.Data.Values>(),
        Info<table_deploy_info.Data.Values>(),
        Info<table_maha_hours.Data.Values>(),
    ];

    public static bool IsDoneLoading { get; private set; }

    public static IEnumerable<string> AssetNames => tables.Select(table => table._fileName);

    /// <summary>
    /// Reads every table that has an asset. If one is damaged, no table changes, and the exception is passed to the
    /// caller. Tables of different versions would refer to missing rows, and a server in the same process can continue
    /// with its old ones.
    /// </summary>
    public static void Load(Func<string, byte[]?> getAsset)
    {
        List<Action> replacements = [];
        foreach (var table in tables)
            if (getAsset(table._fileName) is { } bytes)
                replacements.Add(table.Prepare(new MemoryStream(bytes)));
        foreach (var replaceRows in replacements) replaceRows();
        IsDoneLoading = true;
    }

    /// <summary>Returns a text in the player's language; "" if there is none.</summary>
    public static string GetString(int tableKey) => GetString(tableKey, Device.Language);

    public static string GetString(int tableKey, Language language)
    {
        if (table_string.Data.GetItem(tableKey) is not { } row)
            return "";
        return language == Language.Korean ? row._ko_KR : row._en_US;
    }

    public static table_account_level.Data.Values? GetAccountLevel(int level) =>
        table_account_level.Data.GetItem(level);
    public static table_shop.Data.Values? GetShopItem(int key) => table_shop.Data.GetItem(key);
    public static table_item.Data.Values? GetItem(int key) => table_item.Data.GetItem(key);
    public static table_system_value.Data.Values? GetSystemTable(int index) => table_system_value.Data.GetItem(index);
    public static table_pvp_altar.Data.Values? GetAltarGrade(int index) => table_pvp_altar.Data.GetItem(index);
    public static table_roraz.Data.Values? GetRoraz(int index) => table_roraz.Data.GetItem(index);
    public static table_reward.Data.Values? GetReward(int key) => table_reward.Data.GetItem(key);
    public static table_dialog.Data.Values? GetTutorial(int key) => table_dialog.Data.GetItem(key);

    public static List<table_inven_extend.Data.Values> GetInvenSlotList(int group) =>
        table_inven_extend.Data._list.FindAll(row => row._inven_group == group);

    /// <summary>Returns the offers with consecutive keys, up to the first gap.</summary>
    /// <param name="keyEnd">The maximum number of offers, despite its name.</param>
    public static List<table_shop.Data.Values> GetShopItemList(int keyStart, int keyEnd)
    {
        var offers = new List<table_shop.Data.Values>();
        while (offers.Count < keyEnd && GetShopItem(keyStart + offers.Count) is { } offer)
            offers.Add(offer);
        return offers;
    }

    static LoadInfo Info<TRow>() where TRow : TableRow, new() =>
        new(TableFormat.TableName(typeof(TRow)), TableLoader<TRow>.Prepare);

    readonly record struct LoadInfo(string _fileName, Func<MemoryStream, Action> Prepare);
}
