/*
 * Holds one daily mission: fixed data that the constructor copies from a table row, and progress
 * that UpdateInfo copies from the server's replies. nKey matches the mission to an item of the
 * reply, whereas nType picks the shortcut page and identifies the mission when its reward is
 * requested.
 */
using QZO.TBL;

namespace Game;

/// <summary>One daily mission.</summary>
public class CMission
{
    [Text] const int MissionDone = 246;

    public int nKey, nType, nEndCount;
    public EGoodsType eGoods;
    public int nGoodsCount, nCurCount;
    public bool bSuccess, bRecvReward;
    /// <summary>The page where the mission is done; MAX for none.</summary>
    public EUIPage eShortCutPage = EUIPage.MAX;
    public string strDesc = "", strCompleteMsg = "";

    public CMission() { }

    public CMission(table_daily_mission.Data.Values row)
    {
        nKey = row._key;
        nType = row._mission_type;
        nEndCount = row._mission_count;
        nGoodsCount = row._reward_value;
        eGoods = CommonUtil.GetRewardGoods(row._reward_type);
        // Goals without a page of their own, such as HelperBattle, get MAX, and DailyMissionSlot
        // then hides its go button.
        eShortCutPage = (MissionGoal)nType switch
        {
            MissionGoal.StageCleared => EUIPage.UIAdventure,
            MissionGoal.AltarBattle or MissionGoal.AltarWon => EUIPage.UIAltar,
            MissionGoal.Crafted => EUIPage.UICraft,
            MissionGoal.FortressBeaten => EUIPage.UIMahaClanMain,
            MissionGoal.CroudRoom => EUIPage.UICastellanOfCroud,
            _ => EUIPage.MAX,
        };
        strDesc = TableManager.GetString(row._text_key);
        strCompleteMsg = CommonUtil.Format(MissionDone, strDesc);
    }

    /// <summary>Updates the progress, which is reset daily. Returns true if this completed the mission.</summary>
    public bool UpdateInfo(ResMissionItem vo)
    {
        // Read before bSuccess is overwritten, to detect the change. With nEndCount 3, counts of
        // 2, 3 and 4 in turn return false, true and false.
        bool wasComplete = bSuccess;
        bRecvReward = vo.recv_reward;
        nCurCount = vo.complete_count;
        bSuccess = vo.complete_count >= nEndCount;
        return bSuccess && !wasComplete;
    }
}
