namespace Game;

// How a unit accepts buffs, and how they end. Their effects are in their own classes.
public sealed partial class Roraz
{
    /// <summary>The status effects, with the names of their classes.</summary>
    public enum eDebuff
    {
        buff_charmed, buff_stun, buff_cyclone, buff_freeze, buff_petrificant, buff_hold, buff_poison, buff_bleed,
        buff_silence, buff_shrink, buff_weaken, buff_slow, buff_dot, buff_counterheal, buff_immune, buff_resistance,
        buff_max,
    }

    /// <summary>In 1/100 s.</summary>
    const float ResistanceMarkTime = 150;

    /// <summary>All active buffs, oldest first.</summary>
    readonly List<DeBuff> activeBuffs = [];

    /// <summary>
    /// The active buffs that react to hits and show an icon. When buffs are cleared, permanent ones leave this list
    /// but stay active.
    /// </summary>
    public readonly List<DeBuff> debuffList = [];
    /// <summary>By <see cref="eDebuff"/>: true if the unit is immune to it.</summary>
    public readonly bool[] arrImmune = new bool[(int)eDebuff.buff_max];
    /// <summary>By <see cref="eDebuff"/>: bonus damage, in percent, to units that have it.</summary>
    public readonly float[] arrAddDamageBuff = new float[(int)eDebuff.buff_max];
    /// <summary>The chances to resist a status effect and a knock-back, in 1/10000.</summary>
    public float fAllDebuff_ImmuneRate, fActingControl_ImmuneRate;
    /// <summary>How much shorter status effects are, in 1/10000.</summary>
    public float fDebuffTime_ReducedRate;
    /// <summary>How much shorter knock-backs should be, in 1/10000. Not used.</summary>
    public float fActingContorl_ReducedRate;
    /// <summary>True if the status icons have changed. Reset by the widget that shows them.</summary>
    public bool IsUIRefresh;

    public IReadOnlyList<DeBuff> ActiveBuffs => activeBuffs;
    /// <summary>The names of the status icons, one for each effect.</summary>
    public IEnumerable<string> charUIList =>
        debuffList.Where(static buff => buff.Kind is not null).Select(static buff => buff.ClassName);

    public bool HasStatusEffect(eDebuff kind)
    {
        foreach (var buff in activeBuffs) if (buff.Kind == kind) return true;
        return false;
    }

    /// <summary>Accepts or rejects a new buff.</summary>
    /// <param name="time">In 1/100 s, or infinite.</param>
    internal void Add_Debuff(DeBuff debuff, float time)
    {
        bool isShielded =
            State is eFSM_Roraz_State.Immune or eFSM_Roraz_State.Tornado || HasStatusEffect(eDebuff.buff_immune);
        bool isRejected = !IsLoadingComplete || isShielded && !debuff.IsFriendlySender();
        if (isRejected && debuff.Kind is not (null or eDebuff.buff_resistance)) RaiseResisted(debuff);
        debuff.fDurationTime = time / 100;
        if (isRejected || !debuff.TakesHold())
        {
            debuff.OnExit();
            return;
        }
        if (debuff.Kind == eDebuff.buff_immune) SubtractAll_Debuff(exceptFriendly: true);
        if (debuff.overlapType != BaseSkill.OverlapType.duplicate) Subtract_ExistDebuff(debuff);
        activeBuffs.Add(debuff);
        debuffList.Add(debuff);
        IsUIRefresh |= debuff.Kind is not null;
        debuff.OnEnter();
    }

    /// <summary>
    /// Ends the older buffs of the same class, even if they are stronger. A permanent one that has left
    /// <see cref="debuffList"/> is ended only by another permanent one.
    /// </summary>
    void Subtract_ExistDebuff(DeBuff newer)
    {
        foreach (var older in activeBuffs.Snapshot())
            if (older.GetType() == newer.GetType()
                && (!older.IsPermanent || newer.IsPermanent || debuffList.Contains(older)))
                older.OnExit();
    }

    internal void RemoveBuff(DeBuff debuff)
    {
        activeBuffs.Remove(debuff);
        IsUIRefresh |= debuffList.Remove(debuff) && debuff.Kind is not null;
    }

    /// <summary>
    /// Ends the buffs with a duration. Permanent ones stay active, but leave <see cref="debuffList"/> unless they wait
    /// for a hit.
    /// </summary>
    /// <param name="clearAll">Also ends permanent buffs.</param>
    /// <param name="exceptFriendly">Keeps the buffs from the unit's own side.</param>
    public void SubtractAll_Debuff(bool clearAll = false, bool exceptFriendly = false)
    {
        foreach (var buff in activeBuffs.Snapshot())
            if (clearAll || !buff.IsPermanent && !(exceptFriendly && buff.IsFriendlySender())) buff.OnExit();
        IsUIRefresh |= debuffList.RemoveAll(static buff => buff.IsPermanent && !buff.WaitsForHit) > 0;
    }

    /// <summary>Ends the running skill and all buffs with a duration.</summary>
    public void ClearRorazDebuff()
    {
        activeSkill?.OnExit();
        SubtractAll_Debuff();
    }

    public float GetDebuffTimeReducedRate(float time) =>
        Math.Max(0, time - fDebuffTime_ReducedRate * 0.01f * time * 0.01f);

    /// <summary>Rolls whether the unit resists a status effect. <see cref="buff_dot"/> cannot be resisted.</summary>
    public bool IsActivateImmuneRate(eDebuff kind) =>
        kind != eDebuff.buff_dot && fAllDebuff_ImmuneRate * 0.01f > BattleRandom.Percent();
    public bool IsActivateActingControlRate() => fActingControl_ImmuneRate * 0.01f > BattleRandom.Percent();

    /// <summary>Shows that the unit has resisted an effect, or a knock-back if null.</summary>
    internal void Resist(DeBuff? debuff = null)
    {
        RaiseResisted(debuff);
        DeBuff.Give(nameof(eDebuff.buff_resistance), this, null, 0, ResistanceMarkTime);
    }

    void RaiseResisted(DeBuff? debuff) =>
        BattleEvents.Raise(new(BattleEventKind.Resisted, this, debuff?.sender, Name: debuff?.ClassName ?? ""));
}
