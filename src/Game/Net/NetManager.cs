namespace Game;

/// <summary>The request operations of the client; each module's stand beside its messages in Operations.</summary>
public partial class NetManager
{
    // What a request leaves for the handler of its reply. Single slots: screens send such requests one at a time.
    long m_nSendSid;
    int m_nIndex;
    readonly List<long> m_listRemoveSid = [];
    internal SPos m_sPos;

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
        IFieldReplies.Current?.ListenOnce<TEvent>();
        Send(request);
    }

    static bool Tutorial => INetScreen.Current?.Tutorial ?? false;
}

/// <summary>A map cell and a position.</summary>
public struct SPos
{
    public int nX, nY;
    public float nLat, nLon;
}
