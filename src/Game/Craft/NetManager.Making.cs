/*
 * Defines the crafting requests, the data of their replies and the NetManager methods that send
 * them. Each operation has three types: a request with its path and arguments, the reply's data,
 * and an event that joins the two. NetCraft registers its handlers by the event type, so each
 * operation needs an event of its own. A Request method only sends and returns the request; the
 * slots change when NetCraft handles the reply.
 */
namespace Game;

public class ReqMakingGetMakingList() : ReqBase<CResMakingGetMakingList>("making/get_making_list.do");

public class ResMakingGetMakingList : ResBase
{
    public List<AccountMakingVO> makingList = [];
}

public class CResMakingGetMakingList : ResponseEvent<ReqMakingGetMakingList, ResMakingGetMakingList>;

public class ReqMakingAddMakingBox() : ReqBase<CResMakingAddMakingBox>("making/add_making_box.do", "g");

public class ResMakingAddMakingBox : ResBase
{
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResMakingAddMakingBox : ResponseEvent<ReqMakingAddMakingBox, ResMakingAddMakingBox>;

public class ReqMakingMakingStart() : ReqBase<CResMakingMakingStart>("making/making_start.do", "g|t")
{
    /// <summary>
    /// making_box_index is the slot's nIndex, not its position in the list. item_key is the key of
    /// the recipe, and UICraft passes 1 as the count.
    /// </summary>
    public int making_box_index, item_key, item_count;
    public bool tutorial;
}

public class ResMakingMakingStart : ResBase
{
    /// <summary>
    /// The slot as it is after the start; NetCraft puts it in place of the one with the same idx.
    /// </summary>
    public AccountMakingVO makingVo = new();
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResMakingMakingStart : ResponseEvent<ReqMakingMakingStart, ResMakingMakingStart>;

public class ReqMakingMakingCancel() : ReqBase<CResMakingMakingCancel>("making/making_cancel.do")
{
    public int making_box_index;
}

public class ResMakingMakingCancel : ResBase
{
    /// <summary>
    /// Only the slot comes back: unlike a start, a cancelled job brings no inventory entries here.
    /// </summary>
    public AccountMakingVO makingVo = new();
}

public class CResMakingMakingCancel : ResponseEvent<ReqMakingMakingCancel, ResMakingMakingCancel>;

public class ReqMakingMakingFinish() : ReqBase<CResMakingMakingFinish>("making/making_finish.do")
{
    public int making_box_index;
    public bool tutorial;
}

public class ResMakingMakingFinish : ResBase
{
    public AccountMakingVO makingVo = new();
    /// <summary>
    /// The total that the result popup shows, together with the first item of item_list.
    /// </summary>
    public int item_count;

    /// <summary>By how much the usual amount was multiplied: 1, 2 or 3.</summary>
    public int jackpot;

    /// <summary>
    /// Starts empty rather than null, so NetCraft can loop over it even if nothing was added.
    /// </summary>
    public List<AccountInventoryAddItemVO> item_list = [];
}

public class CResMakingMakingFinish : ResponseEvent<ReqMakingMakingFinish, ResMakingMakingFinish>;

public class ReqMakingMakingImmediately() : ReqBase<CResMakingMakingImmediately>("making/making_immediately.do", "g")
{
    public int making_box_index, item_key;
    public bool tutorial;
}

/// <summary>
/// Inherits all fields, which lets one handler in NetCraft take both kinds of completion.
/// </summary>
public class ResMakingMakingImmediately : ResMakingMakingFinish;

public class CResMakingMakingImmediately : ResponseEvent<ReqMakingMakingImmediately, ResMakingMakingImmediately>;

public partial class NetManager
{
    public ReqMakingGetMakingList RequestCraftItemList() => Send(new ReqMakingGetMakingList());

    public ReqMakingAddMakingBox RequestCraftExtendSlot() => Send(new ReqMakingAddMakingBox());

    /// <summary>
    /// Reads Tutorial at the moment of sending, so the flag must still be set when the player
    /// confirms.
    /// </summary>
    public ReqMakingMakingStart RequestCraftStart(int slotIndex, int itemID, int volume) =>
        Send(new ReqMakingMakingStart { making_box_index = slotIndex, item_key = itemID, item_count = volume, tutorial = Tutorial });

    public ReqMakingMakingCancel RequestCraftCancel(int slotIndex) =>
        Send(new ReqMakingMakingCancel { making_box_index = slotIndex });

    public ReqMakingMakingFinish RequestCraftComplete(int slotIndex) =>
        Send(new ReqMakingMakingFinish { making_box_index = slotIndex, tutorial = Tutorial });

    /// <summary>
    /// Unlike RequestCraftComplete, this also names the item of the job.
    /// </summary>
    public ReqMakingMakingImmediately RequestCraftImmediate(int slotIndex, int itemID) =>
        Send(new ReqMakingMakingImmediately { making_box_index = slotIndex, item_key = itemID, tutorial = Tutorial });
}
