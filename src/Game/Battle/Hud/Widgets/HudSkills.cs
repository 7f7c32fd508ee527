using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>Describes each skill when it begins, and before each round the leader skills.</summary>
public sealed class HudSkills : HudPart
{
    [Text] const int NoLeaderSkill = 474;
    const float ItemSlotsHeight = 116, FadeTime = 0.2f;

    /// <summary>The player's skill has a large banner during its close-up, and a single line after it.</summary>
    [Linked] Banner myCloseUp = null!, mySkill = null!, enemySkill = null!, friend = null!;
    [Linked] Label leaderskill_name = null!, leaderskill_desc = null!;
    [Linked] Widget leaderBox = null!, afterCloseUp = null!;

    Roraz? leader;
    bool isRevived;

    /// <summary>Describes a skill, with the strength and duration of the use that has just begun.</summary>
    public static string Describe(ActiveSkill skill)
    {
        var row = skill.skillTableInfo;
        if (skill is FriendSkill help) return CommonUtil.GetHelperSkillDesc(row._key, help.Value);
        return CommonUtil.GetRorazSkillDesc(row, skill.fAttackDamage * 10_000, skill.fSkillTime, digits: 1);
    }

    protected override void OnShown(BattleEvent e, UnitView? unitView)
    {
        if (e.Unit == null) return;
        // the description of the skill appears in the same position
        if (e is { Kind: SkillCalled, Unit.IsMyTeam: true }) leaderBox.Alpha = 0;
        if (e is { Kind: SkillCalled, Unit.IsFriend: true })
        {
            mySkill.Hide();
            friend.Show(e.Unit.RorazData.m_strName, creature: e.Unit.RorazData);
        }
        if (e is { Kind: SkillBegins, Unit.activeSkill: { } skill }) ShowSkilldesc(e.Unit, skill);
    }

    void ShowSkilldesc(Roraz unit, ActiveSkill skill)
    {
        var name = CommonUtil.Format(skill.skillTableInfo._name_key, unit.RorazData.m_strName);
        var text = Describe(skill);
        (unit.IsMyTeam ? mySkill : enemySkill).Show(name, text, unit.RorazData);
        if (unit is { IsMyTeam: true, IsFriend: false }) myCloseUp.Show(name, text);
    }

    void ShowLeaderSkilldesc()
    {
        var owners = Battle.Mine.LeaderSkillOwners
            .FindAll(owner => Describe(owner) != "" && !(isRevived && HasLost(owner)));
        leaderskill_name.Text = owners.Count == 0
            ? TableManager.GetString(NoLeaderSkill)
            : string.Join("  +  ", owners.Select(static unit => unit.RorazData.m_strLeaderSkillName));
        leaderskill_desc.Text = string.Join('\n', owners.Select(Describe));

        // a passive that starts again in every round, or is triggered later, cannot be lost
        static bool HasLost(Roraz owner) => owner.passiveSkillList.Exists(passive =>
            passive is regular_psv { skillType: BaseSkill.eSkillType.leader_passive }
                && !owner.ActiveBuffs.Any(buff => buff.ClassName == passive.psvTableInfo.Effect));
    }

    /// <summary>Describes a leader skill, and notes whether the helper's bonus replaces it.</summary>
    string Describe(Roraz owner)
    {
        if (owner.IsFriend) return owner.RorazData.HelperBonusDesc;
        var text = CommonUtil.GetRorazBuffDesc(owner.TableInfo._leader_buff_key, (int)owner.LeaderBuffLevel);
        return text + LastingBonus.GetWarning(
            LastingBonus.OfLeader(owner.RorazData), LastingBonus.OfHelper(Battle.Mine.friendRoraz?.RorazData),
            onNavy: true);
    }

    protected override void OnLateUpdate()
    {
        if (!ReferenceEquals(leader, Battle.Mine.leaderRoraz) || isRevived != Battle.IsRevived)
        {
            leader = Battle.Mine.leaderRoraz;
            isRevived = Battle.IsRevived;
            ShowLeaderSkilldesc();
        }
        bool isShown = Battle.CurrentStateID == eFSM_Battle_State.RoundStarting && leaderskill_desc.Text != "";
        if (isShown) View.Camera.KeepClearOf(leaderBox);
        leaderBox.Alpha = Math.Clamp(leaderBox.Alpha + (isShown ? 1 : -1) * Clock.RealDelta / FadeTime, 0, 1);

        // keep the timing circle clear
        bool isAiming = Battle.SkillUse.Circle.IsOpen;
        if (isAiming) enemySkill.Hide();
        if (isAiming || View.CloseUp is not { Unit.IsMyTeam: true }) myCloseUp.Hide();
        afterCloseUp.Node.LocalPosition = new(0, Battle.Items.spellSkillList.Count > 0 ? ItemSlotsHeight : 0, 0);
        afterCloseUp.Alpha = isAiming || myCloseUp.Node.Active ? 0 : 1;
    }
}
