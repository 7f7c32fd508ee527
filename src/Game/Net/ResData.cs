using Engine;

namespace Game;

/// <summary>The envelope of every reply: updates of the player's data, in addition to the payload.</summary>
public abstract class ResData
{
    public int error;
    /// <summary>True if the server is closed to players; the texts say why. The server does not send it yet.</summary>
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

    protected abstract ResBase Payload { get; }

    /// <summary>Applies the envelope to the player's data, before the reply is raised as an event.</summary>
    public void finishDeserialize()
    {
        bool korean = Device.Language == Language.Korean;
        INetScreen.Current?.SetSystemCheck(sc, korean ? sc_title : sc_title_en, korean ? sc_msg : sc_msg_en);
        if (IEnvelopeSink.Current is { } store) Apply(store);
        Payload.finishDeserialize();
    }

    void Apply(IEnvelopeSink store)
    {
        if (resCurrentTime != "") store.SetCurrentTime(resCurrentTime);
        if (resBananaStartTime != "") store.SetBananaCheckTime(resBananaStartTime);
        if (resAltarTicketStartTime != "") store.SetAltarTicketCheckTime(resAltarTicketStartTime);
        if (resStaminaStartTime != "") store.SetStaminaCheckTime(resStaminaStartTime);
        if (resOneDayRemainTime != 0) store.SetDayRemainTime(resOneDayRemainTime);

        // these replies arrive before the lobby has opened or after it has closed, when it cannot show goods or
        // request lists
        if (Payload is not (ResAccountLogin or ResAccountLogout or ResSystemBundleUrl or ResSystemCheckMaintenance
            or ResSystemCheckVersion or ResSystemGetNotice))
        {
            if (accountGoodsList.Count > 0) store.UpdateGoods(accountGoodsList);
            Refresh(ERefreshType.MAIL, refresh_mailbox);
            Refresh(ERefreshType.EVENT, refresh_event);
            Refresh(ERefreshType.DIC_RORAZ, refresh_dictionary);
            Refresh(ERefreshType.ACHIEVEMENT, refresh_achievement);
            Refresh(ERefreshType.FRIEND, refresh_friend);
            Refresh(ERefreshType.ALL, refresh_all);
        }

        if (shopRating >= 0) store.UpdateShopRating(shopRating);
        if (resInvenDeckList is { result: eResult.Success } decks) store.InitRorazDeck(decks.deck_list);
        if (resInvenAllList is { result: eResult.Success } inventory)
        {
            inventory.finishDeserialize();
            store.InitInventory(inventory);
        }

        void Refresh(ERefreshType type, long counter)
        {
            if (counter != 0) store.SetRefreshType(type, counter);
        }
    }
}

public class ResData<T> : ResData where T : ResBase, new()
{
    public T data = new();

    protected override ResBase Payload => data;
}
