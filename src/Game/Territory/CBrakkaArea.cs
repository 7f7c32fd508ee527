namespace Game;

/// <summary>An area of the territory, identified by its tile on the map.</summary>
public class CBrakkaArea
{
    public int AREA_X, AREA_Y;
    public string strAreaName = "";
    public EAreaType eType;
    public string strOwnerNickname = "";
    public long nOwnerSID;
    /// <summary>Sid of the owner's tree, or of the tower if this is a square.</summary>
    public long nOwnerTreeSID;
    public int nGuardDeckIndex;
    public EAreaStatus eStatus;
    /// <summary>
    /// When the danger ends after the guards were beaten: then a rival fights them again, or another player can no
    /// longer take the area. Empty while it is safe.
    /// </summary>
    public string strGuardEnd = "";
    public int nGuardCount;
    /// <summary>Chance in percent that the beaten guards win the rematch with a rival; 0 if there is none.</summary>
    public int nHoldPercent;
    /// <summary>Name of the player or rival who has beaten the guards.</summary>
    public string strNextOwner = "";
    public int nAccumulratedCoin, nDailyCoin;
    public int nNameChangeCount;
    public string strRegDate = "";
    public int nHarvestableKolva;
    /// <summary>True if others may plant family trees.</summary>
    public bool bAllowFamily;
    public readonly CAreaFamily?[] aFamily = new CAreaFamily?[4];
    /// <summary>Sid of the tower of a square; 0 for private areas.</summary>
    public long nLandMarkSid;

    /// <summary>Seconds until the danger for the player's own area ends; 0 while it is safe.</summary>
    public int SecondsInDanger =>
        IsMine && eStatus == EAreaStatus.OwnerChange ? Math.Max(0, CommonUtil.GetRemainTime(strGuardEnd)) : 0;

    /// <summary>
    /// True if the player owns it. Their list can also contain areas of others, where they have a family tree or
    /// have been in the field.
    /// </summary>
    public bool IsMine => nOwnerSID == DataManager.Instance.GetAccount().nSid;

    public void Init(KingAreaVO vo)
    {
        AREA_X = vo.area_x;
        AREA_Y = vo.area_y;
        strAreaName = vo.area_name;
        eType = (EAreaType)vo.area_condition;
        strOwnerNickname = vo.owner_account_name;
        nOwnerSID = vo.owner_account_sid;
        nOwnerTreeSID = vo.owner_tree_sid;
        eStatus = (EAreaStatus)vo.owner_status;
        nGuardDeckIndex = vo.owner_deck_index;
        nGuardCount = vo.guard_count;
        bAllowFamily = vo.use_family;
        nNameChangeCount = vo.zonename_change_count;
        strRegDate = vo.reg_date;
        nHarvestableKolva = vo.area_kolva_count;
        nLandMarkSid = 0;
        strGuardEnd = vo.guard_end_time;
        nHoldPercent = vo.hold_percent;
        strNextOwner = vo.next_owner_account_name;
        SetCoin(vo.owner_coin_sum_count, vo.owner_today_coin_count);
        SetFamily(0, vo.tree_account_sid_1, vo.tree_sid_1, vo.tree_account_name_1, vo.tree_account_level_1,
            vo.tree_avatar_key_1, vo.tree_coin_sum_count_1, vo.tree_coin_count_1);
        SetFamily(1, vo.tree_account_sid_2, vo.tree_sid_2, vo.tree_account_name_2, vo.tree_account_level_2,
            vo.tree_avatar_key_2, vo.tree_coin_sum_count_2, vo.tree_coin_count_2);
        SetFamily(2, vo.tree_account_sid_3, vo.tree_sid_3, vo.tree_account_name_3, vo.tree_account_level_3,
            vo.tree_avatar_key_3, vo.tree_coin_sum_count_3, vo.tree_coin_count_3);
        SetFamily(3, vo.tree_account_sid_4, vo.tree_sid_4, vo.tree_account_name_4, vo.tree_account_level_4,
            vo.tree_avatar_key_4, vo.tree_coin_sum_count_4, vo.tree_coin_count_4);
    }

    /// <summary>Reads the record of a square, which has no family trees.</summary>
    public void Init(KingAreaJoinVO vo)
    {
        AREA_X = vo.area_x;
        AREA_Y = vo.area_y;
        strAreaName = vo.area_name;
        eType = EAreaType.Public;
        strOwnerNickname = vo.owner_account_name;
        nOwnerSID = vo.owner_account_sid;
        nOwnerTreeSID = vo.deploy_sid;
        eStatus = (EAreaStatus)vo.owner_status;
        nGuardDeckIndex = vo.owner_deck_index;
        nGuardCount = vo.guard_count;
        bAllowFamily = false;
        nNameChangeCount = vo.zonename_change_count;
        strRegDate = vo.reg_time;
        nHarvestableKolva = 0;
        nLandMarkSid = vo.sid;
        strGuardEnd = vo.guard_end_time;
        nHoldPercent = vo.hold_percent;
        strNextOwner = vo.next_owner_account_name;
        SetCoin(vo.owner_coin_sum_count, vo.owner_today_coin_count);
        for (int slot = 0; slot < aFamily.Length; slot++) SetFamily(slot, 0, 0, "", 0, (int)EPlayerType.Ziro, 0, 0);
    }

    public void SetFamily(int slot, long sid, long treeSid, string name, int level, int charKey, int accCoin,
        int dailyCoin)
    {
        if (slot < 0 || slot >= aFamily.Length) return;
        var family = aFamily[slot] ??= new();
        family.nSID = sid;
        family.nTreeSID = treeSid;
        family.strName = name;
        family.nLevel = level;
        family.ePlayerType = (EPlayerType)charKey;
        family.nAccumulatedCoin = accCoin;
        family.nDailyCoin = dailyCoin;
    }

    public void SetCoin(int accCoin, int dailyCoin)
    {
        nAccumulratedCoin = accCoin;
        nDailyCoin = dailyCoin;
    }
}

/// <summary>A family tree in an area, and its owner.</summary>
public class CAreaFamily
{
    /// <summary>Sids of the owner and of the tree; both are 0 while the slot is free.</summary>
    public long nSID, nTreeSID;
    public string strName = "";
    public EPlayerType ePlayerType = EPlayerType.MAX;
    public int nLevel, nDailyCoin, nAccumulatedCoin;
}

public enum EAreaType { Public = 1, Private }

public enum EAreaStatus { Normal = 1, Battle, OwnerChange }
