/*
 * Checks that the map works as a player's first screen: its menus, tabs and modes must have their
 * data although the lobby was never opened. xUnit builds a new instance for each test, so the
 * constructor prepares the server, restarts the game and goes straight to the map every time. The
 * tests then move by button labels and wait for a page to open before going on, finishing any
 * lesson that starts there.
 */
using Engine;
using Game;
using Game.Country;
using Server;
using static Game.AccountMailboxVO;
using static Game.ReqTutorial;
using Lessons = Server.Lessons;

namespace Tests.Journeys;

/// <summary>
/// A player who has come from the field to the map, without entering the lobby since signing in. Some pages begin with
/// a lesson, so the helpers of the lesson tests are needed.
/// </summary>
public sealed class MapAsLobbyJourney : InTheLessons
{
    public MapAsLobbyJourney()
    {
        Begin(Language.English, named: true, Lessons.All);
        // The server is changed before the restart, so the missions and the mail exist when the
        // game loads. They are what the menu test looks for later: five cleared stages give "5/5",
        // and the mail gives "500".
        OnServer(static player =>
        {
            global::Server.LessonProgress.ReportProgress(player, TUTORIAL_TYPE_NEW_BRAKKA_GO_2, 1);
            player.AdvanceMissions(MissionGoal.StageCleared, times: 5);
            player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_COIN, 0, 500);
        });
        Player.Restart();
        // Marks the map's introduction as seen for the server's current day, so that it does not
        // cover the buttons.
        Settings.SetBrakkaTodayPopupHide(Player.ServerClock.Now.Day);
        Screens.BrakkaKingToImperialScene(
            new() { nLat = (float)Geo.Start.Latitude, nLon = (float)Geo.Start.Longitude });
        Until(() => CanPress("My lands"), "the map");
        Camera.SetWindowAspect(1); // so that all modes are visible
    }

    void OpenService(string name)
    {
        Press("Menu");
        Press(name);
    }

    [Fact]
    public void Every_page_in_the_menus_of_the_map_has_its_data()
    {
        OpenService("Missions");
        See("5/5");
        Press("Collect");
        See("You received: Kolva ×10");
        Press("Close");
        OpenService("Mail");
        See("500");
        Press("Close");
        OpenService("Friends");
        Back();

        (string Tab, EUIPage Page)[] tabs =
        [
            ("Collection", EUIPage.UIArchives), ("Decks", EUIPage.UIDeckViewAll), ("Bag", EUIPage.UIInven),
            ("Workshop", EUIPage.UICraft), ("Shop", EUIPage.UIShop),
        ];
        foreach (var (tab, page) in tabs)
        {
            Press(tab);
            Until(() => Screens.IsOpen(page), tab);
            FollowLessons(static () => Lesson is null);
        }
        Assert.NotEmpty(Data.GetShopItemList());
        Assert.Contains(Data.GetArchiveList(), static one => one.IsMet);

        (string Mode, EUIPage Page)[] modes =
        [
            ("Adventure", EUIPage.UIAdventure), ("Altar", EUIPage.UIAltar),
            ("Croud Castle", EUIPage.UICastellanOfCroud), ("Maha Clans", EUIPage.UIMahaClanMain),
        ];
        foreach (var (mode, page) in modes)
        {
            // Goes back step by step until the bare map is on top, because the modes can be
            // pressed only there. The first pass leaves the shop, which the tabs opened last.
            for (; !CanPress("My lands"); RunFor(0.5f)) Back();
            Press(mode);
            Until(() => Screens.IsOpen(page), mode);
            FollowLessons(static () => Lesson is null);
        }
        // None of the pages may have changed the scene; they all open on top of the map.
        Assert.Equal("Scene_GoogleMap", Stage.SceneName);
    }

    [Fact]
    public void A_player_without_enough_goods_can_open_the_shop_on_top_of_the_map()
    {
        UIPopupBrakkaMsg.Lack(EGoodsType.Kolva);
        Press("To the shop");
        Until(static () => Screens.IsOpen(EUIPage.UIShopGoods), "the shop");
        Back();
        Until(() => CanPress("My lands"), "the map");
    }

    [Fact]
    public void The_reloaded_map_still_leads_back_to_the_field_and_a_pond_battle_starts_from_it()
    {
        Press("Territory");
        RunFor(1);
        Until(() => CanPress("To the field"), "the button back to the field");
        Press("Moon Pond");
        Press("Close");
        Press("Start");
        See("VS", timeout: 60);
    }
}
