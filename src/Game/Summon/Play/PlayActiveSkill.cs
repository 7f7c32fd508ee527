using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using QZO.TBL;

namespace Game;

/// <summary>
/// The battle on a card: waves of enemies, clocks and gold. The player moves the creature, which uses its skill on any
/// enemy that comes within range. Each such use defeats the enemy.
/// </summary>
public sealed partial class PlayActiveSkill : Component
{
    public enum SkillType
    {
        Shooting, ShootingAttribute, Dash, DashReturn, Charge, Healing, RepeatAtk, AllBuff, Normal,
    }
    public enum BuffType { BUFF, BUFF_HEAL_ALL, BUFF_HEAL_ONLY_ME, BUFF_HEAL_ONLY_PARTY, DEBUFF, NONE }
    public enum TargetType { Enemy = 1, PartyMember, PartyAll, Me }

    /// <summary>How far from the card enemies can appear, in local units.</summary>
    const float EnemySpread = 3.2f;
    /// <summary>How far from the card clocks can appear, in local units and on each axis.</summary>
    const float ClockSpread = 0.85f;
    /// <summary>Distance at which the creature picks up a clock, in world units.</summary>
    const float ClockReach = 2;

    [KeyOf<table_roraz>] static readonly int[] m_arrRandomParty = [1231516, 1441116, 1241435, 1421525, 1431126];

    [Linked] Node objEnemy = null!;
    [Linked] UIDamageSpawner numbers = null!;

    readonly List<RorazAnimator> mEnemyList = [];
    RorazAnimator mRorazAnimator = null!;
    /// <summary>The target of the skill in progress.</summary>
    RorazAnimator? mEnemyAnimator;
    table_roraz.Data.Values mRorazData = null!;
    table_roraz_skill.Data.Values mSkillData = null!;
    table_roraz_skill_action.Data.Values mSkillEffectData = null!;
    SummonSkill skill = null!;
    Action? mCallbackFinish;
    Node? clock;
    int m_todayGold, m_enemyCnt;

    /// <summary>True during a battle. Set by the scene, which has the timer.</summary>
    public bool m_isBattleStart { get; set; }
    public bool mIsPlayingSkill { get; private set; }
    /// <summary>Number of waves that have begun in this battle.</summary>
    public int m_curLevel { get; private set; }
    /// <summary>Gold won in this battle.</summary>
    public int m_curGold { get; private set; }
    public int m_todayMaxGold { get; private set; }

    public Node Creature => mRorazAnimator.Node;
    public IReadOnlyList<RorazAnimator> Enemies => mEnemyList;

    /// <param name="callbackFinish">Called at the end of every skill that is not interrupted.</param>
    public void Initialize(Action callbackFinish)
    {
        mCallbackFinish = callbackFinish;
        Handler.RegListner(OnEvent, eType.SommonPlay_BattleStarted);
        Handler.RegListner(OnEvent, eType.SommonPlay_BattleFinished);
    }

    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    /// <summary>Resets the battle's values when the server has accepted its start or its result.</summary>
    void OnEvent(Base msg)
    {
        m_curLevel = 0;
        m_curGold = 0;
        if (msg is SommonPlay_BattleStarted start)
        {
            m_todayMaxGold = start.today_max_gold;
            m_todayGold = start.today_gold;
            m_enemyCnt = 1;
        }
    }

    /// <summary>Sets the creature that fights. It can also change in the middle of a battle.</summary>
    public void SetDetectedData1(table_roraz.Data.Values rorazData, RorazAnimator rorazAnimator)
    {
        Stop();
        mRorazData = rorazData;
        mRorazAnimator = rorazAnimator;
        mSkillData = table_roraz_skill.Data.GetItem(rorazData._skill_key)!;
        mSkillEffectData = table_roraz_skill_action.Data.GetItem(rorazData._skill_key)!;
        skill = SummonSkill.Of(mSkillData);
        ShowBriefly(TeleportEffect, Creature);
        PlaySound(rorazData._roraz_sound, isAlone: true);
    }

    /// <summary>Ends the skill in progress, and removes all enemies.</summary>
    public void Clear()
    {
        Stop();
        StopAllRoutines();
        objEnemy.DestroyChildren();
        mEnemyList.Clear();
    }

    /// <summary>Lets the 1 key show the number that appears with a clock. It adds no time.</summary>
    protected override void OnUpdate() { if (Keys.Pressed(Key.One) && mRorazAnimator != null) ShowSeconds(10); }

    public void CreateEnemy() => StartRoutine(CoCreateEnemy());

    IEnumerator<Wait> CoCreateEnemy()
    {
        while (m_isBattleStart)
        {
            Handler.Broadcast(new SommonPlay_LevelUp(++m_curLevel));
            int interval = SystemValues.SummonLevelInterval;
            if (m_curLevel > 1 && interval > 0 && (m_curLevel - 1) % interval == 0)
                m_enemyCnt += SystemValues.SummonAddedEnemies;
            SetItemTime();
            for (int i = 0; i < m_enemyCnt; i++) mEnemyList.Add(PlaceEnemy());
            GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_teleport_2);
            yield return Wait.Seconds(0.7f);

            foreach (var enemy in mEnemyList) enemy.Node.SetActive(true);
            while (m_isBattleStart && mEnemyList.Count > 0)
            {
                FindItemTime();
                FindEnemy();
                yield return Wait.Frame;
            }
        }
    }

    static Vector3 RandomPosition(float spread) => new(Dice.Roll(-spread, spread), 0, Dice.Roll(-spread, spread));

    /// <summary>True if no creature is near, and the position is not in a corner, which can be off-screen.</summary>
    bool IsFree(Vector3 position) => position.Length() <= EnemySpread
        && mEnemyList.Append(mRorazAnimator).All(other => Vector3.Distance(other.Node.LocalPosition, position) > 1.3f);

    RorazAnimator PlaceEnemy()
    {
        var enemy = ResourceManager.LoadRoraz(m_arrRandomParty[Dice.Roll(0, m_arrRandomParty.Length)], objEnemy,
            shadow: true)!;
        enemy.LocalPosition = Enumerable.Range(0, 12)
            .Select(static _ => RandomPosition(EnemySpread))
            .FirstOrDefault(IsFree, new(0, 0, EnemySpread));
        enemy.LookAt(Creature.Position);
        ShowBriefly(TeleportEffect, enemy);
        var animator = enemy.Add<RorazAnimator>();
        enemy.SetActive(false);
        return animator;
    }

    void SetItemTime()
    {
        if (clock != null) clock.Destroy();
        if (Dice.Roll(0, 100) >= SystemValues.SummonClockChance) return;
        clock = ResourceManager.LoadAttackOfBrakkaResources("item_clock001", objEnemy)!;
        clock.LocalPosition = RandomPosition(ClockSpread);
        clock.LocalEuler = new(0, 180, 0);
    }

    void FindItemTime()
    {
        if (clock == null || Vector3.Distance(clock.Position, Creature.Position) >= ClockReach) return;
        int seconds = SystemValues.SummonClockSeconds[Dice.Roll(0, SystemValues.SummonClockSeconds.Length)];
        ShowSeconds(seconds);
        Handler.Broadcast(new SommonPlay_ItemTime(seconds));
        clock.Destroy();
    }

    void ShowSeconds(int seconds)
    {
        var position = Camera.Main!.WorldToViewport(Creature.ToWorld(new(0, 1.5f, 0)));
        numbers.Spawn(Camera.Ui!.ViewportToWorld(position).AsVector2(), seconds);
    }

    /// <summary>Uses the skill on the first enemy within range, not the nearest.</summary>
    void FindEnemy()
    {
        for (int i = 0; i < mEnemyList.Count && mEnemyAnimator == null; i++)
            if (DistanceTo(mEnemyList[i]) < skill.Range) UseSkillOn(mEnemyList[i]);
    }

    /// <summary>
    /// Removes a defeated enemy. It brings no gold after the time is up, as the result has been reported by then.
    /// </summary>
    void FinishPlaySkill(RorazAnimator enemy)
    {
        ShowBriefly(DefeatEffect, enemy.Node);
        mEnemyList.Remove(enemy);
        enemy.Node.Destroy();
        EndPlay();
        if (!m_isBattleStart) return;
        int gold = Dice.Roll(SystemValues.SummonMinCoins, SystemValues.SummonMaxCoins + 1);
        if ((long)m_todayGold + m_curGold + gold <= m_todayMaxGold) m_curGold += gold;
        Handler.Broadcast(new SommonPlay_EnemyKill(m_curGold));
    }
}
