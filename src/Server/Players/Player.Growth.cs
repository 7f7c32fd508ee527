using Game;

namespace Server;

/// <summary>Experience of players and monsters.</summary>
sealed partial class Player
{
    /// <summary>What the last battle earns: doubled if the boost for it had not ended when that began.</summary>
    public int Boosted(int earned, int boost) =>
        Read<Purse>().Boosts.GetValueOrDefault(boost) > Read<Battle>().Began ? earned * 2 : earned;

    public void GainExp(long exp)
    {
        var profile = Profile;
        int before = profile.Level;
        (profile.Level, profile.Exp) = Experience.Gain(before, profile.Exp, exp);
        if (profile.Level > before) Fill(AccountGoodsVO.GOODS_TYPE_BANANA);
    }

    /// <summary>Gives a monster experience. It awakens up to its grade; enough for one more step waits for the next grade.</summary>
    public ResInvenUpgradeRorazExp GainExp(long sid, int exp)
    {
        var monster = Monster(sid);
        int before = monster.awakening;
        var kind = TableManager.GetRoraz(monster.roraz_key) ?? throw new Refusal(eResult.TableError);
        monster.exp += exp;
        while (monster.awakening < kind._grade
            && Experience.ToAwaken(kind._exp_group_key, monster.awakening) is > 0 and var needed
            && monster.exp >= needed)
        {
            monster.exp -= needed;
            Awakening.Roll(monster, ++monster.awakening);
        }
        if (monster.awakening >= kind._max_grade) monster.exp = 0;
        else monster.exp = Math.Min(monster.exp, Experience.ToAwaken(kind._exp_group_key, monster.awakening));
        monster.update_date = Text(now);
        if (monster.awakening > before) Collect(monster.roraz_key, monster.awakening);
        return new() { result = eResult.Success, rorazVo = monster, awakeningUpgrade = monster.awakening > before };
    }
}
