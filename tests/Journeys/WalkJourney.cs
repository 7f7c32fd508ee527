using System.Numerics;
using Engine;
using Game;

namespace Tests.Journeys;

public sealed class WalkJourney : InTheField
{
    [Fact]
    public void A_box_in_reach_opens_and_pays_what_it_holds()
    {
        EnterField();
        var box = Nearest(DeployVO.eType.ItemHeart);
        int hearts = Data.GetGoodsCount(EGoodsType.Heart);
        StandBefore(box.objMarker.Position, 15);
        TapMarker(box);
        Until(() => box.scriptMarker == null, "the box to go");
        Assert.Equal(hearts + box.data.deploy_key, Data.GetGoodsCount(EGoodsType.Heart));
        AgreeWithServer();
    }
}
