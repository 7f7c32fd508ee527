using Game;
using QZO.TBL;

namespace Content;

/// <summary>A creature as far as it has grown. Its awakenings have rolled the average.</summary>
sealed record Member(int Key, int Awakening = 0, int Skill = 1, int LeaderSkill = 1, int Cards = 0)
{
    // Of the third grade: Might, Vigour, Impatience, and the card of the first class, which the others follow.
    static readonly int[] cards = [1130001, 1130012, 1130017];
    const int ClassCard = 1130041;

    public table_roraz.Data.Values Kind => table_roraz.Data.GetItem(Key)!;

    public Member AtGrade(int grade) => this with { Key = Key / 10 * 10 + grade, Awakening = Math.Min(Awakening, grade) };

    public CRorazData Hatch()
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
    /// The same when the lessons are over, or skipped: they teach the first friend one step of everything.
    /// </summary>
    public static Party Taught =>
        new([.. Starters.Members.Select(static (member, slot) => slot > 0 ? member
            : member.AtGrade(member.Kind._grade + 1) with { Awakening = 1, Skill = 2, LeaderSkill = 2 })]);

    /// <summary>The same with every skill at its highest level.</summary>
    public Party Mastered =>
        new([.. Members.Select(member => member with { Skill = GrowthRule.MaxSkillLevel, LeaderSkill = GrowthRule.MaxSkillLevel })]);

    /// <summary>With six more for the castle, who have neither cards nor trained skills.</summary>
    public Party WithReserves => new([.. Members, .. Members.Concat(Members.Take(2))
        .Select(member => member with { Skill = 1, LeaderSkill = 1, Cards = 0 })]);

    /// <summary>Helpers are about as far as the player: this one is like the leader, with a leader skill as high as its other.</summary>
    public Member Helper => Members[0] with { LeaderSkill = Members[0].Skill };

    public Team Team(ERorazDeckType deck = ERorazDeckType.Stage) => new Team([.. Members.Select(member => member.Hatch())]).WithSets(deck);

    public override string ToString() =>
        $"{Digits(one => one.Kind._grade),6} {Digits(one => one.Awakening),5} {Digits(one => one.Skill),6} {Digits(one => one.Cards),5}";

    string Digits(Func<Member, int> figure) => string.Concat(Members.Select(member => $"{figure(member):X}"));
}
