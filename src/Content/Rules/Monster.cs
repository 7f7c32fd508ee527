using Game;

namespace Content;

/// <summary>
/// A creature of monsters.csv, which becomes one monster for each of its grades. The digits of its key are the line
/// (3), the series, the variant and the class. The key of a monster has the grade as an additional last digit.
/// </summary>
sealed class Monster(Design design, Row row)
{
    public Row Row { get; } = row;
    public int Key => Row.Int("key");
    public string Id => Row["id"];

    /// <summary>The first three digits of the key. Creatures of the same line grow with the same blocks.</summary>
    public int LineKey => Key / 1000;
    public int Class { get; } = row.Int("key") % 10 is >= 1 and <= 4 and var last
        ? last
        : throw new ContentException($"{row.Source}: the key {row["key"]} must end with a class from 1 to 4");

    /// <summary>The highest grade. Creatures of normal rarity have one grade fewer than the others.</summary>
    public int MaxGrade => Row.Rarity() == 1 ? 5 : 6;
    public int BlockKey => BlockKeyOf(LineKey);

    /// <summary>True for shooters and supporters, which attack from a distance.</summary>
    public bool IsRanged => Class >= (int)ERorazClass.LongRange;

    /// <summary>The key of the skill. The next one is the normal attack of shooters and supporters.</summary>
    public int SkillKey => Key * 10;
    public Row Body => design.FindRequired("bodies", Row["body"], Row);

    public int KeyAtGrade(int grade) => Key * 10 + Math.Min(grade, MaxGrade);

    public static int BlockKeyOf(int line) => line + CRorazData.FirstBlock;

    public static IEnumerable<Monster> All(Design design) =>
        design.Sheet("monsters").Rows.Select(row => new Monster(design, row));

    public static Monster FindRequired(Design design, string id, Row referrer) =>
        new(design, design.FindRequired("monsters", id, referrer));
}
