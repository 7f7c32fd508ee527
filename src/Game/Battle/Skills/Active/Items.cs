using QZO.TBL;

namespace Game;

/// <summary>A potion or a scroll that is used automatically whenever it is ready and finds a target.</summary>
public sealed class skill_active_item : ActiveSkillItem
{
    /// <summary>
    /// The fraction of health below which a unit is a target, if the item ranks by health. Set by the player.
    /// </summary>
    public float fHealEnforcePercent { get; set => field = Math.Clamp(value, 0.001f, 0.999f); } = 0.5f;

    eSearchAnchor searchAnchor =>
        skillTableInfo._hc_value_1 == 0 ? eSearchAnchor.hp : (eSearchAnchor)skillTableInfo._hc_value_1;
    List<Roraz> Candidates =>
        Team((eSkillTarget)skillTableInfo._target == eSkillTarget.enemy ? ePlayerType._2 : ePlayerType._1);

    protected override void Begin() => fCurrCoolTime = 0.01f; // ready almost immediately

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsRunning || !bReadySkillCoolTime || !Battle.IsFighting) return;
        foreach (var unit in Candidates)
            if (IsTarget(unit))
            {
                Fire();
                return;
            }
    }

    bool IsTarget(Roraz unit) =>
        unit.IsFighting && (searchAnchor != eSearchAnchor.hp || unit.HealthRatio < fHealEnforcePercent);

    /// <summary>Uses the item on its targets. A scroll loses one use in total, a potion one for each target.</summary>
    void Fire()
    {
        var row = skillTableInfo;
        int maxTargets = IsPotion ? Math.Min(row._target_count, ItemCnt) : row._target_count;
        var targets = SkillTargets.Rank(Candidates.Where(IsTarget), searchAnchor,
            (eApplyAnchor)row._hc_value_2, maxTargets, from: default);
        if (targets.Count == 0) return;
        foreach (var target in targets)
        {
            RaiseHit(target);
            if (Skills.IsNone(row._buff_type_1)) target.SetDamage((int)fAttackDamage);
            else DeBuff.Give(row._buff_type_1, target, target, row._buff_value_1, fSkillTime);
        }
        ItemCnt -= IsPotion ? targets.Count : 1;
        ResetCoolTime();
    }
}

/// <summary>A scroll that gives passives to the player's units. Each buff from these costs the scroll a use.</summary>
public sealed class skill_passive_item : ActiveSkillItem
{
    protected override void Begin()
    {
        if (table_roraz_leader_buff.Data.GetItem(itemTable._type_key) is not { } row) return;
        foreach (var unit in Battle.Mine.Igrases)
            foreach (var option in PassiveOption.Of(row))
                unit.AddPassive(unit.oneTimePassiveSkillList, option, eSkillType.passive, this);
    }
}
