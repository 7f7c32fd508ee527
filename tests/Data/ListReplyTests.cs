/*
 * Feeds hand-built server replies to the client's event handlers and checks what they leave in the
 * player's data. A test builds a reply, passes it to Receive, which raises it through
 * EventManager, and then reads the result from Data and Account. The handlers come with
 * NetManager, so the constructor obtains that instance before a reply is raised. Some tests
 * deliver a reply more than once, because a list that appended instead of replacing would look
 * right after the first delivery.
 */
using GalderEvent;
using Game;
using QZO.TBL;

namespace Tests;

/// <summary>Tests how the lists that the lobby loads at its start change the player's data.</summary>
public sealed class ListReplyTests : StoreTest
{
    readonly NetManager net;
    public ListReplyTests() => net = NetManager.Instance;

    /// <summary>
    /// Sets the result and finishes the payload before raising the event, so that the handlers see
    /// a successful, complete reply.
    /// </summary>
    static void Receive<TReply>(TReply reply) where TReply : ResponseEvent
    {
        reply.Payload.result = eResult.Success;
        reply.Payload.finishDeserialize();
        EventManager.Instance.ExcuteEvent(reply);
    }

    static AccountStageVO Cleared(int key) => new() { stage_key = key, clear_flag = 1, star = 3, score = 40 };

    /// <summary>
    /// Clearing 10010101 opens 10010102, which becomes the limit. When both are cleared the limit
    /// stays at 10010102, as no later stage of that kind has a row. Key 77 has no row either and
    /// must change nothing.
    /// </summary>
    [Theory]
    [InlineData(new int[] { }, 0, new[] { 10010101 })]
    [InlineData(new[] { 10010101 }, 10010102, new[] { 10010101, 10010102 })]
    [InlineData(new[] { 10010102, 10010101, 77 }, 10010102, new[] { 10010101, 10010102 })]
    public void Cleared_stages_unlock_the_next_one(int[] cleared, int furthest, int[] open)
    {
        // The third row has another _type_1, so it must neither open nor count as the stage after
        // 10010102.
        AddRows(new table_world.Data.Values { _key = 10010101, _type_1 = 1 }, new() { _key = 10010102, _type_1 = 1 },
            new() { _key = 16000000, _type_1 = 11 });
        Receive(new CResAdventureGetStageList { data = { stage_list = [.. cleared.Select(Cleared)] } });
        Assert.Equal(furthest, Account.nLimitStageKey);
        Assert.Equal(open, Data.GetStageList().Where(stage => stage.IsEnable).Select(stage => stage.nKey));
    }

    [Fact]
    public void An_offer_that_is_missing_in_the_tables_does_not_hide_the_others()
    {
        AddRows(new table_shop.Data.Values { _key = 5, _max_count = 3 }, new() { _key = 7, _max_count = 1 });
        // The list is taken before the replies, so they have to refill this same list.
        var offers = Data.GetShopItemList();
        for (int i = 0; i < 2; i++)
            Receive(new CResShopGetItemList
            {
                data =
                {
                    item_list = [new() { shop_key = 5, buy_count = 2 }, new() { shop_key = 6 }, new() { shop_key = 7 }],
                },
            });
        // Key 6 has no row and is skipped, while key 7 behind it still arrives. The remaining
        // counts are 3 - 2 = 1 and 1 - 0 = 1.
        Assert.Equal([(5, 1), (7, 1)], offers.Select(offer => (offer.nKey, offer.nRemainCount)));
    }

    [Fact]
    public void Only_the_current_master_of_the_castle_has_a_deck()
    {
        Data.InitRorazDeck([]);
        Receive(new CResCrowdGetInfo
        {
            data =
            {
                crowd_point = 12, roraz_list = { sid = 9, voRoraz10 = { sid = 31 } },
                rankList = [new() { season_id = 2, account_name = "now" }, new() { season_id = 1, account_name = "before" }],
            },
        });
        Assert.Equal(12, Account.nCroudPoint);
        Assert.Equal(31, Data.GetDeck(ERorazDeckType.Croud, 0)!.listRorazSid[9]);
        // The reply names season 2 first, but the list starts with season 1. Only the latest
        // season has bRecvDeck.
        Assert.Equal([("before", false), ("now", true)],
            Data.GetCastellanList().Select(master => (master.strNickname, master.bRecvDeck)));
    }

    [Fact]
    public void The_territories_are_replaced_by_the_list_of_the_server()
    {
        CResKingAreaList Areas(string name) => new()
        {
            data =
            {
                kingareaList = [new() { area_x = 1, area_name = name }],
                kingareajoinList = [new() { area_x = 2, sid = 8 }],
            },
        };
        Receive(Areas("Oak"));
        var area = Data.GetArea(1, 0);
        // Known only to the client, so the second reply has to remove it.
        Data.AddBrakkaArea(new() { AREA_X = 3 });
        Receive(Areas("Elm"));
        // The area at (1, 0) is updated in place: a reference taken earlier stays valid and shows
        // the new name.
        Assert.Same(area, Data.GetArea(1, 0));
        Assert.Equal([("Elm", 0), ("", 8)],
            Data.GetBrakkaAreaList().Select(one => (one.strAreaName, (int)one.nLandMarkSid)));
    }

    [Fact]
    public void New_rankings_and_mails_replace_the_previous_ones()
    {
        for (int i = 0; i < 2; i++)
        {
            Receive(new CResAbsRankList
            {
                data = { my_ranking = 8, rank_list = [new() { rank = 1, account_name = "Mara" }] },
            });
            Receive(new CResMailboxGetMailboxList { data = { mailboxList = [new() { sid = 4 }] } });
            Receive(new CResKingMyRanking
            {
                data =
                {
                    kingMyRanking = { ranking = 5 },
                    kingMyRankingList = [new() { ranking = 1, account_name = "Lora", game_point = 60 }],
                },
            });
        }
        // The player's own rank goes to the account and adds no entry to the list.
        Assert.Equal(("Mara", 8), (Assert.Single(Data.GetAbsoluteRankingList()).strNickname, Account.nAbsoluteRank));
        Assert.Equal(4, Assert.Single(Data.GetMailList()).m_nSID);
        var king = Assert.Single(Data.GetBrakkaRankingList());
        Assert.Equal(("Lora", 1, 60, 5),
            (king.strNickname, king.nBrakkaKingRank, king.nBrakkaRankGamePoint, Account.nBrakkaKingRank));
    }
}
