using Game;
using QZO.TBL;

namespace Content;

/// <summary>A creature with all its upgrades. Its awakenings have given it average bonuses.</summary>
sealed record Member(int Key, int Awakening = 0, int Skill = 1, int LeaderSkill = 1, int Cards = 0)
{
    // Option cards of grade 3: Might, Vigour, Impatience, and the card of defenders. The other classes follow it.
    static readonly int[] cards = [1130001, 1130012, 1130017];
    const int ClassCard = 1130041;

    public table_roraz.Data.Values Kind => table_roraz.Data.GetItem(Key)!;

    public Member AtGrade(int grade) =>
        this with { Key = Key / 10 * 10 + grade, Awakening = Math.Min(Awakening, grade) };

    public CRorazData ToRorazData()
    {
        var monster = new CRorazData(Key, 0);
        var half = Kind._random_count / 2;
        monster.SetAwakeningLevel(Awakening);
        monster.UpdateAwakeningStat([.. Enumerable.Repeat(new CRorazAwakening(half, half, half), Awakening)]);
        monster.SetSkillLevel(Skill, LeaderSkill);
        monster.SetOptionCard([.. cards.Append(ClassCard + Kind._roraz_class - 1).Take(Cards)]);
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
            : member.AtGrade(member.Kind._grade + 1) with { Awakening = 1, Skill = 2, LeaderSkill = 2 })]);

    /// <summary>A copy with every skill at its highest level.</summary>
    public Party WithMaxSkills =>
        new([.. Members.Select(member =>
            member with { Skill = GrowthRule.MaxSkillLevel, LeaderSkill = GrowthRule.MaxSkillLevel })]);

    /// <summary>A copy with six reserves for the castle, which have no cards and untrained skills.</summary>
    public Party WithReserves => new([.. Members, .. Members.Concat(Members.Take(2))
        .Select(member => member with { Skill = 1, LeaderSkill = 1, Cards = 0 })]);

    /// <summary>A helper as strong as the leader, with both skills at the level of the active one.</summary>
    public Member Helper => Members[0] with { LeaderSkill = Members[0].Skill };

    public Team Team(ERorazDeckType deck = ERorazDeckType.Stage) =>
        new Team([.. Members.Select(member => member.ToRorazData())]).WithSets(deck);

    /// <summary>Returns the columns of <see cref="Heading"/>, with a hexadecimal digit for each member.</summary>
    public override string ToString()
    {
        var grades = Digits(member => member.Kind._grade);
        var awakenings = Digits(member => member.Awakening);
        var skills = Digits(member => member.Skill);
        var cards = Digits(member => member.Cards);
        return $"{grades,6} {awakenings,5} {skills,6} {cards,5}";
    }

    string Digits(Func<Member, int> value) => string.Concat(Members.Select(member => $"{value(member):X}"));
}
