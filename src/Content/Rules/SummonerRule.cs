namespace Content;

sealed class SummonerRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var summoner in design.Sheet("summoners").Rows)
        {
            var key = summoner.Int("key");
            design.AddText(TextKeys.Summoner + key, summoner["ko"], summoner["en"], summoner.Source);
            design.AddText(TextKeys.SummonerText + key, summoner["text_ko"], summoner["text_en"], summoner.Source);
            design["table_character"].Add(key, summoner.Source)
                .Set("name_key", TextKeys.Summoner + key)
                .Set("desc_key", TextKeys.SummonerText + key)
                .Set("model", summoner["id"])
                .Set("icon", summoner["icon"]);
        }
    }
}
