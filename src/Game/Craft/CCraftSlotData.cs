using QZO.TBL;

namespace Game;

/// <summary>One place in the workshop.</summary>
public class CCraftSlotData
{
    public int nSID, nIndex;
    /// <summary>The recipe, and how many it yields.</summary>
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

    /// <summary>Seconds to the end, negative after it.</summary>
    public int GetRemainTime() => nTotalTime - GetPassedTime();
}

public enum ECraftState { Wait, Craft, Locked, Disabled, Complete }
