using Game;

namespace Server;

/// <summary>The rolls that a monster gets with each awakening, for attack, defence and health.</summary>
static class Awakening
{
    /// <summary>Rolls anew what a step from 1 to 6 brought, and nothing below what it shall keep.</summary>
    public static void Roll(AccountInventoryRorazVO monster, int step, CRorazAwakening? kept = null)
    {
        int most = TableManager.GetRoraz(monster.roraz_key)?._random_count ?? 0;
        Set(monster, step, Next(kept?.nAtk), Next(kept?.nDef), Next(kept?.nHP));
        int Next(int? least) => Lots.Source.Next(Math.Min(least ?? 0, most), most + 1);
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
            default: throw new Refusal(eResult.Failed);
        }
    }
}
