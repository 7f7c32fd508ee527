using QZO.TBL;

namespace Game;

/// <summary>The player's own account with goods and boosts.</summary>
public class CPlayerAccount : CAccount
{
    public long nSid;
    public int nMaxDeckCost, nMaxFriend, nMaxSkillPoint, nShopRating;
    public int nAltarFindCount, nAltarTotalWinCnt;
    public int nPrevRanking, nPrevPoint;
    public int nCurrExp, nNextExp, nMaxLevel;
    public int nSelectStageKey;
    /// <summary>The furthest stage that is open.</summary>
    public int nLimitStageKey;
    public int nRorazUsedCount;
    public long nCroudSaveCount, nCroudLostSecond;
    public CStageData? cMahaStage;
    public readonly CRecord cRecord = new();
    /// <summary>Of the summoner: points to spend, and the level of each skill.</summary>
    public int nSkillPoint;
    public readonly List<int> listSkillLevel = [];
    public long nAgentRorazSID;
    /// <summary>The field has been entered before.</summary>
    public bool bAttackStarted;
    public bool bRecvMissionStar;
    public readonly int[] arrGoodsValue = new int[(int)EGoodsType.MAX], arrGoodsMax = new int[(int)EGoodsType.MAX];
    /// <summary>When each boost ends, in milliseconds since 1970 on the server's clock; 0 when it is off.</summary>
    public readonly long[] arrRemainBoost = new long[(int)EBoostType.MAX];

    public void Init(ResAccountLogin login)
    {
        nSid = login.sid;
        strNickname = login.account_name;
        nMaxLevel = table_account_level.Data._list.Count;
        nDailyPoint = nPrevRanking = nPrevPoint = nAltarRanking = nDailyRanking = nLimitStageKey = nRorazUsedCount = 0;
        nAgentRorazSID = nSelectStageKey = nCroudPoint = 0;
        ePlayerType = (EPlayerType)login.avatar_key;
        IsAdmin = login.is_admin == 1;
        UpdateLevel(login.account_level, login.account_exp_value);
    }

    // ---- level

    public void UpdateLevel(int nLevel, int nExp)
    {
        (this.nLevel, nCurrExp) = (nLevel, nExp);
        ApplyLevel();
    }

    void ApplyLevel()
    {
        if (TableManager.GetAccountLevel(nLevel) is not { } row) return;
        nNextExp = row._next_exp;
        nMaxDeckCost = row._deck_cost_max;
        nMaxFriend = row._friend_max;
        nMaxSkillPoint = row._skill_point_max;
    }

    public bool IsMaxLevel() => nLevel >= nMaxLevel;

    /// <summary>How much of the level is done, from 0 to 1.</summary>
    public float GetExpRate() => IsMaxLevel() || nNextExp == 0 ? 0 : (float)nCurrExp / nNextExp;

    public void UpdateGainExp(int nGainExp)
    {
        while (nGainExp > 0 && TableManager.GetAccountLevel(nLevel) is { } row)
        {
            int nNeed = row._next_exp - nCurrExp;
            if (nGainExp < nNeed)
            {
                nCurrExp += nGainExp;
                break;
            }
            nGainExp -= nNeed;
            nCurrExp = 0;
            if (++nLevel >= nMaxLevel)
            {
                nLevel = nMaxLevel;
                break;
            }
        }
        ApplyLevel();
        if (IsMaxLevel()) nNextExp = 0;
    }

    public void UpdateCharacter(int nCharKey, string strNick)
    {
        ePlayerType = (EPlayerType)nCharKey;
        if (!string.IsNullOrEmpty(strNick)) strNickname = strNick;
    }

    // ---- rankings

    public void SetAltarFindCount(int nCount) => nAltarFindCount = nCount;

    public void UpdateDailyRanking(int nPoint, int nRank) => (nDailyPoint, nDailyRanking) = (nPoint, RankOf(nPoint, nRank));

    public void UpdateDailyRankingPrev(int nPoint, int nRank) => (nPrevPoint, nPrevRanking) = (nPoint, RankOf(nPoint, nRank));

    public void UpdateAltarRanking(int nPoint, int nRank)
    {
        nAltarRanking = RankOf(nPoint, nRank);
        SetAltarPointUpToMaster(nPoint);
    }

    public void UpdateAltarRanking(int nPoint, int nAltarKey, int nRank)
    {
        nAltarRanking = RankOf(nPoint, nRank);
        SetAltarPoint(nPoint, nAltarKey);
    }

    /// <summary>Who has no points has no rank.</summary>
    static int RankOf(int nPoint, int nRank) => nPoint == 0 ? 0 : nRank;

    // ---- goods

    public void UpdateGoods(EGoodsType eType, int nValue) => arrGoodsValue[(int)eType] = nValue;

    public void UpdateGoods(EGoodsType eType, int nValue, int nMax) => (arrGoodsValue[(int)eType], arrGoodsMax[(int)eType]) = (nValue, nMax);

    /// <summary>Applies one of the server's counters; those that the client does not show are left out.</summary>
    public void UpdateGoods(AccountGoodsVO vo)
    {
        int nCount = (int)vo.goods_item_count;
        switch (vo.goods_item_key)
        {
            case AccountGoodsVO.GOODS_TYPE_COIN: Set(EGoodsType.Coin); break;
            case AccountGoodsVO.GOODS_TYPE_KOLVA: Set(EGoodsType.Kolva); break;
            case AccountGoodsVO.GOODS_TYPE_BANANA: Set(EGoodsType.Banana); break;
            case AccountGoodsVO.GOODS_TYPE_HART: Set(EGoodsType.Heart); break;
            case AccountGoodsVO.GOODS_TYPE_MANABIT: Set(EGoodsType.ManaPiece); break;
            case AccountGoodsVO.GOODS_TYPE_CROWD_COIN: Set(EGoodsType.CroudCoin); break;
            case AccountGoodsVO.GOODS_TYPE_ALTAR_TICKET: Set(EGoodsType.AltarTicket); break;
            case AccountGoodsVO.GOODS_TYPE_ALTAR_FIND_COUNT: SetAltarFindCount(nCount); break;
            case AccountGoodsVO.GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT: nAltarTotalWinCnt = nCount; break;
            case AccountGoodsVO.GOODS_TYPE_ATTACK_STARTED: bAttackStarted = vo.goods_item_count == 1; break;
            case >= AccountGoodsVO.GOODS_TYPE_BOOSTER_EXP and <= AccountGoodsVO.GOODS_TYPE_BOOSTER_BATTLE:
                arrRemainBoost[vo.goods_item_key - AccountGoodsVO.GOODS_TYPE_BOOSTER_EXP] = vo.goods_item_count == 0 ? 0 : vo.goods_item_max_count;
                break;
        }

        void Set(EGoodsType eType) => UpdateGoods(eType, nCount, (int)vo.goods_item_max_count);
    }

    public int GetGoodsValue(EGoodsType eType, bool bMax = false) =>
        eType is < 0 or >= EGoodsType.MAX ? 0 : (bMax ? arrGoodsMax : arrGoodsValue)[(int)eType];

    public bool IsCheckCost(EGoodsType eType, int nCost) => GetGoodsValue(eType) >= nCost;

    public bool IsFull(EGoodsType eType) => GetGoodsValue(eType) >= GetGoodsValue(eType, bMax: true);

    // ---- what time brings and takes

    /// <summary>A boost counts until someone has looked at its end.</summary>
    public bool IsBoost(EBoostType eType) => eType < EBoostType.MAX && arrRemainBoost[(int)eType] > 0;

    /// <summary>Seconds that a boost still lasts; switches it off when it is over.</summary>
    public int CheckBoostRemainTime(EBoostType eType)
    {
        ref long nEnd = ref arrRemainBoost[(int)eType];
        if (nEnd == 0) return 0;
        int nRemain = CommonUtil.GetRemainTimeFromMilliSeconds(nEnd);
        if (nRemain <= 0) nEnd = 0;
        return nRemain;
    }

    public int GetActiveBuffCount()
    {
        int nActive = 0;
        for (var eType = EBoostType.Exp; eType < EBoostType.MAX; eType++)
            if (CheckBoostRemainTime(eType) > 0) nActive++;
        return nActive;
    }

    /// <summary>The stamina with what has grown since the server told it.</summary>
    /// <param name="nChargeTime">Becomes the seconds for one unit, unless the stamina is full.</param>
    public int GetCalcBananaValue(ref int nChargeTime)
    {
        var data = DataManager.Instance;
        return Grow(EGoodsType.Banana, data.BANANA_LAST_TIME, data.SetBananaCheckTime,
            data.GetGameEvent().GetBananaChargeTime(), EBoostType.Banana, ref nChargeTime);
    }

    /// <summary>The same for the altar tickets.</summary>
    public int GetCalcTicketValue(ref int nChargeTime)
    {
        var data = DataManager.Instance;
        return Grow(EGoodsType.AltarTicket, data.TICKET_LAST_TIME, data.SetAltarTicketCheckTime,
            data.GetGameEvent().GetTicketChargeTime(), EBoostType.Altar, ref nChargeTime);
    }

    int Grow(EGoodsType eType, int nPassed, Action<string> restart, int nSeconds, EBoostType eBoost, ref int nChargeTime)
    {
        int nValue = GetGoodsValue(eType);
        if (IsFull(eType)) return nValue;
        nChargeTime = IsBoost(eBoost) ? nSeconds / 2 : nSeconds;
        int nUnits = nChargeTime == 0 ? 0 : nPassed / nChargeTime;
        if (nUnits < 1) return nValue;
        nValue = (int)Math.Min((long)nValue + nUnits, GetGoodsValue(eType, bMax: true));
        UpdateGoods(eType, nValue);
        restart("");
        DataManager.Instance.Changed(EData.Goods);
        return nValue;
    }

    // ---- progress

    /// <summary>Opens the stage after a cleared one.</summary>
    public void SetClearAdventure(int nStageKey)
    {
        var stages = DataManager.Instance.GetStageList();
        int nIndex = stages.FindIndex(stage => stage.nKey == nStageKey);
        if (nIndex < 0) return;
        nLimitStageKey = nStageKey;
        if (nIndex + 1 == stages.Count || stages[nIndex + 1] is not { eType: <= EWorldType.Maniac } next) return;
        nLimitStageKey = next.nKey;
        next.SetEnable(true);
    }

    public void SetRecord(KingMyInfoVO vo) => cRecord.Init(vo);
}
