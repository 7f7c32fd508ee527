using Engine;
using Game;
using QZO.TBL;

namespace Library;

/// <summary>Lookups in the player's data, the tables and a battle that no page needs.</summary>
public static class DataLookups
{
    public static CCastellanCroud? FindCastellan(this DataManager data, long sid) =>
        data.GetCastellanList().Find(master => master.nSID == sid);

    public static CUserAccount? FindBrakkaRanker(this DataManager data, long sid) =>
        data.GetBrakkaRankingList().Find(user => user.nSid == sid);

    extension(TableManager)
    {
        /// <summary>Returns the table row with the rewards that a stage's preview shows, or null.</summary>
        public static table_preview_reward.Data.Values? GetPreviewReward(int nIndex) =>
            table_preview_reward.Data.GetItem(nIndex);

        /// <summary>Loads the tables from the folder StreamingAssets/Tables instead of the downloaded ones.</summary>
        public static void LoadTableFromStreamingAssets() =>
            TableManager.Load(static table => QizoUtilities.FileReadWriter.ReadFile("Tables/" + table));
    }

    /// <summary>Returns all stacks of an item.</summary>
    public static List<CBaseItem> GetSameKeyItemList(this DataManager data, EItemCategory category, int itemKey) =>
        data.GetInvenItemList(category).FindAll(item => item.nKey == itemKey);

    /// <summary>Returns a random summoner other than the given one; null if there is none.</summary>
    public static table_character.Data.Values? GetRandomSummoner(int exceptKey)
    {
        var others = table_character.Data._list.FindAll(row => row._key != exceptKey && row._icon != "");
        return others.Count == 0 ? null : others[Dice.Roll(0, others.Count)];
    }

    /// <summary>Returns one side's projectiles in flight, oldest first.</summary>
    public static IEnumerable<Projectile> GetProjectiles(this ProjectileManager shots, ePlayerType thrower) =>
        shots.Projectiles.Where(shot => shot.Thrower.PlayerType == thrower);

    public static DeBuff? GetDebuffUnitByName(this Roraz unit, string name) =>
        unit.debuffList.Find(buff => buff.ClassName == name);
}
