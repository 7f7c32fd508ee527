using Engine;
using Game;
using QZO.TBL;

namespace Tests.App;

/// <summary>The pages around the lobby, without a server.</summary>
public sealed class LobbyFrameTests : OnScreen
{
    static DataManager Data => DataManager.Instance;

    public LobbyFrameTests()
    {
        (Screens.m_eCurScene, GameManagerContainer.Instance.currentSceneType) = (eSCENE_TYPE.LOBBY, eSCENE_TYPE.LOBBY);
        TableData<table_system_value.Data.Values>.Add(new() { _key = 3, _value_1 = 30000 });
        Screens.ResetLobbyUI();
        Frames();
    }

    string Banana => Screens.GetUI(EUIPage.UIMyInfo)!.Node.GetAllInChildren<Label>().Select(label => label.Text).Single(text => text.Contains('('));

    static void Bananas(int count) =>
        Data.UpdateGoods([new() { goods_item_key = AccountGoodsVO.GOODS_TYPE_BANANA, goods_item_count = count, goods_item_max_count = 14 }]);

    [Fact]
    public void The_stamina_counts_down_to_its_next_unit_until_it_is_full()
    {
        Data.SetBananaCheckTime("");
        Bananas(12);
        Frames(1, 1);
        Assert.Equal("12(04:59)", Banana);
        Frames(59, 5);
        Assert.Equal("12(00:04)", Banana);
        Frames(2, 5);
        Assert.StartsWith("13(04:5", Banana);
        Frames(60, 5);
        Assert.Equal("14(MAX)", Banana);
    }

    [Fact]
    public void A_boost_that_ends_is_told_once()
    {
        Data.SetCurrentTime("2026-03-01 12:00:00");
        long end = (long)(new DateTime(2026, 3, 1, 12, 0, 5) - DateTime.UnixEpoch).TotalMilliseconds;
        Data.UpdateGoods([new() { goods_item_key = AccountGoodsVO.GOODS_TYPE_BOOSTER_EXP, goods_item_count = 1, goods_item_max_count = end }]);
        Frames(3, 1);
        Assert.False(Screens.IsOpen(EUIPage.UIAlarm));
        Frames(4, 1);
        Assert.True(Screens.IsOpen(EUIPage.UIAlarm));
    }

    [Fact]
    public void New_things_are_marked()
    {
        var menu = Screens.GetUI<UIMenuTop>(EUIPage.UIMenuTop)!;
        int Marks() => menu.Node.GetAllInChildren<Sprite>().Count(sprite => sprite.Image == "badge");
        Assert.Equal(0, Marks());
        Data.AddMailbox(new());
        Frames();
        Assert.Equal(2, Marks()); // on the mail and on the menu, which may be folded
        Data.GetDailyMissionList().Add(new() { bSuccess = true });
        Data.Changed(EData.Missions);
        Frames();
        Assert.Equal(3, Marks());
    }

    [Fact]
    public void The_back_key_leads_out_of_everything_and_asks_before_it_quits()
    {
        Screens.GetUI(EUIPage.UIOption)!.Show(true);
        Frames();
        PressBack();
        Assert.False(Screens.IsOpen(EUIPage.UIOption));
        PressBack();
        Assert.True(Screens.IsOpen(EUIPage.UIPopup));
        PressBack();
        Assert.False(Screens.IsOpen(EUIPage.UIPopup));
        PressBack();
        Screens.GetUI<UIPopup>(EUIPage.UIPopup)!.OnButtonPress(0);
        Assert.True(Stage.Quitting);
    }
}
