using QZO.TBL;

namespace Game;

/// <summary>One place in the workshop.</summary>
public class CCraftSlotData
{
    public int nSID, nIndex;
    /// <summary>The recipe, and how often it is made.</summary>
    public int nItemID, nVolume;
    public int nTblCount, nTotalTime;
    public string strStart = "", strEnd = "";
    public ECraftState eState = ECraftState.Disabled;

    public CCraftSlotData() { }

    public CCraftSlotData(AccountMakingVO vo)
    {
        (eState, nIndex, nItemID, nVolume) = ((ECraftState)vo.status, vo.idx, vo.item_key, vo.item_count);
        SetTime(vo.start_time, vo.expire_time);
    }

    public void Reset()
    {
        nItemID = nVolume = nTblCount = nTotalTime = nSID = nIndex = 0;
        strStart = strEnd = "";
        eState = ECraftState.Wait;
    }

    public void SetTime(string startDate, string endDate)
    {
        if (table_recipe.Data.GetItem(nItemID) is not { } row) return;
        (strStart, strEnd) = (startDate, endDate);
        (nTotalTime, nTblCount) = (row._make_time, row._make_count);
        CheckEndTime();
    }

    public void CheckEndTime()
    {
        if (CommonUtil.IsEndTime(strEnd)) eState = ECraftState.Complete;
    }

    public int GetPassedTime() => CommonUtil.GetLastTime(strStart);

    /// <summary>Seconds to the end, negative after it.</summary>
    public int GetRemainTime() => CommonUtil.GetTotalTime(strStart, strEnd) - GetPassedTime();
}

public enum ECraftState { Wait, Craft, Locked, Disabled, Complete }
