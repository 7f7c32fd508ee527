using Game;

namespace Server;

// The experience of players and monsters.
sealed partial class Player
{
    /// <summary>Doubles what the last battle earns, if the boost had not ended when it began.</summary>
    public int Boosted(int earned, int boost) =>
        Read<Purse>().Boosts.GetValueOrDefault(boost) > Read<Battle>().Began ? earned * 2 : earned;

    public void GainExp(long exp)
    {
        var profile = Profile;
        int before = profile.Level;
        (profile.Level, profile.Exp) = Experience.Gain(before, profile.Exp, exp);
        if (profile.Level > before) Fill(AccountGoodsVO.GOODS_TYPE_BANANA);
    }

    /// <summary>
    /// Gives a monster experience. It awakens at most up to its grade; after that, enough experience for one more step
    /// is kept until the grade is raised.
    /// </summary>
    public ResInvenUpgradeRorazExp GainExp(long sid, int exp)
    {
        var monster = Monster(sid);
        int before = monster.awakening;
        var kind = TableManager.GetRoraz(monster.roraz_key) ?? throw new RefusedException(eResult.TableError);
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
        monster.update_date = FormatTime(now);
        if (monster.awakening > before) AddToBook(monster.roraz_key, monster.awakening);
        return new() { result = eResult.Success, rorazVo = monster, awakeningUpgrade = monster.awakening > before };
    }
}
