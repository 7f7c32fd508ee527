/*
 * Plays through the bag by pressing its buttons and tiles, then checks the client's data:
 * hatching, selling, releasing, using, the cube and sorting. The constructor opens the bag, so the
 * tests begin inside it. Changes made on the server reach the client through ChangeBag, which
 * loads the bag again, and WaitForBag compares both sides at the end of many tests. Tests of a
 * visit leave the bag, set Screens.m_cSceneReturn and open it again, because the visit must be
 * known before the bag opens.
 */
using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>
/// The bag, also on a visit: it is opened from another scene for one monster, and closing that leads back there.
/// </summary>
public sealed class BagJourney : InTheLobby
{
    const int Timber = 2200022, CoinPouch = 8300001, Cube = 8100001, Card = 1110011;
    const int DottedEgg = 3100002, GoldenEgg = 3100004, RainbowEgg = 3100005;
    const int Dewshell = 1021215, Dewpop = 1041232;

    public BagJourney() => Press("Bag");

    static int Coins => Data.GetGoodsCount(EGoodsType.Coin);
    /// <summary>
    /// Looks up the category by the item's key first, because volumes are asked for by category and
    /// key; a key without a base item fails here.
    /// </summary>
    static int Owned(int key) => Data.GetInvenItemVolume(Data.GetBaseItem(key)!.eCategory, key);

    /// <summary>Changes the account on the server and loads the bag again.</summary>
    void ChangeBag(Action<global::Server.Player> change)
    {
        // The change has to come before the request, or the client would load the old contents.
        OnServer(change);
        Player.Ask(new ReqInvenGetListAll());
    }

    /// <summary>
    /// Recognises a tile by the image of a sprite inside it, so the icon must be one that no other
    /// visible tile shows.
    /// </summary>
    void PressItem(string icon) =>
        Press(widget => widget.Get<ItemTile>() != null && widget.Node.GetAllInChildren<Sprite>().Any(sprite => sprite.Image == icon), icon);

    void WaitForBag()
    {
        // The comparison with the server waits until the connection page is closed and the bag's
        // own buttons can be pressed again.
        Until(() => CanPress("Room") && !Screens.IsOpen(EUIPage.UIConnectServer), "the bag");
        AssertSameAsServer();
    }

    [Fact]
    public void Eggs_hatch_one_after_the_other_until_the_blankets_are_gone()
    {
        // Leaves three eggs, but blankets for only two of them. Two hatch, the third is refused,
        // and so one egg remains and the monsters grow from 8 to 10.
        ChangeBag(static player => { player.AddItem(DottedEgg, 2); player.TakeItem(CBaseItem.Blanket, 3); });
        Press("Eggs");
        PressItem("Egg_02");
        See("Unique 1% · Special 24% · Normal 75%");
        Press("Hatch");
        Press("Tap the egg!");
        // The newest monster has the highest sid. It is in the client's data before the animation
        // tells its name, which is why the name must be absent at first and appear a moment later.
        var born = Data.GetInvenRorazList().MaxBy(static roraz => roraz.m_nSID)!;
        Assert.False(Shows(born.m_strName));
        See(born.m_strName);
        Press("Next");
        CloseMessage("You received");
        See("×2");
        Press("Hatch");
        Until(() => CanPress("Skip"), "the egg");
        // Going back in the middle of the second egg must not lose the monster: the reward message
        // still follows, and the final count includes it.
        Back();
        CloseMessage("You received");
        Press("Hatch");
        CloseMessage("more warm blankets");
        Press("Close");
        WaitForBag();
        Assert.Equal((1, 10), (Owned(DottedEgg), Data.GetInvenCount(EItemCategory.Roraz)));
    }

    [Fact]
    public void Skipping_shows_the_last_monster_and_a_tap_shows_another()
    {
        // The names must differ, or See could not tell which of the three monsters is on display.
        var three = Data.GetInvenRorazList().DistinctBy(static roraz => roraz.m_strName).Take(3).ToList();
        UIPopupBreakEgg.Open(three);
        Press("Tap the egg!");
        Press("Next");
        // Pressed while the second monster is due, this jumps to the third and last one.
        Press("Skip");
        See(three[2].m_strName);
        PressMonster(three[1]);
        See(three[1].m_strName);
        Press("Next");
        WaitForBag();
    }

    [Fact]
    public void An_egg_does_not_hatch_in_a_full_bag_which_can_be_extended()
    {
        // Adds monsters until the server reports no room, so the test does not depend on how many
        // the account starts with.
        ChangeBag(static player => { while (player.HasRoomForMonster) player.AddMonster(Dewshell); });
        Press("Eggs");
        PressItem("Egg_02");
        Press("Hatch");
        CloseMessage("no room for more Roraz");
        Press("Close");
        Press("Roraz");
        Press("100/100");
        CloseMessage("100 → 105", "More slots");
        CloseMessage("more room now");
        See("100/105");
        WaitForBag();
        // The refused hatching has cost no egg: the one the account began with is still there.
        Assert.Equal((1, 1), (Owned(DottedEgg), Owned(BagExpansion.Ticket)));
    }

    [Fact]
    public void The_tile_for_more_slots_disappears_when_all_are_bought()
    {
        static bool IsOffered() => Stage.Find<UIInven>()!.Node.GetAllInChildren<Sprite>()
            .Exists(static sprite => sprite.Image is "ticket_extend" or "plus");
        RunFor(0.2f);
        Assert.True(IsOffered());
        // Each row of group 1 is one step of widening. Storing their number as the steps already
        // taken means that none is left to buy.
        int steps = QZO.TBL.table_inven_extend.Data._list.Count(static row => row._inven_group == 1);
        ChangeBag(player => player.Bag.Widened[1] = steps);
        Until(static () => !IsOffered(), "the tile to disappear");
    }

    [Fact]
    public void A_part_of_a_stack_is_sold_and_then_whole_stacks()
    {
        Press("Items");
        PressItem("timber");
        Press("Sell");
        // One timber is picked at first and ten are added: 11 at 30 Coins each make 330, and 9 of
        // the 20 stay in the bag.
        Press("+10");
        CloseMessage("+330", "Sell");
        CloseMessage("You get 330 Coins", "Sell");
        CloseMessage("You received: Coins ×330");
        WaitForBag();
        Assert.Equal((9, 10_330), (Owned(Timber), Coins));

        Press("Sell");
        // the second tap on the hammers deselects them
        foreach (string icon in (string[])["timber", "hammer", "iron", "hammer"]) PressItem(icon);
        // The 9 remaining timber and 10 iron. The timber brings 9 × 30 = 270 of the 870 Coins and
        // the iron the other 600; hammers left in the selection would raise both numbers.
        See("19 picked");
        CloseMessage("+870", "Sell");
        CloseMessage("You get 870 Coins", "Sell");
        CloseMessage("You received: Coins ×870");
        WaitForBag();
        Assert.Equal((0, 11_200), (Owned(Timber), Coins));
    }

    [Fact]
    public void Selling_rare_items_shows_a_warning_and_can_be_cancelled()
    {
        (string Tab, string Icon, string Question)[] cases =
        [
            ("Items", "timber", "Sell what you picked?"), ("Items", "mango", "There are rare items among them!"),
            ("Eggs", "Egg_04", "Sell what you picked?"), ("Eggs", "Egg_05", "There are rare eggs among them!"),
        ];
        int[] rare = [CRorazData.SuperMango, GoldenEgg, RainbowEgg];
        // Two of each, so that the check at the end would notice if even one had been sold by a
        // cancelled question.
        ChangeBag(player => Array.ForEach(rare, key => player.AddItem(key, 2)));
        foreach (var (tab, icon, question) in cases)
        {
            Press(tab);
            PressItem(icon);
            Press("Sell");
            Press("Sell");
            See(question);
            // Two steps back undo the two presses of Sell, and the tabs can be pressed again for
            // the next case.
            Back();
            Back();
        }
        WaitForBag();
        Assert.All(rare, static key => Assert.Equal(2, Owned(key)));
    }

    [Fact]
    public void Several_monsters_are_released_for_the_displayed_sum_except_those_in_use()
    {
        // Monsters outside the decks. The list is read before the server changes their kinds, so
        // later steps use only its sids to find them again.
        var free = Data.GetInvenRorazList().FindAll(static roraz => !roraz.m_bInsertDeck);
        ChangeBag(player =>
        {
            // each gets a kind that no other monster in the bag has, as monsters are found by their portraits
            var newKeys = QZO.TBL.table_roraz.Data._list.Where(row => row._grade == 4).Select(static row => row._key);
            foreach (var (roraz, key) in free.Zip(newKeys)) player.Monster(roraz.m_nSID).roraz_key = key;
            player.Monster(free[0].m_nSID).lock_flag = 1;
        });
        // Four monsters are tapped but two are picked: the first free one is locked, and the last
        // one tapped is a member of the deck. Releasing two of the 8 leaves 6.
        Press("Send off");
        foreach (var roraz in free.Take(3).Append(Deck.Members.First()))
            PressMonster(Data.GetInvenRoraz(roraz.m_nSID)!);
        See("2 picked");
        Press("Send off");
        See("Some of these are precious!");
        CloseMessage("40 blocks and 800 Coins", "Send off");
        CloseMessage("×800");
        WaitForBag();
        Assert.Equal((6, 10_800), (Data.GetInvenCount(EItemCategory.Roraz), Coins));
        // Blocks are the items that have a BlockMonsterIcon. Their volumes are added up, as the
        // two monsters may give blocks of different kinds.
        Assert.Equal(40,
            Data.GetInvenItemList(EItemCategory.Item)
                .Where(static item => item.BlockMonsterIcon != null)
                .Sum(static item => item.nVolume));
    }

    [Fact]
    public void Members_of_a_territory_deck_can_be_released_unless_they_are_guards()
    {
        // Entry 1 on the server is the deck that the client lists at index 0. The client learns of
        // the changed flag only by asking for the deck list again.
        void SetGuard(bool isGuard)
        {
            OnServer(player => global::Server.GuardDecks.Of(player)[1].use_deck = isGuard);
            Player.Ask(new ReqKingDeckList());
        }

        Player.Ask(new ReqInvenResetAllDeck()); // members of all other decks cannot be released
        var member = Data.GetBrakkaDeckList()[0].Members.Last();
        SetGuard(true);
        Press("Send off");
        PressMonster(member);
        // The same tap that picks nothing here picks the monster once the deck no longer stands
        // guard, so the flag alone makes the difference.
        Assert.False(Shows("1 picked"));
        SetGuard(false);
        PressMonster(member);
        See("1 picked");
        Press("Send off");
        See("They're in a deck");
        CloseMessage("They won't come back", "Send off");
        CloseMessage("You received");
        WaitForBag();
        // Releasing a member must also take its sid out of the deck, or the deck would refer to a
        // monster that is gone.
        Assert.DoesNotContain(member.m_nSID, Data.GetBrakkaDeckList()[0].listRorazSid);
    }

    [Fact]
    public void A_monster_opened_from_another_scene_leads_back_there()
    {
        var roraz = Deck.Members.First();
        // Leaves the bag that the constructor opened; the visit is set up outside and begins with
        // the next press of Bag.
        Back();
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.LOBBY, nSID = roraz.m_nSID };
        Press("Bag");
        See(roraz.m_strName);
        Press("Close");
        Until(() => CanPress("Adventure"), "the scene that the visit came from");
    }

    [Fact]
    public void The_reward_for_a_monster_released_on_a_visit_is_shown_before_the_return()
    {
        long sid = 0;
        // A new monster is in no deck and can therefore be released. It copies the kind of one
        // already owned, and its sid is carried out of the callback for the visit.
        ChangeBag(player => sid = player.AddMonster(Data.GetInvenRorazList()[0].m_nKey).sid);
        Back();
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.GOOGLEMAP, nSID = sid };
        Press("Bag");
        Press("Send off");
        CloseMessage("They won't come back", "Send off");
        See("You received");
        // Time enough for a return that does not wait for the reward to be closed; the scene must
        // still be the lobby.
        RunFor(2);
        Assert.Equal("Scene_Lobby", Stage.SceneName);
        Press("OK");
        Until(static () => Stage.SceneName == "Scene_GoogleMap", "the return");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_continues_in_the_bag_during_a_visit_stays_there(bool isReleased)
    {
        long sid = 0;
        ChangeBag(player => sid = player.AddMonster(Data.GetInvenRorazList()[0].m_nKey).sid);
        Back();
        Camera.SetWindowAspect(16f / 9); // in a wide window, the bag can be used beside the monster
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.GOOGLEMAP, nSID = sid };
        Press("Bag");
        if (isReleased)
        {
            Press("Send off");
            CloseMessage("They won't come back", "Send off");
            See("You received");
        }
        else See(Data.GetInvenRoraz(sid)!.m_strName);
        // Choosing another tab is what ends the visit. Without it, closing the monster or its
        // reward would lead to the map.
        Press("Eggs");
        RunFor(1);
        Assert.Equal("Scene_Lobby", Stage.SceneName);
    }

    [Fact]
    public void Resuming_a_saved_castle_run_ends_a_visit()
    {
        // An interrupted run makes the lobby ask whether to resume it, while the visit opens the
        // bag at the same time.
        OnServer(static player =>
            global::Server.Castle.Of(player).Run = new() { Rooms = 1, IsInterrupted = true, Interruptions = 1 });
        Camera.SetWindowAspect(Camera.ColumnAspect); // in a narrow window, the monster covers the question
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.GOOGLEMAP, nSID = Deck.Members.First().m_nSID };
        // Opens the bag as soon as the lobby is entered, so that the visited monster and the
        // question about the run meet.
        Screens.SetReservePage(EUIPage.UIInven);
        Player.EnterLobby();
        // The monster has to be closed before the question beneath it can be answered. The fight
        // must then start, although closing a visited monster normally leads back to the map.
        Press("Close");
        Press("Resume");
        UntilFighting();
    }

    [Fact]
    public void A_visit_that_ends_in_the_lobby_is_forgotten()
    {
        Back();
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.GOOGLEMAP, nSID = Deck.Members.First().m_nSID };
        Press("Bag");
        // The visit has to be under way before it is left through the shop; otherwise nothing
        // would be there to forget.
        Until(static () => Screens.IsOpen(EUIPage.UIPopupRorazInfo), "the visited monster");
        Screens.OpenShopPage((int)EGoodsType.Craft);
        Press("Lobby");
        Press("Bag");
        // A visit that was still remembered would open its monster again within this time.
        RunFor(0.5f);
        Assert.False(Screens.IsOpen(EUIPage.UIPopupRorazInfo));
    }

    [Fact]
    public void An_item_that_the_server_no_longer_has_is_removed_from_the_bag()
    {
        Press("Items");
        PressItem("timber");
        Press("Sell");
        // Uses OnServer without loading the bag again, so the client still offers timber that the
        // server has already removed. The sale is refused, and WaitForBag then proves that the
        // client has caught up.
        OnServer(static player => player.TakeItem(Timber, 20));
        CloseMessage("+30", "Sell");
        CloseMessage("gone for good", "Sell");
        CloseMessage("don't have enough of that item");
        WaitForBag();
    }

    [Fact]
    public void Using_an_item_leads_back_to_its_stack_while_some_are_left()
    {
        ChangeBag(static player => player.AddItem(CoinPouch, 2));
        Press("Items");
        PressItem("bag_coin_small");
        // The pouch is selected only once, before the loop: the second round works only if using
        // the first pouch leads back to the stack. Two pouches of 5,000 raise the Coins from
        // 10,000 to 20,000.
        for (int i = 0; i < 2; i++)
        {
            Press("Use");
            CloseMessage("×5,000");
        }
        WaitForBag();
        Assert.Equal(20_000, Coins);
    }

    [Fact]
    public void The_use_button_of_a_booster_opens_the_booster_page()
    {
        // Takes the key from the item table, so the test holds for whichever booster comes first
        // there.
        int booster = QZO.TBL.table_item.Data._list.First(static row => row._item_type == 61)._key;
        ChangeBag(player => player.AddItem(booster, 1));
        Press("Items");
        PressItem(Data.GetBaseItem(booster)!.strIcon);
        Press("Use");
        See("Use another while one is running");
    }

    [Fact]
    public void The_chosen_order_applies_to_new_monsters_and_after_a_restart()
    {
        // The button that opens the popup and the one that confirms it are both called Sort. The
        // last press therefore accepts only a widget inside a SortPopup.
        void Sort(string by)
        {
            Press("Sort");
            Press(by);
            Press(widget => HasTextOrName(widget, "Sort") && widget.Node.GetInParents<SortPopup>() != null, "Sort");
        }

        static void AssertSorted()
        {
            // Compares the list with a sorted copy of itself; monsters of equal health may stand
            // in either order.
            var health = Data.GetInvenRorazList().ConvertAll(static roraz => roraz.m_cStat.nHP);
            Assert.Equal(health.OrderDescending(), health);
        }

        Sort("Health");
        ChangeBag(static player => player.AddMonster(Dewshell));
        AssertSorted();
        // The monster before came by loading the whole bag, this one is inserted into the client's
        // list directly. The server does not know it, so the two sides differ until the restart
        // loads the bag again.
        Data.AddInvenRoraz(new() { sid = 900_000_000, roraz_key = Dewpop });
        AssertSorted();
        Restart();
        AssertSorted();
        Press("Bag");
        Press("Sort");
        Until(static () => Stage.Find<UIPopupRorazFilter>() is { } popup
            && popup.Node.GetInChildren<Choice>()!.Chosen == (int)ERorazSortMenu.HP, "the saved order");
    }

    [Fact]
    public void The_bag_and_the_helpers_remember_separate_orders()
    {
        // The bag and the helpers share one popup, which has to load the right order each time it
        // opens.
        var popup = Screens.GetUI<UIPopupRorazFilter>()!;
        void Sort(Action open, string by)
        {
            open();
            Press(by);
            Press(widget => HasTextOrName(widget, "Sort") && widget.Node.GetInParents<SortPopup>() != null, "Sort");
        }
        ERorazSortMenu ChosenIn(Action open)
        {
            // Only reads the choice and closes the popup without confirming, so that looking does
            // not change what is saved.
            open();
            int chosen = popup.Node.GetInChildren<Choice>()!.Chosen;
            popup.Show(false);
            return (ERorazSortMenu)chosen;
        }
        void ForBag() => popup.OpenFilter();
        void ForHelpers() => popup.OpenForHelpers(static _ => { });

        Sort(ForBag, "Health");
        Sort(ForHelpers, "Attack");
        // With a single shared order, both would now show Attack, which was chosen last.
        Assert.Equal((ERorazSortMenu.HP, ERorazSortMenu.Atk), (ChosenIn(ForBag), ChosenIn(ForHelpers)));
    }

    [Fact]
    public void A_long_reward_is_revealed_automatically_or_by_a_tap()
    {
        var items = Data.GetInvenItemList(EItemCategory.Item).Take(13).ToList();
        var icons = items.ConvertAll(static item => new CItemIcon(EItemIconType.Item, item.strIcon, 1, item.nKey));
        UIPopupItemRecv.Open(icons, 1234);
        // The first item is there at once and the third is not, so the row is still being
        // revealed; the last must follow by itself within seven seconds.
        See(items[0].strName);
        Assert.False(Shows(items[2].strName));
        See(items[^1].strName, timeout: 7);
        CloseMessage("×1,234");

        UIPopupItemRecv.Open(icons);
        // An item not yet revealed shows a question mark. Tapping it reveals the rest at once: 0.1
        // seconds would be too short for the automatic way.
        PressItem("icon-question");
        See(items[^1].strName, timeout: 0.1f);
    }

    [Fact]
    public void The_cube_takes_five_cards_and_keeps_the_selection_after_sorting()
    {
        ChangeBag(static player => { player.AddItem(Cube, 1); player.AddItem(Card, 5); });
        Press("Items");
        PressItem("cube_mystery");
        Press("Use");
        // The label counts the cards not yet picked. Four taps take it from 6 to 2, one card too
        // few, so the cube answers with a message instead of opening.
        foreach (string remaining in (string[])["×6", "×5", "×4", "×3"]) Press(remaining);
        Press("Open the cube");
        Press("OK");
        Press("Sort");
        Press("Lowest first");
        Press("Sort");
        // The fifth card. It completes the selection only if the first four are still picked after
        // sorting.
        Press("×2");
        Press("Open the cube");
        CloseMessage("won't come back", "Open the cube");
        CloseMessage("You received");
        WaitForBag();
        Assert.Equal(0, Owned(Cube));
        // Cards and eggs are counted together, because the cube's reward may be either. Of 10,
        // five go in and one comes out, which leaves 6.
        Assert.Equal(10 - 5 + 1,
            new[] { EItemCategory.Card, EItemCategory.Egg }
                .SelectMany(Data.GetInvenItemList)
                .Sum(static stack => stack.nVolume));
    }

    [Fact]
    public void Sorting_clears_the_selection_and_survives_a_scene_change()
    {
        Press("Items");
        Press("Sell");
        // Something must be picked before sorting, or the empty selection afterwards would prove
        // nothing.
        PressItem("iron");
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
        // Only the direction is changed here. Timber, the largest stack, can move from first to
        // last only if the order by amount has outlived the change of scene.
        Assert.Equal(Timber, Data.GetInvenItemList(EItemCategory.Item)[^1].nKey);
    }
}
