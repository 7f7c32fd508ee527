using QZO.TBL;

namespace Game;

/// <summary>One achievement.</summary>
public class CAchievement(table_achievement.Data.Values row)
{
    public readonly int nKey = row._key;
    public readonly int nType = row._ach_type;
    public readonly int nCompleteCount = row._type_count;
    public readonly int nRewardType = row._raward_type;
    public readonly int nReward = row._reward_key;
    public readonly string strName = TableManager.GetString(row._text_key);
    public readonly string strDesc = TableManager.GetString(row._desc_key);
    public readonly string strIconName = row._raward_type switch
    {
        AccountMailboxVO.MAILBOX_ITEM_TYPE_RORAZ => TableManager.GetRoraz(row._reward_key)?._icon ?? "",
        AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM => table_item.Data.GetItem(row._reward_key)?._icon ?? "",
        var type => CommonUtil.GetRewardGoods(type) is not EGoodsType.None and var goods ? goods.ToString() : "",
    };
    public int nCurCount;
    public bool bComplete, bRewardAble = true;

    public void SetCount(int count)
    {
        nCurCount = count;
        bComplete = count >= nCompleteCount;
    }
}
