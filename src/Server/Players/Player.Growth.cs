using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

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
        }
        if (TableManager.GetAccountLevel(profile.Level + 1) == null) profile.Exp = 0;
    }

    /// <summary>Gives a monster experience. It awakens up to its grade; beyond that experience is lost.</summary>
    public ResInvenUpgradeRorazExp GainExp(AccountInventoryRorazVO monster, int exp)
    {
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

    /// <summary>The monsters of one of the player's decks, in the order of their places.</summary>
    public List<AccountInventoryRorazVO> MonstersOf(long deck)
    {
        var places = Own<Decks>().List.Find(one => one.sid == deck) ?? throw new Refusal(eResult.NotExist);
        return [.. new[] { places.roraz1_inven_sid, places.roraz2_inven_sid, places.roraz3_inven_sid, places.roraz4_inven_sid }.Where(sid => sid != 0).Select(Monster)];
    }

    /// <summary>Takes a friend's or another player's monster into battle, which earns hearts.</summary>
    public void TakeHelper(long helper)
    {
        if (helper == 0) return;
        Refusal.If(helper == Sid);
        var friends = Known(helper).Own<Friends>();
        friends.Used++;
        Add(GOODS_TYPE_HART, friends.Since.ContainsKey(Sid) ? SystemValues.FriendHearts : SystemValues.HelperHearts);
        Did(Deed.HelperBattle);
    }
}
