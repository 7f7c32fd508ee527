using Engine;
using Game;
using Game.Country;
using Server;
using static Game.AccountMailboxVO;
using static Game.ReqTutorial;
using Lessons = Server.Lessons;

namespace Tests.Journeys;

/// <summary>Comes from the field to the map, and has not been in the lobby since signing in.</summary>
public sealed class MapAsLobbyJourney : AtSchool
{
    public MapAsLobbyJourney()
    {
        Begin(Language.English, named: true, Lessons.All);
        Arrange(static player =>
        {
            global::Server.LessonProgress.ReportProgress(player, TUTORIAL_TYPE_NEW_BRAKKA_GO_2, 1);
            player.AdvanceMissions(MissionGoal.StageCleared, times: 5);
            player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_COIN, 0, 500);
        });
        Player.Restart();
        Settings.SetBrakkaTodayPopupHide(Player.ServerClock.Now.Day);
        Screens.BrakkaKingToImperialScene(new() { nLat = (float)Geo.Start.Latitude, nLon = (float)Geo.Start.Longitude });
        Until(() => CanPress("My lands"), "the map");
        Camera.SetWindowAspect(1); // all modes in one view
    }

    void OpenService(string name)
    {
        Press("Menu");
        Press(name);
    }

    [Fact]
    public void Every_page_of_its_menus_has_its_list()
    {
        OpenService("Missions");
        See("5/5");
        Press("Collect");
        See("You received Kolva ×10");
        Press("Close");
        OpenService("Mail");
        See("500");
        Press("Close");
        OpenService("Friends");
        Back();

        foreach (var (tab, page) in ((string, EUIPage)[])[("Collection", EUIPage.UIArchives), ("Decks", EUIPage.UIDeckViewAll),
            ("Bag", EUIPage.UIInven), ("Workshop", EUIPage.UICraft), ("Shop", EUIPage.UIShop)])
        {
            Press(tab);
            Until(() => Screens.IsOpen(page), tab);
            Follow(static () => Lesson is null);
        }
        Assert.NotEmpty(Data.GetShopItemList());
        Assert.Contains(Data.GetArchiveList(), static one => one.IsMet);

        foreach (var (mode, page) in ((string, EUIPage)[])[("Adventure", EUIPage.UIAdventure), ("Altar", EUIPage.UIAltar),
            ("Croud Castle", EUIPage.UICastellanOfCroud), ("Maha Clans", EUIPage.UIMahaClanMain)])
        {
            for (; !CanPress("My lands"); RunFor(0.5f)) Back();
            Press(mode);
            Until(() => Screens.IsOpen(page), mode);
            Follow(static () => Lesson is null);
        }
        Assert.Equal("Scene_GoogleMap", Stage.SceneName);
    }

    [Fact]
    public void Who_lacks_goods_finds_them_in_the_shop_and_is_still_on_the_map()
    {
        UIPopupBrakkaMsg.Lack(EGoodsType.Kolva);
        Press("To the shop");
        Until(static () => Screens.IsOpen(EUIPage.UIShopGoods), "the shop");
        Back();
        Until(() => CanPress("My lands"), "the map");
    }

    [Fact]
    public void The_map_begins_anew_with_the_way_back_to_the_field_and_the_pond_sets_out_from_it()
    {
        Press("Territory");
        RunFor(1);
        Until(() => CanPress("To the field"), "the way back");
        Press("Moon Pond");
        Press("Close");
        Press("Start");
        See("VS", patience: 60);
    }
}
