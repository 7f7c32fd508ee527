/*
 * Checks what the lobby's frame displays: name, goods, countdowns, marks and the reaction to the
 * back key. The constructor enters the lobby scene and rebuilds its pages; a test then changes the
 * shared DataManager directly, in place of a server reply. Where the data is edited without a
 * notifying call, the test announces it with Data.Changed, and it runs frames before it reads the
 * labels and sprites. MarksOn and BananaText do that reading from the node tree.
 */
using Engine;
using Game;
using QZO.TBL;

namespace Tests.App;

/// <summary>The pages around the lobby, without a server.</summary>
public sealed class LobbyFrameTests : ScreenTest
{
    static DataManager Data => DataManager.Instance;

    public LobbyFrameTests()
    {
        // The scene is set in both places before ResetLobbyUI, so the pages are built for the
        // lobby, and the frame afterwards lets them settle before a test reads them.
        Screens.m_eCurScene = eSCENE_TYPE.LOBBY;
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.LOBBY;
        TableData<table_system_value.Data.Values>.Add(new() { _key = 3, _value_1 = 30000 }); // 5 minutes per banana
        Screens.ResetLobbyUI();
        Frames();
    }

    /// <summary>
    /// Finds the banana label by its parenthesis, as in "12(04:59)" or "14(MAX)". Single throws if
    /// no label or more than one contains a parenthesis, so another such text on this page would
    /// break the tests.
    /// </summary>
    string BananaText =>
        Screens.GetUI(EUIPage.UIMyInfo)!.Node
            .GetAllInChildren<Label>()
            .Select(label => label.Text)
            .Single(text => text.Contains('('));

    static void SetBananas(int count) =>
        Data.UpdateGoods([new()
        {
            goods_item_key = AccountGoodsVO.GOODS_TYPE_BANANA, goods_item_count = count, goods_item_max_count = 14,
        }]);

    /// <summary>
    /// Both names have twelve characters, one of wide Latin letters and one of Hangul syllables.
    /// </summary>
    [Theory]
    [InlineData("WWWWWWWWWWWW")]
    [InlineData("뾰족뾰족왕관을쓴소환사님")]
    public void The_widest_name_is_not_cut_off(string name)
    {
        Data.GetAccount().strNickname = name;
        Data.Changed(EData.Account);
        Frames();
        Assert.False(Screens.GetUI(EUIPage.UIMyInfo)!.Node.GetAllInChildren<Label>()
            .Single(label => label.Text == name).IsCut);
    }

    [Fact]
    public void Large_numbers_of_hearts_and_bananas_are_not_cut_off()
    {
        Data.UpdateGoods(
        [
            new() { goods_item_key = AccountGoodsVO.GOODS_TYPE_HART, goods_item_count = 9_999_999 },
            new()
            {
                goods_item_key = AccountGoodsVO.GOODS_TYPE_BANANA, goods_item_count = 9999, goods_item_max_count = 9999,
            },
        ]);
        Data.Changed(EData.Goods);
        Frames(64);
        var labels = Screens.GetUI(EUIPage.UIMyInfo)!.Node.GetAllInChildren<Label>();
        // A count that equals its maximum is followed by "(MAX)" instead of a time. Hearts are
        // shown with thousands separators, bananas without.
        Assert.All(["9,999,999", "9999(MAX)"],
            shown => Assert.False(labels.Single(label => label.Text == shown).IsCut));
    }

    [Fact]
    public void Bananas_show_the_time_until_the_next_one_until_they_are_full()
    {
        // The second argument of Frames is the seconds that pass per frame. After 1 second 4:59
        // remain; 59 frames of 5 seconds take 295 more and leave 0:04. The next 10 seconds
        // complete banana 13 and use 6 seconds of the following interval, hence about 4:54.
        // Another 300 seconds fill the store to 14.
        Data.SetBananaCheckTime("");
        SetBananas(12);
        Frames(1, 1);
        Assert.Equal("12(04:59)", BananaText);
        Frames(59, 5);
        Assert.Equal("12(00:04)", BananaText);
        Frames(2, 5);
        Assert.StartsWith("13(04:5", BananaText);
        Frames(60, 5);
        Assert.Equal("14(MAX)", BananaText);
    }

    [Fact]
    public void The_end_of_a_boost_is_reported()
    {
        Data.SetCurrentTime("2026-03-01 12:00:00");
        // For a booster, goods_item_max_count holds the end time in milliseconds since the Unix
        // epoch instead of a maximum. The end lies 5 seconds after the current time, so there is
        // no alarm after 3 seconds but there is one after 7.
        long end = (long)(new DateTime(2026, 3, 1, 12, 0, 5) - DateTime.UnixEpoch).TotalMilliseconds;
        Data.UpdateGoods([new()
        {
            goods_item_key = AccountGoodsVO.GOODS_TYPE_BOOSTER_EXP, goods_item_count = 1, goods_item_max_count = end,
        }]);
        Frames(3, 1);
        Assert.False(Screens.IsOpen(EUIPage.UIAlarm));
        Frames(4, 1);
        Assert.True(Screens.IsOpen(EUIPage.UIAlarm));
    }

    int MarksOn(EUIPage page) =>
        Screens.GetUI(page)!.Node.GetAllInChildren<Sprite>().Count(static sprite => sprite.Image == "badge");

    [Theory]
    [InlineData(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_ATTEND, EMailCategoty.Normal)]
    [InlineData(AccountMailboxVO.MAILBOX_TYPE_FRIEND_REQUEST, EMailCategoty.Friend)]
    [InlineData(AccountMailboxVO.MAILBOX_TYPE_BATTLE_DEFENSE_FAIL, EMailCategoty.Battle)]
    [InlineData(AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS, EMailCategoty.Brakka)]
    [InlineData(AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD, EMailCategoty.Normal)]
    public void A_mail_is_marked_until_it_is_removed_even_after_it_was_read(int type, EMailCategoty tab)
    {
        Data.AddMailbox(new(new() { sid = type, mailbox_type = type, mailbox_item_type = 1, expire_date = "2099-01-01 00:00:00" }));
        Frames();
        Assert.Equal(2, MarksOn(EUIPage.UIMenuTop)); // on the mailbox, and on the button that folds the menu
        Screens.OpenPopup(EUIPage.UIMailBox);
        var tabs = Screens.GetUI(EUIPage.UIMailBox)!.Node.GetInChildren<Choice>()!.Node;
        tabs.Children[(int)tab].Get<UICustomButton>()!.Click();
        Frames();
        Assert.Single(Screens.GetUI(EUIPage.UIMailBox)!.Node.GetAllInChildren<MailSlot>());
        // Opening the tab must not clear the mark: the mailbox page still has one and the top menu
        // two. Only removing the mail brings both pages to zero.
        Assert.Equal((1, 2), (MarksOn(EUIPage.UIMailBox), MarksOn(EUIPage.UIMenuTop)));
        Data.RemoveMailbox(Data.GetMailList()[0]);
        Frames();
        Assert.Equal((0, 0), (MarksOn(EUIPage.UIMailBox), MarksOn(EUIPage.UIMenuTop)));
    }

    [Fact]
    public void The_frame_shows_marks_while_there_is_something_to_collect()
    {
        // The fixed clock decides which mails count: one that expires in 2099 is valid, one that
        // expired in 2020 is not.
        Data.SetCurrentTime("2026-03-01 12:00:00");
        var mission = new CMission();
        Data.GetDailyMissionList().Add(mission);
        AccountDictionaryVO entry = new() { dic_key = 1 };
        Data.InitArchiveRoraz([entry]);
        // The achievement needs a count of 2, so SetCount(2) makes it collectable and
        // SetRecvReward marks it as collected.
        var step = new CAchievement(new() { _key = 5, _ach_type = 1, _type_count = 2 });
        Data.GetAchievementList().Add(step);
        (EUIPage Page, int Marks, Action Appear, Action Disappear)[] cases =
        [
            (EUIPage.UIMenuTop, 2, () => Data.AddMailbox(new() { m_strExpireDate = "2099-01-01 00:00:00" }),
                () => Data.GetMailList()[0].m_strExpireDate = "2020-01-01 00:00:00"),
            (EUIPage.UIMenuTop, 1, () => mission.bSuccess = true, () => mission.bRecvReward = true),
            (EUIPage.UIMenuBottom, 1, () => entry.initial = 1, () => entry.initial_recv = 1),
            (EUIPage.UIMenuBottom, 1, () => entry.max_grade = 1, () => entry.max_grade_recv = 1),
            (EUIPage.UIMenuBottom, 1, () => step.SetCount(2), step.SetRecvReward),
        ];
        foreach (var (page, marks, appear, disappear) in cases)
        {
            // The cases share the same data and run in order, so this empty change proves that the
            // previous case left no mark on the page.
            Assert.Equal(0, MarksAfter(static () => { }));
            Assert.Equal(marks, MarksAfter(appear));
            Assert.Equal(0, MarksAfter(disappear));

            int MarksAfter(Action change)
            {
                change();
                // The entries are edited in place, so the change is announced by hand. All three
                // flags are raised together, which lets one helper serve every case.
                Data.Changed(EData.Mail | EData.Missions | EData.Book);
                Frames();
                return MarksOn(page);
            }
        }
    }

    [Fact]
    public void A_folded_menu_shows_the_mark_of_a_hidden_item()
    {
        Data.AddMailbox(new() { m_strExpireDate = "2099-01-01 00:00:00" });
        Frames();
        var menu = Screens.GetUI<UIMenuTop>()!;
        menu.OnClickMenuToggle();
        // Folding hides the mailbox item and its mark, so only the one on the folding button
        // remains of the two.
        Assert.Equal(1, MarksOn(EUIPage.UIMenuTop));
        Data.GetMailList().Clear();
        Data.Changed(EData.Mail);
        Frames();
        Assert.Equal(0, MarksOn(EUIPage.UIMenuTop));
    }

    [Fact]
    public void The_back_key_closes_everything_and_asks_before_it_quits()
    {
        // The first press closes the options, the second opens the question, the third dismisses
        // it without quitting, and the fourth opens it again so that button 0 can confirm.
        Screens.GetUI(EUIPage.UIOption)!.Show(true);
        Frames();
        PressBack();
        Assert.False(Screens.IsOpen(EUIPage.UIOption));
        PressBack();
        Assert.True(Screens.IsOpen(EUIPage.UIPopup));
        PressBack();
        Assert.False(Screens.IsOpen(EUIPage.UIPopup));
        PressBack();
        Screens.GetUI<UIPopup>()!.OnButtonPress(0);
        Assert.True(Stage.Quitting);
    }
}
