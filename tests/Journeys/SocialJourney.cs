/*
 * Covers what passes between players: mail with rewards, friend requests, helpers and revenge, and
 * also the envoy and the collection book. Most tests put mail or progress on the server with
 * OnServer or a transaction of a second player, let the client request it, and then act through
 * the screens. Server changes made this way reach the client with a later reply or a restart, so
 * the order of preparing, requesting and looking matters. Several tests delay replies or change
 * the server behind the client's back to see which side wins.
 */
using Engine;
using Game;
using global::Server;
using global::Server.Operations;
using Tests.Battle;
using static Game.AccountMailboxVO;

namespace Tests.Journeys;

/// <summary>Mail, friends and the collection book.</summary>
public sealed class SocialJourney : BattleJourney
{
    static int Owned(EGoodsType goods) => Data.GetGoodsCount(goods);

    /// <summary>
    /// Replaces the whole mailbox on the server with what the caller sends, loads it into the
    /// client and opens the page. Clearing first lets tests count mails and press Collect without
    /// meeting older ones; an empty action gives an empty box.
    /// </summary>
    void OpenMail(Action<global::Server.Player> send)
    {
        OnServer(player =>
        {
            player.Edit<Mailbox>().List.Clear();
            send(player);
        });
        WaitForSuccess(Net.RequestMailList(0, 0, blocksInput: true)!);
        Press("Mail");
    }

    /// <summary>
    /// The search is limited to the mailbox because the same words occur elsewhere: the lobby, for
    /// example, has its own Friends button.
    /// </summary>
    void PressTab(string tab) =>
        Press(widget => widget.Node.GetInParents<UIMailbox>() != null && HasTextOrName(widget, tab), tab);

    [Fact]
    public void A_lost_rank_is_taken_back_from_the_mail_about_it()
    {
        OpenMail(static player =>
        {
            player.SendMail(MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL).From(player.Rivals.All[0]);
            player.Edit<Climber>().LostPlace = 50;
        });
        PressTab("Battles");
        // The first press opens the question about rank 50 and the second, after the text was
        // seen, confirms it.
        Press("Take back");
        See("Take back rank 50");
        Press("Take back");
        Until(static () => Data.GetAccount().nAbsoluteRank == 50, "the old rank");
        Until(() => !CanPress("Take back"), "nothing more to take back");
        PressTab("Rewards");
        See("You're back at absolute rank 50.");
        Assert.False(CanPress("Collect")); // it has no attachment
    }

    [Fact]
    public void A_mail_reports_that_a_friend_has_won_and_offers_revenge()
    {
        long me = Data.GetAccount().nSid;
        // without points, a defeat would cost nothing
        OnServer(static player => player.Set(AccountGoodsVO.GOODS_TYPE_ALTAR_POINT, 1200));
        WaitForSuccess(Net.RequestMailList(0, 0, blocksInput: true)!);
        int coins = Owned(EGoodsType.Coin);
        // Lora's whole battle happens in one transaction on the server, without a second client.
        // Her win is this player's defeat.
        Player.Server.RunTransaction(Join("Lora"), lora =>
        {
            lora.Edit<Duels>().Opponent = me;
            AltarOperations.Start(lora, new());
            // Start and Finish run one right after the other, so the beginning is moved back to
            // make the battle look a minute old when it is finished.
            lora.Edit<global::Server.Battle>().Began = lora.Now.AddMinutes(-1);
            long deck = lora.Read<Decks>().Of(ERorazDeckType.Altar)[0].sid;
            AltarOperations.Finish(lora, new() { target_account_sid = me, deck_sid = deck, win = true });
        });
        // Lora's battle took place on the server alone. This request brings the client both her
        // mail and the lower number of Coins.
        WaitForSuccess(Net.RequestMailList(0, 0, blocksInput: true)!);
        Assert.True(Owned(EGoodsType.Coin) < coins);
        Press("Mail");
        PressTab("Battles");
        See("Lora");
        Press("Revenge");
        Until(static () => Data.GetMatchPlayer()?.strNickname == "Lora", "her deck");
    }

    [Fact]
    public void A_friend_request_is_kept_while_a_list_is_full_and_both_players_can_accept_each_others()
    {
        long me = Data.GetAccount().nSid;
        long lora = Join("Lora");
        Player.Server.RunTransaction(
            lora, friend => CommunityOperations.SendRequest(friend, new() { friend_account_sid = me }));
        Press("Mail");
        PressTab("Friends");
        See("Lora");

        // One list is full in each pass: first this player's, then Lora's. Clearing it at the end
        // of the pass keeps the second refusal from being caused by the first list.
        foreach (long playerSid in (long[])[me, lora])
        {
            Player.Server.RunTransaction(playerSid, static player =>
            {
                var friends = player.Edit<Friends>().Since;
                // Counts down from -1 so that the invented friends have distinct numbers that
                // differ from those of real players. HasRoomForFriend ends the loop, so the limit
                // need not be known here.
                for (int unusedSid = -1; player.HasRoomForFriend; unusedSid--) friends.Add(unusedSid, player.Now);
            });
            Press("Accept");
            See("Your friend list or theirs is full.");
            Press("OK");
            // The refused request must still be in the mailbox, or it could not be accepted later.
            Assert.Single(Data.FindMailList(EMailCategoty.Friend));
            Player.Server.RunTransaction(playerSid, static player => player.Edit<Friends>().Since.Clear());
        }

        // Now requests exist in both directions, and Lora accepts first. The two are already
        // friends on the server when this player presses Accept on her older request, which must
        // succeed all the same and then disappear.
        OnServer(player => CommunityOperations.SendRequest(player, new() { friend_account_sid = lora }));
        Player.Server.RunTransaction(lora, friend =>
            CommunityOperations.Agree(friend, new() { mailbox_key = friend.Mails.Find(static mail => mail.Sender != 0)!.sid }));
        Press("Accept");
        See("You and Lora are now friends!");
        RunFor(1);
        Assert.Empty(Data.FindMailList(EMailCategoty.Friend));
        // Helpers include strangers, for whom bHelper is true; Lora must be listed as a friend.
        Assert.Contains(Data.GetHelperList(), helper => helper.nSid == lora && !helper.bHelper);
        Back();
        Press("Friends");
        See("Online now");
    }

    [Fact]
    public void A_new_friend_can_help_immediately()
    {
        long lora = Join("Lora");
        Press("Adventure");
        Until(() => CanPress("Enter"), "the road");
        // The friendship begins on the server after the road has opened, so Lora can be offered as
        // a helper only if the game learns of her at this late point.
        OnServer(player => player.Befriend(player.FindRequired(lora)));
        Press("Enter");
        Press("Lora");
        Until(() => Data.GetHelper()?.nSid == lora, "Lora beside the team");
    }

    [Fact]
    public void Receiving_the_mail_about_lost_land_frees_its_guards()
    {
        // Starts with an empty box, so that the mail about the land is the one thing that
        // receiving all can bring.
        OpenMail(static _ => { });
        var guards = Data.GetBrakkaDeckList()[0];
        // Marks the deck as guarding in the client's data alone; the mail received below has to
        // reset it.
        guards.bGuard = true;
        OnServer(static player =>
            player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD, MAILBOX_ITEM_TYPE_COIN, 0, 1));
        WaitForSuccess(Net.RequestMailRecvAll((int)EMailCategoty.Normal));
        // Reads the deck from Data again instead of using the variable above, so the check also
        // holds if the list has been replaced.
        Until(static () => !Data.GetBrakkaDeckList()[0].bGuard, "free guards");
    }

    [Fact]
    public void Rewards_are_received_singly_or_all_together_and_a_missing_mail_disappears()
    {
        var coins = Owned(EGoodsType.Coin);
        var kolva = Owned(EGoodsType.Kolva);
        var fruit = Data.GetInvenItemVolume(EItemCategory.Item, CRorazData.AwakeningFruit);
        OpenMail(static player =>
        {
            // The server's list then holds three mails with Coins at 0 to 2, Kolva at 3 and the
            // fruit at 4. The page offers the last one first, which is why the first Collect
            // brings ×2.
            for (int i = 0; i < 3; i++)
                player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_COIN, 0, 500);
            player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_KOLVA, 0, 7);
            player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_ITEM, CRorazData.AwakeningFruit, 2);
        });
        Press("Collect");
        See("×2!");

        // Takes away the Kolva mail, which the client still shows as next. Collecting it fails,
        // and it vanishes: of five mails, one was received and one was missing, so three remain.
        OnServer(static player => player.Edit<Mailbox>().List.RemoveAt(3)); // in another window
        Press("Collect");
        Press("OK");
        Assert.Equal(3, Data.GetMailList().Count);
        Press("Collect all");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupItemRecv), "the rewards");
        // The three remaining mails bring 1,500 Coins. Kolva is unchanged because its mail was
        // gone before it could be collected.
        Assert.Equal((coins + 1500, kolva, fruit + 2, 0),
            (Owned(EGoodsType.Coin), Owned(EGoodsType.Kolva),
                Data.GetInvenItemVolume(EItemCategory.Item, CRorazData.AwakeningFruit), Data.GetMailList().Count));
    }

    [Fact]
    public void A_late_list_of_friends_does_not_bring_back_the_previous_envoy()
    {
        // Only the list requested while the delay is set comes late. The change of envoy is
        // answered first, so the list still names the previous one when it arrives.
        DelayReplies(4);
        Press("Friends"); // requests the list
        DelayReplies(0);
        long envoy = Data.GetInvenRorazList().Find(static roraz => roraz.m_nSID != Account.nAgentRorazSID)!.m_nSID;
        WaitForSuccess(Net.RequestChangeAgent(envoy));
        // Has to last longer than the delay of 4, or the test would end before the old list
        // arrives and prove nothing.
        RunFor(6);
        Assert.Equal(envoy, Account.nAgentRorazSID);
    }

    [Fact]
    public void Collected_mails_do_not_return_with_a_slow_list_that_was_requested_before()
    {
        OpenMail(static player => player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_COIN, 0, 500));
        Back();
        // The same order as with the envoy: the list is requested before collecting and arrives
        // after it, still containing the collected mail. The wait of 5 at the end outlasts the
        // delay.
        DelayReplies(4);
        Press("Mail"); // shows the mails that are known, and requests the list again
        DelayReplies(0);
        Press("Collect all");
        Until(static () => !Data.HasMail(), "an empty box");
        RunFor(5);
        Assert.False(Data.HasMail());
    }

    [Fact]
    public void A_mail_disappears_when_it_expires()
    {
        OpenMail(static player => player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_COIN, 0, 500).expire_date =
            global::Server.Player.FormatTime(player.Now.AddSeconds(5)));
        Until(() => CanPress("Collect"), "the reward");
        // The limit of 8 leaves a margin after the five seconds for which the mail is valid.
        Until(() => !CanPress("Collect"), "an empty box", 8);
    }

    [Fact]
    public void Equal_items_are_shown_as_one_reward()
    {
        // Two mails with two fruits each must be added up to one entry with ×4, not shown as ×2
        // twice.
        OpenMail(static player =>
        {
            for (int i = 0; i < 2; i++)
                player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_ITEM,
                    CRorazData.AwakeningFruit, 2);
        });
        Press("Collect all");
        See("×4");
    }

    [Fact]
    public void A_reward_is_not_lost_when_the_bag_is_full()
    {
        int key = Data.GetInvenRorazList()[0].m_nKey;
        int capacity = Data.GetMaxInvenSlot(EItemCategory.Roraz);
        int owned = Data.GetInvenRorazList().Count;
        // One mail brings as many monsters as the bag can hold. As the player already owns at
        // least one, the sum exceeds the capacity wherever the bag started.
        OpenMail(player => player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_RORAZ, key, capacity));
        Press("Collect");
        See("You received");
        // After the restart the data comes from the server again, which shows that the monsters
        // were really stored and not just displayed.
        Restart();
        Assert.Equal(owned + capacity, Data.GetInvenRorazList().Count);
    }

    [Fact]
    public void A_friend_request_is_accepted_and_a_lost_defence_is_avenged()
    {
        // Helpers with bHelper set are not friends yet, so a request from this one is valid.
        long stranger = Data.GetHelperList().Find(static user => user.bHelper)!.nSid;
        OpenMail(player =>
        {
            player.SendMail(MAILBOX_TYPE_FRIEND_REQUEST).From(player.FindRequired(stranger));
            // the defeat has cost 300 coins and 8 mana
            player.SendMail(MAILBOX_TYPE_BATTLE_DEFENSE_FAIL, 300, 8).From(player.FindRequired(stranger));
        });
        PressTab("Friends");
        Press("Accept");
        See("are now friends!");
        RunFor(1);
        Assert.Single(Data.GetFriendList(), friend => friend.nSid == stranger);

        PressTab("Battles");
        See("-300");
        Press("Revenge");
        Press("Start");
        DecideRound(win: true);
        Press("To the altar", timeout: 60);
        UntilPage(EUIPage.UIAltar);
        RunFor(1);
        // Checks the last request of this kind that was sent: revenge must be reported against the
        // player who sent the mail, not against some other opponent.
        Assert.Equal(stranger, Last<ReqAltarBattleFinish>().target_account_sid);
        Assert.Empty(Data.FindMailList(EMailCategoty.Battle));
    }

    [Fact]
    public void A_player_is_found_befriended_fought_and_removed()
    {
        var stranger = Data.GetHelperList().Find(static user => user.bHelper)!;
        Press("Friends");
        Press("Find a friend");
        Type("Nobody7");
        Press("Search");
        See("No player has that name.");
        Press("OK");
        Back();
        Press("Find a friend");
        Type(stranger.strNickname);
        Press("Search");
        See($"Lv.{stranger.nLevel}");
        Press("Send request");
        See("Friend request sent.");

        Player.ServerClock.Now += TimeSpan.FromMinutes(21); // rivals answer within 20
        Restart();
        See($"You and {stranger.strNickname} are now friends!");
        Press("Friends");
        // There may be several friends, so the button is identified by the nickname on a label
        // beside it, under the same parent.
        void PressFriend() =>
            Press(widget =>
                widget.Name == "Friend"
                    && widget.Node.Parent!.GetAllInChildren<Label>().Any(label => label.Text == stranger.strNickname),
                "the friend");
        // Without tickets, Start must ask for a refill. Back has to decline it without spending
        // Kolva or leaving the page; the second attempt then accepts.
        OnServer(static player => player.Set(AccountGoodsVO.GOODS_TYPE_ALTAR_TICKET, 0));
        PressFriend();
        Press("Friendly battle");
        See("Challenge this friend to a friendly battle?");
        Press("Challenge");
        int kolva = Owned(EGoodsType.Kolva);
        Press("Start");
        See("A friendly battle costs an altar ticket.");
        Back();
        Assert.Equal((kolva, true), (Owned(EGoodsType.Kolva), Screens.IsOpen(EUIPage.UIAltarReady)));
        Press("Start");
        See("A friendly battle costs an altar ticket.");
        Press("Refill");
        Until(static () => AltarRules.Tickets > 0, "the tickets");
        Assert.Equal(kolva - SystemValues.AltarTicketPrice, Owned(EGoodsType.Kolva));
        Press("Start");
        DecideRound(win: true);
        See("VICTORY!");
        // The result must wait for a tap. After three seconds it is looked for with a very short
        // limit, so that it has to be visible already.
        RunFor(3);
        See("VICTORY!", timeout: 0.1f);
        Tap(default);
        UntilPage(EUIPage.UICommunity);
        Assert.Equal("", SentRequestNames); // the result is not reported to the server
        PressFriend();
        Press("Remove friend");
        Press("Remove");
        Until(() => Data.FindFriend(stranger.nSid) is null, "the removal");
    }

    [Fact]
    public void Another_envoy_is_chosen()
    {
        long before = Account.nAgentRorazSID;
        Press("Friends");
        Press("Agent");
        // Takes whichever monster in the popup is found first, so the new envoy's number is read
        // after the change and not chosen in advance.
        Press(static widget =>
            widget.Node.GetInParents<UIPopupCommunityRorazEntry>() != null && widget.Get<RorazSlot>() != null,
            "a monster");
        Until(() => Account.nAgentRorazSID != before, "the new envoy");
        long chosen = Account.nAgentRorazSID;
        Restart();
        Assert.Equal(chosen, Account.nAgentRorazSID);
    }

    [Fact]
    public void The_book_shows_every_card_once()
    {
        Press("Collection");
        Press("Cards");
        var list = Stage.Find<UIArchives>()!.Node.GetInChildren<UIScrollViewReuse>()!;
        // Keys that are equal in their last four digits belong to one card: 12,345 and 22,345
        // would both give 2,345. The book must have one entry for such a group, not one for each
        // grade.
        var cards = QZO.TBL.table_item.Data._list.FindAll(static row => CommonUtil.GetItemCategory(row._item_type) == EItemCategory.Card);
        // the keys of a card's grades are 10,000 apart
        Until(() => list.Count == cards.DistinctBy(static row => row._key % 10_000).Count(), "all cards");
    }

    [Fact]
    public void A_group_that_the_player_has_never_owned_can_be_viewed_at_every_grade()
    {
        static string ModelOf(int key) => TableManager.GetRoraz(key)!._model;
        // The last two keys are the two highest grades. Their models must differ, or the view
        // would look the same before and after the press and the test could not tell whether it
        // changed.
        var group = Data.GetArchiveList().Find(static group =>
            !group.IsMet && ModelOf(group.listRorazKey[^2]) != ModelOf(group.listRorazKey[^1]))!;
        Press("Collection");
        var page = Screens.GetUI<UIPopupArchiveRoraz>()!;
        page.SetRorazData(group);
        var view = page.Node.GetInChildren<ModelView>()!;
        Until(() => view.Model?.Name == ModelOf(group.listRorazKey[^1]), "the highest grade");
        Press(button => button.Node.Parent?.Name == "Grade" && HasTextOrName(button, "-"), "a lower grade");
        Until(() => view.Model?.Name == ModelOf(group.listRorazKey[^2]), "the lower grade");
    }

    [Fact]
    public void A_group_in_the_book_pays_each_of_its_rewards_once_and_only_when_earned()
    {
        var page = Data.GetArchiveList().Find(static group => !group.bRewardAble[0])!;
        // Sends the request directly and returns the server's own result, so the rule is tested
        // even where the page would not offer the button.
        eResult Ask(int kind) =>
            Player.Ask(new ReqDictionaryReceive { dic_key = page.nKey, reward_type = kind }).data.result;
        // Having met the lowest entry must not earn the reward for the highest grade.
        OnServer(player => player.AddToBook(page.nKey));
        Assert.Equal(eResult.Failed, Ask(ReqDictionaryReceive.REWARD_MAX_GRADE));
        OnServer(player => player.AddToBook(page.listRorazKey[^1], awakening: 6));
        // The entries were added on the server, so the client has to load the book again before
        // its page can offer the rewards.
        Restart();

        int kolva = Owned(EGoodsType.Kolva);
        Press("Collection");
        Screens.GetUI<UIPopupArchiveRoraz>()!.SetRorazData(page);
        // The first reward is pressed again at the end. If it were paid twice, the Kolva would
        // exceed the sum of the group's rewards.
        foreach (string reward in (string[])["First meeting", "Highest grade", "Fully awakened", "First meeting"])
        {
            Press(reward);
            RunFor(0.5f);
        }
        Assert.Equal((eResult.Failed, kolva + page.arrReward.Sum()),
            (Ask(ReqDictionaryReceive.REWARD_INIT), Owned(EGoodsType.Kolva)));
    }
}
