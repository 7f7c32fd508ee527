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

    /// <summary>Every buff in force, oldest first.</summary>
    readonly List<DeBuff> carried = [];

    /// <summary>
    /// Those of them that hear of hits and show their icons. What lasts leaves it when the others are cleared, and goes
    /// on acting.
    /// </summary>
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
        carried.Add(debuff);
        debuffList.Add(debuff);
        IsUIRefresh |= debuff.Kind is not null;
        debuff.OnEnter();
    }

    /// <summary>
    /// The newer of a class ends the older, whichever is stronger. Only a lasting one that has left the list stays, and
    /// only beside one that passes.
    /// </summary>
    void Subtract_ExistDebuff(DeBuff newer)
    {
        foreach (var older in carried.Snapshot())
            if (older.GetType() == newer.GetType()
                && (!older.IsPermanent || newer.IsPermanent || debuffList.Contains(older)))
                older.OnExit();
    }

    /// <summary>It has ended.</summary>
    internal void Drop(DeBuff debuff)
    {
        carried.Remove(debuff);
        IsUIRefresh |= debuffList.Remove(debuff) && debuff.Kind is not null;
    }

    /// <summary>
    /// Ends the buffs that have a time. Those that last stay in force, but leave the list unless they wait for a hit.
    /// </summary>
    /// <param name="clearAll">And those that last.</param>
    /// <param name="exceptUseful">But not those from its own side.</param>
    public void SubtractAll_Debuff(bool clearAll = false, bool exceptUseful = false)
    {
        foreach (var buff in carried.Snapshot())
            if (clearAll || !buff.IsPermanent && !(exceptUseful && buff.IsFriendlySender())) buff.OnExit();
        IsUIRefresh |= debuffList.RemoveAll(static buff => buff.IsPermanent && !buff.WaitsForHit) > 0;
    }

    /// <summary>Ends its running skill and the buffs that have a time.</summary>
    public void ClearRorazDebuff()
    {
        activeSkill?.OnExit();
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

    void TellResisted(DeBuff? debuff) =>
        BattleEvents.Tell(new(BattleEventKind.Resisted, this, debuff?.sender, Name: debuff?.ClassName ?? ""));
}
