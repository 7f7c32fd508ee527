using Engine;
using Game;

namespace Tests.Journeys;

public sealed class BagJourney : OnTheRoad
{
    const int Timber = 2200022, CoinPouch = 8300001, Cube = 8100001, Card = 1110011;
    const int DottedEgg = 3100002, GoldenEgg = 3100004, RainbowEgg = 3100005;

    public BagJourney() => Press("Bag");

    static int Coins => Data.GetGoodsCount(EGoodsType.Coin);
    static int Held(int key) => Data.GetInvenItemVolume(Data.GetBaseItem(key)!.eCategory, key);

    void Change(Action<global::Server.Player> change)
    {
        Arrange(change);
        Player.Ask(new ReqInvenGetListAll());
    }

    void PressThing(string icon) =>
        Press(widget => widget.Get<ItemTile>() != null && widget.Node.GetAllInChildren<Sprite>().Any(sprite => sprite.Image == icon), icon);

    void BackInTheBag()
    {
        Until(() => CanPress("Room") && !Screens.IsOpen(EUIPage.UIConnectServer), "the bag");
        AgreeWithServer();
    }

    [Fact]
    public void Eggs_hatch_one_after_the_other_until_the_blankets_are_gone()
    {
        Change(static player => { player.AddItem(DottedEgg, 2); player.TakeItem(CBaseItem.Blanket, 3); });
        Press("Eggs");
        PressThing("Egg_02");
        See("Unique 1% · Special 24% · Normal 75%");
        Press("Hatch");
        Press("Tap the egg!");
        var born = Data.GetInvenRorazList().MaxBy(static roraz => roraz.m_nSID)!;
        Assert.False(Shows(born.m_strName));
        See(born.m_strName);
        Press("Next");
        Read("You received");
        See("×2");
        Press("Hatch");
        Until(() => CanPress("Skip"), "the egg");
        Back();
        Read("You received");
        Press("Hatch");
        Read("more warm blankets");
        Press("Close");
        BackInTheBag();
        Assert.Equal((1, 10), (Held(DottedEgg), Data.GetInvenCount(EItemCategory.Roraz)));
    }

    [Fact]
    public void Skipping_shows_the_last_of_several_and_any_other_on_a_tap()
    {
        var three = Data.GetInvenRorazList().DistinctBy(static roraz => roraz.m_strName).Take(3).ToList();
        UIPopupBreakEgg.Open(three);
        Press("Tap the egg!");
        Press("Next");
        Press("Skip");
        See(three[2].m_strName);
        PressCreature(three[1]);
        See(three[1].m_strName);
        Press("Next");
        BackInTheBag();
    }

    [Fact]
    public void A_full_bag_keeps_its_egg_until_room_is_bought()
    {
        Change(static player => { while (player.HasRoomForMonster) player.AddMonster(1021215); });
        Press("Eggs");
        PressThing("Egg_02");
        Press("Hatch");
        Read("no room for more Roraz");
        Press("Close");
        Press("Roraz");
        Press("100/100");
        Read("100 → 105", "More slots");
        Read("more room now");
        See("100/105");
        BackInTheBag();
        Assert.Equal((1, 1), (Held(DottedEgg), Held(BagExpansion.Ticket)));
    }

    [Fact]
    public void The_sign_for_more_places_goes_when_all_are_bought()
    {
        static bool IsOffered() => Stage.Find<UIInven>()!.Node.GetAllInChildren<Sprite>()
            .Exists(static sprite => sprite.Image is "ticket_extend" or "plus");
        RunFor(0.2f);
        Assert.True(IsOffered());
        Change(static player => player.Bag.Widened[1] = QZO.TBL.table_inven_extend.Data._list.Count(static row => row._inven_group == 1));
        Until(static () => !IsOffered(), "the sign to go");
    }

    [Fact]
    public void A_part_of_a_stack_is_sold_and_then_whole_stacks()
    {
        Press("Items");
        PressThing("timber");
        Press("Sell");
        Press("+10");
        Read("+330", "Sell");
        Read("You get 330 Coins", "Sell");
        Read("You received Coins ×330");
        BackInTheBag();
        Assert.Equal((9, 10_330), (Held(Timber), Coins));

        Press("Sell");
        foreach (string icon in (string[])["timber", "hammer", "iron", "hammer"]) PressThing(icon);
        See("19 picked");
        Read("+870", "Sell");
        Read("You get 870 Coins", "Sell");
        Read("You received Coins ×870");
        BackInTheBag();
        Assert.Equal((0, 11_200), (Held(Timber), Coins));
    }

    [Fact]
    public void Who_is_about_to_sell_the_rarest_things_is_warned_and_may_keep_them()
    {
        (string Shelf, string Icon, string Question)[] things =
        [
            ("Items", "timber", "Sell what you picked?"), ("Items", "mango", "There are rare items among them!"),
            ("Eggs", "Egg_04", "Sell what you picked?"), ("Eggs", "Egg_05", "There are rare eggs among them!"),
        ];
        int[] rare = [CRorazData.SuperMango, GoldenEgg, RainbowEgg];
        Change(player => Array.ForEach(rare, key => player.AddItem(key, 2)));
        foreach (var (shelf, icon, question) in things)
        {
            Press(shelf);
            PressThing(icon);
            Press("Sell");
            Press("Sell");
            See(question);
            Back();
            Back();
        }
        BackInTheBag();
        Assert.All(rare, static key => Assert.Equal(2, Held(key)));
    }

    [Fact]
    public void Several_are_sent_off_for_the_sum_that_was_shown_but_none_who_is_needed()
    {
        var free = Data.GetInvenRorazList().FindAll(static roraz => !roraz.m_bInsertDeck);
        Change(player =>
        {
            // kinds that nobody else in the bag has, so that each is known by its face
            var others = QZO.TBL.table_roraz.Data._list.Where(row => row._grade == 4).Select(static row => row._key);
            foreach (var (roraz, key) in free.Zip(others)) player.Monster(roraz.m_nSID).roraz_key = key;
            player.Monster(free[0].m_nSID).lock_flag = 1;
        });
        Press("Send off");
        foreach (var roraz in free.Take(3).Append(Deck.Members.First())) PressCreature(Data.GetInvenRoraz(roraz.m_nSID)!);
        See("2 picked");
        Press("Send off");
        See("Some of these are precious!");
        Read("40 blocks and 800 Coins", "Send off");
        Read("×800");
        BackInTheBag();
        Assert.Equal((6, 10_800), (Data.GetInvenCount(EItemCategory.Roraz), Coins));
        Assert.Equal(40,
            Data.GetInvenItemList(EItemCategory.Item)
                .Where(static item => item.LineIcon != null)
                .Sum(static item => item.nVolume));
    }

    [Fact]
    public void Of_those_who_stand_only_in_a_territory_deck_the_guards_are_not_sent_off()
    {
        void Guard(bool guards)
        {
            Arrange(player => global::Server.GuardDecks.Of(player)[1].use_deck = guards);
            Player.Ask(new ReqKingDeckList());
        }

        Player.Ask(new ReqInvenResetAllDeck());
        var member = Data.GetBrakkaDeckList()[0].Members.Last();
        Guard(true);
        Press("Send off");
        PressCreature(member);
        Assert.False(Shows("1 picked"));
        Guard(false);
        PressCreature(member);
        See("1 picked");
        Press("Send off");
        See("They're in a deck");
        Read("They won't come back", "Send off");
        Read("You received");
        BackInTheBag();
        Assert.DoesNotContain(member.m_nSID, Data.GetBrakkaDeckList()[0].listRorazSid);
    }

    [Fact]
    public void A_visit_from_another_scene_shows_its_monster_and_leads_back()
    {
        var roraz = Deck.Members.First();
        Back();
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.LOBBY, nSID = roraz.m_nSID };
        Press("Bag");
        See(roraz.m_strName);
        Press("Close");
        Until(() => CanPress("Adventure"), "the scene from which the visit came");
    }

    [Fact]
    public void One_who_is_sent_off_on_a_visit_leaves_a_gift_that_is_read_before_the_way_back()
    {
        long sid = 0;
        Change(player => sid = player.AddMonster(Data.GetInvenRorazList()[0].m_nKey).sid);
        Back();
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.GOOGLEMAP, nSID = sid };
        Press("Bag");
        Press("Send off");
        Read("They won't come back", "Send off");
        See("You received");
        RunFor(2);
        Assert.Equal("Scene_Lobby", Stage.SceneName);
        Press("OK");
        Until(static () => Stage.SceneName == "Scene_GoogleMap", "the way back");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_goes_on_in_the_bag_beside_a_visited_monster_or_its_gift_stays_there(bool gift)
    {
        long sid = 0;
        Change(player => sid = player.AddMonster(Data.GetInvenRorazList()[0].m_nKey).sid);
        Back();
        Camera.SetWindowAspect(16f / 9);
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.GOOGLEMAP, nSID = sid };
        Press("Bag");
        if (gift)
        {
            Press("Send off");
            Read("They won't come back", "Send off");
            See("You received");
        }
        else See(Data.GetInvenRoraz(sid)!.m_strName);
        Press("Eggs");
        RunFor(1);
        Assert.Equal("Scene_Lobby", Stage.SceneName);
    }

    [Fact]
    public void A_saved_castle_run_that_goes_on_ends_a_visit()
    {
        Arrange(static player => global::Server.Castle.Of(player).Run = new() { Rooms = 1, IsInterrupted = true, Interruptions = 1 });
        Camera.SetWindowAspect(Camera.ColumnAspect);
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.GOOGLEMAP, nSID = Deck.Members.First().m_nSID };
        Screens.SetReservePage(EUIPage.UIInven);
        Player.EnterLobby();
        Press("Close");
        Press("Resume");
        UntilFighting();
    }

    [Fact]
    public void A_visit_that_ended_at_home_is_forgotten()
    {
        Back();
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.GOOGLEMAP, nSID = Deck.Members.First().m_nSID };
        Press("Bag");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupRorazInfo), "the visited creature");
        Screens.OpenShopPage((int)EGoodsType.Craft);
        Press("Lobby");
        Press("Bag");
        RunFor(0.5f);
        Assert.False(Screens.IsOpen(EUIPage.UIPopupRorazInfo));
    }

    [Fact]
    public void What_the_server_no_longer_has_leaves_the_bag()
    {
        Press("Items");
        PressThing("timber");
        Press("Sell");
        Arrange(static player => player.TakeItem(Timber, 20));
        Read("+30", "Sell");
        Read("gone for good", "Sell");
        Read("don't have enough of that item");
        BackInTheBag();
    }

    [Fact]
    public void A_pouch_leads_back_to_its_stack_while_there_is_one()
    {
        Change(static player => player.AddItem(CoinPouch, 2));
        Press("Items");
        PressThing("bag_coin_small");
        for (int i = 0; i < 2; i++)
        {
            Press("Use");
            Read("×5,000");
        }
        BackInTheBag();
        Assert.Equal(20_000, Coins);
    }

    [Fact]
    public void A_booster_leads_to_where_it_is_used()
    {
        int booster = QZO.TBL.table_item.Data._list.First(static row => row._item_type == 61)._key;
        Change(player => player.AddItem(booster, 1));
        Press("Items");
        PressThing(Data.GetBaseItem(booster)!.strIcon);
        Press("Use");
        See("Use another while one is running");
    }

    [Fact]
    public void The_chosen_order_holds_for_newcomers_and_after_a_restart()
    {
        void Sort(string by)
        {
            Press("Sort");
            Press(by);
            Press(widget => Bears(widget, "Sort") && widget.Node.GetInParents<SortPopup>() != null, "Sort");
        }

        static void InOrder() => Assert.Equal(Data.GetInvenRorazList().Select(static roraz => roraz.m_cStat.nHP).OrderDescending(),
            Data.GetInvenRorazList().Select(static roraz => roraz.m_cStat.nHP));

        Sort("Health");
        Change(static player => player.AddMonster(1021215));
        InOrder();
        Data.AddInvenRoraz(new() { sid = 900_000_000, roraz_key = 1041232 });
        InOrder();
        Restart();
        InOrder();
        Press("Bag");
        Press("Sort");
        Until(static () => Stage.Find<UIPopupRorazFilter>() is { } popup
            && popup.Node.GetInChildren<Choice>()!.Chosen == (int)ERorazSortMenu.HP, "the order that holds");
    }

    [Fact]
    public void The_bag_and_the_helpers_are_each_sorted_in_their_own_way()
    {
        var popup = Screens.GetUI<UIPopupRorazFilter>()!;
        void Sort(Action open, string by)
        {
            open();
            Press(by);
            Press(widget => Bears(widget, "Sort") && widget.Node.GetInParents<SortPopup>() != null, "Sort");
        }
        int Shown(Action open)
        {
            open();
            int shown = popup.Node.GetInChildren<Choice>()!.Chosen;
            popup.Show(false);
            return shown;
        }
        void ForBag() => popup.OpenFilter();
        void ForHelpers() => popup.OpenForHelpers(static _ => { });

        Sort(ForBag, "Health");
        Sort(ForHelpers, "Attack");
        Assert.Equal((ERorazSortMenu.HP, ERorazSortMenu.Atk), ((ERorazSortMenu)Shown(ForBag), (ERorazSortMenu)Shown(ForHelpers)));
    }

    [Fact]
    public void A_long_reward_is_revealed_by_itself_or_at_a_tap()
    {
        var items = Data.GetInvenItemList(EItemCategory.Item).Take(13).ToList();
        var icons = items.ConvertAll(static item => new CItemIcon(EItemIconType.Item, item.strIcon, 1, item.nKey));
        UIPopupItemRecv.Open(icons, 1234);
        See(items[0].strName);
        Assert.False(Shows(items[2].strName));
        See(items[^1].strName, patience: 7);
        Read("×1,234");

        UIPopupItemRecv.Open(icons);
        PressThing("icon-question");
        See(items[^1].strName, patience: 0.1f);
    }

    [Fact]
    public void The_cube_takes_five_cards_and_keeps_them_through_a_sort()
    {
        Change(static player => { player.AddItem(Cube, 1); player.AddItem(Card, 5); });
        Press("Items");
        PressThing("cube_mystery");
        Press("Use");
        foreach (string left in (string[])["×6", "×5", "×4", "×3"]) Press(left);
        Press("Open the cube");
        Press("OK");
        Press("Sort");
        Press("Lowest first");
        Press("Sort");
        Press("×2");
        Press("Open the cube");
        Read("won't come back", "Open the cube");
        Read("You received");
        BackInTheBag();
        Assert.Equal(0, Held(Cube));
        Assert.Equal(10 - 5 + 1,
            new[] { EItemCategory.Card, EItemCategory.Egg }
                .SelectMany(Data.GetInvenItemList)
                .Sum(static stack => stack.nVolume));
    }

    [Fact]
    public void A_sort_clears_the_picks_and_outlasts_the_scene()
    {
        Press("Items");
        Press("Sell");
        PressThing("iron");
        Press("Sort");
        Press("Amount");
        Press("Sort");
        See("Tap to pick");
        Assert.Equal(Timber, Data.GetInvenItemList(EItemCategory.Item)[0].nKey);

        Player.EnterLobby();
        Press("Bag");
        Press("Items");
        Press("Sort");
        Press("Lowest first");
        Press("Sort");
        Assert.Equal(Timber, Data.GetInvenItemList(EItemCategory.Item)[^1].nKey);
    }
}
