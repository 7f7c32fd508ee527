/*
 * Carries the use of a booster to the server and back: RequestUseBuffItem sends the key and count,
 * and the reply brings the changed inventory entries.
 */
namespace Game;

public class ReqAccountUseBooster() : ReqBase<CResAccountUseBooster>("account/use_booster.do", "g|t|at|bt")
{
    public int use_item_key, use_item_count;
}

public class ResAccountUseBooster : ResBase
{
    public List<AccountInventoryVO> use_item_list = [];

    /// <summary>
    /// Stores the entries as part of reading the reply.
    /// </summary>
    public override void finishDeserialize() => use_item_list.Store();
}

public class CResAccountUseBooster : ResponseEvent<ReqAccountUseBooster, ResAccountUseBooster>;

public partial class NetManager
{
    public ReqAccountUseBooster RequestUseBuffItem(int key, int itemCount) =>
        Send(new ReqAccountUseBooster { use_item_key = key, use_item_count = itemCount });
}
