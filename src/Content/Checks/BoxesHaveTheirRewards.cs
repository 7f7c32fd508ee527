namespace Content;

/// <summary>Checks that the rewards in boxes exist. Otherwise the server refuses to open them.</summary>
sealed class BoxesHaveTheirRewards : ICheck
{
    public IEnumerable<string> Run(Design design) =>
        from item in design["table_item"].Rows
        where item.Int("item_type") is >= ItemTypes.FirstBox and <= ItemTypes.LastBox
            && design["table_reward"].Find(item.Int("type_key")) == null
        select item.Problem($"contains reward {item.Int("type_key")}, which is missing in rewards.csv");
}
