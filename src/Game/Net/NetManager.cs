namespace Game;

/// <summary>
/// The request operations of the client, and the modules that handle the replies.
/// The operations of each feature stand beside their messages in Operations.
/// </summary>
public partial class NetManager : SingletonBehaviour<NetManager>
{
    readonly List<NetBase> m_listNetContens = [];
    readonly bool[] m_bRefreshList = new bool[(int)EDayRefreshType.MAX];

    // What a request leaves for the handler of its reply. Single slots: screens send such requests one at a time.
    long m_nSendSid;
    int m_nIndex;
    readonly List<long> m_listRemoveSid = [];
    internal SPos m_sPos;

    /// <summary>Where the field's markers were last asked for.</summary>
    public SPos m_sGetAttackListPos;

    /// <summary>The lobby or the territory map has fetched its lists.</summary>
    public bool bInitialized;

    // Set by a reply that a start-up sequence waits for.
    public bool InitCheckVersion { get; set; }
    public bool InitEventList { get; set; }
    public bool InitCraftItem { get; set; }
    public bool InitShopItem { get; set; }
    public bool InitArchiveRorazList { get; set; }
    public bool InitMahaClanList { get; set; }
    /// <summary>Shared by requests that are sent one after another, each after clearing it.</summary>
    public bool InitRecvData { get; set; }

    // Set with the request and cleared by its reply.
    public bool InitAttendCheck { get; set; }
    public bool InitStageList { get; set; }
    public bool InitMailList { get; set; }
    public bool InitMissionList { get; set; }
    public bool InitShopPackageList { get; set; }

    /// <summary>The field's module, while the field or a battle begun there runs.</summary>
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
        InitRecvData = InitShopPackageList = InitCheckVersion = InitEventList = InitCraftItem = InitShopItem = false;
        InitAttendCheck = InitStageList = InitMailList = InitMissionList = false;
        m_listNetContens.AddRange([
            new NetLogin(), new NetCraft(), new NetShop(), new NetInventory(), new NetAdventure(), new NetAltar(), new NetMail(),
            new NetRanking(), new NetMission(), new NetCommunity(), new NetCroudCastle(), new NetPondOfMoon(), new NetKingOfBrakka()]);
        foreach (var module in m_listNetContens) module.InitAPIEvent();
    }

    public void RemoveAPI()
    {
        foreach (var module in m_listNetContens) module.RemoveAPIEvent();
        m_listNetContens.Clear();
    }

    /// <summary>Registers a module's handlers anew.</summary>
    public void InitAPIEvent(ENetAPI_ID eID) => m_listNetContens.Find(module => module.NET_ID == eID)?.InitAPIEvent();

    public void RemoveAPIEvent(ENetAPI_ID eID) => m_listNetContens.Find(module => module.NET_ID == eID)?.RemoveAPIEvent();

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

    /// <summary>A new day: four lists are out of date.</summary>
    public void InitDayRefreshList() => Array.Fill(m_bRefreshList, true);

    public bool IsDayRefresh(EDayRefreshType eType) => m_bRefreshList[(int)eType];

    public void ResetDayRefreshType(EDayRefreshType eType) => m_bRefreshList[(int)eType] = false;

    public void SetSendID(long nSendID) => m_nSendSid = nSendID;

    public long GetSendID() => Take(ref m_nSendSid);

    public int GetIndex() => Take(ref m_nIndex);

    public long[] GetSendSidList()
    {
        long[] sids = [.. m_listRemoveSid];
        m_listRemoveSid.Clear();
        return sids;
    }

    public void GetPos(out int nX, out int nY) => (nX, nY) = (m_sPos.nX, m_sPos.nY);

    public void GetPos(out double nLat, out double nLon) => (nLat, nLon) = (m_sPos.nLat, m_sPos.nLon);

    static T Take<T>(ref T slot) where T : struct
    {
        var value = slot;
        slot = default;
        return value;
    }

    public void ShowConnectServer() => INetScreen.Current?.ShowConnect(true);

    /// <summary>Sends a request under the connecting overlay, which the reply's handler hides.</summary>
    void Send(ReqBase request)
    {
        ShowConnectServer();
        request.SendRequest();
    }

    /// <summary>Sends a request whose reply the field hears itself.</summary>
    void SendToField<TEvent>(ReqBase<TEvent> request) where TEvent : ResponseEvent, new()
    {
        NetAttack?.Expect<TEvent>();
        Send(request);
    }

    static bool Tutorial => INetScreen.Current?.Tutorial ?? false;
}

/// <summary>Lists that are fetched again after the daily reset.</summary>
public enum EDayRefreshType { MAIL, RANKING, MISSION, SHOP_ITEM, MAX }

/// <summary>A map cell and a position.</summary>
public struct SPos
{
    public int nX, nY;
    public float nLat, nLon;
}
