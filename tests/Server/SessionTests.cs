/*
 * Tests sessions, the recognition of retried requests, cached replies and saved data against a
 * running server. The inherited fields carry the state between calls: requests go out under the
 * current session and idempotencyKey, and envelope holds the latest reply. A login replaces
 * session, so a test that returns to an earlier player saves the field first and assigns it back.
 * Time passes only when a test moves clock.
 */
using Game;
using Server;

namespace Tests.Server;

public sealed class SessionTests : ServerTest
{
    /// <summary>
    /// Values of envelope.error, where 0 means that the request was accepted. Expired is also the
    /// answer when nobody has logged in or the player has logged out.
    /// </summary>
    const int Expired = 9999, LoggedInElsewhere = 1;

    int ErrorOfNextRequest()
    {
        Send(new ReqMissionList());
        return envelope.error;
    }

    [Fact]
    public void Only_a_player_who_is_logged_in_gets_a_reply()
    {
        Assert.Equal(Expired, ErrorOfNextRequest());
        Join("Mara");
        Assert.Equal(0, ErrorOfNextRequest());
        server.EndSessions();
        Assert.Equal(Expired, ErrorOfNextRequest());

        // Join("Mara") has created the account with this login id, so a plain login is enough to
        // get a new session for it.
        Login("id of Mara");
        Ask(new ReqAccountLogout());
        Assert.Equal(Expired, ErrorOfNextRequest());

        Login("id of Mara");
        clock.Time = clock.Time.AddHours(13); // a session expires after 12
        Assert.Equal(Expired, ErrorOfNextRequest());
    }

    [Fact]
    public void A_login_elsewhere_ends_the_older_session()
    {
        Join("Lora");
        // The next Join overwrites session. Lora's is kept to show at the end that a second login
        // to Mara's account leaves other players alone.
        var lora = session;
        Join("Mara");
        var older = session;
        Login("id of Mara");
        Assert.Equal(0, ErrorOfNextRequest());
        session = older;
        Assert.Equal(LoggedInElsewhere, ErrorOfNextRequest());
        session = lora;
        Assert.Equal(0, ErrorOfNextRequest());
    }

    /// <summary>A retry has the same key as the first attempt or, without keys, the same body.</summary>
    [Theory]
    [InlineData("7", "7", "8", 0)]
    [InlineData("7", "7", "8", 25)]
    [InlineData("", "", "8", 0)]
    public void A_retried_request_counts_once(string first, string again, string next, int minutesAsleep)
    {
        // A new player has 100 kolva and the first two refills cost 5 and 10. A retry must leave
        // 95, and the request that counts as new must leave 85.
        Join("Mara");
        idempotencyKey = first;
        Ask(new ReqShopGetItemList { reset_list = true });
        Assert.Equal(95, Goods(AccountGoodsVO.GOODS_TYPE_KOLVA));
        idempotencyKey = again;
        clock.Time = clock.Time.AddMinutes(minutesAsleep);
        for (int i = 0; i < 2; i++)
        {
            // A different request under the same key comes between the attempts, so the reply to
            // the refill must still be found when it is not the latest one.
            Ask(new ReqSessionCheck());
            Ask(new ReqShopGetItemList { reset_list = true });
        }
        Assert.Equal(95, Goods(AccountGoodsVO.GOODS_TYPE_KOLVA));
        // The body is the same as before, so the new key alone makes this a second purchase.
        idempotencyKey = next;
        Ask(new ReqShopGetItemList { reset_list = true });
        Assert.Equal(85, Goods(AccountGoodsVO.GOODS_TYPE_KOLVA));
    }

    /// <summary>The server recognises retries without storing the whole requests, which may be long.</summary>
    [Theory]
    [InlineData(60_000, 0)]
    [InlineData(0, 30_000)]
    public void A_long_request_leaves_little_in_memory(int bodyLength, int keyLength)
    {
        const int Requests = 16;
        long MemoryAfter(string name)
        {
            Join(name);
            for (int i = 1; i <= Requests; i++)
            {
                // The number makes each body different. Otherwise the server could take the
                // requests without keys for retries of the first.
                var lesson =
                    new ReqTutorial { tutorial_type = ReqTutorial.TUTORIAL_TYPE_NORMAL, complete_tutorial = 100 + i };
                idempotencyKey = keyLength > 0 ? new string('7', keyLength) + i : "";
                // Spaces after the JSON make the body long without changing its meaning. A length
                // of 0 adds none.
                Post(lesson, Json.Write(lesson).PadRight(bodyLength));
            }
            return GC.GetTotalMemory(forceFullCollection: true);
        }
        // Lora's run takes the allocations that happen once, so the difference shows what Mara's
        // requests leave behind.
        long before = MemoryAfter("Lora");
        // With bodies of 60,000 characters the limit is 16 * 60,000 / 2 = 480,000 bytes, half of
        // what they would take at one byte per character. The difference may be negative.
        Assert.InRange(MemoryAfter("Mara") - before, long.MinValue, Requests * (bodyLength + keyLength) / 2);
    }

    [Fact]
    public void A_long_cached_reply_is_complete_and_takes_little_memory()
    {
        var list = Json.Write(new ResMailboxGetMailboxList
        {
            mailboxList = [.. Enumerable.Range(0, 100).Select(static i => new AccountMailboxVO { sid = i, account_name = "마라" })],
        });
        long before = GC.GetTotalMemory(forceFullCollection: true);
        // The appended number makes each text a separate one, so sharing equal strings cannot save
        // the memory.
        var replies = Enumerable.Range(0, 100).Select(i => new CachedReply("", list + i, clock.Time)).ToArray();
        Assert.InRange(
            GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, replies.Length * list.Length / 2);
        // Reading a reply here also keeps the array reachable while memory is measured above.
        Assert.Equal(list + 99, replies[99].Reply);
    }

    [Fact]
    public void A_list_that_is_requested_again_is_up_to_date()
    {
        Join("Mara");
        // Without a key, equal bodies count as a retry. The second list request equals the first,
        // but the reward between them adds a mail, so the old reply would be wrong.
        idempotencyKey = "";
        Assert.Empty(Ask(new ReqMailboxGetMailboxList()).data.mailboxList);
        Ask(new ReqAttend());
        Assert.Single(Ask(new ReqMailboxGetMailboxList()).data.mailboxList);
    }

    [Fact]
    public void Changes_that_were_confirmed_survive_a_killed_server()
    {
        Join("Mara");
        Ask(new ReqShopGetItemList { reset_list = true });
        var offers = Send(new ReqShopGetItemList()).data.item_list.Select(offer => offer.shop_key).ToList();

        // The copy is taken before the server stops, so it lacks whatever stopping would still
        // write.
        var copy = CopyOfRunningServer();
        server.Dispose();
        server = Start(copy);

        Assert.Equal(Expired, ErrorOfNextRequest());
        Assert.Equal("Mara", Login("id of Mara").account_name);
        Assert.Equal(offers, Ask(new ReqShopGetItemList()).data.item_list.Select(offer => offer.shop_key));
        Assert.Equal(95, Goods(AccountGoodsVO.GOODS_TYPE_KOLVA));
    }

    [Fact]
    public void A_data_folder_in_use_can_neither_be_opened_by_another_server_nor_restored()
    {
        Assert.Contains("another server is using", Assert.ThrowsAny<IOException>(() => Start(folder)).Message);
        Assert.ThrowsAny<IOException>(() => GameServer.Restore(folder));
    }

    [Fact]
    public void An_address_that_this_machine_does_not_have_is_named_in_the_error()
    {
        var elsewhere = System.Net.IPAddress.Parse("203.0.113.7");
        // The running server holds the usual folder, which would cause a different error.
        var data = Path.Combine(folder, "elsewhere");
        var exception = Assert.ThrowsAny<IOException>(() => GameServer.Start(0, data, content.Value, elsewhere));
        Assert.Contains("cannot listen on 203.0.113.7", exception.Message);
    }

    [Fact]
    public void Neither_login_ids_nor_sessions_are_saved()
    {
        Login("very-secret-id");
        Ask(new ReqAccountUpdateCharacterInfo { nick_name = "Mara", character_key = 1 });
        server.Dispose();
        foreach (var file in Directory.GetFiles(folder))
        {
            // Latin1 turns each byte into one character, so ASCII text is found in binary files
            // too.
            var text = File.ReadAllText(file, System.Text.Encoding.Latin1);
            Assert.DoesNotContain("very-secret-id", text);
            Assert.DoesNotContain(session, text);
        }
    }
}
