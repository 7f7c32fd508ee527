using System.Reflection;

namespace Game;

/// <summary>
/// The client's only copy of the player's data. Replies update it, everything else reads it. Its lists are refilled in
/// place, so that pages can keep references to them. The operations of each topic are next to its records, in a
/// subfolder or in the folder of its feature.
/// </summary>
public partial class DataManager : SingletonBehaviour<DataManager>, IEnvelopeSink
{
    /// <summary>Returns the index of the deck that the player last used for a purpose.</summary>
    public static Func<ERorazDeckType, int> LastDeckIndex = static _ => 0;

    public readonly CPlayerAccount m_cMyAccount = new();
    readonly long[] m_arrRefreshType = new long[Enum.GetValues<ERefreshType>().Length];

    public int ATTEND_TABLE_KEY { get; set; }
    public int ATTEND_RECV_INDEX { get; set; }

    protected override void OnDestroy() => Clear();

    static readonly (FieldInfo Field, MethodInfo Clear)[] clearedFields =
    [
        .. from field in typeof(DataManager).GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
           let clear = field.FieldType.GetMethod("Clear", [])
           where clear is not null && !field.IsDefined(typeof(KeptAtLogoutAttribute))
           select (field, clear),
    ];

    /// <summary>Clears the player's data: all lists and stores that are not marked as [KeptAtLogout].</summary>
    public void Clear()
    {
        foreach (var (field, clear) in clearedFields) clear.Invoke(field.GetValue(this), null);
    }

    public CPlayerAccount GetAccount() => m_cMyAccount;

    public void InitAccount(ResAccountLogin login)
    {
        Changed(EData.Account);
        Array.Clear(m_arrRefreshType); // another player's counters may have the same values
        m_cMyAccount.Init(login);
        ChooseLastDecks();
    }

    public EAltarGrade GetAltarGrade() => m_cMyAccount.eAltarGrade;
    public void UpdateShopRating(int rating) => m_cMyAccount.nShopRating = rating;

    /// <summary>
    /// Applies the server's change counter of a list. If it has changed, the list is out of date and, where necessary,
    /// requested again.
    /// </summary>
    public void SetRefreshType(ERefreshType type, long counter)
    {
        if (m_arrRefreshType[(int)type] == counter) return;
        m_arrRefreshType[(int)type] = counter;
        var net = NetManager.Instance;
        switch (type)
        {
            case ERefreshType.MAIL: net.RequestMailList(0, 0, blocksInput: false); break;
            case ERefreshType.EVENT: net.InitEventList = false; break;
            case ERefreshType.DIC_RORAZ when IDataScreen.Current is { IsAtHome: true }: net.RequestArchiveRorazList(); break;
            case ERefreshType.FRIEND: net.RequestFriendList(); break;
        }
    }
}

/// <summary>
/// Marks a list of the data store that is kept at a logout, because it does not belong to a player or is reloaded
/// after the next login.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class KeptAtLogoutAttribute : Attribute;
