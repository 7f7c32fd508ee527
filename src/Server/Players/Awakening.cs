using Game;

namespace Server;

/// <summary>The random bonuses to attack, defence and health that a monster gets with each awakening.</summary>
static class Awakening
{
    /// <summary>Rolls the bonuses of an awakening step, from 1 to 6. They replace the old ones.</summary>
    /// <param name="onlyRises">True to make each bonus higher than it was, unless it was the highest already.</param>
    public static void Roll(AccountInventoryRorazVO monster, int step, bool onlyRises = false)
    {
        int max = TableManager.GetRoraz(monster.roraz_key)?._random_count ?? 0;
        var before = monster.Rolls()[step - 1];
        Set(monster, step, Draw(before.nAtk), Draw(before.nDef), Draw(before.nHP));

        int Draw(int current) => ServerRandom.Source.Next(onlyRises ? Math.Min(current + 1, max) : 0, max + 1);
    }

    public static void Set(AccountInventoryRorazVO monster, int step, int attack, int defence, int health)
    {
        switch (step)
        {
            case 1:
                monster.awakening_point_att_1 = attack;
                monster.awakening_point_def_1 = defence;
                monster.awakening_point_hp_1 = health;
                break;
            case 2:
                monster.awakening_point_att_2 = attack;
                monster.awakening_point_def_2 = defence;
                monster.awakening_point_hp_2 = health;
                break;
            case 3:
                monster.awakening_point_att_3 = attack;
                monster.awakening_point_def_3 = defence;
                monster.awakening_point_hp_3 = health;
                break;
            case 4:
                monster.awakening_point_att_4 = attack;
                monster.awakening_point_def_4 = defence;
                monster.awakening_point_hp_4 = health;
                break;
            case 5:
                monster.awakening_point_att_5 = attack;
                monster.awakening_point_def_5 = defence;
                monster.awakening_point_hp_5 = health;
                break;
            case 6:
                monster.awakening_point_att_6 = attack;
                monster.awakening_point_def_6 = defence;
                monster.awakening_point_hp_6 = health;
                break;
            default: throw new RefusedException(eResult.Failed);
        }
    }
}
