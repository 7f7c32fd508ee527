using System.Reflection;

namespace Game;

/// <summary>
/// The one copy of what the server has told about the player. Replies fill it, everything else reads it.
/// Its lists stay the same objects and are refilled in place, so that screens may hold on to them.
/// Each topic's operations stand beside its records, below here or in the folder of its feature.
/// </summary>
public partial class DataManager : SingletonBehaviour<DataManager>, IEnvelopeSink
{
    /// <summary>The deck that the player used last for each purpose.</summary>
    public static Func<ERorazDeckType, int> LastDeckIndex = static _ => 0;

    public readonly CPlayerAccount m_cMyAccount = new();
    readonly long[] m_arrRefreshType = new long[Enum.GetValues<ERefreshType>().Length];

    public int ATTEND_TABLE_KEY { get; set; }
    public int ATTEND_RECV_INDEX { get; set; }

    public override void Init()
    {
        foreach (var type in (ERorazDeckType[])[ERorazDeckType.Stage, ERorazDeckType.Altar, ERorazDeckType.Attack])
            m_nCurDeckIndex[(int)type] = LastDeckIndex(type);
    }

    protected override void OnDestroy() => Clear();

    static readonly (FieldInfo Field, MethodInfo Clear)[] forgotten =
    [
        .. from field in typeof(DataManager).GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
           let clear = field.FieldType.GetMethod("Clear", [])
           where clear is not null && !field.IsDefined(typeof(LastingAttribute))
           select (field, clear),
    ];

    /// <summary>Forgets the player's things: every list and store that is not marked as <see cref="LastingAttribute"/>.</summary>
    public void Clear()
    {
        foreach (var (field, clear) in forgotten) clear.Invoke(field.GetValue(this), null);
    }

    public CPlayerAccount GetAccount() => m_cMyAccount;

    public void InitAccount(ResAccountLogin login)
    {
        Changed(EData.Account);
        Array.Clear(m_arrRefreshType); // another player's lists may have changed as often
        m_cMyAccount.Init(login);
    }

    public EAltarGrade GetAltarGrade() => m_cMyAccount.eAltarGrade;
    public void UpdateShopRating(int rating) => m_cMyAccount.nShopRating = rating;

    /// <summary>The server counts the changes of each list; a new count means that the list is out of date.</summary>
    public void SetRefreshType(ERefreshType type, long counter)
    {
        if (m_arrRefreshType[(int)type] == counter) return;
        m_arrRefreshType[(int)type] = counter;
        var net = NetManager.Instance;
        switch (type)
        {
            case ERefreshType.MAIL: net.RequestMailList(0, 0, false); break;
            case ERefreshType.EVENT: net.InitEventList = false; break;
            case ERefreshType.DIC_RORAZ when IDataScreen.Current is { IsAtHome: true }: net.RequestArchiveRorazList(); break;
            case ERefreshType.FRIEND: net.RequestFriendList(); break;
        }
    }
}

/// <summary>
/// A list of the store that outlives the player who is logged in: it holds nobody's things, or the next login fetches
/// it anew.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class LastingAttribute : Attribute;
