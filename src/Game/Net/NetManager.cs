namespace Game;

/// <summary>
/// The client's requests, and the modules that handle the replies. The requests of a feature are next to their
/// messages in its folder, all others in Operations.
/// </summary>
public partial class NetManager : SingletonBehaviour<NetManager>
{
    readonly List<NetBase> m_listNetContens = [];
    readonly bool[] m_bRefreshList = new bool[(int)EDayRefreshType.MAX];

    /// <summary>True once the lobby or the territory map has loaded its lists.</summary>
    public bool bInitialized;

    // True while the list is loaded and up to date.
    public bool InitEventList { get; set; }
    public bool InitCraftItem { get; set; }
    public bool InitShopItem { get; set; }

    /// <summary>The field's module; null unless the field, or a battle that began there, is running.</summary>
    public NetAttack? NetAttack { get; private set; }

    public NetSummonPlay? NetSummonPlay { get; private set; }

    public override void Init()
    {
        Array.Clear(m_bRefreshList);
        InitAPI();
    }

    protected override void OnDestroy() => RemoveAPI();

    public void InitAPI()
    {
        InitEventList = InitCraftItem = InitShopItem = false;
        m_listNetContens.AddRange([
            new NetLogin(), new NetCraft(), new NetShop(), new NetInventory(), new NetOptionCards(), new NetBag(),
            new NetAdventure(), new NetAltar(),
            new NetMail(), new NetRanking(), new NetMission(), new NetCommunity(), new NetCroudCastle(),
            new NetPondOfMoon(), new NetKingOfBrakka()]);
        foreach (var module in m_listNetContens) module.InitAPIEvent();
    }

    public void RemoveAPI()
    {
        foreach (var module in m_listNetContens) module.RemoveAPIEvent();
        m_listNetContens.Clear();
    }

    /// <summary>Registers the handlers of a group of modules again.</summary>
    public void InitAPIEvent(ENetAPI_ID id) =>
        m_listNetContens.FindAll(module => module.NET_ID == id).ForEach(static module => module.InitAPIEvent());

    public void RemoveAPIEvent(ENetAPI_ID id) =>
        m_listNetContens.FindAll(module => module.NET_ID == id).ForEach(static module => module.RemoveAPIEvent());

    public void InitNetAttack()
    {
        RemoveNetAttack();
        NetAttack = new NetAttack();
        NetAttack.InitAPIEvent();
    }

    public void RemoveNetAttack()
    {
        NetAttack?.RemoveAPIEvent();
        NetAttack = null;
    }

    public void InitSummonPlay()
    {
        RemoveSummonPlay();
        NetSummonPlay = new NetSummonPlay();
        NetSummonPlay.InitAPIEvent();
    }

    public void RemoveSummonPlay()
    {
        NetSummonPlay?.RemoveAPIEvent();
        NetSummonPlay = null;
    }

    /// <summary>Marks four lists and the events as out of date, after a login and at the daily reset.</summary>
    public void InitDayRefreshList()
    {
        Array.Fill(m_bRefreshList, true);
        InitEventList = false;
    }

    public bool IsDayRefresh(EDayRefreshType type) => m_bRefreshList[(int)type];

    public void ResetDayRefreshType(EDayRefreshType type) => m_bRefreshList[(int)type] = false;

    /// <param name="blocksInput">True to block input until the reply arrives, false to send in the background.</param>
    static T Send<T>(T request, bool blocksInput = true) where T : ReqBase
    {
        request.BlocksInput = blocksInput;
        request.SendRequest();
        return request;
    }

    /// <summary>Requests a list of the player's data. See <see cref="NetBase.IsOutdated"/>.</summary>
    static T SendForList<T>(T request, EData topic, bool blocksInput) where T : ReqBase
    {
        if (!blocksInput) request.Changes = DataManager.Instance.CountChanges(topic);
        return Send(request, blocksInput);
    }

    /// <summary>Reports the result of a battle.</summary>
    public ReqBase Report(ReqBase outcome, bool blocksInput = true) =>
        outcome is ReqKingBattleFinish or ReqAttackTodayMissionResult
            ? SendFromField(outcome, blocksInput)
            : Send(outcome, blocksInput);

    static T SendFromField<T>(T request, bool blocksInput = true) where T : ReqBase
    {
        request.IsFromField = true;
        return Send(request, blocksInput);
    }

    static bool Tutorial => INetScreen.Current?.Tutorial ?? false;
}

/// <summary>Lists that are out of date after a login and after the daily reset.</summary>
public enum EDayRefreshType { MAIL, RANKING, MISSION, SHOP_ITEM, MAX }

/// <summary>A map cell and a position.</summary>
public struct SPos
{
    public int nX, nY;
    public float nLat, nLon;
}
