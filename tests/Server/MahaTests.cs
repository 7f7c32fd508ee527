/*
 * Plays runs against clans by sending the client's requests to a test server and comparing the
 * replies with the player's goods. A run goes from ReqMahaStart, which takes masks and a daily
 * entry, over an optional revival to ReqMahaFinish, which pays only for the run that was started.
 * The constructor joins a player and keeps the sid of a deck for WinReport.
 */
using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class MahaTests : ServerTest
{
    const int Ember = 101, Bark = 103;

    readonly long deck;

    public MahaTests()
    {
        Join("Mara");
        deck = Deck(AccountDeckVO.DECK_TYPE_MAHA_1).sid;
    }

    static table_mahatribe.Data.Values Clan(int key) => table_mahatribe.Data.GetItem(key)!;

    static ReqMahaStart StartRequest(int clan, int difficulty = 1) =>
        new() { maha_key = clan, ipjang_key = difficulty };

    /// <summary>
    /// The difficulty is a parameter so that a test can claim another one than it started.
    /// </summary>
    ReqMahaFinish WinReport(int difficulty) =>
        new() { maha_key = Ember, ipjang_key = difficulty, deck_sid = deck, win = true, battle_time = 60 };

    [Fact]
    public void A_clan_takes_masks_and_pays_for_the_chosen_difficulty()
    {
        Assert.Equal(eResult.NotExist, Result(StartRequest(Ember, 5)));
        var masks = Assert.Single(Ask(StartRequest(Ember, 2)).data.use_item_list);
        Assert.Equal((Clan(Ember)._Ipjang_key_2, 2), (masks.item_key, masks.count));
        // Difficulty 4 exists, unlike 5, but the player lacks its masks. The refusal leaves the
        // run at difficulty 2 in place, which the revival and the later reports rely on.
        Assert.Equal(eResult.NotExistItem, Result(StartRequest(Ember, 4)));
        Assert.Equal(eResult.Failed, Result(new ReqMahaRevival { maha_key = Bark }));
        Assert.Equal((1, 95),
            (Ask(new ReqMahaRevival { maha_key = Ember }).data.revival_count, Goods(GOODS_TYPE_KOLVA)));
        // The report comes too soon after the start, so it fails until PassTime has moved the
        // clock.
        Assert.Equal(eResult.Failed, Result(WinReport(2)));
        PassTime();
        Assert.Equal(eResult.Failed, Result(WinReport(4)));

        // The same report is sent twice and must get the same reply, but the coins are added to
        // the initial 10000 only once.
        for (int sent = 0; sent < 2; sent++)
        {
            var won = Ask(WinReport(2)).data;
            Assert.Equal((1, Clan(Ember)._clear_exp_2, 4), (won.star, won.receive_exp, won.upgrade_roraz_list.Count));
            Assert.Equal(10000 + Clan(Ember)._clear_coin_2, Goods(GOODS_TYPE_COIN));
            Assert.Contains(won.update_item_list,
                blocks => (blocks.add_count, blocks.update_list_item[0].count) == (6, 6));
        }
    }

    [Fact]
    public void Masks_and_the_daily_entry_are_refunded_if_the_game_was_closed()
    {
        int left = Ask(StartRequest(Ember, 2)).data.use_item_list[0].count;
        Login("id of Mara");
        var refund = Ask(new ReqAdventureGetStageList()).data.given_back!;
        // The count in use_item_list is what was left after paying, so adding the price gives the
        // count before the start.
        Assert.Equal(left + Clan(Ember)._Ipjang_key_value_2,
            Assert.Single(refund.item_list).update_list_item[0].count);
        Assert.Equal(0, Assert.Single(Ask(new ReqMahaList()).data.account_daily_list).count);
        Assert.Equal(eResult.Failed, Result(WinReport(2)));
    }

    [Fact]
    public void The_daily_entries_to_a_clan_are_limited_and_renewed()
    {
        Arrange(player => player.AddItem(Clan(Ember)._Ipjang_key_1, 1));
        // None of these runs is finished, yet each start uses up an entry.
        for (int entry = 0; entry < 3; entry++) Ask(StartRequest(Ember));
        Assert.Equal(eResult.MahaNoEntryLeft, Result(StartRequest(Ember)));
        Assert.Equal(3, Assert.Single(Ask(new ReqMahaList()).data.account_daily_list).count);
        clock.Time = clock.Time.AddDays(7); // the clan is only available on some days
        Login("id of Mara");
        Assert.Equal(0, Ask(StartRequest(Ember)).data.use_item_list[0].count);
    }

    [Fact]
    public void A_clan_is_paid_for_once_and_admits_only_decks_that_keep_its_rule()
    {
        var noSupporter = Deck(AccountDeckVO.DECK_TYPE_MAHA_2).sid;
        Ask(new ReqInvenUpdateDeck { deck_sid = noSupporter, roraz_inven_sid = Deck(1).roraz1_inven_sid });
        Assert.Equal(eResult.Failed, Result(StartRequest(Bark)));
        for (int sent = 0; sent < 2; sent++) Ask(new ReqMahaOpen { maha_id = Bark, maha_key = Bark });
        Assert.Equal(50, Goods(GOODS_TYPE_HART));
        Assert.Equal(Bark, Assert.Single(Ask(new ReqMahaList()).data.account_open_list).maha_id);

        Ask(StartRequest(Bark));
        PassTime();
        Assert.Equal(eResult.Failed,
            Result(new ReqMahaFinish { maha_key = Bark, ipjang_key = 1, deck_sid = deck, win = true }));
        // The refused deck did not end the run, so a fitting deck can still finish it.
        Ask(new ReqMahaFinish { maha_key = Bark, ipjang_key = 1, deck_sid = noSupporter, win = true });
        // Once the fitting deck is emptied, Bark cannot be started, although the first deck is
        // untouched.
        Ask(new ReqInvenResetDeck { deck_sid = noSupporter });
        Assert.Equal(eResult.Failed, Result(StartRequest(Bark)));
    }
}
