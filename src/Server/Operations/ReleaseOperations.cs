/*
 * Switches the lock of a monster and exchanges monsters for coins and items. Release first goes
 * through the whole list, checking and releasing each monster while it sums up the proceeds, and
 * only then credits coins, record and items. The lock that Lock sets is one of the two things that
 * stop a release; the other is guarding a land.
 */
using Game;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>Locking and releasing monsters.</summary>
static class ReleaseOperations
{
    public static ResInvenToggleLockRoraz Lock(Player player, ReqInvenToggleLockRoraz request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        // 0 is unlocked. Any other value counts as locked and goes back to 0.
        monster.lock_flag = monster.lock_flag == 0 ? 1 : 0;
        return new() { locked = monster.lock_flag != 0 };
    }

    /// <summary>Releases monsters, all or none, for coins and blocks. Their option cards are returned.</summary>
    public static ResInvenReturnRoraz Release(Player player, ReqInvenReturnRoraz request)
    {
        RefusedException.ThrowIf(request.inven_roraz_sid_list.Length == 0);
        var reply = new ResInvenReturnRoraz();
        var items = new Dictionary<int, int>();
        var guards = player.LandGuards();
        foreach (long sid in request.inven_roraz_sid_list)
        {
            var monster = player.Monster(sid);
            // One locked or guarding monster refuses the whole request, even if others before it
            // in the list were already handled.
            RefusedException.ThrowIf(monster.lock_flag != 0 || guards.Contains(sid));
            var data = Player.ToRorazData(monster);
            reply.coin += data.ReleaseReward.nCoins;
            Collect(data.BlockKey, data.ReleaseReward.nBlocks);
            foreach (int card in player.ReleaseMonster(monster)) Collect(card, 1);
        }
        player.Add(GOODS_TYPE_COIN, reply.coin);
        player.Edit<Record>().return_roraz_count += request.inven_roraz_sid_list.Length;
        // The items are summed by key beforehand, so each key gets one AddItem call and one entry
        // in item_list. If two monsters give 5 and 3 of the same block, one entry of 8 results.
        foreach (var (key, count) in items)
        {
            var added = player.AddItem(key, count);
            reply.use_item_list.AddRange(added.update_list_item);
            reply.item_list.Add(new() { item_key = key, item_type = added.item_type, count = count });
        }
        return reply;

        void Collect(int key, int count) => items[key] = items.GetValueOrDefault(key) + count;
    }
}
