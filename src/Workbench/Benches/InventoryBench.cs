using Engine;
using Game;
using QZO.TBL;

namespace Workbench.Benches;

/// <summary>Measures the time from the text of the login's reply until the game can show a full inventory.</summary>
static class InventoryBench
{
    const int Runs = 150, Monsters = 1000, Stacks = 2000;

    public static void Run(Options options, Report report)
    {
        BattleBench.LoadTables();
        _ = DataManager.Instance; // receives the data of replies
        string reply = Json.Write(new ResData<ResAccountLogin> { resInvenAllList = FullInventory() });
        // the fastest run counts: the first ones also compile, and other programs only slow it down
        report("inventory-ms", Enumerable.Range(0, Runs)
            .Min(_ => FrameTimes.Measure(() => Json.Read<ResData<ResAccountLogin>>(reply).finishDeserialize())));
        Stage.Reset();
    }

    static ResInvenGetListAll FullInventory()
    {
        var monsters = table_roraz.Data._list;
        var items = table_item.Data._list;
        var cards = table_option_card.Data._list;
        return new()
        {
            roraz_list = [.. Enumerable.Range(1, Monsters).Select(i => new AccountInventoryRorazVO
            {
                sid = i, roraz_key = monsters[i % monsters.Count]._key, awakening = i % 7,
                awakening_point_att_1 = 5, awakening_point_def_2 = 9, awakening_point_hp_3 = 7,
                option_1 = cards[i % cards.Count]._key, option_2 = cards[(i + 1) % cards.Count]._key,
                option_3 = cards[(i + 2) % cards.Count]._key,
            })],
            item_list = [.. Enumerable.Range(1, Stacks).Select(i => new AccountInventoryVO
            {
                sid = i, item_key = items[i % items.Count]._key,
                item_type = AccountInventoryVO.INVENTORY_ITEM_TYPE_ITEM, count = i % 99 + 1,
            })],
        };
    }
}
