/*
 * Sends nickname, booster and mission operations of the account through methods of NetManager.
 * Each method fills the public fields of a request and passes it to Send, which by default blocks
 * input until the reply arrives. The booster reply also brings inventory stacks, which are stored
 * before its event is raised.
 */
namespace Game;

public class ReqAccountCheckNickName() : ReqBase<CResAccountCheckNickName>("account/check_name.do")
{
    public string nick_name = "";
}

public class ResAccountCheckNickName : ResBase;

public class CResAccountCheckNickName : ResponseEvent<ResAccountCheckNickName>;

public class ReqAccountUseBooster() : ReqBase<CResAccountUseBooster>("account/use_booster.do", "g|t|at|bt")
{
    public int use_item_key, use_item_count;
}

public class ResAccountUseBooster : ResBase
{
    public List<AccountInventoryVO> use_item_list = [];

    /// <summary>
    /// Without a current IEnvelopeSink, the stacks are finished but added nowhere.
    /// </summary>
    public override void finishDeserialize() => use_item_list.Store();
}

public class CResAccountUseBooster : ResponseEvent<ResAccountUseBooster>;

public class ReqMissionAcquire() : ReqBase<CResMissionAcquire>("account/mission_acquire.do", "g")
{
    public const int MISSION_TYPE_STAGE = 1, MISSION_TYPE_ALTAR = 2, MISSION_TYPE_MAKING = 3, MISSION_TYPE_FORT = 4, MISSION_TYPE_KING = 5, MISSION_TYPE_POND = 6;

    public int mission_type;
}

public class ResMissionAcquire : ResBase;

public class CResMissionAcquire : ResponseEvent<ResMissionAcquire>;

public partial class NetManager
{
    public void RequestCheckNickname(string strNickname) => Send(new ReqAccountCheckNickName { nick_name = strNickname });

    public void RequestUseBuffItem(int nKey, int nItemCount) => Send(new ReqAccountUseBooster { use_item_key = nKey, use_item_count = nItemCount });

    public void RequestMissionAcquire(int nIndex, int nMissionType)
    {
        // The message holds the mission type but no index, so the index stays here, set before
        // sending to be in place when the reply arrives.
        m_nIndex = nIndex;
        Send(new ReqMissionAcquire { mission_type = nMissionType });
    }
}
