/*
 * Sends requests as several players and from several loopback addresses, and checks the limits
 * that keep one of them from harming the rest: what a nameless account may ask, how many hearts
 * borrowing earns, how many requests and connections an address gets, and how large a map section
 * may be. QueueCounter takes the place of an entry in the shared Operation.All, so it must be
 * disposed before other tests use that table.
 */
using System.Net.Sockets;
using Game;
using Server;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Tests.Server;

/// <summary>What strangers could do to other players on a public server.</summary>
public sealed class PublicServerTests : ServerTest
{
    [Fact]
    public void Most_requests_are_refused_until_the_account_has_a_name()
    {
        long mara = Join("Mara").sid;
        Login("nameless");
        // The request type is read from the operation's first type argument. A QueueCounter has
        // none, so this would throw while one is still registered.
        var kinds = Operation.All.Values.ToLookup(static operation => operation.IsForNameless,
            static operation => operation.GetType().GenericTypeArguments[0]);
        // The list is exact, so an operation that is newly opened to nameless accounts fails here
        // until it is added.
        Assert.Equal(
            [nameof(ReqAccountCheckNickName), nameof(ReqAccountLogout), nameof(ReqAccountUpdateCharacterInfo), nameof(ReqKingAreaList),
                nameof(ReqKingDeckList), nameof(ReqKingMainInfo), nameof(ReqSessionCheck), nameof(ReqTutorial)],
            kinds[true].Select(static kind => kind.Name).Order(StringComparer.Ordinal));
        var refused = kinds[false]
            .Except([typeof(ReqAccountLogin), typeof(ReqSystemCheckVersion)])
            .Select(static kind => (ReqBase)Activator.CreateInstance(kind)!);
        // The word boundary keeps -1 from matching the start of a number such as -10.
        Assert.All(refused, request => Assert.Matches("\"data\":{\"result\":-1\\b", Post(request, "{}")));
        Assert.Equal(eResult.Failed, Result(new ReqAdventureStageStart { stage_key = 10010101, friend_sid = mara }));
        // looking at the map gives a nameless player no home
        Ask(new ReqKingMainInfo { start_x = 27940, end_x = 27944, start_y = 12690, end_y = 12694 });
        Arrange(static player => Assert.Equal(int.MaxValue, player.World.PlayerStats.Homes.DistanceTo(AreaTile.Of(27942, 12692))));
        Ask(new ReqAccountUpdateCharacterInfo { nick_name = "Lora", character_key = 1 });
        Ask(new ReqAdventureStageStart { stage_key = 10010101, friend_sid = mara });
    }

    [Fact]
    public void A_player_whose_monster_is_borrowed_gets_hearts_at_most_six_times_a_day()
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
        // The limit holds for the hearts only: all ten uses are still counted.
        Assert.Equal(10, Ask(new ReqCommunityFriendList()).data.used_count);
    }

    [Fact]
    public void Hearts_that_are_booked_late_count_towards_the_limit_of_their_own_day()
    {
        long mara = Join("Mara").sid;
        Join("Lora");
        clock.Time = clock.Time.AddDays(1);
        void BorrowTenTimes(DateTime time) => Arrange(player =>
        {
            for (int i = 0; i < 10; i++) RivalFriends.SendHearts(player.Other(mara).At(time), player);
        });
        // Today's six are used up, then the day before gets its own six, and the last ten add
        // nothing: 6 + 6 + 0 = 12. A single counter that restarts whenever the day changes would
        // give 18.
        BorrowTenTimes(clock.Time);
        BorrowTenTimes(clock.Time.AddDays(-1));
        BorrowTenTimes(clock.Time);
        Login("id of Mara");
        // six for each of the two days
        Assert.Equal(12, Mails(MAILBOX_TYPE_FRIEND_USED).Count(static mail => mail.account_name == "Lora"));
    }

    /// <summary>Replaces an operation, and counts its requests that were read but have not run yet.</summary>
    sealed class QueueCounter : Operation, IDisposable
    {
        readonly Operation operation;
        int length;

        public int MaxLength { get; private set; }

        public QueueCounter(ReqBase request)
        {
            // Path reads this field, so it must be set before the counter registers itself.
            operation = All[request.Path];
            All[Path] = this;
        }

        public void Dispose() => All[Path] = operation;

        public override string Path => operation.Path;
        public override bool IsForNameless => operation.IsForNameless;

        public override ReqBase? Read(string body)
        {
            // Requests can be read on several threads, so the count and its maximum change
            // together under a lock, which Run takes too.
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
        const int Crowd = 40, MaxConcurrentRequests = 2;
        Join("Mara");
        using var crowd = ClientAt("127.0.0.2");
        using var friend = ClientAt("127.0.0.3");
        var missions = new ReqMissionList();
        var check = new ReqSessionCheck();
        using var crowdQueue = new QueueCounter(missions);
        using var friendQueue = new QueueCounter(check);
        // Post blocks until the reply comes, and none comes while Arrange runs. LongRunning asks
        // for separate threads, so the waiting calls do not use up the thread pool.
        Task AskAt(HttpClient http, ReqBase request) =>
            Task.Factory.StartNew(() => Post(request, Json.Write(request), http), TaskCreationOptions.LongRunning);
        static bool WaitUntil(Func<bool> condition) => SpinWait.SpinUntil(condition, TimeSpan.FromMinutes(1));

        List<Task> asked = [];
        bool isFriendQueued = false;
        // no request runs before this ends, however slow the machine is
        Arrange(_ =>
        {
            asked.AddRange(Enumerable.Range(0, Crowd).Select(_ => AskAt(crowd, missions)));
            // Once two crowd requests are read and waiting, the friend's request must still be
            // read. Both waits give up after a minute, so a failure shows in the final assertion.
            WaitUntil(() => crowdQueue.MaxLength >= MaxConcurrentRequests);
            asked.Add(AskAt(friend, check));
            isFriendQueued = WaitUntil(() => friendQueue.MaxLength > 0);
        });
        await Task.WhenAll(asked);
        // The maximum covers the whole test, so a third crowd request that was read while two were
        // waiting would make it 3.
        Assert.Equal((true, MaxConcurrentRequests), (isFriendQueued, crowdQueue.MaxLength));
    }

    [Fact]
    public void Each_address_can_open_a_limited_number_of_connections_at_a_time()
    {
        const int Crowd = 100, MaxConnections = 64;
        // The client sends nothing on these sockets, so there is no reply to read, and readable
        // means that the server has closed the connection.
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
        // With 64 of 100 connections open, 36 are closed. The other address is still answered, a
        // further client at the crowded one is not, and its attempt closes none of the open ones.
        Assert.Equal((true, false, Crowd - MaxConnections),
            (IsAnswered(friend), IsAnswered(late), sockets.Count(IsClosed)));
        sockets.ForEach(static socket => socket.Dispose());
        Assert.True(SpinWait.SpinUntil(() => IsAnswered(late), TimeSpan.FromSeconds(10)));
    }

    [Fact]
    public void A_request_for_more_areas_than_the_map_shows_is_refused()
    {
        Join("Mara");
        // Both ends belong to the section: side 5 asks for 100 to 104, side 121 for 100 to 220.
        eResult List(int side) =>
            Result(new ReqKingMainInfo { start_x = 100, end_x = 99 + side, start_y = 100, end_y = 99 + side });
        Assert.Equal((eResult.Success, eResult.Failed), (List(5), List(121)));
        // The summary accepts the corners that were refused above and expects 14400, not the 121 *
        // 121 = 14641 of inclusive ends.
        Assert.Equal(120 * 120,
            Ask(new ReqKingAreaSummeryInfo
            {
                start_x = 100, end_x = 220, start_y = 100, end_y = 220,
            }).data.kingAreaSummeryInfoVo.brakka_count);
    }
}
