namespace Content;

/// <summary>Where the texts made by rules begin. Each kind adds the key of its row.</summary>
static class TextKeys
{
    public const int Monster = 100_000_000, MonsterText = 101_000_000;
    public const int Skill = 102_000_000, SkillText = 102_500_000;
    public const int FixedSkill = 110_000_000, FixedSkillText = 120_000_000;
    public const int Leader = 130_000_000, LeaderText = 140_000_000;
    public const int DeckSet = 103_000_000, DeckSetText = 103_500_000;
    public const int Decoration = 104_000_000, DecorationText = 104_500_000;
    public const int Summoner = 105_000_000, SummonerText = 105_500_000;
    public const int Chapter = 106_000_000, ChapterText = 106_500_000;
    public const int Dungeon = 107_000_000, DungeonTerm = 107_500_000;
    public const int Block = 109_000_000;
}
