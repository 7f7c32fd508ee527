using Game;
using QZO.TBL;

namespace Server;

/// <summary>What a new account starts with.</summary>
static class NewAccount
{
    /// <summary>The first and the last row of the reward table that new accounts get.</summary>
    const int FirstReward = 1, LastReward = 4;

    public static void Create(Player player, string login)
    {
        var profile = player.Profile;
        profile.Login = login;
        profile.Level = 1;
        profile.Created = player.Now;
        var monsters = table_ai_set.Data._list
            .Where(row => row._contens_type == 0)
            .Select(row => player.AddMonster(row._roraz_key).sid)
            .ToList();
        Decks.Create(player, [.. monsters]);
        LessonProgress.Begin(player, player.World.Lessons);
        player.Monsters.Representative = monsters[0];
        for (int reward = FirstReward; reward <= LastReward; reward++) player.GiveReward(reward);
        foreach (int goods in new[]
        {
            AccountGoodsVO.GOODS_TYPE_BANANA, AccountGoodsVO.GOODS_TYPE_ALTAR_TICKET,
            AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA,
        })
        {
            player.Fill(goods);
        }
    }

    /// <summary>Gives an account its name and its first friends. From now on it is saved.</summary>
    public static void GiveName(Player player, string name, int summoner)
    {
        player.Profile.Name = name;
        player.Profile.Avatar = summoner;
        foreach (var key in new[] { player.Profile.Login, name })
            player.World.Edit<AccountIndex>(AccountIndex.KeyOf(key)).Account = player.Sid;
        Timeline.Visit(player);
        player.World.SaveGuest(player.Sid);
    }
}
