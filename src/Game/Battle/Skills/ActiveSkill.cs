using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// A skill that is used: it cools down, waits for its side's SP, and is started by a tap or by its side. This class owns the
/// readiness and both ends of a use; a skill says what happens between them.
/// </summary>
public abstract class ActiveSkill : BaseSkill
{
    bool checking, handsOver;

    public table_roraz_skill.Data.Values skillTableInfo { get; private set; } = null!;
    public table_roraz_skill_action.Data.Values? actionTable { get; private set; }
    public string EffectName => actionTable?._invoke_effect_1 ?? "";

    /// <summary>Seconds.</summary>
    public float fMaxCoolTime, fCurrCoolTime;
    public float fCostSP;
    /// <summary>Something keeps the unit from using it: a stun, a silence, a flight through the air.</summary>
    public bool bInterrupt;
    public bool bReadySkillCoolTime { get; private set; }
    /// <summary>The frame in which it had cooled down; the largest number until then.</summary>
    public long tickReadySkillCoolTime { get; private set; } = long.MaxValue;
    public bool bReadySP => owner == null || owner.Side.SP.Covers(fCostSP);
    /// <summary>As far as the skill is concerned; the battle has its say too.</summary>
    public bool IsReady => bReadySkillCoolTime && bReadySP && !bInterrupt;

    /// <summary>The strength of this use, and the time of its buff in 1/100 s.</summary>
    public float fAttackDamage { get; protected set; }
    public float fSkillTime { get; protected set; }
    /// <summary>A use has begun and not ended.</summary>
    public bool IsRunning { get; private set; }
    /// <summary>Its unit is at work, and no hit pushes it.</summary>
    public bool bActivate { get; protected set; }
    /// <summary>Its unit's normal attacks go to <see cref="ProcessAttackOnEnemy"/>.</summary>
    public virtual bool bAttackOnEnemy => false;

    /// <summary>How far around a hit others are hit too.</summary>
    public float fHitRange => skillTableInfo._hit_range * 0.01f;
    public eKnockType HitAction => (eKnockType)skillTableInfo._hit_action;
    /// <summary>Its hits push those whose state is below this one.</summary>
    public eFSM_Roraz_State HitState => HitAction switch
    {
        eKnockType.knockback => eFSM_Roraz_State.KnockBack,
        eKnockType.push_0 => eFSM_Roraz_State.Normal_Push,
        eKnockType.push_1 => eFSM_Roraz_State.Skill_Push,
        _ => eFSM_Roraz_State.NormalAttack,
    };

    /// <summary>The skill of that row, cooling down; none when the row or its class is missing.</summary>
    internal static ActiveSkill? Create(Roraz owner, int skillKey)
    {
        if (table_roraz_skill.Data.GetItem(skillKey) is not { } row)
        {
            if (skillKey != 0) Journal.Once($"no skill {skillKey}");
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
        checking = true;
    }

    /// <summary>Ends a running use and begins to cool down. Cost and cool time are those of the monster, whatever skill it holds.</summary>
    public void InitMember()
    {
        OnExit();
        (fCostSP, fMaxCoolTime) = Price;
        CoolDown();
    }

    protected virtual (float SP, float CoolTime) Price => (owner.RorazData.m_nSkillCost, owner.fAddedMaxCoolTime * 0.01f);

    /// <summary>Begins to cool down for the next use. The SP is paid by whoever starts the skill.</summary>
    public void Spend()
    {
        CoolDown();
        ResetSkillChecker(true);
    }

    void CoolDown()
    {
        fCurrCoolTime = fMaxCoolTime;
        bReadySkillCoolTime = false;
        tickReadySkillCoolTime = long.MaxValue;
    }

    /// <summary>Ends a running use, and lets the cool time run or stand.</summary>
    public virtual void ResetSkillChecker(bool activate)
    {
        if (owner != null) OnExit();
        checking = activate;
    }

    protected override void OnUpdate()
    {
        if (handsOver && Battle.bUsableSkill)
        {
            handsOver = false;
            owner.SetBossActiveSkill();
        }
        if (!checking || owner is { IsUsedFriendSkill: true }) return;
        if (fCurrCoolTime > 0 && !Battle.IsTimeStop) fCurrCoolTime -= Clock.Delta;
        if (bReadySkillCoolTime == fCurrCoolTime <= 0) return;
        bReadySkillCoolTime = !bReadySkillCoolTime;
        tickReadySkillCoolTime = bReadySkillCoolTime ? Clock.Frame : long.MaxValue;
    }

    /// <summary>One use. A unit that has fallen meanwhile does nothing.</summary>
    public sealed override void OnEnter()
    {
        OnExit();
        if (owner is { IsAlive: false }) return;
        IsRunning = true;
        handsOver = false;
        (fAttackDamage, fSkillTime) = Strength();
        Tell(BattleEventKind.SkillBegins);
        if (owner != null) foreach (var passive in owner.passiveSkillList) passive.skill_used();
        if (IsRunning) Begin();
    }

    /// <summary>The row's numbers with the skill's level, and with the combo if the player has timed it.</summary>
    protected virtual (float Damage, float Time) Strength()
    {
        float damage = skillTableInfo._skill_value * 0.0001f + owner.fAddedSkillUpDamageRate;
        float time = skillTableInfo._buff_value_1 + owner.fAddedSkillUpTime;
        float combo = owner.IsMyTeam && owner.fSpiritAccuracy != 1 ? Battle.GetComboMap() : 0;
        return (damage + combo * damage, time + combo * time);
    }

    /// <summary>Does what the skill does, now or in a routine, and calls <see cref="OnExit"/> when that is done.</summary>
    protected abstract void Begin();
    /// <summary>Puts back what the use has changed, however it ends: the unit may have fallen, or the round be over.</summary>
    protected virtual void End() { }

    /// <summary>Ends the running use, if there is one. A boss then takes up its next skill as soon as skills may be used.</summary>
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
            handsOver = owner.IsBoss && !owner.IsFriend;
        }
        Tell(BattleEventKind.SkillEnds);
    }

    public virtual void ProcessAttackOnEnemy(Roraz enemy) { }

    /// <summary>Gives the row's buff; helpers get none.</summary>
    protected void AddDebuffToObject(Roraz defender)
    {
        if (!defender.IsFriend) DeBuff.Give(skillTableInfo._buff_type_1, defender, owner, fAttackDamage, fSkillTime);
    }

    internal void TellHit(Roraz target) =>
        BattleEvents.Tell(new(BattleEventKind.SkillHits, target, owner, skillTableInfo._key, Name: ClassName));

    protected void Tell(BattleEventKind kind) => BattleEvents.Tell(new(kind, owner, Amount: skillTableInfo._key, Name: ClassName));
}
