using QZO.TBL;

namespace Game;

/// <summary>A crafting slot and the job in it.</summary>
public class CCraftSlotData
{
    public int nSID, nIndex;
    /// <summary>The key of the recipe, which is also the key of its product, and the amount that it makes.</summary>
    public int nItemID, nVolume;
    public string strStart = "", strEnd = "";
    public ECraftState eState = ECraftState.Disabled;

    public CCraftSlotData() { }

    public CCraftSlotData(AccountMakingVO vo)
    {
        eState = (ECraftState)vo.status;
        nIndex = vo.idx;
        nItemID = vo.item_key;
        nVolume = vo.item_count;
        SetTime(vo.start_time, vo.expire_time);
    }

    public void Reset()
    {
        nItemID = nVolume = nSID = nIndex = 0;
        strStart = strEnd = "";
        eState = ECraftState.Wait;
    }

    public void SetTime(string startDate, string endDate)
    {
        if (table_recipe.Data.GetItem(nItemID) is null) return;
        strStart = startDate;
        strEnd = endDate;
        CheckEndTime();
    }

    public void CheckEndTime()
    {
        if (CommonUtil.IsEndTime(strEnd)) eState = ECraftState.Complete;
    }

    public int nTotalTime => CommonUtil.GetTotalTime(strStart, strEnd);
    public int GetPassedTime() => CommonUtil.GetLastTime(strStart);

    /// <summary>Seconds until the job is done; negative after that.</summary>
    public int GetRemainTime() => nTotalTime - GetPassedTime();
}

/// <summary>Wait: the slot is free. Locked: it is for sale. Disabled: it is not for sale yet.</summary>
public enum ECraftState { Wait, Craft, Locked, Disabled, Complete }
