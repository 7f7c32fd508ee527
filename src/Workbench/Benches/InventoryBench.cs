using Engine;
using Game;
using QZO.TBL;

namespace Workbench.Benches;

/// <summary>How long a full inventory takes from the text of the reply to the login until the game can show it.</summary>
static class InventoryBench
{
    const int Runs = 150, Monsters = 1000, Stacks = 2000;

    public static void Run(Options options, Report report)
    {
        BattleBench.LoadTables();
        _ = DataManager.Instance; // takes what replies bring
        string reply = Json.Write(new ResData<ResAccountLogin> { resInvenAllList = FullInventory() });
        // the fastest run: the first ones compile, and other programs only add
        report("inventory-ms", Enumerable.Range(0, Runs)
            .Min(_ => FrameTimes.Of(() => Json.Read<ResData<ResAccountLogin>>(reply).finishDeserialize())));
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
