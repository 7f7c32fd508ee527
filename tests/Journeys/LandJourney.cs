/*
 * Plays through fights for land, planting, harvests, buildings and guides in the field, with a
 * client and a server that hold separate states. The constructor enters the field, and a test then
 * picks an area with Visit, acts through taps and button presses, and waits with See or Until for
 * what the client shows. Changes made with OnServer or with a friend's transaction do not reach
 * the client by themselves: a test asks for the area again, enters the field again, or lets the
 * next action run into the outdated state on purpose. Time passes in two ways, through RunFor for
 * the running game and through Player.ServerClock for hours and days.
 */
using System.Numerics;
using Engine;
using EventSystem.Msg;
using Game;
using Server;
using Server.Operations;

namespace Tests.Journeys;

/// <summary>Winning, keeping and losing land in the field.</summary>
public sealed class LandJourney : InTheField
{
    /// <summary>
    /// Keys of three different tables: Seed counts inventory items, Bench goes into decoopt_key and
    /// the build event, and Clovercat goes to AddMonster. They cannot be exchanged for one another.
    /// </summary>
    const int Seed = 7000005, Bench = 1003, Clovercat = 1221141;

    static ZoneOwner Owner => ZoneOwner.Here;
    static int Coins => Data.GetGoodsCount(EGoodsType.Coin);

    public LandJourney()
    {
        // The seed is set before EnterField, so that the field is first loaded with it already in
        // place.
        OnServer(static player => player.World.Edit<Calendar>(0).Seed = 1);
        Settings.IsSpeedUp = true;
        EnterField();
    }

    /// <summary>Goes to the nearest area that meets a condition.</summary>
    void Visit(Func<Land, bool> condition)
    {
        var home = new AreaTile(Field.ZoneArea.X, Field.ZoneArea.Y);
        var position = (Lat: 0.0, Lon: 0.0);
        // Searches from 5 tiles below to 5 tiles above the current area on both axes. The current
        // area lies in that block too, so it can be chosen itself if it meets the condition. If no
        // land does, the test stops here with an exception. The position is carried out of the
        // transaction in a captured variable, and the field is entered only afterwards.
        OnServer(player => position = Land.Block(player, home.X - 5, home.Y - 5, home.X + 5, home.Y + 5)
            .Where(condition)
            .MinBy(land => land.Tile.DistanceTo(home))!.Tile.PointAt(0.5, 0.5));
        EnterField(new(position.Lat, position.Lon));
    }

    /// <summary>
    /// Needs a thing that exists: null fails at the first use of its node. The tap goes to 70% of
    /// the thing's height but at most 8 above its base, so a height of 10 is tapped at 7 and a
    /// height of 20 at 8 instead of 14.
    /// </summary>
    void TapThing(ZoneObject? thing)
    {
        Page.mGPSItemBox.SetMarkerList([]); // otherwise a creature might be in the way
        StandBefore(thing!.Node.Position, 22);
        TapWorld(thing.Node.Position + Vector3.UnitY * Math.Min(thing.Height * 0.7f, 8));
    }

    /// <summary>
    /// Reads the fruit from the sprites of the popup's figure, not from the tree in the field, so a
    /// test can compare the two. It closes the popups before it returns, and the caller has to tap
    /// again to go on with the tree.
    /// </summary>
    bool ShowsFruitInPopup(ZoneObject? tree)
    {
        TapThing(tree);
        Until(static () => Stage.Find<TreeFigure>() is not null, "the tree's popup");
        bool hasFruit = Stage.Find<TreeFigure>()!.Node.GetAllInChildren<Sprite>()
            .Exists(static sprite => sprite.Image == "Kolva");
        ClosePopups();
        return hasFruit;
    }

    /// <summary>
    /// Accepts the deck that the popup offers and returns once the fight is running, so that
    /// EndBattle or FinishBattle can follow directly. The player must be in an area with a seat
    /// that can be challenged.
    /// </summary>
    void Challenge()
    {
        TapThing(Page.Seat);
        Press("Fight");
        Press("Choose");
        Until(static () => BattleManager.Existing is { IsFighting: true }, "the battle", 60);
    }

    /// <summary>Ends the battle, and waits for the text of its result and for the field.</summary>
    void FinishBattle(bool win, string result)
    {
        EndBattle(win);
        See(result);
        // The scene and the state of the field are both checked, because the scene can be back
        // before the area has been entered, and the next tap of a test needs the area.
        Until(static () =>
            Screens.m_eCurScene == eSCENE_TYPE.ATTACK
                && Field.fieldState == BrakkaAttackContainer.FieldState.Area_Enter,
            "the field", 30);
    }

    /// <summary>
    /// Stops at the result page. Tests that break off or disturb the way back to the field call
    /// this instead of FinishBattle.
    /// </summary>
    void EndBattle(bool win)
    {
        RunFor(1);
        // The condition does the work here: whenever Until checks it, one more round ends with the
        // wanted outcome, until the result page is open. The number of rounds therefore need not
        // be known.
        Until(() =>
        {
            EndRound(win);
            return Screens.IsOpen(EUIPage.UIBrakkaResult);
        }, "the result", 60);
    }

    /// <summary>
    /// Confirms the cell but does not wait for the outcome, since that can be a tree, a place in a
    /// family or the choice of a deck. The caller waits for the one it expects.
    /// </summary>
    void Plant()
    {
        ChooseCell();
        Press("Plant");
    }

    /// <summary>
    /// Opens the choice of a cell and taps the ground that far from the player along Z. The default
    /// of 22 is within reach, while 40 is answered with "That's too far."
    /// </summary>
    void ChooseCell(float ahead = 22)
    {
        Page.mGPSItemBox.SetMarkerList([]);
        Press("Seed");
        CloseMessage("Plant a Kolva tree here?", "Plant");
        RunFor(1);
        TapWorld(Here + Vector3.UnitZ * ahead);
    }

    /// <summary>Lets a new friend take the area that the player is in. Returns the friend's sid.</summary>
    long LetFriendTakeArea(string name)
    {
        long friend = Join(name);
        var position = new AreaTile(Field.ZoneArea.X, Field.ZoneArea.Y).PointAt(0.3, 0.3);
        // Two transactions are needed: in the first the friend gets a deck and lists the area, and
        // in the second, a minute later, plants with deck 1. The point at 0.3, 0.3 lies inside the
        // tile but away from its middle.
        Player.Server.RunTransaction(friend, lora =>
        {
            GuardDecks.Of(lora); // adds the first deck
            FieldOperations.List(lora, new() { user_latitude = position.Lat, user_longitude = position.Lon });
        });
        Player.ServerClock.Now += TimeSpan.FromMinutes(1); // free land cannot be taken at once
        Player.Server.RunTransaction(friend, lora =>
            LandConquestOperations.Plant(lora,
                new() { deck_index = 1, latitude = position.Lat, longitude = position.Lon }));
        // The player's client has not been told yet and still shows the earlier owner. Callers
        // refresh the area or tap the seat before they rely on the friend as owner.
        return friend;
    }

    /// <summary>
    /// Needs land that the player may take without being asked for a deck. Besides the message it
    /// checks that the land is the player's, that the deck is marked as guarding and that the new
    /// tree can be tapped.
    /// </summary>
    void PlantOwnTree()
    {
        Plant();
        See("Your own Kolva tree", timeout: 15);
        ClosePopups();
        Assert.True(Owner.IsMe && Data.GetBrakkaDeck()!.bGuard && Page.Seat is KolvaTree { IsPickable: true });
    }

    /// <summary>Gives the player the area that they are in, with its tree or tower.</summary>
    void TakeOver()
    {
        OnServer(static player =>
        {
            var land = new Land(player, new(Field.ZoneArea.X, Field.ZoneArea.Y));
            // The player's tree or tower takes the place of the first thing on the land, so the
            // land must not be empty. Deck 1 becomes its guard.
            land.HandTo(player, deckIndex: 1, land.Things[0].Lat, land.Things[0].Lon);
        });
        // The handover happened on the server, so the client has to ask for the area before it can
        // show the new owner.
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        Until(static () => Owner.IsMe, "the player's own land");
    }

    /// <summary>Enters the field again at the same position, after some hours.</summary>
    void ReturnAfter(double hours)
    {
        Player.ServerClock.Now += TimeSpan.FromHours(hours);
        EnterField();
    }

    [Fact]
    public void Free_land_is_won_from_Diri_planted_and_harvested()
    {
        Press("Seed");
        Press("Plant");
        CloseMessage("You have to beat this land's tree first.");
        Challenge();
        FinishBattle(win: true, "The dark tree is gone!");
        CloseMessage("You beat Diri!");
        Assert.Null(Page.Seat);
        PlantOwnTree();
        // The player begins with three seeds, and the fight and the planting together have used
        // one.
        Assert.Equal(2, Data.GetInvenItemVolume(EItemCategory.Item, Seed));

        Press("Pick Kolva");
        See("×5");
        ClosePopups();
        ReturnAfter(8);
        // Counted after the return and just before the harvest, so that the difference of 5 comes
        // from this harvest alone.
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        Assert.True(Page.Seat is KolvaTree { HasFruit: true } && ShowsFruitInPopup(Page.Seat));
        Press("Pick Kolva");
        See("You picked 5 Kolva!");
        Until(static () => Page.Seat is KolvaTree { HasFruit: false }, "the bare tree");
        Assert.Equal(kolva + 5, Data.GetGoodsCount(EGoodsType.Kolva));

        // The first button opens a question, and the second confirms it.
        TapThing(Page.Seat);
        Press("Hide the tree");
        Press("Hide it");
        Until(static () => Page.Seat is KolvaTree { IsHidden: true }, "the hidden tree");
        AssertSameAsServer();
    }

    [Fact]
    public void A_win_over_Diri_still_counts_after_half_an_hour_in_the_area()
    {
        Challenge();
        FinishBattle(win: true, "The dark tree is gone!");
        CloseMessage("You beat Diri!");
        // The server's clock jumps while the player stays in the area. The refresh then brings an
        // answer for the later time, and the win has to outlast it for the planting to succeed.
        Player.ServerClock.Now += TimeSpan.FromMinutes(30);
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        PlantOwnTree();
    }

    [Fact]
    public void Picking_the_Kolva_of_a_tree_that_no_longer_exists_only_updates_the_area()
    {
        Visit(static land => land is { Owner: not null, IsPublic: false });
        TakeOver();
        // The land is given up without a refresh, so the client still offers the harvest of a tree
        // that the server no longer has. The press has to end in an update of the area and not in
        // the harvest popup.
        OnServer(static player => new Land(player, new(Field.ZoneArea.X, Field.ZoneArea.Y)).GiveUp());
        Press("Pick Kolva");
        Until(static () => Owner.IsNobody, "the change of the area");
        Assert.False(Screens.IsOpen(EUIPage.UIPopupFieldKolvaHarvest));
    }

    [Theory]
    [InlineData("over the border")]
    [InlineData("to the lobby")]
    public void A_win_over_Diri_no_longer_counts_once_the_player_has_left_the_area(string destination)
    {
        Challenge();
        FinishBattle(win: true, "The dark tree is gone!");
        CloseMessage("You beat Diri!");
        // Kept before the player leaves, so that both cases come back to the same spot and differ
        // only in the way out.
        var land = Page.mLocationMgr.Position;
        if (destination == "to the lobby") Player.EnterLobby();
        else
        {
            // One tile size along X from the centre of this area is the centre of the next one.
            // The wait makes sure that the client has noticed the border before the player goes
            // back.
            Page.mAvatar.Teleport(Page.mLocationMgr.zoneCenterPos + Vector3.UnitX * Page.mLocationMgr._tileSize);
            Until(static () => !Field.isDiriBattleWin, "the adjacent area");
        }
        EnterField(land);
        Assert.True(Page.Seat is KolvaTree { IsPickable: true }, "Diri's tree has grown again");
        Press("Seed");
        Press("Plant");
        CloseMessage("You have to beat this land's tree first.");
    }

    [Fact]
    public void A_win_over_Diri_that_the_server_could_not_save_is_reported_again_in_the_field()
    {
        // Requests to this path fail until RefusedPath is cleared, so the win is known to the
        // client while the server has not saved it.
        using var disk = new FullDisk { RefusedPath = "set_today_mission_complete.do" };
        Challenge();
        EndBattle(win: true);
        CloseMessage("Your battle is kept");
        // Cleared between the two messages: the first one needs the failure, and the second one
        // needs the repeated report to succeed.
        disk.RefusedPath = null;
        CloseMessage("win over Diri still counts towards today's missions");
        CloseMessage("You beat Diri!");
        PlantOwnTree();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_win_over_Diri_just_before_the_session_ends_counts_only_in_that_area(bool isThere)
    {
        var position = Page.mLocationMgr.Position;
        var wonArea = Field.ZoneArea;
        Challenge();
        // Stops at the result page, because the connection is to break before the player is back
        // in the field.
        EndBattle(win: true);
        LoseConnection(isServerReached: true, static () => { });
        // Visit takes the nearest match, which could be the won area itself, so that area is
        // excluded. In both cases the land belongs to nobody, and IsMineToTake alone tells the won
        // area from another free one.
        if (isThere) EnterField(position);
        else
            Visit(land =>
                land is { Owner: null, IsPublic: false } && land.Tile != new AreaTile(wonArea.X, wonArea.Y));
        Assert.Equal((true, isThere), (Owner.IsNobody, Owner.IsMineToTake));
    }

    [Fact]
    public void A_deck_that_has_lost_elsewhere_guards_a_won_area_only_if_it_is_chosen()
    {
        Challenge();
        FinishBattle(win: false, "The dark tree still stands.");
        Visit(static land => land is { Owner: not null, IsPublic: false });
        // Marks the area as beaten by the player without a battle, so the client has no winning
        // deck to use and must ask for one.
        OnServer(static player =>
            new Land(player, new(Field.ZoneArea.X, Field.ZoneArea.Y)).MarkBeaten(player, TimeSpan.FromMinutes(10)));
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        See("Plant your tree!");
        Plant();
        // PlantOwnTree would not do here, as it does not answer the question about the deck.
        Press("Choose");
        See("Your own Kolva tree", timeout: 15);
    }

    [Fact]
    public void Owned_land_is_won_taxed_lost_to_a_rival_and_won_back()
    {
        Visit(static land => land is { Owner: not null, IsPublic: false });
        int coins = Coins;
        Challenge();
        // The fee is already gone when the battle begins, whatever its result, and the opponent
        // bears the name of the land's owner.
        Assert.Equal((Owner.Name, coins - SystemValues.ChallengeCoins), (Data.GetMatchPlayer()!.strNickname, Coins));
        FinishBattle(win: true, "The guards are beaten!");
        CloseMessage("You won! Plant your tree");
        See("Plant your tree!");
        PlantOwnTree();
        Assert.False(Shows("Plant your tree!"));

        ReturnAfter(4);
        // Read again after the return, because the fee of the challenge has changed the amount
        // since the first reading.
        coins = Coins;
        Screens.OpenIntegratedManagement();
        Press("Collect");
        See("You collected 200 Coins!");
        Assert.Equal(coins + 200, Coins);
        ClosePopups();

        // the leader is left to guard alone, and time passes until a rival has beaten it
        OnServer(static player =>
        {
            var deck = GuardDecks.Of(player)[1];
            // The list has one place for each of the four members, and 0 leaves a place empty.
            GuardDecks.SetMembers(deck, [deck.roraz1_inven_sid, 0, 0, 0]);
        });
        // Goes on in steps of ten hours until the land has a takeover time, which means that a
        // rival has beaten the guards. The limit of 200 steps, or 2000 hours, keeps the test from
        // running forever, and the message expected below then fails.
        for (int i = 0; i < 200 && Owner.TakeoverSeconds == 0; i++)
        {
            Player.ServerClock.Now += TimeSpan.FromHours(10);
            NetAttack.RequestArea(EAreaRequestReason.Refresh);
            RunFor(0.1f);
        }
        See("Strengthen your guards!");
        // The winner, the name of the land and the time are kept now, because the player leaves
        // the field next and the land later changes hands.
        var rival = Owner.Winner;
        var land = Field.fieldZoneName;
        // The takeover time counts down from WarningHours, so the guards were beaten at now plus
        // the rest minus the whole. If the whole were 24 hours and 23 were left, that would be one
        // hour ago.
        var beatenAt = Player.ServerClock.Now.AddSeconds(Owner.TakeoverSeconds - 3600 * SystemValues.WarningHours);
        Player.EnterMap();
        Screens.OpenIntegratedManagement();
        See("In danger!");
        // Thirty hours in three steps let the takeover time run out, with a fresh entry into the
        // field after every step. Then the rival owns the land, and the deck is free again.
        for (int i = 0; i < 3; i++) ReturnAfter(10);
        Assert.Equal((rival, false), (Owner.Sid, Data.GetBrakkaDeck(1)!.bGuard));
        // Takes the last mail of this type, the one about this loss, should there be several.
        var news = Data.GetMailList().FindLast(static mail =>
            mail.m_nMailType == AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD)!;
        Assert.Equal((land, Owner.Name), (news.m_strKingAreaName, news.m_strAttackerName));
        // Compares the time to the hour, so a difference of minutes within that hour does not
        // matter.
        Assert.Contains($"since {beatenAt:MM-dd HH}", news.m_strMessage);

        Challenge();
        FinishBattle(win: true, "The guards are beaten!");
        CloseMessage("You won! Plant your tree");
        PlantOwnTree();
        AssertSameAsServer();
    }

    [Fact]
    public void A_lost_challenge_costs_its_coins_and_a_won_one_expires_with_the_takeover_time()
    {
        // without a family, the things besides the tree are ornaments, which help the guards
        Visit(static land =>
            land is { Owner: not null, IsPublic: false, Tenure.AllowsFamily: false } && land.Things.Count > 1);
        long ownerSid = Owner.Sid;
        var coins = Coins;
        Challenge();
        // The ornaments stand on the owner's land, so they add a bonus to the owner's side and
        // none to the challenger's.
        Assert.NotEmpty(BattleManager.Instance.Setup.Opponent!.DecoBonuses);
        Assert.Empty(BattleManager.Instance.Setup.Mine.DecoBonuses);
        FinishBattle(win: false, "The guards held their tree.");
        ClosePopups();
        Assert.Equal((ownerSid, coins - SystemValues.ChallengeCoins, 0), (Owner.Sid, Coins, Owner.TakeoverSeconds));

        Challenge();
        FinishBattle(win: true, "VICTORY");
        ClosePopups();
        // After the win the owner's tree is no longer shown, although the land still belongs to
        // the owner until it is planted or the time runs out.
        Assert.False(Page.Seat!.Node.Active);
        // Leaves 3 seconds of the takeover time. The refresh tells the client about them, and the
        // rest runs out while the test waits, so the end of the countdown itself is tested.
        Player.ServerClock.Now += TimeSpan.FromSeconds(Owner.TakeoverSeconds - 3);
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        See("Time is up.");
        Until(static () => Page.Seat!.Node.Active, "the owner's tree");
        Assert.Equal(ownerSid, Owner.Sid);
    }

    [Fact]
    public void Decks_show_their_odds_before_a_challenge_which_also_needs_a_seed()
    {
        // Takes the three seeds that the player begins with, so none is left and the popup asks
        // for one instead of showing the odds.
        EditAccount(static player => player.TakeItem(Seed, 3));
        TapThing(Page.Seat);
        Press("Fight");
        See("You need a Kolva tree seed to fight for the land.");
        Assert.False(Shows("Easy fight"));
        Back();
        EditAccount(static player => player.AddItem(Seed, 1));
        TapThing(Page.Seat);
        Press("Fight");
        See("Easy fight");
        ClosePopups();
        // The guards' points decide between the two ratings: Diri's tree in the first area counts
        // as easy, and guards with more than 2000 points count as hard for the same player.
        Visit(static land => land is { Owner: not null, IsPublic: false, GuardPoints: > 2000 });
        TapThing(Page.Seat);
        Press("Fight");
        See("Hard fight");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_challenge_continues_after_a_visit_to_the_bag(bool hasOwner)
    {
        if (hasOwner) Visit(static land => land is { Owner: not null, IsPublic: false });
        // The area and the opponent are kept before the detour, since the bag is another scene and
        // the field is built again after it. The challenge must still be aimed at the same land.
        var zone = Field.ZoneArea;
        var opponent = Owner.Name;
        TapThing(Page.Seat);
        Press("Fight");
        Until(() => CanPress("Choose"), "the decks");
        // Opens the slot directly, without a tap on the monster in the deck.
        new DeckSlot(Data.GetBrakkaDeck(1)!, 1).Open();
        Press("Raise it in the bag");
        Until(() => CanPress("Raise"), "the monster in the bag");
        Press("Close");
        Until(() => Screens.m_eCurScene == eSCENE_TYPE.ATTACK && CanPress("Swap"), "the monster in its slot", 30);
        // Closes the monster's slot, which is open again after the return, and leads back to the
        // decks.
        Back();
        Press("Choose");
        Until(static () => BattleManager.Existing is { IsFighting: true }, "the battle", 60);
        Assert.Equal((zone, opponent), (Field.ZoneArea, Data.GetMatchPlayer()!.strNickname));
        FinishBattle(win: true, "VICTORY");
        ClosePopups();
        PlantOwnTree();
    }

    [Theory]
    [InlineData(Clovercat)]
    [InlineData(1021216)] // has outgrown the deck's grade limit
    public void A_deck_gives_its_bonus_even_to_a_monster_that_outgrew_it_and_set_effects_count_too(int leader)
    {
        const int LowGradeDeck = 1006;
        var set = QZO.TBL.table_setdeck.Data._list[0];
        // Finds three monsters below grade 4 that belong to the first set of the table. With the
        // leader they fill the four places of the deck. The query runs when the list of members is
        // built.
        var setMembers = QZO.TBL.table_roraz.Data._list
            .Where(row => row._grade < 4 && SDeckSetEffect.Belongs(new(row._key, 0), set))
            .Take(3);
        EditAccount(player =>
            GuardDecks.SetMembers(GuardDecks.Add(player, LowGradeDeck),
                [player.AddMonster(leader).sid, .. setMembers.Select(row => player.AddMonster(row._key).sid)]));
        // Removes the first deck, so that the new one moves up and is the one that the popup
        // offers.
        OnServer(static player => GuardDecks.Of(player).List.RemoveAt(0));
        TapThing(Page.Seat);
        Press("Fight");
        See("Up to grade 3.");
        Press("Choose");
        Until(static () => BattleManager.Existing is { IsFighting: true }, "the battle", 60);
        // The bonus of the deck must be there for both leaders, also for the one above the limit
        // of grade 3.
        Assert.Single(BattleManager.Instance.Setup.Mine.DeckBonuses);
        Assert.NotEmpty(BattleManager.Instance.Setup.Mine.SetEffects);
    }

    [Fact]
    public void A_player_takes_a_square_by_tapping_its_tower()
    {
        Visit(static land => land is { Owner: null, IsPublic: true });
        EditAccount(static player => player.TakeItem(Seed, 3));
        Challenge(); // a tower needs no seed
        // The seeds come back after the fight has begun without them. The count of 3 at the end
        // then shows that taking a tower uses none.
        EditAccount(static player => player.AddItem(Seed, 3));
        FinishBattle(win: true, "VICTORY");
        CloseMessage("Tap the tower to take it before you leave.");
        TapThing(Page.Seat);
        RunFor(40); // the field refreshes the area again as soon as the question is closed
        Press("Take it");
        See("Your own tower.");
        RunFor(1);
        // The player has just taken this land, so the refresh after the question must not greet
        // them as a returning owner. The second before this check gives such a greeting time to
        // appear.
        Assert.False(Shows("Welcome back to your land!"));
        Assert.True(Owner is { IsMe: true, IsPrivate: false });
        Assert.Equal(3, Data.GetInvenItemVolume(EItemCategory.Item, Seed));
    }

    [Fact]
    public void A_square_that_a_rival_has_just_won_cannot_be_challenged()
    {
        Visit(static land => land is { Owner: not null, IsPublic: true });
        // Makes a rival the winner, so the land has a takeover time that does not belong to the
        // player. Both the tap on the tower and the Owner button have to refuse.
        OnServer(static player => new Land(player, new(Field.ZoneArea.X, Field.ZoneArea.Y))
            .MarkBeaten(player.Rivals.All[0], TimeSpan.FromMinutes(10)));
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        Until(static () => Owner.TakeoverSeconds > 0, "the change of the area");
        TapThing(Page.Seat);
        CloseMessage("No fighting and no hiding here right now.");
        Press("Owner");
        CloseMessage("No fighting and no hiding here right now.");

        long winner = 0;
        OnServer(player =>
        {
            winner = player.Rivals.All[0].Sid;
            var land = new Land(player, new(Field.ZoneArea.X, Field.ZoneArea.Y));
            var (lat, lon) = land.Tile.PointAt(0.5, 0.5);
            land.HandTo(player.Rivals.All[0], deckIndex: 0, lat, lon);
        });
        // No refresh is requested here: the client has to find out about the new owner by itself
        // within 40 seconds.
        Until(() => Owner.Sid == winner, "the new owner", 40);
    }

    [Fact]
    public void Changes_by_a_friend_in_the_same_area_appear_after_a_tap_or_a_walk()
    {
        long friend = LetFriendTakeArea("Lora");
        // The friend's tree stands on the server, but the client still shows free land. The tap on
        // the old seat brings the update.
        Assert.True(Owner.IsNobody);
        TapThing(Page.Seat);
        See("Lora");
        Assert.True(Owner.Sid == friend && Page.Seat is KolvaTree && Field.TakesTaps);

        var (x, y) = Field.ZoneArea;
        Player.Server.RunTransaction(friend,
            lora => LandCareOperations.AllowFamily(lora, new() { king_area_x = x, king_area_y = y, agree = true }));
        StandBefore(Page.mLocationMgr.zoneCenterPos);
        // Walks 16 seconds one way and 16 back. No refresh is requested, so the opened gate can
        // reach the client only through what the field does during the walk.
        foreach (var key in (Key[])[Key.W, Key.S])
        {
            Keys.Report(key, true);
            RunFor(16);
            Keys.Report(key, false);
        }
        Assert.True(Field.kingFieldZoneInfo!.use_family);
    }

    [Fact]
    public void From_a_distance_the_crown_leads_only_to_the_players_own_tower()
    {
        Visit(static land => land is { Owner: not null, IsPublic: true });
        Page.mGPSItemBox.SetMarkerList([]);
        var tower = Page.Seat!.Node.Position;
        // The button counts as the crown if it lies somewhere below a SeatSign, so its name and
        // image play no part.
        bool IsCrown(Widget widget) => widget is Button && widget.Node.GetInParents<SeatSign>() != null;
        StandBefore(tower, 25);
        Assert.Contains(Pressable(), IsCrown);
        // At 25 the crown of a stranger's tower can be pressed, and at 200 it cannot. Once the
        // tower is the player's own, the crown works from there and brings them to within 100 of
        // it.
        StandBefore(tower, 200);
        Assert.DoesNotContain(Pressable(), IsCrown);

        TakeOver();
        Press(IsCrown, "the crown");
        Until(() => Vector3.Distance(Here, tower) < 100, "the way there", 15);
    }

    [Fact]
    public void The_players_own_tree_has_a_sign_wherever_the_camera_looks()
    {
        Camera.SetWindowAspect(16f / 9);
        Visit(static land => land is { Owner: not null, IsPublic: false });
        TakeOver();
        StandBefore(Page.Seat!.Node.Position, 24);
        // Also finds the button while it is inactive, so the same node can be checked at every
        // angle, whether the sign is shown or not.
        var crown = Page.Node.GetInChildren<SeatSign>()!.Node.GetInChildren<Button>(inactive: true)!.Node;
        // Tries 18 directions, from 0 to 340 degrees in steps of 20.
        for (int angle = 0; angle < 360; angle += 20)
        {
            Page.mCameraControl.degree = angle;
            RunFor(0.1f);
            // A height below 0 in the viewport is under the lower edge of the window, so an active
            // crown there does not count. In that case SeatOffScreen must stand in for it.
            bool isVisible = crown.ActiveInTree && Camera.Ui!.WorldToViewport(crown.Position).Y >= 0;
            Assert.True(isVisible || Page.SeatOffScreen != null, $"no sign at {angle}°");
        }
    }

    [Fact]
    public void A_player_can_have_only_one_tree_in_a_family()
    {
        Visit(static land => land.Tenure.AllowsFamily);
        StandBefore(Page.mLocationMgr.zoneCenterPos + new Vector3(400, 0, 0));
        Plant();
        See("Your tree has joined the family of this land!", timeout: 15);
        Assert.True(CanPress("Pick Kolva"));
        // Taps both trees, that of the owner and the player's new one, which OwnTree must already
        // name. Neither shows fruit to the player yet.
        Assert.Equal((false, false),
            (ShowsFruitInPopup(Page.Seat), ShowsFruitInPopup(Page.Objects[Field.OwnTree!.sid])));
        StandBefore(Here + Vector3.UnitX * 60);
        ChooseCell();
        CloseMessage("You already have a tree on this land.");
        // This refusal ends the choice of a cell. A building that does not fit, in contrast,
        // leaves the player in that mode to try another place.
        Assert.False(Field.isBuildCamMode);
    }

    [Fact]
    public void A_building_that_is_removed_while_it_is_renamed_disappears()
    {
        long bench = 0;
        var site = Coordinates.FromWorld(Page.mLocationMgr.zoneCenterPos + new Vector3(200, 0, 0)).Rounded;
        OnServer(player => bench = LandBuildingOperations.Build(player,
            new() { decoopt_key = Bench, lat = site.latitude, lon = site.longitude }).object_sid);
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        Until(() => Page.Objects[bench] is not null, "the bench");
        TapThing(Page.Objects[bench]);
        Press("Name");
        Press("Rename");
        // The bench goes while the field for its name is still open, so the client sends a name
        // for something that the server no longer knows.
        OnServer(player =>
        {
            var land = Land.OfThing(player, bench);
            land.Remove(land.Find(bench)!);
        });
        // The line break at the end confirms the name.
        Type("Rest\n");
        CloseMessage("That's no longer there.");
        Until(() => Page.Objects[bench] is null && Field.TakesTaps, "the free field");
    }

    [Fact]
    public void A_building_is_placed_rotated_named_and_removed()
    {
        int coins = Coins;
        Page.mGPSItemBox.SetMarkerList([]);
        StandBefore(Page.mLocationMgr.zoneCenterPos + new Vector3(200, 0, 0));
        EventSystem.Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.buildObject, Bench));
        RunFor(1);
        // 40 ahead is too far, while 20 ahead is accepted. The refused tap leaves the plan open,
        // so the second tap needs no new event.
        TapWorld(Here + Vector3.UnitZ * 40);
        CloseMessage("That's too far.");
        var site = Here + Vector3.UnitZ * 20;
        TapWorld(site);
        Press("Put it here");
        // The pattern fits only a list of exactly one object, so a second building would fail the
        // test here. The bench must also have arrived in the field before it can be tapped.
        Until(static () => Field.zoneObjList is [var one] && Page.Objects[one.sid] is { IsPickable: true },
            "the bench", 15);
        var bench = Page.Objects[Field.zoneObjList[0].sid]!;
        Assert.Equal(coins - 4000, Coins);
        RunFor(2);

        StandBefore(site);
        EventSystem.Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.buildObject, Bench));
        RunFor(1);
        // The first bench occupies this spot. The tap is refused, but the mode stays on and has to
        // be left with Cancel.
        TapWorld(site);
        CloseMessage("It can't go here.");
        Assert.True(Field.isBuildCamMode);
        Press("Cancel");

        TapThing(bench);
        Press("Turn");
        // Turns at a speed of 2 for one second and then stops, which comes to about 60 degrees.
        // The range from 50 to 70 allows for the length of the frames.
        Page.Objects.Get<BuildingPlan>()!.Turning = 2;
        RunFor(1);
        Page.Objects.Get<BuildingPlan>()!.Turning = 0;
        Press("Put it here");
        Until(() => bench is Building { Angle: > 50 and < 70, Node.Active: true }, "the turned bench");
        RunFor(1);
        TapThing(bench);
        Press("Turn"); // begins at 0 degrees again
        Press("Put it here");
        Until(() => bench is Building { Angle: 0, Node.Active: true }, "the bench as it stood first");

        RunFor(1);
        TapThing(bench);
        Press("Name");
        Press("Rename");
        Type("Rest\n");
        Until(static () => Field.zoneObjList[0].deploy_name == "Rest" && Stage.Find<UIBuildingName>() != null,
            "the name");
        Press("Remove");
        See("Use one hammer to remove Rest?");
        Press(static widget => widget is PriceButton, "the hammer");
        // The variable still holds the bench, so this relies on == treating a removed object as
        // null. A test with "is null" would not become true.
        Until(() => bench == null, "the bench to sink", 15);
        Assert.True(Field.TakesTaps);
        AssertSameAsServer();
    }

    [Fact]
    public void A_guide_finds_the_tree_and_does_not_come_back()
    {
        const int Card = 1110001;
        long guide = 0;
        EditAccount(player =>
        {
            var cat = player.AddMonster(Clovercat);
            // The card is put into the monster, so that its way back into the bag can be checked
            // when the guide is gone.
            cat.option_1 = Card;
            guide = cat.sid;
        });
        Visit(static land => land is { Owner: not null, IsPublic: false });
        // With the camera turned away, the later check of its direction can pass only if the guide
        // has turned it to the tree.
        Page.mCameraControl.degree += 180; // away from the tree
        Press("Guide");
        See("Send a Clovercat");
        Press(static widget => widget.Get<RorazSlot>() != null, "the guide");
        See("Its cards go back into your bag.");
        Press(static widget => widget is PriceButton, "the price");
        Until(static () => Page.Objects.Get<GuideSearch>() is { Arrow: not null }, "the arrow", 15);
        RunFor(4);
        var direction = Vector3.Normalize(Page.Seat!.Node.Position - Here);
        // Both vectors have length 1, so the product is the cosine of the angle between them.
        // Above 0.99 the arrow is less than about 8 degrees off, and above 0.6 the camera is less
        // than about 53 degrees off.
        Assert.True(Vector3.Dot(direction, Page.Objects.Get<GuideSearch>()!.Arrow!.Forward) > 0.99f);
        Assert.True(Vector3.Dot(direction, Camera.Main!.Node.Forward) > 0.6f);
        Assert.Null(Data.GetInvenRoraz(guide));
        Assert.Equal(1, Data.GetInvenItemVolume(EItemCategory.Card, Card));
        AssertSameAsServer();

        EnterField();
        Until(static () => Page.IsGuideOut, "the arrow after a restart of the field");
        Challenge(); // the arrow does not prevent it
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_guide_whose_reply_was_lost_shows_the_way_until_the_player_leaves_the_area(bool wasSent)
    {
        EditAccount(static player => player.AddMonster(Clovercat));
        Visit(static land => land is { Owner: not null, IsPublic: false });
        var here = Page.mLocationMgr.Position;
        Press("Guide");
        Press(static widget => widget.Get<RorazSlot>() != null, "the guide");
        // The connection breaks during the payment. If the request reached the server, the guide
        // is on the way although the client got no reply, and entering the field must reveal it.
        LoseConnection(wasSent, () => Press(static widget => widget is PriceButton, "the price"));
        EnterField(here);
        Assert.Equal(wasSent, Page.IsGuideOut);
        if (!wasSent) return;

        Until(static () => Page.Objects.Get<GuideSearch>() is { Arrow: not null }, "the arrow", 15);
        // Crossing the border ends the search, and coming back to the same position must not start
        // it again.
        Page.mAvatar.Teleport(Page.mLocationMgr.zoneCenterPos + Vector3.UnitX * Page.mLocationMgr._tileSize);
        Until(static () => !Page.IsGuideOut, "the adjacent area");
        EnterField(here);
        Assert.False(Page.IsGuideOut);
    }

    [Theory]
    [InlineData(false, "Your own Kolva tree.")]
    [InlineData(true, "Your own tower.")]
    public void In_their_own_area_a_player_needs_no_guide(bool isPublic, string message)
    {
        Visit(land => land.Owner is not null && land.IsPublic == isPublic);
        TakeOver();
        Press("Guide");
        CloseMessage(message);
        Assert.True(Field.TakesTaps);
    }

    [Fact]
    public void The_dark_tree_does_not_stand_on_a_road_through_the_middle_of_its_area()
    {
        EnterField(new(37.948529, 127.369995));
        var (middle, ground) = (Page.mLocationMgr.zoneCenterPos, Page.mLocationMgr.Ground);
        // Checks the conditions of the case first: the middle is on a road but otherwise free, so
        // that nothing but the road can keep the tree from standing there.
        Assert.True(Owner.IsNobody && ground.IsOnRoad(middle) && ground.IsFree(middle, 6));
        Assert.False(ground.IsOnRoad(Page.Seat!.Node.Position));
        Assert.InRange(Vector3.Distance(Page.Seat.Node.Position, middle), 1, 20);
    }

    [Fact]
    public void A_guide_is_not_sent_if_a_rival_has_just_won_the_area()
    {
        EditAccount(static player => player.AddMonster(Clovercat));
        Visit(static land => land is { Owner: not null, IsPublic: false });
        // No refresh follows, so the client still offers the guide, and the refusal comes when the
        // price is paid. AssertSameAsServer at the end would notice a guide or a price that was
        // lost on one side.
        OnServer(static player => new Land(player, new(Field.ZoneArea.X, Field.ZoneArea.Y))
            .MarkBeaten(player.Rivals.All[0], TimeSpan.FromMinutes(10)));
        Press("Guide");
        Press(static widget => widget.Get<RorazSlot>() != null, "the guide");
        Press(static widget => widget is PriceButton, "the price");
        CloseMessage("No fighting and no hiding here right now.");
        Until(static () => Page.Seat is { Node.Active: false }, "the beaten tree");
        AssertSameAsServer();
    }

    [Fact]
    public void A_tree_that_a_friend_has_hidden_stays_visible_but_cannot_be_challenged()
    {
        long friend = LetFriendTakeArea("Lora");
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        Until(() => Owner.Sid == friend, "the friend's land");
        long seat = Owner.Seat;
        TapThing(Page.Seat);
        Until(() => CanPress("Fight"), "the challenge");
        // The friend hides the tree while the popup with the fight is already open, so the refusal
        // comes after the choice of a deck. The sid of the seat was read before, while the client
        // still knew it as open.
        Player.Server.RunTransaction(friend, lora => LandCareOperations.Hide(lora, new() { zoneObjectSid = seat }));
        Press("Fight");
        Press("Choose");
        CloseMessage("No fighting and no hiding here right now.");
        Until(static () => Field.IsSeatHidden, "the hidden tree");
        // The area counts as hidden, but the tree itself stays visible for the player. From then
        // on its popup offers no fight.
        Assert.True(Page.Seat is KolvaTree { IsHidden: false, Node.Active: true });
        Press("Owner");
        CloseMessage("No fighting and no hiding here right now.");
        TapThing(Page.Seat);
        See("No fighting and no hiding here right now.");
        Assert.False(CanPress("Fight"));
    }

    [Fact]
    public void A_tree_whose_guards_are_beaten_can_no_longer_be_hidden()
    {
        Visit(static land => land is { Owner: not null, IsPublic: false });
        TakeOver();
        OnServer(static player => new Land(player, new(Field.ZoneArea.X, Field.ZoneArea.Y))
            .MarkBeaten(player.Rivals.All[0], TimeSpan.FromMinutes(10)));
        // The client has not been asked to refresh, so it is the tap that has to bring the news of
        // the beaten guards before the popup offers its buttons.
        TapThing(Page.Seat);
        See("Your guards were beaten.");
        Assert.False(CanPress("Hide the tree"));
    }

    [Fact]
    public void A_tree_can_join_a_family_as_soon_as_a_friend_opens_the_gate()
    {
        long friend = LetFriendTakeArea("Lora");
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        Until(() => Owner.Sid == friend, "the friend's land");
        ChooseCell(ahead: 40);
        CloseMessage("That's too far.");
        // The refusal for the distance keeps the choice of a cell open, so a second tap is enough.
        // Now the tap is near enough, and the closed gate is the reason for the refusal.
        TapWorld(Here + Vector3.UnitZ * 22);
        CloseMessage("No tree can be planted there. This land's gate is closed.");
        var (x, y) = Field.ZoneArea;
        Player.Server.RunTransaction(friend,
            lora => LandCareOperations.AllowFamily(lora, new() { king_area_x = x, king_area_y = y, agree = true }));
        Plant();
        See("Your tree has joined the family of this land!", timeout: 15);
    }

    [Fact]
    public void A_tree_cannot_join_the_family_of_a_friend_who_has_just_lost_the_land()
    {
        long friend = LetFriendTakeArea("Lora");
        var (x, y) = Field.ZoneArea;
        Player.Server.RunTransaction(friend,
            lora => LandCareOperations.AllowFamily(lora, new() { king_area_x = x, king_area_y = y, agree = true }));
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        Until(() => Owner.Sid == friend, "the friend's land");
        // The cell is chosen while the gate is open and the friend owns the land. The land changes
        // hands before the confirmation, so the server has to refuse a place that the client had
        // accepted.
        ChooseCell();
        Player.Server.RunTransaction(friend, lora =>
        {
            var (lat, lon) = new AreaTile(x, y).PointAt(0.3, 0.3);
            new Land(lora, x, y).HandTo(lora.Rivals.All[0], deckIndex: 0, lat, lon);
        });
        Press("Plant");
        CloseMessage("No tree can be planted there.");
        Until(() => Owner.Sid != friend, "the new owner");
    }

    [Fact]
    public void A_player_who_has_won_an_area_can_take_it_even_if_its_owner_gives_it_up()
    {
        long friend = LetFriendTakeArea("Lora");
        var (x, y) = Field.ZoneArea;
        // The win has to be recorded before the friend gives up the land, since the test is about
        // a win that outlasts its owner.
        OnServer(player => new Land(player, x, y).MarkBeaten(player, TimeSpan.FromMinutes(10)));
        Player.Server.RunTransaction(friend, lora => new Land(lora, x, y).GiveUp());
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        See("Plant your tree!");
        Assert.True(Owner.IsNobody && Page.Seat == null);
        Plant();
        Press("Choose"); // the client does not know which deck has won
        See("Your own Kolva tree", timeout: 15);
    }

    [Fact]
    public void A_player_who_wins_an_area_after_it_was_given_up_is_told_that_it_is_too_late()
    {
        long friend = LetFriendTakeArea("Lora");
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        Until(() => Owner.Sid == friend, "the friend's land");
        var (x, y) = Field.ZoneArea;
        // Read before the challenge. The same amount at the end shows that the fee comes back when
        // the win can no longer count.
        int coins = Coins;
        Challenge();
        // The land is given up during the battle, so the client fights on for an owner who is
        // already gone.
        Player.Server.RunTransaction(friend, lora => new Land(lora, x, y).GiveUp());
        FinishBattle(win: true, "too late: things here have changed");
        CloseMessage("too late: things have changed on this land");
        Assert.Equal((coins, true, false), (Coins, Owner.IsNobody, Owner.IsMineToTake));
    }

    [Fact]
    public void The_popup_of_another_players_building_does_not_block_the_field()
    {
        Visit(static land => land is { Owner: not null, IsPublic: false }
            && land.Things.Any(static thing => thing.Kind == Thing.Building));
        TapThing(Page.Objects[Field.zoneObjList.Find(static one => one.deploy_type == ZoneObjects.Decoration)!.sid]);
        Until(static () => Screens.IsOpen(EUIPage.UIPopupBrakkaObjectM), "the popup");
        var previousPosition = Here;
        // Walks for a second with the popup open. More than 3 units of way show that the keys
        // still reach the field.
        Keys.Report(Key.S, true);
        RunFor(1);
        Keys.Report(Key.S, false);
        Assert.True(Vector3.Distance(previousPosition, Here) > 3 && Screens.IsOpen(EUIPage.UIPopupBrakkaObjectM));
        // One step back closes the popup and must not also ask about the way back to the lobby.
        Back();
        Assert.False(Screens.IsOpen(EUIPage.UIPopupBrakkaObjectM) || Shows("back to the lobby"));
    }
}
