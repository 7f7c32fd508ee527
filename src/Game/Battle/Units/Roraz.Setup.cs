using Engine;
using QZO.TBL;

namespace Game;

public sealed partial class Roraz
{
    const int BossSkills = 5;

    /// <summary>The look of its normal shots.</summary>
    string shotEffect = "";
    /// <summary>The number of a boss's present skill, from 1.</summary>
    int nRndSkill;

    public ActiveSkill? activeSkill { get; private set; }
    /// <summary>From its leader skill and its cards; from scrolls; from the sets of its deck.</summary>
    public readonly List<PassiveSkill> passiveSkillList = [], oneTimePassiveSkillList = [];
    public readonly List<PassiveSkill> setDeckPassiveSkillList = [];
    /// <summary>Its leader skill, once that is in use.</summary>
    public table_roraz_leader_buff.Data.Values? psvSkillData { get; private set; }

    static table_boss_set.Data.Values? BossSet => table_boss_set.Data.GetItem(Battle.nBossSetKey);

    /// <summary>Makes the unit whole and lets it join its side. Its role (boss, friend, dummy) is set before.</summary>
    public void InitializeRoraz(CRorazData rorazData, ePlayerType playerType)
    {
        RorazData = rorazData;
        PlayerType = playerType;
        if (TableManager.GetRoraz(rorazData.m_nKey) is not { } row)
        {
            Journal.Once($"roraz key error({rorazData.m_nKey})");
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

    /// <summary>Takes up another skill in place of the one it has, if there is such a skill.</summary>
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

    /// <summary>A boss has five skills and changes after each use, in turn or by chance.</summary>
    public void SetBossActiveSkill()
    {
        if (BossSet is not { } set) return;
        nRndSkill = set._skill_rotation != 0 ? Luck.Roll(1, BossSkills + 1) : nRndSkill % BossSkills + 1;
        ReadOnlySpan<int> keys = [set._skill_key_1, set._skill_key_2, set._skill_key_3, set._skill_key_4, set._skill_key_5];
        SetActiveSkill(keys[nRndSkill - 1]);
    }

    void SetFriendActiveSkill()
    {
        if (Class != ERorazClass.None) SetActiveSkill(SystemValues.HelperSkills[(int)Class - 1]);
    }

    /// <summary>Puts its leader skill to use.</summary>
    public void SetPassiveSkill()
    {
        if ((psvSkillData = table_roraz_leader_buff.Data.GetItem(TableInfo._leader_buff_key)) is not { } row) return;
        foreach (var option in PassiveOption.Of(row)) AddPassive(passiveSkillList, option, BaseSkill.eSkillType.leader_passive);
    }

    /// <summary>The lines of its cards that wait for the battle; the others are in its stats already.</summary>
    public void SetOptionCardSkill()
    {
        foreach (var line in (RorazData.m_OptCard ?? []).Append(RorazData.m_CpyCard).SelectMany(static card => card.listInfo))
            if (!line.IsPermanent || !BattleManager.IsContinedPreCalcOptionCard(line.strType))
                AddPassive(passiveSkillList, new(line.nStartType, line.nTarget, line.strType, line.nValue), BaseSkill.eSkillType.option);
    }

    public void SetOptionCardSkillForTutorial(bool enemy) => GiveBonus("roraz_start_cooldown_r", enemy ? 2000 : -5000);
    public void SetOptionCardAttackForTutorial() => GiveBonus("roraz_atk_r", 10000);

    /// <summary>Gives the unit a lasting effect on itself.</summary>
    public void GiveBonus(string effect, int value)
    {
        var option = new PassiveOption((int)PassiveSkill.eStartTypeName.regular_psv,
            (int)BaseSkill.eRestricted_target.owner, effect, value);
        PassiveSkill.Create(this, option, BaseSkill.eSkillType.passive)?.OnExecute();
    }

    public void AddPassive(List<PassiveSkill> list, PassiveOption option, BaseSkill.eSkillType type, BaseSkill? actuator = null)
    {
        if (PassiveSkill.Create(this, option, type, actuator) is { } passive) list.Add(passive);
    }

    /// <summary>Ends every passive and buff; the active skill begins to cool down anew.</summary>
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
