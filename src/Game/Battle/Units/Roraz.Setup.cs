using Engine;
using QZO.TBL;

namespace Game;

public sealed partial class Roraz
{
    const int BossSkillCount = 5;

    /// <summary>The effect of its normal shots.</summary>
    string shotEffect = "";
    /// <summary>The number of a boss's current skill, from 1.</summary>
    int nRndSkill;

    public ActiveSkill? activeSkill { get; private set; }
    /// <summary>The passives from the leader skill and from cards.</summary>
    public readonly List<PassiveSkill> passiveSkillList = [];
    /// <summary>The passives from scrolls.</summary>
    public readonly List<PassiveSkill> oneTimePassiveSkillList = [];
    /// <summary>Always empty: the bonuses for the sets of a deck are not kept in a list.</summary>
    public readonly List<PassiveSkill> setDeckPassiveSkillList = [];
    /// <summary>The leader skill, or null if it is not in use.</summary>
    public table_roraz_leader_buff.Data.Values? psvSkillData { get; private set; }

    static table_boss_set.Data.Values? BossSet => table_boss_set.Data.GetItem(Battle.nBossSetKey);

    /// <summary>Sets up the unit and adds it to its side. Its role (boss, friend, dummy) must be set before.</summary>
    public void InitializeRoraz(CRorazData rorazData, ePlayerType playerType)
    {
        RorazData = rorazData;
        PlayerType = playerType;
        if (TableManager.GetRoraz(rorazData.m_nKey) is not { } row)
        {
            Logger.WarnOnce($"roraz key error({rorazData.m_nKey})");
            row = new();
        }
        TableInfo = row;
        shotEffect = table_roraz_skill_action.Data.GetItem(row._skill_key + 1)?._invoke_effect_1 ?? "";
        if (IsBoss && !IsFriend && row._scale > 0) Node.LocalScale = new(row._scale * 0.01f);
        if (!IsFriend) Animator = RorazAnimator.ForBattle(this, new Node("body", Node));
        HasBody = !IsFriend;

        RorazState.AddAll(this);
        StatusInit();
        if (IsFriend) SetFriendActiveSkill();
        else if (IsBoss && Battle.stageData is { IsExistBoss: true }) SetBossActiveSkill();
        if (!IsFriend && activeSkill == null) SetActiveSkill(row._skill_key);
        Fsm.ChangeState(eFSM_Roraz_State.Idle);
        IsLoadingComplete = true;
        Allies.Add(this);
    }

    /// <summary>Replaces the active skill, if there is one with that key.</summary>
    public void SetActiveSkill(int skillKey)
    {
        if (ActiveSkill.Create(this, skillKey) is not { } next) return;
        if (activeSkill is { } old)
        {
            next.bInterrupt = old.bInterrupt;
            old.OnExit();
            old.Destroy();
        }
        activeSkill = next;
    }

    /// <summary>Gives a boss the next of its five skills, in order or at random.</summary>
    public void SetBossActiveSkill()
    {
        if (BossSet is not { } set) return;
        nRndSkill = set._skill_rotation != 0
            ? BattleRandom.Roll(1, BossSkillCount + 1)
            : nRndSkill % BossSkillCount + 1;
        ReadOnlySpan<int> keys =
            [set._skill_key_1, set._skill_key_2, set._skill_key_3, set._skill_key_4, set._skill_key_5];
        SetActiveSkill(keys[nRndSkill - 1]);
    }

    void SetFriendActiveSkill()
    {
        if (Class != ERorazClass.None) SetActiveSkill(SystemValues.HelperSkills[(int)Class - 1]);
    }

    /// <summary>Activates the leader skill.</summary>
    public void SetPassiveSkill()
    {
        psvSkillData = table_roraz_leader_buff.Data.GetItem(TableInfo._leader_buff_key);
        if (psvSkillData is null) return;
        foreach (var option in PassiveOption.Of(psvSkillData))
            AddPassive(passiveSkillList, option, BaseSkill.eSkillType.leader_passive);
    }

    /// <summary>Adds the effects of its cards, except those that are already included in its stats.</summary>
    public void SetOptionCardSkill()
    {
        var cards = (RorazData.m_OptCard ?? []).Append(RorazData.m_CpyCard);
        foreach (var effect in cards.SelectMany(static card => card.listInfo))
        {
            if (effect.IsPermanent && BattleManager.IsContinedPreCalcOptionCard(effect.strType)) continue;
            var option = new PassiveOption(effect.nStartType, effect.nTarget, effect.strType, effect.nValue);
            AddPassive(passiveSkillList, option, BaseSkill.eSkillType.option);
        }
    }

    public void SetOptionCardSkillForTutorial(bool enemy) => GiveBonus("roraz_start_cooldown_r", enemy ? 2000 : -5000);
    public void SetOptionCardAttackForTutorial() => GiveBonus("roraz_atk_r", 10000);

    /// <summary>Gives the unit a permanent buff.</summary>
    public void GiveBonus(string effect, int value)
    {
        var option = new PassiveOption((int)PassiveSkill.eStartTypeName.regular_psv,
            (int)BaseSkill.eRestricted_target.owner, effect, value);
        PassiveSkill.Create(this, option, BaseSkill.eSkillType.passive)?.OnExecute();
    }

    public void AddPassive(List<PassiveSkill> list, PassiveOption option, BaseSkill.eSkillType type,
        BaseSkill? actuator = null)
    {
        if (PassiveSkill.Create(this, option, type, actuator) is { } passive) list.Add(passive);
    }

    /// <summary>Ends all passives and buffs, and restarts the cooldown of the active skill.</summary>
    public void ResetSkills()
    {
        foreach (var passive in Node.GetAllInChildren<PassiveSkill>(inactive: true))
        {
            passive.OnExit();
            passive.Destroy();
        }
        passiveSkillList.Clear();
        oneTimePassiveSkillList.Clear();
        setDeckPassiveSkillList.Clear();
        SubtractAll_Debuff(clearAll: true);
        if (!IsFriend) activeSkill?.InitMember();
    }
}
