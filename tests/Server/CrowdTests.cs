/*
 * Checks that strangers on a shared server cannot crowd out or burden a player: accounts without a
 * name are refused nearly everything, gifts and mails are capped, and one address gets a limited
 * share of turns and connections. Join and Login decide whose data Ask, Arrange and Mails then
 * see, so their order matters. Arrange works on the player's state directly, and tests about days
 * move the shared clock. The tests about addresses use clients at different loopback addresses,
 * and Line measures how many requests wait for their turn.
 */
using System.Net.Sockets;
using Game;
using Server;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Tests.Server;

/// <summary>What strangers could do to players on a server that is open to many.</summary>
public sealed class CrowdTests : ServerTest
{
    List<AccountMailboxVO> Mails(int type) =>
        Ask(new ReqMailboxGetMailboxList()).data.mailboxList.FindAll(mail => mail.mailbox_type == type);

    [Fact]
    public void Who_has_no_name_gets_one_and_does_nothing_else()
    {
        long mara = Join("Mara").sid;
        Login("nameless");
        // The request type is the first type argument of the operation's own class, so an
        // operation in All whose class is not generic would throw here.
        var kinds = Operation.All.Values.ToLookup(static operation => operation.IsForNameless,
            static operation => operation.GetType().GenericTypeArguments[0]);
        // The list is exact and in ordinal order, so an operation that is newly opened to the
        // nameless must be added here.
        Assert.Equal(
            [nameof(ReqAccountCheckNickName), nameof(ReqAccountLogout), nameof(ReqAccountUpdateCharacterInfo), nameof(ReqKingAreaList),
                nameof(ReqKingDeckList), nameof(ReqKingMainInfo), nameof(ReqSessionCheck), nameof(ReqTutorial)],
            kinds[true].Select(static kind => kind.Name).Order(StringComparer.Ordinal));
        var refused = kinds[false]
            .Except([typeof(ReqAccountLogin), typeof(ReqSystemCheckVersion)])
            .Select(static kind => (ReqBase)Activator.CreateInstance(kind)!);
        // The \b keeps a result such as -10 from passing as -1.
        Assert.All(refused, request => Assert.Matches("\"data\":{\"result\":-1\\b", Post(request, "{}")));
        Assert.Equal(eResult.Failed, Result(new ReqAdventureStageStart { stage_key = 10010101, friend_sid = mara }));
        Ask(new ReqKingMainInfo { start_x = 27940, end_x = 27944, start_y = 12690, end_y = 12694 });
        // The tile is the middle of the area just viewed. A distance of int.MaxValue shows that
        // viewing it has put no home there.
        Arrange(static player => Assert.Equal(int.MaxValue, player.World.PlayerStats.Homes.DistanceTo(AreaTile.Of(27942, 12692))));
        Ask(new ReqAccountUpdateCharacterInfo { nick_name = "Lora", character_key = 1 });
        Ask(new ReqAdventureStageStart { stage_key = 10010101, friend_sid = mara });
    }

    [Fact]
    public void A_helper_gets_so_many_gifts_a_day()
    {
        long mara = Join("Mara").sid;
        Join("Lora");
        for (int i = 0; i < 10; i++)
        {
            Arrange(static player => player.Fill(GOODS_TYPE_BANANA));
            Ask(new ReqAdventureStageStart { stage_key = 10010101, friend_sid = mara });
        }
        Login("id of Mara");
        // The limit is on gifts and not on loans: ten loans bring six mails, but all ten are
        // counted.
        Assert.Equal(6, Mails(MAILBOX_TYPE_FRIEND_USED).Count);
        Assert.Equal(10, Ask(new ReqCommunityFriendList()).data.used_count);
    }

    [Fact]
    public void Who_borrows_today_leaves_the_gifts_of_days_that_the_helper_has_not_seen_yet()
    {
        long mara = Join("Mara").sid;
        Join("Lora");
        clock.Time = clock.Time.AddDays(1);
        void Borrow(DateTime moment) => Arrange(player =>
        {
            for (int i = 0; i < 10; i++) RivalFriends.SendHearts(player.Other(mara).At(moment), player);
        });
        Borrow(clock.Time);
        Borrow(clock.Time.AddDays(-1));
        Borrow(clock.Time);
        Login("id of Mara");
        // Six gifts for each of two days: today's first ten loans use up its six, yesterday's ten
        // have six of their own, and the last ten add none. Going back a day must not reset
        // today's count.
        Assert.Equal(12, Mails(MAILBOX_TYPE_FRIEND_USED).Count(static mail => mail.account_name == "Lora"));
    }

    [Fact]
    public void A_full_mailbox_lets_go_of_the_notices_of_which_there_are_most_and_of_no_present()
    {
        Join("Mara");
        Arrange(static player =>
        {
            player.SendReward(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, 1);
            player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL);
            // The single notice of a failed defense is older than these, so dropping merely the
            // oldest mails would lose it.
            for (int i = 0; i < 1000; i++) player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);
        });
        Assert.Equal(Player.MaxMails, Ask(new ReqMailboxGetMailboxList()).data.mailboxList.Count);
        Assert.NotEmpty(Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND));
        Assert.Single(Mails(MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL));

        int presents = Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count;
        // Presents alone now go beyond the limit. They all stay, and the notices of successful
        // defenses give way entirely.
        Arrange(static player =>
        {
            for (int i = 0; i < Player.MaxMails; i++)
                player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_COIN, amount: 5);
        });
        Assert.Equal(presents + Player.MaxMails, Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count);
        Assert.Empty(Mails(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS));
    }

    [Fact]
    public void Presents_wait_for_who_is_away_and_come_in_time_from_who_was()
    {
        Join("Mara");
        Arrange(static player => player.SendReward(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, 1));
        clock.Time = clock.Time.AddDays(40);
        Arrange(static player =>
        {
            for (int i = 0; i < Player.MaxMails; i++) player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);
        });
        Login("id of Mara");
        Assert.NotEmpty(Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND));

        // a friend comes back, whose land was lost long ago with Mara's tree on it
        Arrange(static player => player.At(player.Now.AddDays(-35))
            .SendMail(MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY, MAILBOX_ITEM_TYPE_ITEM, Attack_Item.Seed, 1));
        Assert.Single(Mails(MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY));
    }

    [Fact]
    public void Strangers_who_ask_to_be_friends_push_out_only_each_other()
    {
        Join("Mara");
        Arrange(static player =>
        {
            for (int i = 0; i < Player.MaxMails; i++) player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);
            for (int i = 0; i < 320; i++) player.SendMail(MAILBOX_TYPE_FRIEND_REQUEST, amount: i);
        });
        // Friend requests have room for 20 beside a full set of notices. Of the amounts 0 to 319
        // the newest, 300 to 319, remain.
        Assert.Equal(Player.MaxMails, Mails(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS).Count);
        Assert.Equal(Enumerable.Range(300, 20).Select(static i => (long)i),
            Mails(MAILBOX_TYPE_FRIEND_REQUEST).Select(static mail => mail.mailbox_item_value).Order());
    }

    [Fact]
    public void Presents_outlast_a_clock_that_was_years_ahead_or_behind()
    {
        Join("Mara");
        var now = clock.Time;
        // The years are counted from the same moment and do not add up, so each 0 brings the clock
        // back to the start.
        foreach (int years in new[] { 0, 5, 0, -26, 0 })
        {
            Ask(new ReqAttend());
            int presents = Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count;
            clock.Time = now.AddYears(years);
            Login("id of Mara");
            Arrange(static player => player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS));
            Assert.Equal(presents, Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count);
        }
        // Shows that attendance did add presents, as the equal counts above would also pass with
        // none.
        Assert.True(Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count > 2);
    }

    /// <summary>Stands in for an operation and counts those who have asked for it and wait for their turn.</summary>
    sealed class Line : Operation, IDisposable
    {
        readonly Operation operation;
        /// <summary>
        /// Requests that were read but have not begun to run. It is changed under the lock because
        /// requests can be read at the same time.
        /// </summary>
        int length;

        public int Longest { get; private set; }

        public Line(ReqBase request)
        {
            operation = All[request.Path];
            All[Path] = this;
        }

        /// <summary>
        /// The server looks up its operations in All, so the real one has to return before another
        /// test needs it.
        /// </summary>
        public void Dispose() => All[Path] = operation;

        public override string Path => operation.Path;
        public override bool IsForNameless => operation.IsForNameless;

        public override ReqBase? Read(string body)
        {
            lock (operation) Longest = Math.Max(Longest, ++length);
            return operation.Read(body);
        }

        public override ResData Run(Player player, ReqBase request)
        {
            // Counted down before the run, so a request whose turn has come no longer counts as
            // waiting.
            lock (operation) length--;
            return operation.Run(player, request);
        }

        public override ResData Refuse(eResult result) => operation.Refuse(result);
    }

    [Fact]
    public async Task Who_asks_for_very_much_at_once_holds_up_nobody_at_another_address()
    {
        const int Crowd = 40, AtOnce = 2;
        Join("Mara");
        using var crowd = ClientAt("127.0.0.2");
        using var friend = ClientAt("127.0.0.3");
        var missions = new ReqMissionList();
        var check = new ReqSessionCheck();
        using var crowdsLine = new Line(missions);
        using var friendsLine = new Line(check);
        // Post blocks until the reply comes, so each call gets a thread of its own instead of
        // using up the pool that the server in this process shares.
        Task AskAt(HttpClient http, ReqBase request) =>
            Task.Factory.StartNew(() => Post(request, Json.Write(request), http), TaskCreationOptions.LongRunning);
        static bool Comes(Func<bool> moment) => SpinWait.SpinUntil(moment, TimeSpan.FromMinutes(1));

        List<Task> asked = [];
        bool isInLine = false;
        // nobody has their turn before this ends, however long the friend's request takes on a busy machine
        Arrange(_ =>
        {
            asked.AddRange(Enumerable.Range(0, Crowd).Select(_ => AskAt(crowd, missions)));
            Comes(() => crowdsLine.Longest >= AtOnce);
            asked.Add(AskAt(friend, check));
            isInLine = Comes(() => friendsLine.Longest > 0);
        });
        await Task.WhenAll(asked);
        // Checked after all 40 were answered, so the line was not longer than 2 even while it
        // emptied. If a wait above timed out, one of the two values is wrong.
        Assert.Equal((true, AtOnce), (isInLine, crowdsLine.Longest));
    }

    [Fact]
    public void One_address_holds_so_many_connections_and_gets_new_ones_when_they_end()
    {
        const int Crowd = 100, Most = 64;
        // The test sends nothing on these sockets and expects no data, so one that can be read at
        // once has been closed.
        static bool IsClosed(Socket socket) => socket.Poll(0, SelectMode.SelectRead);
        using var friend = ClientAt("127.0.0.3");
        using var late = ClientAt("127.0.0.2");
        bool IsAnswered(HttpClient http)
        {
            try { return Post(new ReqSessionCheck(), "{}", http) != ""; }
            catch (HttpRequestException) { return false; }
        }
        var sockets = Enumerable.Range(0, Crowd)
            .Select(_ => Connect("127.0.0.2", new(server.Address.Host, server.Address.Port)))
            .ToList();
        Assert.True(SpinWait.SpinUntil(() => sockets.Count(IsClosed) >= Crowd - Most, TimeSpan.FromSeconds(10)));
        // Of 100 sockets 64 stay open and 36 are closed. The late client shares their address and
        // is turned away, while the friend at another address is served.
        Assert.Equal((true, false, Crowd - Most), (IsAnswered(friend), IsAnswered(late), sockets.Count(IsClosed)));
        sockets.ForEach(static socket => socket.Dispose());
        Assert.True(SpinWait.SpinUntil(() => IsAnswered(late), TimeSpan.FromSeconds(10)));
    }

    [Fact]
    public void The_map_lists_no_more_than_it_shows()
    {
        Join("Mara");
        // Both ends belong to the area: side 5 gives 100 to 104, which is five tiles, and side 121
        // gives 100 to 220.
        eResult List(int side) => Result(new ReqKingMainInfo { start_x = 100, end_x = 99 + side, start_y = 100, end_y = 99 + side });
        Assert.Equal((eResult.Success, eResult.Failed), (List(5), List(121)));
        // The summary does not refuse the range from 100 to 220 but counts only 120 tiles in each
        // direction, 14400 in all.
        Assert.Equal(120 * 120,
            Ask(new ReqKingAreaSummeryInfo
            {
                start_x = 100, end_x = 220, start_y = 100, end_y = 220,
            }).data.kingAreaSummeryInfoVo.brakka_count);
    }
}
