/*
 * Moves option cards between a player's inventory and the four card fields of a monster. Equip and
 * Remove both look up the monster through the player and reach the field through CardAt. CardAt
 * hands back a reference, so the same helper serves to read, compare and overwrite the field. Both
 * answer with the monster and the inventory entries that changed.
 */
using Game;

namespace Server.Operations;

/// <summary>The option cards that monsters wear.</summary>
static class OptionCardOperations
{
    /// <summary>Puts on a card. One that was there before is lost: only tweezers remove it intact.</summary>
    public static ResInvenUpdateRorazOptionCard Equip(Player player, ReqInvenUpdateRorazOptionCard request)
    {
        var monster = player.Monster(request.roraz_inven_sid);
        var slot = request.option_index;
        var card = request.option_item_key;
        int type = TableManager.GetItem(card)?._item_type ?? throw new RefusedException(eResult.NotExistItem);
        // Wearing the card that is in the slot already is refused too, as it would use up a card
        // and change nothing.
        RefusedException.ThrowIf(!Player.ToRorazData(monster).Fits(slot, type) || CardAt(monster, slot) == card);
        CardAt(monster, slot) = card;
        LessonProgress.BookStep(player, EGrowthLesson.Card);
        return new() { voRoraz = monster, use_item_list = [player.TakeItem(card, 1)] };
    }

    public static ResInvenRemoveRorazOptionCard Remove(Player player, ReqInvenRemoveRorazOptionCard request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        // A copy, not a reference: the key is still needed for AddItem after the slot is cleared.
        // 0 stands for an empty slot.
        int card = CardAt(monster, request.option_index);
        RefusedException.ThrowIf(card == 0);
        CardAt(monster, request.option_index) = 0;
        var tweezers = player.TakeItem(CRorazData.CardTweezers, 1);
        return new() { voRoraz = monster, use_item_list = [tweezers, .. player.AddItem(card, 1).update_list_item] };
    }

    /// <summary>
    /// Slots count from 0 but the fields from 1, so slot 2 is option_3. Any other number is
    /// refused.
    /// </summary>
    static ref int CardAt(AccountInventoryRorazVO monster, int slot)
    {
        switch (slot)
        {
            case 0: return ref monster.option_1;
            case 1: return ref monster.option_2;
            case 2: return ref monster.option_3;
            case 3: return ref monster.option_4;
            default: throw new RefusedException(eResult.Failed);
        }
    }
}
