/*
 * Follows the keys in rewards, shop offers and card items to the rows they stand for, and reports
 * those that lead nowhere. Exists decides this for prizes, by their type.
 */
namespace Content;

/// <summary>Checks that rewards and offers give existing things, and that draws have candidates.</summary>
sealed class GoodsExist : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        // Draws have a message of their own because their key describes a kind and not a single
        // item.
        foreach (var reward in design["table_reward"].Rows)
            foreach (var prize in Loot.Of(reward).Where(prize => !Exists(design, prize)))
                yield return reward.Problem(prize.Type is Goods.AnyCreature or Goods.AnyCard
                    ? $"draws from kind {prize.Key}, which is empty"
                    : $"gives item {prize.Key}, which does not exist");
        foreach (var offer in design["table_shop"].Rows)
            if (offer.Int("item_type") == Goods.ItemOffer && design["table_item"].Find(offer.Int("type_key")) == null)
                yield return offer.Problem($"sells item {offer["type_key"]}, which does not exist");
        foreach (var item in design["table_item"].Rows)
            if (Loot.IsCard(item) && design["table_option_card"].Find(item.Int("key")) == null)
                yield return item.Problem("is a card without a row in table_option_card");
    }

    /// <summary>
    /// For AnyCreature the key packs two digits and Amount is the grade: key 30 with amount 4 needs
    /// a monster of grade 4 and rarity 3 with any attribute. Types not listed, which name no row
    /// here, pass.
    /// </summary>
    static bool Exists(Design design, Loot.Prize prize) => prize.Type switch
    {
        Goods.CreatureReward => design["table_roraz"].Find(prize.Key) != null,
        Goods.ItemReward or Goods.AnyCard => Loot.Items(design, prize).Any(),
        Goods.AnyCreature => design["table_roraz"].Rows.Any(monster => monster.Int("grade") == prize.Amount
            && Fits(monster.Int("roraz_rarity"), prize.Key / 10) && Fits(monster.Int("attribute"), prize.Key % 10)),
        _ => true,
    };

    /// <summary>
    /// A wanted value of 0 accepts all values.
    /// </summary>
    static bool Fits(int value, int wanted) => wanted == 0 || value == wanted;
}
