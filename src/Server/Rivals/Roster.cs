using Game;
using QZO.TBL;
using Kind = QZO.TBL.table_roraz.Data.Values;

namespace Server;

/// <summary>Builds a rival's team of a given strength. It raises grades first, then awakening, then cards.</summary>
static class Roster
{
    /// <summary>The number of the roll that decides a rival's favourite element.</summary>
    public const int Favourite = 0;

    const int Classes = 4, Elements = 5, HighestGrade = 6, HighestSkill = 10, PointsPerSkill = 450;

    /// <summary>
    /// From these points on, teams only have monsters that can reach the highest grade, and later only the rarest, as
    /// far as a class has any.
    /// </summary>
    const int TopGradeFrom = 4000, RareFrom = 4700;

    /// <summary>Up to these points, teams only have common monsters: others are too strong even in grade 1.</summary>
    const int CommonUpTo = -1400;

    /// <summary>Cards of Might, Vigour and Harmony, in grade 1. Strength ignores those for the third slot.</summary>
    const int RedCard = 1110001, YellowCard = 1110012, LastCard = 1110015, Cards = 3, KeysPerCardGrade = 10000;

    const int PointsPerStep = 10;
    const int MaxAwakeningPoints = HighestGrade * PointsPerStep;

    /// <param name="random">Returns a rival's random number from 0 to below 1 for the number of a roll.</param>
    public static List<AccountInventoryRorazVO> Build(int points, int size, Func<int, double> random)
    {
        var kinds = ChooseMonsters(points, size, random);
        int Difference(int upgrades) => Strength.Points(Upgraded(upgrades).Select(Player.ToRorazData), size) - points;
        // deals the upgrades out evenly, one monster after another
        List<AccountInventoryRorazVO> Upgraded(int upgrades) =>
            [.. kinds.Select((kind, slot) =>
                CreateMonster(kind, SkillLevel(points), (upgrades + size - 1 - slot) / size))];

        int low = 0;
        int high = (MaxAwakeningPoints + Cards * HighestGrade) * size;
        while (high - low > 1)
        {
            int middle = (low + high) / 2;
            if (Difference(middle) <= 0) low = middle;
            else high = middle;
        }
        return Upgraded(-Difference(low) <= Difference(high) ? low : high);
    }

    /// <summary>Chooses the monsters, then raises the lowest grade again and again while the points allow.</summary>
    public static Kind[] ChooseMonsters(int points, int size, Func<int, double> random)
    {
        var team = ChooseFirstGrades(points, size, random);
        while (team.Where(kind => kind._grade < kind._max_grade).MinBy(kind => kind._grade) is { } lowest)
        {
            var raised = Array.ConvertAll(team, kind => kind == lowest ? TableManager.GetRoraz(kind._key + 1)! : kind);
            if (Strength.Points([.. raised.Select(kind => Strength.Of(kind, SkillLevel(points)))]) > points) break;
            team = raised;
        }
        return team;
    }

    /// <summary>
    /// Chooses monsters of grade 1. Their classes take turns, starting with a random one. Every other monster has the
    /// favourite element, if possible.
    /// </summary>
    static Kind[] ChooseFirstGrades(int points, int size, Func<int, double> random)
    {
        int element = 1 + (int)(random(Favourite) * Elements);
        int first = (int)(random(1) * Classes);
        List<Kind> team = [];
        List<Kind> all = table_roraz.Data._list.FindAll(kind => kind._grade == 1);
        for (int slot = 0; slot < size; slot++)
        {
            var choice =
                all.FindAll(kind => kind._roraz_class == (first + slot) % Classes + 1 && !team.Contains(kind));
            Prefer(kind => points > CommonUpTo || kind._roraz_rarity == (int)ERorazRarity.Normal);
            Prefer(kind => points < TopGradeFrom || kind._max_grade == HighestGrade);
            Prefer(kind => points < RareFrom || kind._roraz_rarity == (int)ERorazRarity.Unique);
            Prefer(kind => points < RareFrom || kind._roraz_rarity > (int)ERorazRarity.Normal);
            Prefer(kind => slot % 2 == 1 || kind._attribute == element);
            team.Add(Rivals.Pick(choice, random(2 + slot)));

            void Prefer(Predicate<Kind> wish) => choice = choice.Exists(wish) ? choice.FindAll(wish) : choice;
        }
        return [.. team];
    }

    static int SkillLevel(int points) => Math.Clamp(1 + (points - Rival.MinPower) / PointsPerSkill, 1, HighestSkill);

    /// <param name="upgradePoints">Points for awakening; those beyond its maximum go into the grades of cards.</param>
    static AccountInventoryRorazVO CreateMonster(Kind kind, int skill, int upgradePoints)
    {
        int awakeningPoints = Math.Min(upgradePoints, kind._grade * PointsPerStep);
        // the cards are raised in turn; 0 means no card
        int CardKey(int firstKey, int turn)
        {
            int grade = (upgradePoints - MaxAwakeningPoints + Cards - turn) / Cards;
            return grade > 0 ? firstKey + (grade - 1) * KeysPerCardGrade : 0;
        }
        var monster = new AccountInventoryRorazVO
        {
            roraz_key = kind._key,
            random_cnt = kind._random_count,
            skill_level = skill,
            leader_skill_level = kind._leader_upgrade_group != 0 ? skill : 1,
            awakening = (awakeningPoints + PointsPerStep - 1) / PointsPerStep,
            option_1 = CardKey(RedCard, 1), option_2 = CardKey(YellowCard, 2), option_4 = CardKey(LastCard, 3),
        };
        // spreads the points evenly over the steps
        for (int step = 1; step <= monster.awakening; step++)
        {
            int roll = (awakeningPoints + step - 1) / monster.awakening;
            Awakening.Set(monster, step, roll, roll, roll);
        }
        return monster;
    }
}
