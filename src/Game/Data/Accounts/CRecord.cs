namespace Game;

/// <summary>The figures of the player's record page.</summary>
public class CRecord
{
    /// <summary>Base keys (_base_roraz) of the monsters that the page counts separately.</summary>
    public const int HawkEagle = 122, FlyingSquirrel = 133;

    public int nReturnRorazCount, nRorazCount, nRorazInvenSlotCount, nOptCardCount, nCraftSlotCount;
    public int nTotalMakeItemCount;
    public int nFriendCount, nFriendSlotCount;
    /// <summary>Number of lands where Kolva, or at least an hour's tax, can be collected.</summary>
    public int nRipeLandCount;
    /// <summary>Number of lands whose guards were beaten but can still be strengthened.</summary>
    public int nEndangeredLandCount;
    public int nHaveAreaCount, nPlantKolvaTreeCount, nInstallObjectCount, nKnightDeckCount, nUsableKnightDeckCount;
    public int nUsableRorazCount, nUsableHawkEagleCount, nUsableFlyingSquirrelCount;
    public int nAltarWinCount, nAltarLoseCount;
    public float fAltarWinRate;
    public int nCroudHighScore, nAdventurePlayCount, nMoonpond_max_win_count, nMahaClanPlayCount, nSummonPlayAccCoin;

    /// <summary>The game day on which <see cref="nSummonTodayCoin"/> was set.</summary>
    DateTime summonDay;

    /// <summary>The coins that cards have earned today. It returns to 0 when a new day begins.</summary>
    public int nSummonTodayCoin
    {
        get => summonDay == DataManager.Instance.Today ? field : 0;
        set
        {
            field = value;
            summonDay = DataManager.Instance.Today;
        }
    }

    /// <summary>Applies the figures that only the server knows.</summary>
    public void Init(KingMyInfoVO vo)
    {
        nReturnRorazCount = vo.return_roraz_count;
        nTotalMakeItemCount = vo.inven_marking_count;
        nRipeLandCount = vo.ripe_land_count;
        nEndangeredLandCount = vo.endangered_land_count;
        nHaveAreaCount = vo.brakka_king_zone_count;
        nPlantKolvaTreeCount = vo.use_kolva_tree_count;
        nInstallObjectCount = vo.set_object_count;
        nUsableKnightDeckCount = vo.not_use_guard_deck_count;
        nAltarWinCount = vo.altar_win_count;
        nAltarLoseCount = vo.altar_lose_count;
        fAltarWinRate = nAltarWinCount == 0 ? 0 : (float)nAltarWinCount / (nAltarWinCount + nAltarLoseCount);
        nAdventurePlayCount = vo.adventure_play_count;
        nMoonpond_max_win_count = vo.moonpond_max_win_count;
        nMahaClanPlayCount = vo.maha_play_count;
        nSummonPlayAccCoin = vo.summon_coin_count;
        nSummonTodayCoin = vo.summon_today_coin_count;
        nCroudHighScore = vo.crowd_max_count;
    }

    /// <summary>Updates the figures that the client can count itself.</summary>
    public void Refresh()
    {
        if (DataManager.Existing is not { } data) return;
        var roraz = data.GetInvenRorazList();
        nRorazCount = roraz.Count;
        nRorazInvenSlotCount = data.GetMaxInvenSlot(EItemCategory.Roraz);
        nOptCardCount = data.GetInvenItemList(EItemCategory.Card).Sum(static card => card.nVolume);
        nCraftSlotCount = data.GetCraftList().Count;
        nFriendCount = data.GetFriendList().Count;
        nFriendSlotCount = data.GetAccount().nMaxFriend;
        nKnightDeckCount = data.GetBrakkaDeckList().Count;
        nUsableRorazCount = roraz.Count(static one => !one.m_bInGuardDeck);
        nUsableHawkEagleCount = data.GetInvenBaseRorazVolume(HawkEagle, onlyUnused: true);
        nUsableFlyingSquirrelCount = data.GetInvenBaseRorazVolume(FlyingSquirrel, onlyUnused: true);
    }
}
