using QZO.TBL;

namespace Game;

/// <summary>The player's own account with goods and boosts.</summary>
public class CPlayerAccount : CAccount
{
    public long nSid;
    string created = "";
    public int nMaxDeckCost, nMaxFriend, nMaxSkillPoint, nShopRating;
    public int nAltarFindCount, nAltarTotalWinCnt;
    /// <summary>The opponent who was found at the altar but has not been fought yet; null if there is none.</summary>
    public CUserAccount? cAltarRival;
    public int nPrevRanking, nPrevPoint;
    /// <summary>The lost place in the absolute ranking that can be reclaimed now; 0 if there is none.</summary>
    public int nLostAbsoluteRank;
    public int nCurrExp, nNextExp, nMaxLevel;
    public int nSelectStageKey;
    /// <summary>Key of the furthest stage that is unlocked.</summary>
    public int nLimitStageKey;
    /// <summary>How often other players have borrowed the monster that represents this one.</summary>
    public int nRorazUsedCount;
    /// <summary>How often the run through the castle was saved, and the seconds that it has used.</summary>
    public long nCroudSaveCount, nCroudLostSecond;
    public CStageData? cMahaStage;
    public readonly CRecord cRecord = new();
    /// <summary>The summoner's unspent skill points and skill levels. The game sets neither at present.</summary>
    public int nSkillPoint;
    public readonly List<int> listSkillLevel = [];
    public long nAgentRorazSID;
    /// <summary>True if the player has entered the field before.</summary>
    public bool bAttackStarted;
    public bool bRecvMissionStar;
    public readonly int[] arrGoodsValue = new int[(int)EGoodsType.MAX];
    public readonly int[] arrGoodsMax = new int[(int)EGoodsType.MAX];
    /// <summary>When each boost ends, in milliseconds since 1970 on the server's clock; 0 when it is off.</summary>
    public readonly long[] arrRemainBoost = new long[(int)EBoostType.MAX];

    public void Init(ResAccountLogin login)
    {
        nSid = login.sid;
        created = login.account_create_date;
        strNickname = login.account_name;
        nMaxLevel = table_account_level.Data._list.Count;
        nDailyPoint = nPrevRanking = nPrevPoint = nAltarRanking = nDailyRanking = nLimitStageKey = nRorazUsedCount = 0;
        nAgentRorazSID = nSelectStageKey = nCroudPoint = 0;
        ePlayerType = (EPlayerType)login.avatar_key;
        IsAdmin = login.is_admin == 1;
        UpdateLevel(login.account_level, login.account_exp_value);
    }

    /// <summary>
    /// Returns the key under which this device stores a value for the account. It includes the creation date, because
    /// the first account of every server has the number 1.
    /// </summary>
    public string PrefsKeyFor(string name) => $"{name}_{nSid}_{created}";

    // ---- level

    public void UpdateLevel(int level, int exp)
    {
        this.nLevel = level;
        nCurrExp = exp;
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

    /// <summary>Returns the progress within the level, from 0 to 1; 0 at the maximum level.</summary>
    public float GetExpRate() => IsMaxLevel() || nNextExp == 0 ? 0 : (float)nCurrExp / nNextExp;

    public void UpdateGainExp(int gainExp)
    {
        (nLevel, nCurrExp) = Experience.Gain(nLevel, nCurrExp, gainExp);
        ApplyLevel();
        if (IsMaxLevel()) nNextExp = 0;
    }

    public void UpdateCharacter(int charKey, string nick)
    {
        ePlayerType = (EPlayerType)charKey;
        if (!string.IsNullOrEmpty(nick)) strNickname = nick;
    }

    // ---- rankings

    public void SetAltarFindCount(int count) => nAltarFindCount = count;

    public void UpdateDailyRanking(int point, int rank)
    {
        nDailyPoint = point;
        nDailyRanking = RankOf(point, rank);
    }

    public void UpdateDailyRankingPrev(int point, int rank)
    {
        nPrevPoint = point;
        nPrevRanking = RankOf(point, rank);
    }

    public void UpdateAltarRanking(int point, int rank)
    {
        nAltarRanking = RankOf(point, rank);
        SetAltarPointUpToMaster(point);
    }

    public void UpdateAltarRanking(int point, int altarKey, int rank)
    {
        nAltarRanking = RankOf(point, rank);
        SetAltarPoint(point, altarKey);
    }

    /// <summary>Returns the rank, which is 0 for a player without points.</summary>
    static int RankOf(int point, int rank) => point == 0 ? 0 : rank;

    // ---- goods

    public void UpdateGoods(EGoodsType type, int value) => arrGoodsValue[(int)type] = value;

    public void UpdateGoods(EGoodsType type, int value, int max)
    {
        arrGoodsValue[(int)type] = value;
        arrGoodsMax[(int)type] = max;
    }

    /// <summary>Applies one of the server's counters. Those that the client does not show are ignored.</summary>
    public void UpdateGoods(AccountGoodsVO vo)
    {
        int count = (int)vo.goods_item_count;
        switch (vo.goods_item_key)
        {
            case AccountGoodsVO.GOODS_TYPE_COIN: Set(EGoodsType.Coin); break;
            case AccountGoodsVO.GOODS_TYPE_KOLVA: Set(EGoodsType.Kolva); break;
            case AccountGoodsVO.GOODS_TYPE_BANANA: Set(EGoodsType.Banana); break;
            case AccountGoodsVO.GOODS_TYPE_HART: Set(EGoodsType.Heart); break;
            case AccountGoodsVO.GOODS_TYPE_MANABIT: Set(EGoodsType.ManaPiece); break;
            case AccountGoodsVO.GOODS_TYPE_CROWD_COIN: Set(EGoodsType.CroudCoin); break;
            case AccountGoodsVO.GOODS_TYPE_ALTAR_TICKET: Set(EGoodsType.AltarTicket); break;
            case AccountGoodsVO.GOODS_TYPE_ALTAR_FIND_COUNT: SetAltarFindCount(count); break;
            case AccountGoodsVO.GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT: nAltarTotalWinCnt = count; break;
            case AccountGoodsVO.GOODS_TYPE_ATTACK_STARTED: bAttackStarted = vo.goods_item_count == 1; break;
            case >= AccountGoodsVO.GOODS_TYPE_BOOSTER_EXP and <= AccountGoodsVO.GOODS_TYPE_BOOSTER_BATTLE:
                // a boost has its end in place of a maximum
                arrRemainBoost[vo.goods_item_key - AccountGoodsVO.GOODS_TYPE_BOOSTER_EXP] = vo.goods_item_count == 0
                    ? 0
                    : vo.goods_item_max_count;
                break;
        }

        void Set(EGoodsType type) => UpdateGoods(type, count, (int)vo.goods_item_max_count);
    }

    public int GetGoodsValue(EGoodsType type, bool max = false) =>
        type is < 0 or >= EGoodsType.MAX ? 0 : (max ? arrGoodsMax : arrGoodsValue)[(int)type];

    public bool IsCheckCost(EGoodsType type, int cost) => GetGoodsValue(type) >= cost;

    public bool IsFull(EGoodsType type) => GetGoodsValue(type) >= GetGoodsValue(type, max: true);

    // ---- boosts and regeneration

    /// <summary>True until <see cref="CheckBoostRemainTime"/> notices that the boost has ended.</summary>
    public bool IsBoost(EBoostType type) => type < EBoostType.MAX && arrRemainBoost[(int)type] > 0;

    /// <summary>Returns the seconds that a boost still lasts, and switches it off once it has ended.</summary>
    public int CheckBoostRemainTime(EBoostType type)
    {
        ref long end = ref arrRemainBoost[(int)type];
        if (end == 0) return 0;
        int remain = CommonUtil.GetRemainTimeFromMilliSeconds(end);
        if (remain > 0) return remain;
        end = 0;
        DataManager.Instance.EndBoost(type, -remain);
        return remain;
    }

    public int GetActiveBuffCount()
    {
        int active = 0;
        for (var type = EBoostType.Exp; type < EBoostType.MAX; type++)
            if (CheckBoostRemainTime(type) > 0) active++;
        return active;
    }

    /// <summary>Returns the bananas, including those that have regenerated since the server's last update.</summary>
    /// <param name="chargeTime">Set to the seconds per banana, unless they are full.</param>
    public int GetCalcBananaValue(ref int chargeTime)
    {
        CheckBoostRemainTime(EBoostType.Banana); // it may have ended while the machine slept
        var data = DataManager.Instance;
        return Regenerate(EGoodsType.Banana, data.m_ChkTimerBanana, data.GetGameEvent().GetBananaChargeTime(),
            EBoostType.Banana, ref chargeTime);
    }

    /// <summary>Returns the altar tickets, including those that were added since the server's last update.</summary>
    public int GetCalcTicketValue(ref int chargeTime)
    {
        CheckBoostRemainTime(EBoostType.Altar);
        var data = DataManager.Instance;
        return Regenerate(EGoodsType.AltarTicket, data.m_ChkTimerAltarTicket, data.GetGameEvent().GetTicketChargeTime(),
            EBoostType.Altar, ref chargeTime);
    }

    int Regenerate(EGoodsType type, CRealTimer timer, int secondsPerUnit, EBoostType boost, ref int chargeTime)
    {
        int value = GetGoodsValue(type);
        if (IsFull(type)) return value;
        chargeTime = IsBoost(boost) ? secondsPerUnit / 2 : secondsPerUnit;
        int units = chargeTime == 0 ? 0 : (int)timer.GetTime() / chargeTime;
        if (units < 1) return value;
        value = (int)Math.Min((long)value + units, GetGoodsValue(type, max: true));
        UpdateGoods(type, value);
        timer.ResetTime(timer.GetTime() % chargeTime); // the rest may be long if the game was minimised
        DataManager.Instance.Changed(EData.Goods);
        return value;
    }

    // ---- progress

    /// <summary>Unlocks the stage that follows the furthest cleared one.</summary>
    public void SetClearAdventure(int stageKey)
    {
        var stages = DataManager.Instance.GetStageList();
        int index = stages.FindIndex(stage => stage.nKey == stageKey);
        if (index < 0) return;
        nLimitStageKey = stageKey;
        if (index + 1 == stages.Count || stages[index + 1] is not { eType: <= EWorldType.Maniac } next) return;
        nLimitStageKey = next.nKey;
        next.SetEnable(true);
    }

    public void SetRecord(KingMyInfoVO vo) => cRecord.Init(vo);
}
