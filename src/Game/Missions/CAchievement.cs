using QZO.TBL;

namespace Game;

/// <summary>One step of a chain of achievements.</summary>
public class CAchievement(table_achievement.Data.Values row)
{
    public readonly int nKey = row._key;
    /// <summary>The key of the chain.</summary>
    public readonly int nType = row._ach_type;
    /// <summary>The order of the step in its chain, which is the count that it requires.</summary>
    public readonly int nOrder = row._type_count;
    public readonly int nCompleteCount = row._type_count;
    public readonly int nRewardType = row._raward_type;
    public readonly int nReward = row._reward_key;
    public readonly string strName = TableManager.GetString(row._text_key);
    public readonly string strDesc = CommonUtil.Format(row._desc_key, row._type_count);
    public readonly string strIconName = row._raward_type switch
    {
        AccountMailboxVO.MAILBOX_ITEM_TYPE_RORAZ => TableManager.GetRoraz(row._reward_key)?._icon ?? "",
        AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM => table_item.Data.GetItem(row._reward_key)?._icon ?? "",
        var type => CommonUtil.GetRewardGoods(type) is not EGoodsType.None and var goods ? goods.ToString() : "",
    };
    public int nCurCount;
    public bool bComplete;
    /// <summary>True until the reward has been received, also while the step is not complete.</summary>
    public bool bRewardAble = true;

    /// <summary>True if the step is complete, and its reward can be collected.</summary>
    public bool CanCollect => bComplete && bRewardAble;

    public EItemIconType GetItemIcon() => nRewardType switch
    {
        AccountMailboxVO.MAILBOX_ITEM_TYPE_RORAZ => EItemIconType.Roraz,
        AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM => EItemIconType.Item,
        _ => EItemIconType.Goods,
    };

    public void SetCount(int count)
    {
        nCurCount = count;
        bComplete = count >= nCompleteCount;
    }

    public void SetRecvReward()
    {
        bComplete = true;
        bRewardAble = false;
    }
}
