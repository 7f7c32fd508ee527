namespace Content;

/// <summary>What a reward or an offer gives is there; the meaning of its key depends on its type.</summary>
sealed class GoodsExist : ICheck
{
    const int Monster = 10, Item = 11;

    public IEnumerable<string> Run(Design design)
    {
        foreach (var reward in design["table_reward"].Rows)
        {
            var (type, key) = (reward.Int("item_type_1"), reward.Int("item_key_1"));
            if (type is Monster or Item && design[type == Item ? "table_item" : "table_roraz"].Find(key) == null)
                yield return reward.Problem($"gives {key}, which is not there");
        }
        foreach (var offer in design["table_shop"].Rows)
            if (offer.Int("item_type") == Item && design["table_item"].Find(offer.Int("type_key")) == null)
                yield return offer.Problem($"sells item {offer["type_key"]}, which is not there");
        foreach (var item in design["table_item"].Rows)
            if (item.Int("item_type") is > 10 and <= 20 && design["table_option_card"].Find(item.Int("key")) == null)
                yield return item.Problem("is a card without a row in table_option_card");
    }
}
