using Game;
using QZO.TBL;
using Kind = QZO.TBL.table_roraz.Data.Values;

namespace Server;

/// <summary>Builds a team for its points as a player would raise it: grades first, then awakening, then cards.</summary>
static class Roster
{
    /// <summary>The draw that decides the element which a rival likes best.</summary>
    public const int Favourite = 0;

    const int Classes = 4, Elements = 5, HighestGrade = 6, HighestSkill = 10, PointsPerSkill = 450;

    /// <summary>
    /// From these points on only creatures that reach the highest grade will do, where a class has any; then only the
    /// rarest.
    /// </summary>
    const int Choosy = 4000, Elite = 4700;

    /// <summary>Up to these points only common creatures will do: the others are too strong even in their first grade.</summary>
    const int Modest = -1400;

    /// <summary>The cards of Might, of Vigour and of Harmony in their first grade.</summary>
    const int RedCard = 1110001, YellowCard = 1110012, LastCard = 1110015, Cards = 3, KeysPerCardGrade = 10000;

    const int PointsPerStep = 10;
    const int MostAwakening = HighestGrade * PointsPerStep;

    /// <param name="taste">Answers each draw with a chance.</param>
    public static List<AccountInventoryRorazVO> Build(int points, int size, Func<int, double> taste)
    {
        var kinds = Plain(points, size, taste);
        int Miss(int polish) => Strength.Points(Polished(polish).Select(Player.Described), size) - points;
        List<AccountInventoryRorazVO> Polished(int polish) =>
            [.. kinds.Select((kind, place) => Raise(kind, Skill(points), (polish + size - 1 - place) / size))];

        int low = 0;
        int high = (MostAwakening + Cards * HighestGrade) * size;
        while (high - low > 1)
            if ((low + high) / 2 is var middle && Miss(middle) <= 0) low = middle;
            else high = middle;
        return Polished(-Miss(low) <= Miss(high) ? low : high);
    }

    /// <summary>The creatures in their grades: the lowest is raised as long as the points allow.</summary>
    public static Kind[] Plain(int points, int size, Func<int, double> taste)
    {
        var team = Choose(points, size, taste);
        while (team.Where(kind => kind._grade < kind._max_grade).MinBy(kind => kind._grade) is { } lowest)
        {
            var raised = Array.ConvertAll(team, kind => kind == lowest ? TableManager.GetRoraz(kind._key + 1)! : kind);
            if (Strength.Points([.. raised.Select(kind => Strength.Of(kind, Skill(points)))]) > points) break;
            team = raised;
        }
        return team;
    }

    /// <summary>The classes take turns, from any of them on. Every other creature is of the favourite element if there is one.</summary>
    static Kind[] Choose(int points, int size, Func<int, double> taste)
    {
        int element = 1 + (int)(taste(Favourite) * Elements);
        int first = (int)(taste(1) * Classes);
        List<Kind> team = [];
        List<Kind> all = table_roraz.Data._list.FindAll(kind => kind._grade == 1);
        for (int place = 0; place < size; place++)
        {
            var choice = all.FindAll(kind => kind._roraz_class == (first + place) % Classes + 1 && !team.Contains(kind));
            Prefer(kind => points > Modest || kind._roraz_rarity == (int)ERorazRarity.Normal);
            Prefer(kind => points < Choosy || kind._max_grade == HighestGrade);
            Prefer(kind => points < Elite || kind._roraz_rarity == (int)ERorazRarity.Unique);
            Prefer(kind => points < Elite || kind._roraz_rarity > (int)ERorazRarity.Normal);
            Prefer(kind => place % 2 == 1 || kind._attribute == element);
            team.Add(Rivals.Pick(choice, taste(2 + place)));

            void Prefer(Predicate<Kind> wish) => choice = choice.Exists(wish) ? choice.FindAll(wish) : choice;
        }
        return [.. team];
    }

    static int Skill(int points) => Math.Clamp(1 + (points - Rival.LeastPower) / PointsPerSkill, 1, HighestSkill);

    /// <param name="polish">Points of awakening; what is beyond the most there can be goes into the grades of cards.</param>
    static AccountInventoryRorazVO Raise(Kind kind, int skill, int polish)
    {
        int awakening = Math.Min(polish, kind._grade * PointsPerStep);
        int Card(int first, int turn) =>
            (polish - MostAwakening + Cards - turn) / Cards is > 0 and var grade ? first + (grade - 1) * KeysPerCardGrade : 0;
        var monster = new AccountInventoryRorazVO
        {
            roraz_key = kind._key,
            random_cnt = kind._random_count,
            skill_level = skill,
            leader_skill_level = kind._leader_upgrade_group != 0 ? skill : 1,
            awakening = (awakening + PointsPerStep - 1) / PointsPerStep,
            option_1 = Card(RedCard, 1), option_2 = Card(YellowCard, 2), option_4 = Card(LastCard, 3),
        };
        for (int step = 1; step <= monster.awakening; step++)
        {
            int roll = (awakening + step - 1) / monster.awakening;
            Awakening.Set(monster, step, roll, roll, roll);
        }
        return monster;
    }
}
