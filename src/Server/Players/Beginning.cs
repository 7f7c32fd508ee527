/*
 * Sets up a new account in two steps. Create fills the profile, adds the first monsters, builds
 * the decks from them and grants the starting gifts and goods. Name comes later, when the player
 * has chosen a name and an avatar, and makes the account stay in the world.
 */
using Game;
using QZO.TBL;

namespace Server;

/// <summary>What a new account starts with.</summary>
static class Beginning
{
    /// <summary>
    /// Keys of the rewards that Create grants, both ends included, so four in all.
    /// </summary>
    const int FirstGifts = 1, LastGifts = 4;

    // The newcomer skips all lessons: the progress at which the client counts each as done.
    static readonly Dictionary<int, int> lessonsDone = new()
    {
        [ReqTutorial.TUTORIAL_PREVIEW_1] = 1,
        [ReqTutorial.TUTORIAL_PREVIEW_2] = 1,
        [ReqTutorial.TUTORIAL_PREVIEW_3] = 1,
        [ReqTutorial.TUTORIAL_PREVIEW_4] = 1,
        [ReqTutorial.TUTORIAL_TYPE_NORMAL] = 100,
        [ReqTutorial.TUTORIAL_TYPE_ALTAR] = 1,
        [ReqTutorial.TUTORIAL_TYPE_MAKING] = 3,
        [ReqTutorial.TUTORIAL_TYPE_ATTACK] = 1,
        [ReqTutorial.TUTORIAL_TYPE_RENEW] = 14,
        [ReqTutorial.TUTORIAL_TYPE_NEW_RENEW] = 100,
        [ReqTutorial.TUTORIAL_TYPE_KING_1] = 1,
        [ReqTutorial.TUTORIAL_TYPE_KING_2] = 1,
        [ReqTutorial.TUTORIAL_TYPE_KING_3] = 1,
        [ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_1] = 6,
        [ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_2] = 1,
        [ReqTutorial.TUTORIAL_TYPE_HOW_TO_BRAKKA] = 1,
    };

    /// <summary>
    /// Meant to run once for an account: another call would add the monsters and gifts again.
    /// </summary>
    public static void Create(Player player, string login)
    {
        var profile = player.Profile;
        (profile.Login, profile.Level, profile.Created) = (login, 1, player.Now);
        // A copy, so that later progress of this account does not change the shared table.
        profile.Tutorials = new(lessonsDone);
        profile.EventTutorials = [ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5];
        // ToList runs the query at once. Left lazy, it would call AddMonster again each time the
        // sids are read, and they are used twice below.
        var monsters = table_ai_set.Data._list.Where(row => row._contens_type == 0).Select(row => player.AddMonster(row._roraz_key).sid).ToList();
        Decks.Create(player, [.. monsters]);
        // Needs at least one row with _contens_type 0 in the table; the first one becomes the
        // representative.
        player.Monsters.Representative = monsters[0];
        for (int gifts = FirstGifts; gifts <= LastGifts; gifts++) player.Reward(gifts);
        foreach (int goods in new[] { AccountGoodsVO.GOODS_TYPE_BANANA, AccountGoodsVO.GOODS_TYPE_ALTAR_TICKET, AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA })
            player.Fill(goods);
    }

    /// <summary>With its name an account is written down and meets its first friends.</summary>
    public static void Name(Player player, string name, int summoner)
    {
        (player.Profile.Name, player.Profile.Avatar) = (name, summoner);
        // Runs after the name and avatar are set, so the visit finds them in the profile.
        Timeline.Visit(player);
        player.World.Stay(player.Sid);
    }
}
