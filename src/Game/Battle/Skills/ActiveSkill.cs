using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// A skill that is started by the player or automatically, costs SP and has a cooldown. This class handles the
/// cooldown, and the start and end of each use. Subclasses implement what happens in between.
/// </summary>
public abstract class ActiveSkill : BaseSkill
{
    bool isCooldownRunning, needsNextSkill;

    public table_roraz_skill.Data.Values skillTableInfo { get; private set; } = null!;
    public table_roraz_skill_action.Data.Values? actionTable { get; private set; }
    public string EffectName => actionTable?._invoke_effect_1 ?? "";

    /// <summary>The full cooldown in seconds.</summary>
    public float fMaxCoolTime;
    /// <summary>The remaining cooldown in seconds.</summary>
    public float fCurrCoolTime;
    public float fCostSP;
    /// <summary>True if an effect on the unit blocks the skill: a stun, a silence or a knock-back.</summary>
    public bool bInterrupt;
    public bool bReadySkillCoolTime { get; private set; }
    /// <summary>The frame in which the cooldown ended, or <see cref="long.MaxValue"/> until then.</summary>
    public long tickReadySkillCoolTime { get; private set; } = long.MaxValue;
    public bool bReadySP => owner == null || owner.Side.SP.Covers(fCostSP);
    /// <summary>True if the skill itself is ready, whatever the state of the battle.</summary>
    public bool IsReady => bReadySkillCoolTime && bReadySP && !bInterrupt;

    /// <summary>The strength of the current use.</summary>
    public float fAttackDamage { get; protected set; }
    /// <summary>The duration of the buff that the current use gives, in 1/100 s.</summary>
    public float fSkillTime { get; protected set; }
    /// <summary>True from the start of a use to its end.</summary>
    public bool IsRunning { get; private set; }
    /// <summary>True while the skill acts. No hit pushes the unit then.</summary>
    public bool bActivate { get; protected set; }
    /// <summary>True if the unit's normal attacks are passed to <see cref="ProcessAttackOnEnemy"/>.</summary>
    public virtual bool bAttackOnEnemy => false;

    /// <summary>The radius around a hit in which others are hit too.</summary>
    public float fHitRange => skillTableInfo._hit_range * 0.01f;
    public eKnockType HitAction => (eKnockType)skillTableInfo._hit_action;
    /// <summary>The skill's hits push only units whose state is below this one.</summary>
    public eFSM_Roraz_State HitState => HitAction switch
    {
        eKnockType.knockback => eFSM_Roraz_State.KnockBack,
        eKnockType.push_0 => eFSM_Roraz_State.Normal_Push,
        eKnockType.push_1 => eFSM_Roraz_State.Skill_Push,
        _ => eFSM_Roraz_State.NormalAttack,
    };

    /// <summary>Creates the skill of a row, with a full cooldown. Null if the row or its class is missing.</summary>
    internal static ActiveSkill? Create(Roraz owner, int skillKey)
    {
        if (table_roraz_skill.Data.GetItem(skillKey) is not { } row)
        {
            if (skillKey != 0) Logger.WarnOnce($"no skill has the key {skillKey}");
            return null;
        }
        var skill = Skills.Add<ActiveSkill>(row._skill_type, owner.Node);
        skill?.SetOwner(owner, row);
        return skill;
    }

    protected void SetOwner(Roraz? unit, table_roraz_skill.Data.Values row)
    {
        owner = unit!;
        skillTableInfo = row;
        actionTable = table_roraz_skill_action.Data.GetItem(row._key);
        InitMember();
        isCooldownRunning = true;
    }

    /// <summary>Ends a running use, sets the cost and restarts the cooldown.</summary>
    public void InitMember()
    {
        OnExit();
        (fCostSP, fMaxCoolTime) = CostAndCooldown;
        ResetCooldown();
    }

    /// <summary>The cost and, in seconds, the cooldown. By default the monster's, whatever skill a boss has.</summary>
    protected virtual (float SP, float CoolTime) CostAndCooldown =>
        (owner.RorazData.m_nSkillCost, owner.fAddedMaxCoolTime * 0.01f);

    /// <summary>Starts the cooldown for the next use. The SP is paid by <see cref="SkillUse"/>.</summary>
    public void StartCooldown()
    {
        ResetCooldown();
        ResetSkillChecker(activate: true);
    }

    void ResetCooldown()
    {
        fCurrCoolTime = fMaxCoolTime;
        bReadySkillCoolTime = false;
        tickReadySkillCoolTime = long.MaxValue;
    }

    /// <summary>Ends a running use, and lets the cooldown run or stops it.</summary>
    public void ResetSkillChecker(bool activate)
    {
        if (owner != null) OnExit(); // an item runs until it is used up
        isCooldownRunning = activate;
    }

    protected override void OnUpdate()
    {
        if (needsNextSkill && Battle.bUsableSkill)
        {
            needsNextSkill = false;
            owner.SetBossActiveSkill();
        }
        if (!isCooldownRunning || owner is { IsUsedFriendSkill: true }) return;
        if (fCurrCoolTime > 0 && !Battle.IsTimeStop) fCurrCoolTime -= Clock.Delta;
        if (bReadySkillCoolTime == fCurrCoolTime <= 0) return;
        bReadySkillCoolTime = !bReadySkillCoolTime;
        tickReadySkillCoolTime = bReadySkillCoolTime ? Clock.Frame : long.MaxValue;
    }

    /// <summary>Starts a use, unless the unit has fallen.</summary>
    public sealed override void OnEnter()
    {
        OnExit();
        if (owner is { IsAlive: false }) return;
        IsRunning = true;
        needsNextSkill = false;
        (fAttackDamage, fSkillTime) = Strength();
        RaiseEvent(BattleEventKind.SkillBegins);
        if (owner != null) foreach (var passive in owner.passiveSkillList) passive.skill_used();
        if (IsRunning) Begin();
    }

    /// <summary>
    /// Returns the strength and buff time in the skill's row, with the bonuses of its level and of the timing circle's
    /// combo.
    /// </summary>
    protected virtual (float Damage, float Time) Strength()
    {
        float damage = skillTableInfo._skill_value * 0.0001f + owner.fAddedSkillUpDamageRate;
        float time = skillTableInfo._buff_value_1 + owner.fAddedSkillUpTime;
        float combo = owner.IsMyTeam && owner.fSpiritAccuracy != 1 ? Battle.GetComboMap() : 0;
        return (damage + combo * damage, time + combo * time);
    }

    /// <summary>Performs the skill, immediately or in a coroutine, and then calls <see cref="OnExit"/>.</summary>
    protected abstract void Begin();
    /// <summary>Reverts what the use has changed. Also called if the unit has fallen or the round is over.</summary>
    protected virtual void End() { }

    /// <summary>
    /// Ends the running use, if any. A boss then gets its next skill as soon as skills are enabled and none is being
    /// cast.
    /// </summary>
    public sealed override void OnExit()
    {
        if (!IsRunning) return;
        IsRunning = false;
        bActivate = false;
        StopAllRoutines();
        End();
        if (owner != null)
        {
            owner.HasBody = owner.Hp > 0 && !owner.IsFriend;
            needsNextSkill = owner.IsBoss && !owner.IsFriend;
        }
        RaiseEvent(BattleEventKind.SkillEnds);
    }

    public virtual void ProcessAttackOnEnemy(Roraz enemy) { }

    /// <summary>Gives the buff in the skill's row to a unit, unless that is a helper.</summary>
    protected void AddDebuffToObject(Roraz defender)
    {
        if (!defender.IsFriend) DeBuff.Give(skillTableInfo._buff_type_1, defender, owner, fAttackDamage, fSkillTime);
    }

    internal void RaiseHit(Roraz target) =>
        BattleEvents.Raise(new(BattleEventKind.SkillHits, target, owner, skillTableInfo._key, Name: ClassName));

    protected void RaiseEvent(BattleEventKind kind) =>
        BattleEvents.Raise(new(kind, owner, Amount: skillTableInfo._key, Name: ClassName));
}
