using Game;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class TerritoryTests : ServerTest
{
    const int Row = 25380, Seed = 7000005;

    readonly List<ResKingInfo> lands;
    readonly KingAreaVO held;

    public TerritoryTests()
    {
        Join("Mara");
        lands = [.. Enumerable.Range(55870, 20).Select(x => Ask(new ReqKingInfo { king_area_x = x, king_area_y = Row }).data)];
        held = lands.First(land => land.kingArea.owner_tree_sid > 0).kingArea;
    }

    static ReqKingBattleStart Challenge(KingAreaVO area) => new() { king_area_x = area.area_x, king_area_y = Row, zoneobj_sid = area.owner_tree_sid };

    static ReqKingBattleFinish End(KingAreaVO area, bool win) =>
        new() { king_area_x = area.area_x, king_area_y = Row, zoneobj_sid = area.owner_tree_sid, win = win };

    [Fact]
    public void A_win_leaves_the_holder_in_the_record_and_the_land_to_the_winner_for_a_while()
    {
        Assert.Equal(Deck(1).roraz4_inven_sid, Assert.Single(Ask(new ReqKingDeckList()).data.deck_list).roraz4_inven_sid);
        Assert.Equal(eResult.Failed, Result(End(held, true)));
        Ask(Challenge(held));
        Assert.Equal(0, Ask(End(held, false)).data.kingarea.next_owner_account_sid);
        Assert.Equal((held.owner_account_sid, 8000), (Ask(Challenge(held)).data.king_ranking.account_sid, Goods(GOODS_TYPE_COIN)));
        Fight();
        Assert.Equal(eResult.Failed, Result(End(lands.Last(land => land.kingArea.owner_tree_sid > 0).kingArea, true)));

        var area = Ask(End(held, true)).data.kingarea;
        Assert.Equal((held.owner_account_sid, 3, me), (area.owner_account_sid, area.owner_status, area.next_owner_account_sid));
        Assert.Equal("2026-03-04 12:10:30", area.guard_end_time);
        Join("Lora");
        Assert.Equal(eResult.KingBattleGuardTime, Result(Challenge(held)));
        Fight(600);
        Ask(Challenge(held));
    }

    [Fact]
    public void A_challenge_needs_the_holders_tree_and_a_seed()
    {
        Assert.All(lands.Where(land => land.kingArea.owner_tree_sid > 0), land =>
            Assert.True(land.deck_vo.voRoraz4.roraz_key != 0 && land.kingArea.owner_avatar_key != (int)EPlayerType.Diri));
        Assert.Equal(eResult.KingNotZoneTree, Result(Challenge(lands.First(land => land.kingArea.owner_tree_sid == 0).kingArea)));
        Assert.Equal(eResult.KingNotEqualTree, Result(new ReqKingBattleStart { king_area_x = held.area_x, king_area_y = Row, zoneobj_sid = 1 }));
        Assert.Equal(eResult.NotExist, Result(new ReqKingInfo { king_area_x = -1 }));
        Arrange(player => player.TakeItem(Seed, player.CountOf(Seed)));
        Assert.Equal((eResult.KingNotinventoryTree, 10000), (Result(Challenge(held)), Goods(GOODS_TYPE_COIN)));
    }
}
