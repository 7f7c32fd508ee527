namespace Game;

/// <summary>The envelope around every reply: what the server tells about the player besides the payload.</summary>
public abstract class ResData
{
    public int error;
    public bool sc;
    public string sc_title = "", sc_msg = "", sc_title_en = "", sc_msg_en = "";
    public List<AccountGoodsVO> accountGoodsList = [];
    public ResInvenGetListAll? resInvenAllList;
    public ResInvenGetDeckList? resInvenDeckList;
    public string resCurrentTime = "";
    public long resOneDayRemainTime;
    public int refreshCountBanana, refreshCountShopItem;
    public string resBananaStartTime = "", resAltarTicketStartTime = "", resStaminaStartTime = "";
    public int rankingAltar, rankingDaily, rankingYesterday;
    public int shopRating = -1;
    public long refresh_mailbox, refresh_event, refresh_all, refresh_dictionary, refresh_achievement, refresh_friend;
}

public class ResData<T> : ResData where T : ResBase, new()
{
    public T data = new();
}
