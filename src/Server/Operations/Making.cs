/*
 * Lists the player's crafting slots, which are kept in a stored Workshop and created when they are
 * first needed.
 */
using Game;

namespace Server.Operations;

/// <summary>The workshop.</summary>
static class MakingOperations
{
    [Stored("workshop")]
    sealed class Workshop
    {
        public List<AccountMakingVO> Slots = [];
    }

    /// <summary>The player's crafting slots, numbered from 1.</summary>
    static List<AccountMakingVO> Slots(Player player)
    {
        var slots = player.Own<Workshop>().Slots;
        // The number of missing slots is computed once, before the list grows. With 1 of 3 slots
        // present, the loop adds numbers 2 and 3.
        for (int missing = SystemValues.CraftSlots - slots.Count; missing > 0; missing--)
            slots.Add(new() { sid = player.World.NewSid(), account_sid = player.Sid, idx = slots.Count + 1, open_time = Player.Text(player.Now) });
        return slots;
    }

    public static ResMakingGetMakingList List(Player player, ReqMakingGetMakingList request) => new() { makingList = Slots(player) };
}
