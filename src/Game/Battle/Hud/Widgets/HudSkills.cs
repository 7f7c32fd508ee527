using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>Says what skills do as they begin, and before each round what the leaders give.</summary>
public sealed class HudSkills : HudPart
{
    [Text] const int NoLeaderSkill = 474;
    const float Pouches = 116, Fade = 0.2f;

    /// <summary>The player's skill is large during its close-up, and one line after it.</summary>
    [Linked] Banner myCloseUp = null!, mySkill = null!, enemySkill = null!, friend = null!;
    [Linked] Label leaderskill_name = null!, leaderskill_desc = null!;
    [Linked] Widget leaderBox = null!, afterCloseUp = null!;

    Roraz? leader;
    bool isRevived;

    /// <summary>What the skill does, with the strength and time of the use that has just begun.</summary>
    public static string Describe(ActiveSkill skill)
    {
        var row = skill.skillTableInfo;
        if (skill is FriendSkill help) return CommonUtil.GetHelperSkillDesc(row._key, help.Value);
        return CommonUtil.GetRorazSkillDesc(row, skill.fAttackDamage * 10_000, skill.fSkillTime, digits: 1);
    }

    protected override void Show(BattleEvent e, UnitPicture? picture)
    {
        if (e.Unit == null) return;
        // the skill's words come to the same place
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
        var givers = Battle.Mine.Givers.FindAll(giver => Describe(giver) != "" && !(isRevived && HasLost(giver)));
        leaderskill_name.Text = givers.Count == 0 ? TableManager.GetString(NoLeaderSkill)
            : string.Join("  +  ", givers.Select(static unit => unit.RorazData.m_strLeaderSkillName));
        leaderskill_desc.Text = string.Join('\n', givers.Select(Describe));

        // what comes in every round, or waits for its moment, cannot be lost
        static bool HasLost(Roraz giver) => giver.passiveSkillList.Exists(passive =>
            passive is regular_psv { skillType: BaseSkill.eSkillType.leader_passive }
                && !giver.CarriedBuffs.Any(buff => buff.ClassName == passive.psvTableInfo.Effect));
    }

    /// <summary>What a leader gives, and whether the helper's bonus takes its place.</summary>
    string Describe(Roraz giver)
    {
        if (giver.IsFriend) return giver.RorazData.HelperBonusDesc;
        var text = CommonUtil.GetRorazBuffDesc(giver.TableInfo._leader_buff_key, (int)giver.LeaderBuffLevel);
        return text + LastingBonus.Note(
            LastingBonus.OfLeader(giver.RorazData), LastingBonus.OfHelper(Battle.Mine.friendRoraz?.RorazData), onNavy: true);
    }

    protected override void OnLateUpdate()
    {
        if (!ReferenceEquals(leader, leader = Battle.Mine.leaderRoraz) || isRevived != (isRevived = Battle.IsRevived))
            ShowLeaderSkilldesc();
        bool isTold = Battle.CurrentStateID == eFSM_Battle_State.RoundStarting && leaderskill_desc.Text != "";
        if (isTold) View.Camera.KeepClearOf(leaderBox);
        leaderBox.Alpha = Math.Clamp(leaderBox.Alpha + (isTold ? 1 : -1) * Clock.RealDelta / Fade, 0, 1);

        // nothing is in the way of the timing circle
        bool isAiming = Battle.SkillUse.Circle.IsOpen;
        if (isAiming) enemySkill.Hide();
        if (isAiming || View.CloseUp is not { Unit.IsMyTeam: true }) myCloseUp.Hide();
        afterCloseUp.Node.LocalPosition = new(0, Battle.Items.spellSkillList.Count > 0 ? Pouches : 0, 0);
        afterCloseUp.Alpha = isAiming || myCloseUp.Node.Active ? 0 : 1;
    }
}
