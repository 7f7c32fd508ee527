using QZO.TBL;

namespace Game;

/// <summary>The two skills of a monster, numbered as in requests.</summary>
public enum ESkillKind { Leader = 1, Active = 2 }

/// <summary>
/// The cost of the next grade or skill level: a fee, blocks of the monster's line, and other materials.
/// </summary>
public sealed record GrowthCost(int nCostType, int nFee, List<(int nItemKey, int nVolume)> listMaterial)
{
    public EGoodsType eGoodsType => CommonUtil.GetRewardGoods(nCostType);

    /// <summary>Returns null at the highest grade.</summary>
    public static GrowthCost? OfGrade(CRorazData roraz) =>
        roraz.m_nGrade < roraz.m_nMaxGrade ? Of(roraz, table_roraz_upgrade.Data.GetItem(roraz.m_nUpgradeKey)) : null;

    /// <summary>Returns null at the highest level.</summary>
    public static GrowthCost? OfSkill(CRorazData roraz, ESkillKind kind)
    {
        int group = kind == ESkillKind.Active ? roraz.m_nSkillUpGroup : roraz.m_nLeaderBuffUpGroup;
        return Of(roraz,
            table_roraz_upgrade.Data._list.Find(row =>
                row._upgrade_group == group && row._upgrade_level == roraz.LevelOf(kind) + 1));
    }

    static GrowthCost? Of(CRorazData roraz, table_roraz_upgrade.Data.Values? row)
    {
        if (row is null) return null;
        List<(int nItemKey, int nVolume)> materials =
        [
            (roraz.BlockKey, row._roraz_block_value),
            (row._material_key_1, row._material_value_1), (row._material_key_2, row._material_value_2),
            (row._material_key_3, row._material_value_3),
            (row._material_key_4, row._material_value_4), (row._material_key_5, row._material_value_5),
        ];
        return new(row._cost_type, row._cost_value,
            materials.FindAll(static material =>
                material.nVolume > 0 && TableManager.GetItem(material.nItemKey) is not null));
    }
}
