/*
 * Checks how server records and table rows become what the player sees: mails, missions, craft
 * orders, shop offers and the collection book. The constructor adds the texts that the expected
 * strings are made of and sets the client's clock to noon, from which mail expiry and craft times
 * are measured. The tests add the other rows they need before they build the object that looks
 * them up.
 */
using Game;
using QZO.TBL;
using static Game.AccountMailboxVO;

namespace Tests;

public sealed class RecordTests : StoreTest
{
    public RecordTests()
    {
        // Numbers in braces are filled in later. Text 44 takes the level as {0} and the name as
        // {1}, which gives "Ana, level 9, asks."
        foreach (var (key, text) in (ReadOnlySpan<(int, string)>)[(36, "You get {0}."), (41, "Stars!"),
            (54, "Bought."), (44, "{1}, level {0}, asks."), (385, "Lost."),
            (81190, "Harvest."), (81093, "Felled."), (208, "Mana"), (7, "Win"), (246, "Done: {0}")])
        {
            AddRows<table_string.Data.Values>([new() { _key = key, _en_US = text }]);
        }
        Data.SetCurrentTime("2026-03-01 12:00:00");
    }

    /// <summary>
    /// Reward mails join two texts: 41 gives "Stars!", and 36 with the name of mana, 208, gives
    /// "You get Mana." on the next line. A used item and an unknown type keep the server's message.
    /// Only the defeat that did not happen online offers revenge.
    /// </summary>
    [Theory]
    [InlineData(MAILBOX_TYPE_NORMAL_REWARD_STAGE_STAR, EMailCategoty.Normal, "Stars!\nYou get Mana.", false, false)]
    [InlineData(MAILBOX_TYPE_NORMAL_REWARD_USE_ITEM, EMailCategoty.Normal, "as written", false, false)]
    [InlineData(MAILBOX_TYPE_NORMAL_BUY_SHOP, EMailCategoty.Normal, "Bought.\nYou get Mana.", false, false)]
    [InlineData(MAILBOX_TYPE_FRIEND_REQUEST, EMailCategoty.Friend, "Ana, level 9, asks.", false, false)]
    [InlineData(MAILBOX_TYPE_BATTLE_DEFENSE_FAIL, EMailCategoty.Battle, "", false, true)]
    [InlineData(MAILBOX_TYPE_BATTLE_DEFENSE_FAIL_ONLINE, EMailCategoty.Battle, "Lost.", false, false)]
    [InlineData(MAILBOX_TYPE_BATTLE_RANK_DEFENSE_SUCCESS, EMailCategoty.Battle, "", true, false)]
    [InlineData(MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY, EMailCategoty.Brakka, "Felled.", false, false)]
    [InlineData(MAILBOX_TYPE_KING_REWARD_KING_ACC_KOLVA, EMailCategoty.Normal, "Harvest.", false, false)]
    [InlineData(5555, EMailCategoty.Normal, "as written", false, false)] // an unknown type
    public void A_mail_says_what_happened(int type, EMailCategoty tab, string text, bool won, bool revenge)
    {
        // The record is the same in all cases except for its type, so the type alone decides tab,
        // text and flags.
        var mail = new CMailData(new()
        {
            mailbox_type = type, mailbox_item_type = MAILBOX_ITEM_TYPE_MANA, message = "as written",
            account_name = "Ana", account_level = 9,
        });
        Assert.Equal((tab, text), (mail.m_eCategory, mail.m_strMessage));
        Assert.Equal((won, revenge), (mail.IsBattleSuceess(), mail.IsRevenge()));
    }

    /// <summary>
    /// Mana has a fixed icon, while monsters and items take icon and name from their table row. A
    /// missing row, as for 9999, or an unknown type leaves both empty instead of failing.
    /// </summary>
    [Theory]
    [InlineData(MAILBOX_ITEM_TYPE_MANA, 0, EMailItemType.Goods, "ManaPiece", "Mana")]
    [InlineData(13, 0, EMailItemType.Goods, "", "")] // an unknown type
    [InlineData(MAILBOX_ITEM_TYPE_RORAZ, 1001, EMailItemType.Roraz, "face", "Win")]
    [InlineData(MAILBOX_ITEM_TYPE_RORAZ, 9999, EMailItemType.Roraz, "", "")]
    [InlineData(MAILBOX_ITEM_TYPE_ITEM, 50, EMailItemType.Item, "seed", "Win")]
    public void An_attachment_has_icon_and_name(int type, int key, EMailItemType kind, string icon, string name)
    {
        AddRows<table_roraz.Data.Values>([new() { _key = 1001, _icon = "face", _name_key = 7 }]);
        AddRows<table_item.Data.Values>([new() { _key = 50, _icon = "seed", _name_key = 7 }]);
        var mail = new CMailData(new() { mailbox_item_type = type, mailbox_item_key = key });
        Assert.Equal((kind, icon, name), (mail.m_eItemType, mail.m_strIconName, mail.m_strRewardName));
    }

    [Fact]
    public void Mails_are_removed_when_they_expire()
    {
        // Relative to noon: an hour ago, exactly now, one second ahead, no date, and long ago. A
        // mail whose time is exactly now is already expired, and one without a date stays. The
        // first two are neighbours, so removing one must not skip the next.
        string[] dates =
            ["2026-03-01 11:00:00", "2026-03-01 12:00:00", "2026-03-01 12:00:01", "", "2026-02-01 00:00:00"];
        // The sid is the index of the date, so the expected 2 and 3 name the dates that survive.
        for (int i = 0; i < dates.Length; i++) Data.AddMailbox(new(new() { sid = i, expire_date = dates[i] }));
        Data.CheckMailBoxExpire();
        Assert.Equal([2, 3], Data.GetMailList().Select(mail => mail.m_nSID));
    }

    [Fact]
    public void A_mission_is_completed_once()
    {
        const byte HelperBattle = (byte)MissionGoal.HelperBattle, AltarBattle = (byte)MissionGoal.AltarBattle;
        AddRows<table_daily_mission.Data.Values>(
            new() { _key = 1, _mission_type = HelperBattle, _mission_count = 5, _reward_type = 3, _text_key = 7 },
            new() { _key = 2, _mission_type = AltarBattle, _mission_count = 1 });
        // The tuple is evaluated from left to right: the first call builds the missions and
        // returns true, the second finds them built and returns false.
        Assert.Equal((true, false), (Data.InitMissionList(), Data.InitMissionList()));
        var mission = Data.FindDailyMission(HelperBattle)!;
        // Reward type 3 becomes mana, and the message is text 246 filled with text 7. A helper
        // battle has no page to jump to, which is shown as EUIPage.MAX.
        Assert.Equal((EGoodsType.ManaPiece, EUIPage.MAX, "Done: Win"),
            (mission.eGoods, mission.eShortCutPage, mission.strCompleteMsg));
        Assert.Equal(EUIPage.UIAltar, Data.FindDailyMission(AltarBattle)!.eShortCutPage);

        // UpdateInfo returns true only for the update that completes the mission. With a target of
        // 5, a count of 4 is too low, 5 completes it, and 6 finds it already complete.
        Assert.Equal([false, true, false],
            new[] { 4, 5, 6 }.Select(count => mission.UpdateInfo(new() { complete_count = count })));
        // A completed mission counts as a waiting reward until an update says recv_reward.
        Assert.True(Data.IsMissionReward());
        mission.UpdateInfo(new() { complete_count = 6, recv_reward = true });
        Assert.False(Data.IsMissionReward());
        Assert.False(mission.UpdateInfo(new())); // the next day
        Assert.False(Data.IsMissionReward());
        // The empty record above took the completion back, so reaching 5 is reported again.
        Assert.True(mission.UpdateInfo(new() { complete_count = 5 }));
    }

    [Fact]
    public void Craft_orders_finish_by_the_servers_clock()
    {
        AddRows<table_recipe.Data.Values>([new() { _key = 50, _make_time = 600 }]);
        Assert.False(Data.IsCraftComplete());
        var slots = Data.GetCraftList();
        slots.Add(new(new() { idx = 1 }));
        // Started a minute before noon with 600 seconds to go, so 540 remain at noon.
        slots.Add(new(new()
        {
            idx = 2, status = 1, item_key = 50, start_time = "2026-03-01 11:59:00", expire_time = "2026-03-01 12:09:00",
        }));
        Assert.Equal((false, 540), (Data.IsCraftComplete(), slots[1].GetRemainTime()));
        PassSeconds(541);
        // After 541 seconds the remaining time is -1: it is not cut off at zero. The slot without
        // an order stays in Wait and does not count as complete.
        Assert.Equal((true, -1), (Data.IsCraftComplete(), slots[1].GetRemainTime()));
        Assert.Equal([ECraftState.Wait, ECraftState.Complete], slots.Select(slot => slot.eState));
    }

    /// <summary>
    /// Goods such as hearts have a reward type and their own icon. Item type 11 reads the item
    /// table through _type_key 50 instead, so its reward type is MAX and its icon "seed". In the
    /// last case there is no item at all, and cItem is null.
    /// </summary>
    [Theory]
    [InlineData(5, 4, EGoodsType.Cash, EGoodsType.Heart, "Heart")]
    [InlineData(7, 11, EGoodsType.CroudCoin, EGoodsType.MAX, "seed")]
    [InlineData(0, 5, EGoodsType.MAX, EGoodsType.MAX, null)]
    public void An_offer_has_the_goods_of_its_price_and_reward(
        int priceType, int itemType, EGoodsType price, EGoodsType reward, string? icon)
    {
        AddRows<table_item.Data.Values>([new() { _key = 50, _icon = "seed" }]);
        AddRows<table_shop.Data.Values>([new() { _key = 3, _price_type = (byte)priceType, _item_type = (byte)itemType, _type_key = 50 }]);
        var offer = new CShopItemData(3);
        Assert.Equal((price, reward, icon), (offer.eCvtPriceType, offer.eCvtRewardType, offer.cItem?.strIcon));
        // Key 4 has no row, which leaves the offer with key 0 instead of throwing.
        Assert.Equal(0, new CShopItemData(4).nKey);
    }

    /// <summary>
    /// The mark appears while the highest grade owned is above the highest grade whose reward was
    /// taken: 1 against 0 has it, 1 against 1 does not.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(1, 0, true)]
    [InlineData(1, 1, false)]
    public void The_collection_book_has_a_mark_for_rewards_that_are_not_collected(int owned, int taken, bool hasMark)
    {
        // Both records have dic_key 4. The duplicate must not throw, and the grade found
        // afterwards has to be that of the second.
        Data.InitArchiveRoraz([new() { dic_key = 4 }, new() { dic_key = 4, max_grade = owned, max_grade_recv = taken }]);
        Assert.Equal(hasMark, Data.IsArchiveReward());
        Assert.Equal(owned, Data.FindArchiveRoraz(4)!.max_grade);
    }
}
