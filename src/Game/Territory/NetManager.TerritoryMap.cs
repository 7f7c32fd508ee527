using System.Numerics;

namespace Game;

// Requests of the territory map. Only the fields of a request are sent: its properties are for the client, when the
// reply arrives.

public class ReqKingMyInfo() : ReqBase<CResKingMyInfo>("king/king_my_info.do", "g|ranking|t");

public class ResKingMyInfo : ResBase
{
    public KingMyInfoVO kingmyInfo = new();
}

public class CResKingMyInfo : ResponseEvent<ReqKingMyInfo, ResKingMyInfo>;

/// <summary>Requests an area by its tile or by a position in it; the unused pair stays 0.</summary>
public class ReqKingAreaInfo() : ReqBase<CResKingAreaInfo>("king/king_area_info.do", "g|ranking|t")
{
    /// <summary>An <see cref="EAreaRequestReason"/> that the reply repeats: it tells the field what to do.</summary>
    public int call_flag;

    public int king_area_x, king_area_y;
    public double latitude, longitude;

    /// <summary>Sid of the tree or building that was just placed; 0 if there is none.</summary>
    public long ObjectSid { get; set; }
}

/// <summary>An area: <c>kingarea</c> or <c>king_area_join</c>, depending on the type in <c>zoneArea</c>.</summary>
public class ResKingAreaInfo : ResBase
{
    public int call_flag;
    public List<KingAreaVO> kingareaList = [];
    public KingTaxVO kingtax = new();
    public ZoneAreaVO zoneArea = new();
    public AccountKingDeckVO accountKingDeck = new();
    public KingAreaVO? kingarea;
    public List<AccountZoneObjVO> accountZoneObj = [], accountAreaZoneObj = [];
    public KingAreaJoinVO? king_area_join;
    public List<KingAreaJoinDetailVO> king_area_join_detail = [];
    public int fairy_count;

    /// <summary>Diri's team, which guards an area that nobody owns. Empty if the area has an owner.</summary>
    public List<AccountInventoryRorazVO> userRoraz = [];

    /// <summary>Another form of Diri's team, used instead if it is not empty. The server leaves it empty.</summary>
    public List<AiRorazVO> aiRoraz = [];
}

public class CResKingAreaInfo : ResponseEvent<ReqKingAreaInfo, ResKingAreaInfo>;

/// <summary>Sends a monster as a guide to the tree or tower of an area. It does not come back.</summary>
public class ReqKingUseRoraz() : ReqBase<CResKingUseRoraz>("king/king_use_roraz.do", "g|t")
{
    public long roraz_inven_sid;
    public int king_area_x, king_area_y;
}

public class ResKingUseRoraz : ResBase
{
    /// <summary>The changed inventory stacks: the player gets back the option cards that the guide had.</summary>
    public List<AccountInventoryVO> use_item_list = [];

    public List<AccountZoneObjVO> accountZoneObj = [];
}

public class CResKingUseRoraz : ResponseEvent<ReqKingUseRoraz, ResKingUseRoraz>;

public class ReqKingAreaList() : ReqBase<CResKingAreaList>("king/king_area_list.do", "t|at");

/// <summary>The areas that the player owns, and areas of others in which the player has planted a tree.</summary>
public class ResKingAreaList : ResBase
{
    /// <summary>The squares among them, which are public areas.</summary>
    public List<KingAreaJoinVO> kingareajoinList = [];
    /// <summary>The private areas among them.</summary>
    public List<KingAreaVO> kingareaList = [];
}

public class CResKingAreaList : ResponseEvent<ReqKingAreaList, ResKingAreaList>;

public class ReqKingGetTax() : ReqBase<CResKingGetTax>("king/king_get_tax.do", "g|t")
{
    /// <summary>1 collects the tax, 0 only asks for the amounts.</summary>
    public int request_flag;
}

public class ResKingGetTax : ResBase
{
    public int coin_sum_count, today_coin_count, getTaxCoin;
}

public class CResKingGetTax : ResponseEvent<ReqKingGetTax, ResKingGetTax>;

/// <summary>A request about a block of map tiles, from the first to the last.</summary>
public abstract class ReqKingBlock<TEvent>(string path, string envelope) : ReqBase<TEvent>(path, envelope)
    where TEvent : ResponseEvent, new()
{
    public int start_x, start_y, end_x, end_y;
}

public class ReqKingMainInfo() : ReqKingBlock<CResKingMainInfo>("king/main_info.do", "g|ranking|t");

public class ResKingMainInfo : ResBase
{
    public List<KingAreaVO> kingArea = [];
    public List<ZoneAreaVO> zoneArea = [];
}

public class CResKingMainInfo : ResponseEvent<ReqKingMainInfo, ResKingMainInfo>;

public class ReqKingAreaSummeryInfo() : ReqKingBlock<CResKingAreaSummeryInfo>("king/kingarea_summery_info.do", "t|at");

public class ResKingAreaSummeryInfo : ResBase
{
    public KingAreaSummeryInfoVO kingAreaSummeryInfoVo = new();
}

public class CResKingAreaSummeryInfo : ResponseEvent<ReqKingAreaSummeryInfo, ResKingAreaSummeryInfo>;

public class ReqKingMyRanking() : ReqBase<CResKingMyRanking>("king/king_my_ranking.do", "g|ranking|t")
{
    /// <summary>0 areas owned, 1 coins of the day, 2 coins in all, 3 Kolva in all.</summary>
    public int rankingFlag;
}

public class ResKingMyRanking : ResBase
{
    public KingMyRankingVO kingMyRanking = new();
    public List<KingMyRankingVO> kingMyRankingList = [];
}

public class CResKingMyRanking : ResponseEvent<ReqKingMyRanking, ResKingMyRanking>;

/// <summary>Asks whether the player may enter the field at a position of the map.</summary>
public class ReqKingMapViewMove() : ReqBase<CResKingMapViewMove>("king/map_view_move.do", "g|ranking|t")
{
    /// <summary>1 if the player pays for the move with Kolva, 0 if it is free.</summary>
    public int use_value;

    public double latitude, longitude;
}

public class ResKingMapViewMove : ResBase
{
    public double latitude, longitude;
}

public class CResKingMapViewMove : ResponseEvent<ReqKingMapViewMove, ResKingMapViewMove>;

public class ReqKingGetReward() : ReqBase<CResKingGetReward>("king/get_king_reward.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
}

public class ResKingGetReward : ResBase
{
    public long receive_reward;
}

public class CResKingGetReward : ResponseEvent<ReqKingGetReward, ResKingGetReward>;

public class ReqKingMainSumInfo() : ReqBase<CResKingMainSumInfo>("king/main_sum_info.do", "g|ranking|t");

public class ResKingMainSumInfo : ResBase
{
    public KingMainSumInfoVO kingSumInfoVo = new();
}

public class CResKingMainSumInfo : ResponseEvent<ReqKingMainSumInfo, ResKingMainSumInfo>;

public partial class NetManager
{
    public ReqKingMyInfo RequestMyRecord(bool blocksInput = true) => Send(new ReqKingMyInfo(), blocksInput);

    /// <param name="reason">An <see cref="EAreaRequestReason"/>: it tells the field what to do with the reply.</param>
    public ReqKingAreaInfo RequestKingAreaInfo(int areaX, int areaY, int reason, bool blocksInput = true) =>
        SendFromField(new ReqKingAreaInfo { call_flag = reason, king_area_x = areaX, king_area_y = areaY }, blocksInput);

    /// <inheritdoc cref="RequestKingAreaInfo(int, int, int, bool)"/>
    public ReqKingAreaInfo RequestKingAreaInfo(double latitude, double longitude, int reason) =>
        SendFromField(new ReqKingAreaInfo { call_flag = reason, latitude = latitude, longitude = longitude });

    /// <summary>Requests an area that was selected on the territory map.</summary>
    /// <param name="reason">Without effect, as only the field uses it.</param>
    public ReqKingAreaInfo RequestPickedKingAreaInfo(int areaX, int areaY, int reason) =>
        Send(new ReqKingAreaInfo { call_flag = reason, king_area_x = areaX, king_area_y = areaY });

    /// <summary>Sends a monster as a guide to the tree or tower of the area where the player is.</summary>
    public void RequestKingUseRoraz(long rorazSid)
    {
        SentGuide.Save(rorazSid); // before sending: the guide has left even if the reply is lost
        var (x, y) = BrakkaAttackContainer.Instance.ZoneArea;
        SendFromField(new ReqKingUseRoraz { roraz_inven_sid = rorazSid, king_area_x = x, king_area_y = y });
    }

    public ReqKingAreaList RequestKingAreaList(bool blocksInput = true) =>
        SendForList(new ReqKingAreaList(), EData.Areas, blocksInput);

    /// <summary>Requests how much tax the player's areas have earned, and collects it on request.</summary>
    /// <param name="getReward">True to collect the tax.</param>
    public ReqKingGetTax RequestManagementReward(bool getReward) =>
        Send(new ReqKingGetTax { request_flag = getReward ? 1 : 0 });

    public ReqKingBlock<CResKingMainInfo> RequestKingMainInfo(Vector2 start, Vector2 end, bool blocksInput = true) =>
        Send(WithBlock(new ReqKingMainInfo(), start, end), blocksInput);

    public ReqKingBlock<CResKingAreaSummeryInfo> RequestKingAreaSummeryInfo(Vector2 start, Vector2 end) =>
        Send(WithBlock(new ReqKingAreaSummeryInfo(), start, end));

    public ReqKingMyRanking RequestKingMyRanking(int rankType) =>
        Send(new ReqKingMyRanking { rankingFlag = rankType });

    /// <summary>Asks whether the player may enter the field there. Mind the order: longitude first.</summary>
    /// <param name="useVal">1 if the player pays for the move with Kolva, 0 if it is free.</param>
    public ReqKingMapViewMove RequestKingMapViewMove(double lng, double lat, int useVal) =>
        Send(new ReqKingMapViewMove { use_value = useVal, latitude = lat, longitude = lng });

    static ReqKingBlock<TEvent> WithBlock<TEvent>(ReqKingBlock<TEvent> request, Vector2 start, Vector2 end)
        where TEvent : ResponseEvent, new()
    {
        request.start_x = (int)start.X;
        request.start_y = (int)start.Y;
        request.end_x = (int)end.X;
        request.end_y = (int)end.Y;
        return request;
    }
}
