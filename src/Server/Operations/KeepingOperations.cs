/*
 * Flips the lock on a player's monster, and exchanges a batch of monsters for what they leave
 * behind. SendOff refuses an empty batch and any monster that is locked or guards land. It parts
 * with the monsters one by one while adding up coins and things, and only then credits the player,
 * so the reply has one coin total and one entry per item key.
 */
using Game;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>Keeping a monster or parting with it.</summary>
static class KeepingOperations
{
    public static ResInvenToggleLockRoraz Lock(Player player, ReqInvenToggleLockRoraz request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        monster.lock_flag = monster.lock_flag == 0 ? 1 : 0;
        return new() { locked = monster.lock_flag != 0 };
    }

    /// <summary>All go or none. Each leaves coins, blocks of its line and the cards that it wore.</summary>
    public static ResInvenReturnRoraz SendOff(Player player, ReqInvenReturnRoraz request)
    {
        Refusal.If(request.inven_roraz_sid_list.Length == 0);
        var reply = new ResInvenReturnRoraz();
        var things = new Dictionary<int, int>();
        var guards = player.LandGuards();
        foreach (long sid in request.inven_roraz_sid_list)
        {
            var monster = player.Monster(sid);
            Refusal.If(monster.lock_flag != 0 || guards.Contains(sid));
            var gone = Player.Described(monster);
            reply.coin += gone.PartingGift.nCoins;
            Leave(gone.BlockKey, gone.PartingGift.nBlocks);
            foreach (int card in player.PartWith(monster)) Leave(card, 1);
        }
        player.Add(GOODS_TYPE_COIN, reply.coin);
        player.Own<Record>().return_roraz_count += request.inven_roraz_sid_list.Length;
        foreach (var (key, count) in things)
        {
            var added = player.AddItem(key, count);
            reply.use_item_list.AddRange(added.update_list_item);
            reply.item_list.Add(new() { item_key = key, item_type = added.item_type, count = count });
        }
        return reply;

        // Merges by key, starting from 0 for a new one: 3 blocks and then 2 of the same key become
        // one entry of 5.
        void Leave(int key, int count) => things[key] = things.GetValueOrDefault(key) + count;
    }
}
