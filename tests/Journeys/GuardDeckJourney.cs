/*
 * Exercises the player's territory decks: buying, filling, skill orders, cards, guard duty and
 * choice. State is set up on the server with `OnServer` or `EditAccount`, or by asking directly
 * with `Player.Ask`; the decks are then worked on from the map or the field, and several journeys
 * compare the game's copy with the server's. `Guards` counts decks from 1, as the requests do,
 * while `GuardDecks.Of` is indexed from 0, so `Guards(2)` is `Of(player)[1]`. Slots count from 0.
 */
using Engine;
using Game;
using Game.Country;
using Server;

namespace Tests.Journeys;

/// <summary>Territory decks are bought, filled and chosen, on the map and in the field.</summary>
public sealed class GuardDeckJourney : InTheTerritory
{
    const int HillDeck = 2, FireDeck = 1001, WeakMight = 1110001;

    /// <summary>Adds a monster to the first deck. It has an icon that none of the player's others have.</summary>
    CRorazData AddMember(EAttribute attribute, int slot = 3)
    {
        long sid = 0;
        // A kind whose icon the player doesn't own yet, so that its tile can be told from the
        // others. `First` throws if the table has none.
        var kind = QZO.TBL.table_roraz.Data._list.Select(static row => new CBaseRoraz(row._key))
            .First(roraz =>
                roraz.m_eAttribute == attribute
                    && !Data.GetInvenRorazList().Exists(owned => owned.m_strIconName == roraz.m_strIconName));
        EditAccount(player => sid = player.AddMonster(kind.m_nKey).sid);
        // The monster has to exist on the server before it can be placed. A later call with the
        // same slot replaces the earlier monster, which stays in the inventory.
        Player.Ask(new ReqKingUpdateDeck { deck_index = 1, roraz_position = slot, roraz_inven_sid = sid });
        return Data.GetInvenRoraz(sid)!;
    }

    void OpenDecks()
    {
        EnterMap();
        Press("Territory decks");
        See("Skylar's territory decks");
    }

    [Fact]
    public void The_list_scrolls_to_a_deck_that_was_just_bought()
    {
        OnServer(static player =>
        {
            for (int i = 0; i < 6; i++) GuardDecks.Add(player, HillDeck);
        });
        OpenDecks();
        RunFor(0.5f);
        // The six decks added and the one from the start.
        Assert.Equal(7, Data.GetBrakkaDeckList().Count);
        Press("More decks");
        PressIn<BrakkaDeckBuy>("Fire Deck", "60");
        Press("Buy");
        See("Fire Deck");
    }

    [Fact]
    public void A_deck_is_bought_filled_from_another_given_a_skill_order_and_emptied()
    {
        // Both go to slot 3, so the fire monster pushes the water one out and is itself in the
        // Meadow Deck when it is picked for the Fire Deck.
        var waterMonster = AddMember(EAttribute.Water);
        var fireMonster = AddMember(EAttribute.Fire);
        OpenDecks();
        Assert.False(CanPress("Choose"));
        Press("More decks");
        PressIn<BrakkaDeckBuy>("Fire Deck", "60");
        CloseMessage("Buy the Fire Deck for 60 Kolva?", "Buy");
        PressSlot("Fire Deck", 1);
        Pick(waterMonster);
        See("No fit");
        Pick(fireMonster);
        Until(() => Guards(2).Slots[1] == fireMonster, "the reply");
        AssertDecksSameAsServer();

        PressIn<BrakkaKnightDeck>("Fire Deck", "Skill order");
        Press(static widget => widget.Get<RorazSlot>() != null, "the member");
        Press("Repeat the order");
        Press("Done");
        AssertDecksSameAsServer();
        // The list holds each slot's turn, 0 for none: the only member, in slot 1, comes first.
        Assert.Equal([0, 1, 0, 0], Guards(2).listSkillOrder);

        PressSlot("Fire Deck", 1);
        Press("Take out");
        // The method is bound to the deck object found now, so it relies on the reply changing
        // that object in place.
        Until(Guards(2).IsEmpty, "the reply");
        AssertDecksSameAsServer();
        Back();
        Assert.False(Screens.IsAnyPopupOpen);
    }

    [Fact]
    public void Monsters_that_leave_a_deck_are_removed_from_its_skill_order()
    {
        long released = AddMember(EAttribute.Fire).m_nSID;
        long takenOut = AddMember(EAttribute.Water, slot: 2).m_nSID;
        // Slot 1 gets turn 2, slot 2 turn 3 and slot 3 turn 1: [0, 2, 3, 1]. Releasing slot 3
        // leaves [0, 2, 3, 0] and emptying slot 2 leaves [0, 2, 0, 0]; the remaining turns are not
        // renumbered.
        Player.Ask(
            new ReqKingUpdateDeckSkillOrder { deck_index = 1, skill_order2 = 2, skill_order3 = 3, skill_order4 = 1 });
        Player.EnterLobby();
        NetManager.Instance.RequestInvenRorazReturn([released]);
        Until(() => Data.GetInvenRoraz(released) is null, "the release");
        Assert.Equal([0, 2, 3, 0], Guards(1).listSkillOrder);
        Press("OK");

        OpenDecks();
        PressSlot("Meadow Deck", 2);
        Press("Take out");
        Until(() => !Guards(1).listRorazSid.Contains(takenOut), "the reply");
        Assert.Equal([0, 2, 0, 0], Guards(1).listSkillOrder);
        AssertDecksSameAsServer();
    }

    [Fact]
    public void A_monster_gets_a_card_on_the_map_and_is_shown_again_after_a_visit_to_the_bag()
    {
        EditAccount(static player => player.AddItem(WeakMight, 1));
        var second = Guards(1).Slots[1]!;
        OpenDecks();
        PressSlot("Meadow Deck", 1);
        Assert.False(CanPress("Raise") || CanPress("Lock"));
        Press("Red slot");
        Press("Attack +3%");
        Press("Equip");
        Until(() => second.CardKeyIn(0) == WeakMight, "the card");

        Press("Raise it in the bag");
        Until(() => CanPress("Raise"), "the monster in the bag");
        Press("Close");
        // Closing the bag must lead back to the map and open the same slot again, and the stored
        // return must be used up by then.
        Until(() => Stage.SceneName == "Scene_GoogleMap" && CanPress("Swap"), "the monster in its slot");
        Assert.True(Shows(second.m_strName) && Screens.m_cSceneReturn is null);
        Back();
        Until(() => CanPress("More decks"), "the list below it");
        AssertDecksSameAsServer();
    }

    [Fact]
    public void A_deck_shows_its_terms_and_which_bonus_counts_and_dims_none_of_its_fighters()
    {
        const int Dewshell = 1021216; // leads with the bonus that the deck gives, and no longer fits it
        // Sets the leader directly on the server, because the deck's page would turn away a
        // monster that doesn't fit.
        EditAccount(static player =>
            GuardDecks.Add(player, FireDeck).roraz1_inven_sid = player.AddMonster(Dewshell).sid);
        OpenDecks();
        See("Fire only. Attack +10%");
        See("The Dewshell bonus counts instead.");
        See("To challenge");
        Assert.DoesNotContain(UIPopupBrakkaDeckList.Page.List.Node.GetAllInChildren<Sprite>(),
            static sprite => sprite.Image == "panel-white"); // which dims a monster

        UIPopupBrakkaDeckList.Page.Open(static (_, _) => { }, challengeCost: false, showSelect: true, toGuard: true);
        See("Choose");
        Assert.False(Shows("To challenge"));
    }

    [Fact]
    public void A_monster_that_has_gone_on_guard_cannot_be_moved_and_is_then_shown_on_guard()
    {
        OnServer(static player => GuardDecks.Add(player, FireDeck));
        var fireMonster = AddMember(EAttribute.Fire);
        OpenDecks();
        PressSlot("Fire Deck", 0);
        // Changed only after the slot was opened, so the game doesn't know yet and the refusal has
        // to come from the server.
        OnServer(static player => GuardDecks.Of(player)[1].use_deck = true);
        Pick(fireMonster);
        CloseMessage("is on guard right now");
        AssertDecksSameAsServer();
        Assert.True(fireMonster.m_bInGuardDeck && Guards(2).IsEmpty());
    }

    [Fact]
    public void Only_free_guides_are_listed_and_they_can_be_sent_only_where_they_know_the_way()
    {
        const int Thistlecat = 1331124;
        EditAccount(static player =>
        {
            // Two of the same kind, one locked: the list of guides must show the other alone.
            player.AddMonster(Thistlecat).lock_flag = 1;
            _ = player.AddMonster(Thistlecat);
        });
        var free = Data.GetInvenRorazList().Single(static roraz => roraz is { m_nKey: Thistlecat, m_bLocked: false });
        EnterField();
        foreach (var zone in (EAreaType[])[EAreaType.Private, EAreaType.Public])
        {
            Field.fieldZoneCondition = (int)zone;
            UIPopupBrakkaSpecifiedRoraz.OpenSpecificRoraz(UIPopupBrakkaSpecifiedRoraz.TowerGuide, "Guides");
            Assert.Single(UIPopupRorazEntry.Page.List.Node.GetAllInChildren<RorazSlot>());
            Pick(free);
            See(zone == EAreaType.Public ? "It won't come back." : "only knows its way around a square");
            Assert.Equal(zone == EAreaType.Public, CanPress("Send"));
            Back();
            // The popup must be gone before the next round opens it for the other zone.
            Until(static () => Field.TakesTaps, "the open field");
        }
    }

    [Fact]
    public void Only_a_free_deck_with_a_leader_can_be_chosen_and_only_with_enough_coins()
    {
        OnServer(static player => GuardDecks.Add(player, FireDeck));
        (int Deck, long Sid) chosen = default;
        // Opens the list anew with a callback that records the choice. The 7 is only passed
        // through, to be found again in `chosen`; a refused choice leaves `chosen` at its default.
        void Choose(bool costs = true)
        {
            UIPopupBrakkaDeckList.Page.Open((deck, sid) => chosen = (deck, sid), sid: 7, costs, showSelect: true);
            PressIn<BrakkaKnightDeck>("Meadow Deck", "Choose");
        }

        EnterField();
        OnServer(static player => GuardDecks.Of(player)[1].use_deck = true);
        Choose();
        CloseMessage("This deck is on guard.");
        PressIn<BrakkaKnightDeck>("Fire Deck", "Choose");
        CloseMessage("This deck has no leader.");
        Assert.Equal(default, chosen);

        OnServer(static player => GuardDecks.Of(player)[1].use_deck = false);
        // Pays away every coin, so that the choice works only when it costs nothing.
        EditAccount(static player =>
            player.Pay(AccountGoodsVO.GOODS_TYPE_COIN, player.Count(AccountGoodsVO.GOODS_TYPE_COIN)));
        Choose(costs: false);
        Assert.Equal(((1, 7L), true), (chosen, Field.TakesTaps));
        Choose();
        Press("To the shop");
        Until(static () => Screens.IsOpen(EUIPage.UIShopGoods), "the lobby's shop");
    }

    [Fact]
    public void Guards_are_free_as_soon_as_their_area_is_lost_even_if_no_tax_is_due()
    {
        var tile = AreaTile.At(Geo.Start.Latitude, Geo.Start.Longitude);
        var (lat, lon) = tile.PointAt(0.5, 0.5);
        OnServer(player => new Land(player, tile).HandTo(player, deckIndex: 1, lat, lon));
        Player.EnterLobby();
        Assert.True(Guards(1).bGuard);

        OnServer(player =>
        {
            var land = new Land(player, tile);
            // Takes the tax first, so that none is due when the area changes hands and the loss
            // alone has to free the guards.
            land.CollectTax();
            land.HandTo(player.Rivals.All[0], deckIndex: 0, lat, lon);
        });
        NetManager.Instance.RequestMissionList(); // any reply reports new mail
        Until(static () => !Guards(1).bGuard, "the guards to be free");
    }
}
