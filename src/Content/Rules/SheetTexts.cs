namespace Content;

/// <summary>Offsets for the texts of the sheets: most texts have the key "offset + key of the row".</summary>
static class SheetTexts
{
    public const int MonsterName = 100_000_000;
    public const int MonsterText = 101_000_000;
    public const int SkillName = 102_000_000;
    public const int SkillText = 102_500_000;
    public const int FixedSkillName = 110_000_000;
    public const int FixedSkillText = 120_000_000;
    public const int LeaderName = 130_000_000;
    public const int LeaderText = 140_000_000;
    public const int DeckSetName = 103_000_000;
    public const int DeckSetText = 103_500_000;
    public const int DecorationName = 104_000_000;
    public const int DecorationText = 104_500_000;
    public const int SummonerName = 105_000_000;
    public const int SummonerText = 105_500_000;
    public const int ChapterTitle = 227; // the map uses the keys from 228 on
    public const int ChapterName = 106_000_000;
    public const int ChapterText = 106_500_000;
    public const int DungeonText = 107_000_000;
    public const int DungeonTerm = 107_500_000;
    public const int BlockName = 109_000_000;
    public const int Dialog = 200_000_000;
    public const int Tip = 200_010_000;
    public const int Mission = 200_020_000;
    public const int RankRange = 200_030_000;
    public const int ShopName = 201_000_000;
    public const int DeckKindName = 201_200_000;
    public const int DeckKindText = 201_300_000;
    public const int ItemName = 210_000_000;
    public const int ItemText = 220_000_000;

    /// <summary>Adds the text of the columns "ko" and "en", with a prefix if given, and returns its key.</summary>
    public static int Add(Design design, int offset, Row row, string prefix = "")
    {
        var key = offset + row.Int("key");
        design.AddText(key, row[prefix + "ko"], row[prefix + "en"], row.Source);
        return key;
    }
}
