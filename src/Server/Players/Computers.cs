using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

namespace Server;

/// <summary>The players that the computer plays: friends, helpers, rivals and neighbours. They are accounts like all others.</summary>
static class Computers
{
    const int FirstName = 209000001, Summoners = 8, RivalDecks = 11;

    /// <summary>Lets them in when the world is new.</summary>
    public static void Settle(Player first)
    {
        if (first.Everybody.Any()) return;
        for (int name = FirstName; table_string.Data.GetItem(name) != null; name++)
            Create(first.Other(first.World.NewSid()), name);
    }

    /// <summary>Of each seven players one belongs to each altar grade, the best first.</summary>
    static void Create(Player player, int name)
    {
        int number = name - FirstName, rank = number % 7 + 1;
        var profile = player.Profile;
        (profile.NameKey, profile.Avatar, profile.Created) = (name, number % Summoners + 1, player.Now);
        profile.Level = Math.Min(table_account_level.Data._list.Count, (8 - rank) * 6 - number % 5);

        foreach (var row in table_ai_set.Data._list.Where(row => row._contens_type == RivalDecks && row._min_range <= rank && rank <= row._max_range))
        {
            var monster = player.AddMonster(row._roraz_key);
            (monster.awakening, monster.skill_level, monster.leader_skill_level) = (row._roraz_arousal, row._skill_level, row._reader_skill_level);
            for (int step = 1; step <= monster.awakening; step++) Awakening.Roll(monster, step);
        }
        // neighbours of one grade share their monsters but not the order, so that their decks differ
        var order = player.Monsters.List.Select(monster => monster.sid).ToArray();
        Decks.Create(player, [.. Enumerable.Range(number / 7 * 3, Decks.Size).Select(i => order[i % order.Length])]);
        player.Monsters.Representative = player.Own<Decks>().List[0].roraz1_inven_sid;

        var grade = TableManager.GetAltarGrade(rank * 10000);
        player.Add(GOODS_TYPE_ALTAR_POINT, (grade?._min_point ?? 0) + 150 - number * 5);
    }
}
