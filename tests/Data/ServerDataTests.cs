/*
 * Logs a player in to a server, hands the server's replies to the client and checks that both
 * sides agree. The constructor resets the stage, creates the handlers, joins and then applies the
 * login envelope, so a test starts with the client's data filled. SendAndHandle makes a request
 * and lets the client process the reply, while Ask alone changes only the server, which shows
 * whether later replies bring the client up to date.
 */
using Engine;
using GalderEvent;
using Game;
using Tests.Server;

namespace Tests;

/// <summary>Compares the player's data in the client with that of a real server.</summary>
public sealed class ServerDataTests : ServerTest
{
    const int FirstStage = 10010101;

    static DataManager Data => DataManager.Instance;

    public ServerDataTests()
    {
        // Stage is shared between tests, so it is reset here as well as in Dispose.
        Stage.Reset();
        _ = NetManager.Instance; // handles the replies
        Join("Mara");
        // Passes the login data on to the client. The first test compares exactly this data and
        // sends no further request.
        envelope.finishDeserialize();
    }

    public override void Dispose()
    {
        Stage.Reset();
        base.Dispose();
    }

    /// <summary>Sends a request, and passes the reply to the client's handlers.</summary>
    TEvent SendAndHandle<TEvent>(ReqBase<TEvent> request) where TEvent : ResponseEvent, new()
    {
        var reply = Ask(request);
        // The envelope is applied before the event is raised, so that handlers already find the
        // new data.
        envelope.finishDeserialize();
        EventManager.Instance.ExcuteEvent(reply);
        return reply;
    }

    [Fact]
    public void The_login_transfers_everything_that_the_player_owns()
    {
        var inventory = envelope.resInvenAllList!;
        var decks = envelope.resInvenDeckList!.deck_list;
        // Both sides are sorted by sid, so the order of the client's monster list does not matter
        // here.
        Assert.Equal(inventory.roraz_list
            .OrderByDescending(vo => vo.sid)
            .Select(vo => (vo.sid, vo.roraz_key, vo.awakening, vo.exp, vo.skill_level)),
            Data.GetInvenRorazList()
                .OrderByDescending(roraz => roraz.m_nSID)
                .Select(roraz =>
                    (roraz.m_nSID, roraz.m_nKey, roraz.m_nAwakeningCount, roraz.m_nCurExp, roraz.m_nSkillLevel)));
        foreach (var (category, list) in new[]
        {
            (EItemCategory.Egg, inventory.egg_list), (EItemCategory.Card, inventory.option_list),
            (EItemCategory.Item, inventory.item_list),
        })
        {
            // Only the server's side is sorted: the client has to return its items with the
            // highest sid first.
            Assert.Equal(list.OrderByDescending(vo => vo.sid).Select(vo => (vo.sid, vo.item_key, vo.count, category)),
                Data.GetInvenItemList(category).Select(item => (item.nSID, item.nKey, item.nVolume, item.eCategory)));
        }
        Assert.All(decks,
            vo =>
                Assert.Equal([vo.roraz1_inven_sid, vo.roraz2_inven_sid, vo.roraz3_inven_sid, vo.roraz4_inven_sid],
                    Data.GetDeck(vo.sid)!.listRorazSid));
        // Only members of the first deck are marked. The comparison needs that deck to be full,
        // since an empty place would add a 0 that no monster has.
        Assert.Equal(Data.GetDeck(decks[0].sid)!.listRorazSid.Order(),
            Data.GetInvenRorazList().Where(roraz => roraz.m_bInsertDeck).Select(roraz => roraz.m_nSID).Order());
        Assert.Equal((clock.Time, 13 * 3600 + 60), (CommonUtil.GetNowDate(), Data.DAY_REMAIN_TIME));
    }

    [Fact]
    public void Bananas_regenerate_in_the_client_as_on_the_server()
    {
        SendAndHandle(new ReqAdventureStageStart { stage_key = FirstStage });
        PassTime();
        Assert.Equal(57, Data.GetGoodsCount(EGoodsType.Banana));
        // The server's clock and the client's stage advance separately and need the same 370
        // seconds.
        clock.Time = clock.Time.AddSeconds(370);
        Stage.Step(370);
        int charge = 0;
        // The client works out 59 by itself, before the next reply brings the server's own count,
        // which must be equal.
        Assert.Equal(59, Data.GetAccount().GetCalcBananaValue(ref charge));
        SendAndHandle(new ReqMissionList());
        Assert.Equal((59, 180), (Data.GetGoodsCount(EGoodsType.Banana), charge));
    }

    [Fact]
    public void A_won_battle_appears_in_the_lists_of_the_lobby()
    {
        long deck = envelope.resInvenDeckList!.deck_list[0].sid;
        SendAndHandle(new ReqMissionList());
        // Start and finish use Ask, so the client's handlers do not see these replies. The stars,
        // mission count and coins checked below have to arrive with the lists requested
        // afterwards.
        Ask(new ReqAdventureStageStart { stage_key = FirstStage });
        PassTime();
        var won = Ask(new ReqAdventureStageFinish
        {
            deck_sid = deck, stage_key = FirstStage, win = true, battle_time = 999,
        }).data;

        SendAndHandle(new ReqAdventureGetStageList());
        Assert.Equal((true, won.receive_star),
            (Data.GetStageData(FirstStage)!.IsClear, Data.GetStageData(FirstStage)!.nStarCount));
        Assert.Equal((FirstStage + 1, true), (Data.GetAccount().nLimitStageKey, Data.GetLimitStageData()!.IsEnable));
        SendAndHandle(new ReqMissionList());
        // The player had 10000 coins, to which the battle and the first roulette reward add
        // theirs.
        Assert.Equal((1, 10000 + won.receive_coin + won.receive_roulette_reward_list[0].coin),
            (Data.FindDailyMission((int)MissionGoal.StageCleared)!.nCurCount, Data.GetGoodsCount(EGoodsType.Coin)));
    }
}
