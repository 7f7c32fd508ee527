/*
 * Requests and replies for the clans' fortresses, and the NetManager methods that send four of the
 * five requests. Each request names its response event as a type argument, and the event names the
 * request and its reply data. NetAdventure registers a handler for each of these events, so a new
 * request needs an entry there too.
 */
namespace Game;

public class ReqMahaList() : ReqBase<CResMahaList>("maha/get_mahalist.do");

public class ResMahaList : ResBase
{
    public List<MahaVO> list = [];
    /// <summary>
    /// These are matched to the clans by maha_id, but the daily entries below by maha_key.
    /// </summary>
    public List<AccountMahaVO> account_open_list = [];
    public List<AccountMahaDailyVO> account_daily_list = [];
}

public class CResMahaList : ResponseEvent<ReqMahaList, ResMahaList>;

public class ReqMahaOpen() : ReqBase<CResMahaOpen>("maha/open.do", "g")
{
    /// <summary>
    /// The clan's m_nSID, while maha_key is its m_nTableKey.
    /// </summary>
    public long maha_id;
    public int maha_key;
}

public class ResMahaOpen : ResBase;

public class CResMahaOpen : ResponseEvent<ReqMahaOpen, ResMahaOpen>;

public class ReqMahaStart() : ReqBase<CResMahaStart>("maha/start.do")
{
    public int maha_key;

    /// <summary>The difficulty, counted from 1.</summary>
    public int ipjang_key;

    public long friend_sid;
}

public class ResMahaStart : ResBase
{
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResMahaStart : ResponseEvent<ReqMahaStart, ResMahaStart>;

/// <summary>
/// PendingBattleReport can read this request back from saved JSON and recognises it by its path.
/// Changing the path or a field's name affects reports still waiting on a device.
/// </summary>
public class ReqMahaFinish() : ReqBase<CResMahaFinish>("maha/finish.do", "g")
{
    public bool win;
    public int maha_key, ipjang_key;
    public long deck_sid, battle_time;
}

public class ResMahaFinish : ResBase
{
    /// <summary>
    /// PendingBattleReport shows the coins and experience to the player when a resent victory was
    /// booked.
    /// </summary>
    public long receive_coin, receive_exp;
    public ResReward resReward = new();
    public int character_level;
    public List<ResInvenUpgradeRorazExp> upgrade_roraz_list = [];
    public List<AccountInventoryRorazVO> update_roraz_list = [];
    public List<AccountInventoryAddItemVO> update_item_list = [];
    public int star;
}

public class CResMahaFinish : ResponseEvent<ReqMahaFinish, ResMahaFinish>;

public class ReqMahaRevival() : ReqBase<CResMahaRevival>("maha/revival.do")
{
    public int maha_key;
}

public class ResMahaRevival : ResBase
{
    public int revival_count;
}

public class CResMahaRevival : ResponseEvent<ReqMahaRevival, ResMahaRevival>;

public partial class NetManager
{
    public ReqMahaList RequestMahaClanList() => Send(new ReqMahaList());

    public ReqMahaOpen RequestMahaClanOpen(int key, long sid) =>
        Send(new ReqMahaOpen { maha_id = sid, maha_key = key });

    /// <summary>
    /// The server counts difficulties from 1, the enum from one less: number 0 is sent as 1.
    /// </summary>
    public ReqMahaStart RequestMahaClanStart(int key, EDifficulty difficulty, long friendID) =>
        Send(new ReqMahaStart { maha_key = key, ipjang_key = (int)difficulty + 1, friend_sid = friendID });

    /// <summary>Revives the team in the current battle.</summary>
    public ReqMahaRevival RequestMahaRevival() =>
        Send(new ReqMahaRevival { maha_key = DataManager.Instance.MahaStage });
}
