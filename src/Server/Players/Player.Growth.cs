using Game;
using QZO.TBL;

namespace Server;

/// <summary>Experience of players and monsters.</summary>
sealed partial class Player
{
    /// <summary>What a battle earns, doubled while the boost for it lasts.</summary>
    public int Boosted(int earned, int boost) => IsBoosted(boost) ? earned * 2 : earned;

    public void GainExp(long exp)
    {
        var profile = Profile;
        profile.Exp += (int)exp;
        while (TableManager.GetAccountLevel(profile.Level) is { } level && profile.Exp >= level._next_exp && TableManager.GetAccountLevel(profile.Level + 1) != null)
        {
            profile.Exp -= level._next_exp;
            profile.Level++;
            Fill(AccountGoodsVO.GOODS_TYPE_BANANA);
        }
        if (TableManager.GetAccountLevel(profile.Level + 1) == null) profile.Exp = 0;
    }

    /// <summary>Gives a monster experience. It awakens up to its grade; beyond that experience is lost.</summary>
    public ResInvenUpgradeRorazExp GainExp(long sid, int exp)
    {
        var monster = Monster(sid);
        int before = monster.awakening;
        var kind = TableManager.GetRoraz(monster.roraz_key) ?? throw new Refusal(eResult.TableError);
        monster.exp += exp;
        while (monster.awakening < kind._grade && table_roraz_exp.Data.GetItem(kind._exp_group_key * 10 + monster.awakening + 1) is { } step && monster.exp >= step._next_exp)
        {
            monster.exp -= step._next_exp;
            Awakening.Roll(monster, ++monster.awakening);
        }
        if (monster.awakening >= kind._grade) monster.exp = 0;
        monster.update_date = Text(now);
        if (monster.awakening > before) Collect(monster.roraz_key, monster.awakening);
        return new() { result = eResult.Success, rorazVo = monster, awakeningUpgrade = monster.awakening > before };
    }
}
