using Game;
using QZO.TBL;

namespace Content;

/// <summary>A creature with all its upgrades. Its awakenings have given it average bonuses.</summary>
sealed record Member(int Key, int AwakeningCount = 0, int SkillLevel = 1, int LeaderSkillLevel = 1, int CardCount = 0)
{
    // Option cards of grade 3: Might, Vigour, Impatience, and the card of defenders. The other classes follow it.
    static readonly int[] cards = [1130001, 1130012, 1130017];
    const int ClassCard = 1130041;

    public table_roraz.Data.Values Kind => table_roraz.Data.GetItem(Key)!;

    public Member WithGrade(int grade) =>
        this with { Key = Key / 10 * 10 + grade, AwakeningCount = Math.Min(AwakeningCount, grade) };

    public CRorazData ToRorazData()
    {
        var monster = new CRorazData(Key, 0);
        var half = Kind._random_count / 2;
        monster.SetAwakeningLevel(AwakeningCount);
        monster.UpdateAwakeningStat([.. Enumerable.Repeat(new CRorazAwakening(half, half, half), AwakeningCount)]);
        monster.SetSkillLevel(SkillLevel, LeaderSkillLevel);
        monster.SetOptionCard([.. cards.Append(ClassCard + Kind._roraz_class - 1).Take(CardCount)]);
        return monster;
    }
}

/// <summary>The members of a deck, the leader first.</summary>
sealed record Party(IReadOnlyList<Member> Members)
{
    public const string Heading = "grades awake skills cards";

    /// <summary>The first deck of a new account.</summary>
    public static Party Starters =>
        new([.. table_ai_set.Data._list
            .Where(row => row._contens_type == 0)
            .Select(row => new Member(row._roraz_key))]);

    /// <summary>
    /// The first deck after the lessons, or after skipping them: its leader has one more grade, one awakening and
    /// level 2 in both skills.
    /// </summary>
    public static Party AfterLessons =>
        new([.. Starters.Members.Select(static (member, slot) => slot > 0 ? member
            : member.WithGrade(member.Kind._grade + 1) with
            {
                AwakeningCount = 1,
                SkillLevel = 2,
                LeaderSkillLevel = 2,
            })]);

    /// <summary>A copy with every skill at its highest level.</summary>
    public Party WithMaxSkills =>
        new([.. Members.Select(member =>
            member with { SkillLevel = GrowthRule.MaxSkillLevel, LeaderSkillLevel = GrowthRule.MaxSkillLevel })]);

    /// <summary>A copy with six reserves for the castle, which have no cards and untrained skills.</summary>
    public Party WithReserves => new([.. Members, .. Members.Concat(Members.Take(2))
        .Select(member => member with { SkillLevel = 1, LeaderSkillLevel = 1, CardCount = 0 })]);

    /// <summary>A helper as strong as the leader, with both skills at the level of the active one.</summary>
    public Member Helper => Members[0] with { LeaderSkillLevel = Members[0].SkillLevel };

    public Team ToTeam(ERorazDeckType deck = ERorazDeckType.Stage) =>
        new Team([.. Members.Select(member => member.ToRorazData())]).WithSets(deck);

    /// <summary>Returns the columns of <see cref="Heading"/>, with a hexadecimal digit for each member.</summary>
    public override string ToString()
    {
        var grades = Digits(member => member.Kind._grade);
        var awakenings = Digits(member => member.AwakeningCount);
        var skills = Digits(member => member.SkillLevel);
        var cards = Digits(member => member.CardCount);
        return $"{grades,6} {awakenings,5} {skills,6} {cards,5}";
    }

    string Digits(Func<Member, int> value) => string.Concat(Members.Select(member => $"{value(member):X}"));
}
