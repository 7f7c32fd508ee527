/*
 * Checks when a page redraws itself after data changes, using a small page that records the coin
 * count at each refresh.
 */
using Engine;
using Game;
using Tests.Engine;

namespace Tests.App;

public sealed class RefreshTests : StageTest
{
    sealed class PursePage : UIBase
    {
        public readonly List<int> Shown = [];

        protected override EData Shows => EData.Goods;
        protected override void Refresh() => Shown.Add(m_DataManager.GetGoodsCount(EGoodsType.Coin));
    }

    static void SetCoins(int count) =>
        DataManager.Instance.UpdateGoods([new() { goods_item_key = AccountGoodsVO.GOODS_TYPE_COIN, goods_item_count = count }]);

    [Fact]
    public void A_page_refreshes_once_per_frame_after_a_change_and_when_it_is_shown_again()
    {
        var page = new Node("page").Add<PursePage>();
        page.Show(true);
        SetCoins(1);
        SetCoins(2);
        Frames(3);
        DataManager.Instance.Changed(EData.Mail);
        Frames();
        // Showing the page records 0. The changes to 1 and 2 fall before the same frame and give
        // one refresh with 2, and the mail change adds nothing because the page declares only
        // Goods.
        Assert.Equal([0, 2], page.Shown);

        page.Show(false);
        SetCoins(3);
        Frames();
        SetCoins(4);
        page.Show(true);
        Frames();
        // The 3 arrived while the page was hidden and is never recorded; showing it again reads
        // the current 4.
        Assert.Equal([0, 2, 4], page.Shown);

        page.Node.Destroy();
        SetCoins(5);
        page.Show(true);
        Frames();
        Assert.Equal([0, 2, 4], page.Shown);
    }
}
