using System.Net.Sockets;
using Game;
using Server;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Tests.Server;

/// <summary>What strangers could do to other players on a public server.</summary>
public sealed class PublicServerTests : ServerTest
{
    List<AccountMailboxVO> Mails(int type) =>
        Ask(new ReqMailboxGetMailboxList()).data.mailboxList.FindAll(mail => mail.mailbox_type == type);

    [Fact]
    public void An_account_without_a_name_can_only_choose_one()
    {
        long mara = Join("Mara").sid;
        Login("nameless");
        var kinds = Operation.All.Values.ToLookup(static operation => operation.IsForNameless,
            static operation => operation.GetType().GenericTypeArguments[0]);
        Assert.Equal(
            [nameof(ReqAccountCheckNickName), nameof(ReqAccountLogout), nameof(ReqAccountUpdateCharacterInfo), nameof(ReqKingAreaList),
                nameof(ReqKingDeckList), nameof(ReqKingMainInfo), nameof(ReqSessionCheck), nameof(ReqTutorial)],
            kinds[true].Select(static kind => kind.Name).Order(StringComparer.Ordinal));
        var refused = kinds[false]
            .Except([typeof(ReqAccountLogin), typeof(ReqSystemCheckVersion)])
            .Select(static kind => (ReqBase)Activator.CreateInstance(kind)!);
        Assert.All(refused, request => Assert.Matches("\"data\":{\"result\":-1\\b", Post(request, "{}")));
        Assert.Equal(eResult.Failed, Result(new ReqAdventureStageStart { stage_key = 10010101, friend_sid = mara }));
        Ask(new ReqKingMainInfo { start_x = 27940, end_x = 27944, start_y = 12690, end_y = 12694 });
        Arrange(static player => Assert.Equal(int.MaxValue, player.World.PlayerStats.Homes.DistanceTo(AreaTile.Of(27942, 12692))));
        Ask(new ReqAccountUpdateCharacterInfo { nick_name = "Lora", character_key = 1 });
        Ask(new ReqAdventureStageStart { stage_key = 10010101, friend_sid = mara });
    }

    [Fact]
    public void A_player_whose_monster_is_borrowed_gets_a_limited_number_of_gifts_a_day()
    {
        long mara = Join("Mara").sid;
        Join("Lora");
        for (int i = 0; i < 10; i++)
        {
            Arrange(static player => player.Fill(GOODS_TYPE_BANANA));
            Ask(new ReqAdventureStageStart { stage_key = 10010101, friend_sid = mara });
        }
        Login("id of Mara");
        Assert.Equal(6, Mails(MAILBOX_TYPE_FRIEND_USED).Count);
        Assert.Equal(10, Ask(new ReqCommunityFriendList()).data.used_count);
    }

    [Fact]
    public void Gifts_of_an_earlier_day_that_are_booked_late_have_their_own_limit()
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
        Assert.Equal(12, Mails(MAILBOX_TYPE_FRIEND_USED).Count(static mail => mail.account_name == "Lora"));
    }

    [Fact]
    public void A_full_mailbox_drops_the_most_frequent_news_and_never_an_attachment()
    {
        Join("Mara");
        Arrange(static player =>
        {
            player.SendReward(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, 1);
            player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL);
            for (int i = 0; i < 1000; i++) player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);
        });
        Assert.Equal(Player.MaxMails, Ask(new ReqMailboxGetMailboxList()).data.mailboxList.Count);
        Assert.NotEmpty(Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND));
        Assert.Single(Mails(MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL));

        int presents = Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count;
        Arrange(static player =>
        {
            for (int i = 0; i < Player.MaxMails; i++)
                player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_COIN, amount: 5);
        });
        Assert.Equal(presents + Player.MaxMails, Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count);
        Assert.Empty(Mails(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS));
    }

    [Fact]
    public void Attachments_do_not_expire_while_a_player_is_away_or_when_sent_late()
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

        // land with Mara's tree was lost 35 days ago, but is only processed now that its holder returns
        Arrange(static player => player.At(player.Now.AddDays(-35))
            .SendMail(MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY, MAILBOX_ITEM_TYPE_ITEM, Attack_Item.Seed, 1));
        Assert.Single(Mails(MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY));
    }

    [Fact]
    public void Friend_requests_replace_only_other_friend_requests()
    {
        Join("Mara");
        Arrange(static player =>
        {
            for (int i = 0; i < Player.MaxMails; i++) player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);
            for (int i = 0; i < 320; i++) player.SendMail(MAILBOX_TYPE_FRIEND_REQUEST, amount: i);
        });
        Assert.Equal(Player.MaxMails, Mails(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS).Count);
        Assert.Equal(Enumerable.Range(300, 20).Select(static i => (long)i),
            Mails(MAILBOX_TYPE_FRIEND_REQUEST).Select(static mail => mail.mailbox_item_value).Order());
    }

    [Fact]
    public void Attachments_survive_a_clock_that_was_years_ahead_or_behind()
    {
        Join("Mara");
        var now = clock.Time;
        foreach (int years in new[] { 0, 5, 0, -26, 0 })
        {
            Ask(new ReqAttend());
            int presents = Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count;
            clock.Time = now.AddYears(years);
            Login("id of Mara");
            Arrange(static player => player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS));
            Assert.Equal(presents, Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count);
        }
        Assert.True(Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count > 2);
    }

    /// <summary>Replaces an operation, and counts its requests that were read but have not run yet.</summary>
    sealed class QueueCounter : Operation, IDisposable
    {
        readonly Operation operation;
        int length;

        public int MaxLength { get; private set; }

        public QueueCounter(ReqBase request)
        {
            operation = All[request.Path];
            All[Path] = this;
        }

        public void Dispose() => All[Path] = operation;

        public override string Path => operation.Path;
        public override bool IsForNameless => operation.IsForNameless;

        public override ReqBase? Read(string body)
        {
            lock (operation) MaxLength = Math.Max(MaxLength, ++length);
            return operation.Read(body);
        }

        public override ResData Run(Player player, ReqBase request)
        {
            lock (operation) length--;
            return operation.Run(player, request);
        }

        public override ResData Refuse(eResult result) => operation.Refuse(result);
    }

    [Fact]
    public async Task Many_requests_from_one_address_do_not_delay_those_from_another()
    {
        const int Crowd = 40, AtOnce = 2;
        Join("Mara");
        using var crowd = ClientAt("127.0.0.2");
        using var friend = ClientAt("127.0.0.3");
        var missions = new ReqMissionList();
        var check = new ReqSessionCheck();
        using var crowdQueue = new QueueCounter(missions);
        using var friendQueue = new QueueCounter(check);
        Task AskAt(HttpClient http, ReqBase request) =>
            Task.Factory.StartNew(() => Post(request, Json.Write(request), http), TaskCreationOptions.LongRunning);
        static bool WaitUntil(Func<bool> moment) => SpinWait.SpinUntil(moment, TimeSpan.FromMinutes(1));

        List<Task> asked = [];
        bool isFriendQueued = false;
        // no request runs before this ends, however slow the machine is
        Arrange(_ =>
        {
            asked.AddRange(Enumerable.Range(0, Crowd).Select(_ => AskAt(crowd, missions)));
            WaitUntil(() => crowdQueue.MaxLength >= AtOnce);
            asked.Add(AskAt(friend, check));
            isFriendQueued = WaitUntil(() => friendQueue.MaxLength > 0);
        });
        await Task.WhenAll(asked);
        Assert.Equal((true, AtOnce), (isFriendQueued, crowdQueue.MaxLength));
    }

    [Fact]
    public void The_connections_per_address_are_limited_and_free_again_when_they_end()
    {
        const int Crowd = 100, MaxConnections = 64;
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
        Assert.True(
            SpinWait.SpinUntil(() => sockets.Count(IsClosed) >= Crowd - MaxConnections, TimeSpan.FromSeconds(10)));
        Assert.Equal((true, false, Crowd - MaxConnections),
            (IsAnswered(friend), IsAnswered(late), sockets.Count(IsClosed)));
        sockets.ForEach(static socket => socket.Dispose());
        Assert.True(SpinWait.SpinUntil(() => IsAnswered(late), TimeSpan.FromSeconds(10)));
    }

    [Fact]
    public void A_request_for_the_map_is_limited_to_what_it_shows()
    {
        Join("Mara");
        eResult List(int side) =>
            Result(new ReqKingMainInfo { start_x = 100, end_x = 99 + side, start_y = 100, end_y = 99 + side });
        Assert.Equal((eResult.Success, eResult.Failed), (List(5), List(121)));
        Assert.Equal(120 * 120,
            Ask(new ReqKingAreaSummeryInfo
            {
                start_x = 100, end_x = 220, start_y = 100, end_y = 220,
            }).data.kingAreaSummeryInfoVo.brakka_count);
    }
}
