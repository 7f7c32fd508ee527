namespace Game;

// Which buffs a unit lets in, and how they leave. What each does is its own business.
public sealed partial class Roraz
{
    /// <summary>The status effects, named as their classes.</summary>
    public enum eDebuff
    {
        buff_charmed, buff_stun, buff_cyclone, buff_freeze, buff_petrificant, buff_hold, buff_poison, buff_bleed, buff_silence,
        buff_shrink, buff_weaken, buff_slow, buff_dot, buff_counterheal, buff_immune, buff_resistance, buff_max,
    }

    /// <summary>In 1/100 s.</summary>
    const float ResistanceMarkTime = 150;

    /// <summary>Every buff in force, listed or not.</summary>
    readonly List<DeBuff> carried = [];

    /// <summary>The buffs that hear of hits and show their icons, oldest first.</summary>
    public readonly List<DeBuff> debuffList = [];
    /// <summary>By <see cref="eDebuff"/>: it never takes hold.</summary>
    public readonly bool[] arrImmune = new bool[(int)eDebuff.buff_max];
    /// <summary>By <see cref="eDebuff"/>: more damage in percent against those who suffer it.</summary>
    public readonly float[] arrAddDamageBuff = new float[(int)eDebuff.buff_max];
    /// <summary>In 1/10000: the chance to shake off a status effect or a knock-back, and how much shorter they are.</summary>
    public float fAllDebuff_ImmuneRate, fActingControl_ImmuneRate, fDebuffTime_ReducedRate, fActingContorl_ReducedRate;
    /// <summary>The status icons have changed; whoever shows them clears it.</summary>
    public bool IsUIRefresh;

    public IReadOnlyList<DeBuff> CarriedBuffs => carried;
    /// <summary>The names of the status icons, one for each effect.</summary>
    public IEnumerable<string> charUIList => debuffList.Where(static buff => buff.Kind is not null).Select(static buff => buff.ClassName);

    public bool Carries(eDebuff kind)
    {
        foreach (var buff in carried) if (buff.Kind == kind) return true;
        return false;
    }

    /// <summary>Lets a new buff in, or turns it away.</summary>
    /// <param name="time">In 1/100 s, or infinite.</param>
    internal void Add_Debuff(DeBuff debuff, float time)
    {
        bool shielded = State is eFSM_Roraz_State.Immune or eFSM_Roraz_State.Tornado || Carries(eDebuff.buff_immune);
        bool turnedAway = !IsLoadingComplete || shielded && !debuff.IsFriendlySender();
        if (turnedAway && debuff.Kind is not (null or eDebuff.buff_resistance)) TellResisted(debuff);
        debuff.fDurationTime = time / 100;
        if (turnedAway || !debuff.TakesHold())
        {
            debuff.OnExit();
            return;
        }
        if (debuff.Kind == eDebuff.buff_immune) SubtractAll_Debuff(exceptUseful: true);
        if (debuff.overlapType != BaseSkill.OverlapType.duplicate) Subtract_ExistDebuff(debuff);
        debuff.OnEnter();
        if (!debuff.InForce) return;
        debuffList.Add(debuff);
        IsUIRefresh |= debuff.Kind is not null;
    }

    /// <summary>Only a lasting one that has left the list stays, and only beside one that has a time: bonuses never add up.</summary>
    void Subtract_ExistDebuff(DeBuff newer)
    {
        foreach (var older in carried.Snapshot())
            if (older.GetType() == newer.GetType() && (!older.IsPermanent || newer.IsPermanent || debuffList.Contains(older)))
                older.OnExit();
    }

    internal void Carry(DeBuff debuff) => carried.Add(debuff);

    internal void Drop(DeBuff debuff)
    {
        carried.Remove(debuff);
        IsUIRefresh |= debuffList.Remove(debuff) && debuff.Kind is not null;
    }

    /// <summary>Ends the listed buffs that have a time. Those that are spared stay in force, but leave the list.</summary>
    /// <param name="clearAll">Spares none, listed or not.</param>
    /// <param name="exceptUseful">Also spares those from its own side.</param>
    public void SubtractAll_Debuff(bool clearAll = false, bool exceptUseful = false)
    {
        foreach (var buff in (clearAll ? carried : debuffList).Snapshot())
            if (clearAll || !buff.IsPermanent && !(exceptUseful && buff.IsFriendlySender())) buff.OnExit();
        debuffList.Clear();
        IsUIRefresh = true;
    }

    /// <summary>Ends its running skill and the buffs that have a time, also those that an immunity has spared.</summary>
    public void ClearRorazDebuff()
    {
        activeSkill?.OnExit();
        foreach (var buff in carried.Snapshot()) if (!buff.IsPermanent) buff.OnExit();
        SubtractAll_Debuff();
    }

    public float GetDebuffTimeReducedRate(float time) => Math.Max(0, time - fDebuffTime_ReducedRate * 0.01f * time * 0.01f);

    /// <summary>Rolls whether it shakes off a status effect. Nobody shakes off damage over time.</summary>
    public bool IsActivateImmuneRate(eDebuff kind) => kind != eDebuff.buff_dot && fAllDebuff_ImmuneRate * 0.01f > Luck.Percent();
    public bool IsActivateActingControlRate() => fActingControl_ImmuneRate * 0.01f > Luck.Percent();

    /// <summary>Shows that it has shaken off an effect, or else a knock-back.</summary>
    internal void Resist(DeBuff? debuff = null)
    {
        TellResisted(debuff);
        DeBuff.Give(nameof(eDebuff.buff_resistance), this, null, 0, ResistanceMarkTime);
    }

    void TellResisted(DeBuff? debuff) => BattleEvents.Tell(new(BattleEventKind.Resisted, this, debuff?.sender, Name: debuff?.ClassName ?? ""));
}
