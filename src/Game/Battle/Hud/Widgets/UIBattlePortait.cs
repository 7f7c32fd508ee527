using Engine;

namespace Game;

/// <summary>
/// One of the player's monsters in the tray. Lost health sinks over it, and a golden frame says that a tap starts its
/// skill.
/// </summary>
public sealed class UIBattlePortait : UnitWidget
{
    const float Danger = 0.3f, Raised = 12, Rising = 14;
    static readonly Colour spent = new(96, 98, 126);
    static readonly Colour waiting = new(200, 200, 216);
    static readonly string[] attributes =
    [
        "", "Battle_Icon_fire", "Battle_Icon_Water", "Battle_Icon_Tree", "Battle_Icon_Sun", "Battle_Icon_Dark",
    ];

    [Linked] Picture portait = null!;
    [Linked] Sprite rare_back = null!, spr_hp = null!, spr_attribute = null!, spr_class = null!, costBack = null!;
    [Linked] Sprite cooling = null!, ready = null!;
    [Linked] Stars spr_rank = null!;
    [Linked] Label lb_Cost = null!;
    [Linked] Button button = null!;
    [Linked] Node spr_Leader = null!, friendSprite = null!, mark = null!, danger = null!;
    [Linked] Widget call = null!;

    HealthTrail health;
    float fCost = -1;

    public void ClickActiveSkill() => BattleManager.Instance.Controls.ClickActiveSkill(Owner_roraz);

    protected override void SetDataPortait(Roraz unit)
    {
        var data = unit.RorazData;
        bool firstBattle = BattleManager.Instance.Order is { IsLesson: true, Type: EBattleType.Altar };
        spr_rank.Show(data.m_nGrade, data.m_nMaxGrade, firstBattle ? data.m_nGrade : data.m_nAwakeningCount);
        portait.Image = CommonUtil.GetPortrait(data.m_strIconName);
        rare_back.Image = (data.m_eRarity, data.m_nMaxGrade) switch
        {
            ( > ERorazRarity.Normal, _) => "Battle_ChaBg_Special",
            (_, 3) => "Battle_ChaBg_Common",
            (_, 4) => "Battle_ChaBg_Normal",
            (_, 5) => "Battle_ChaBg_rare",
            (_, 6) => "Battle_ChaBg_Superrare",
            _ => "InnerFrame_1",
        };
        spr_attribute.Image = attributes[(int)unit.Attribute];
        spr_class.Image = unit.Class switch
        {
            ERorazClass.Attacker => "Battle_Type_01",
            ERorazClass.LongRange => "Battle_Type_02",
            ERorazClass.Defender => "Battle_Type_03",
            _ => "Battle_Type_04",
        };
        spr_Leader.SetActive(unit.IsLeader);
        friendSprite.SetActive(unit.IsFriend);
        health = new(Picture.HealthShare);
    }

    /// <summary>Once a unit has fallen, the helper asks for a tap: auto battle does not call it.</summary>
    bool CallsForATap => Owner_roraz.IsFriend && BattleManager.Instance is { Controls.IsAutoBattle: true } battle
        && battle.Mine.Lineup.Exists(static unit => !unit.IsFriend && !unit.IsAlive);

    public override void Follow(float seconds)
    {
        float share = Picture.HealthShare;
        bool isOut = Picture.HasFallen || Owner_roraz.IsUsedFriendSkill;
        health.Follow(share, seconds);
        spr_hp.Amount = isOut ? 0 : 1 - (health.Low < share ? health.Low : health.High);
        mark.SetActive(Picture.HasFallen);
        danger.SetActive(!isOut && share < Danger);
        var battle = BattleManager.Instance;
        bool isReady = IsReady;
        Show(ready.Node, isReady, rings: !battle.Controls.IsAutoBattle);
        Show(call.Node, isReady && CallsForATap, rings: true);
        // where the team fights alone, a tap is answered by telling so
        bool isAlone = battle.Controls.IsAutoLocked;
        bool mayStart = battle.SkillUse.IsEnforceSkill(Owner_roraz);
        button.Touch = isAlone || mayStart;
        // and there, or while another skill runs, nothing asks for a tap that would be refused
        HudPart.Light(ready, mayStart && !isAlone);
        HudPart.Light(call, mayStart && !isAlone);

        // a golden frame alone may also mean a rare monster, so a ready one is raised and in full light too
        portait.Colour = isOut ? spent : Colour.White;
        rare_back.Grey = isOut;
        rare_back.Colour = isOut ? spent : isReady ? Colour.White : waiting;
        float goal = isReady ? Raised : 0;
        float height = float.Lerp(Node.LocalPosition.Y, goal, Math.Min(1, Rising * Clock.RealDelta));
        Node.LocalPosition = Node.LocalPosition with { Y = height };

        costBack.Node.SetActive(!isOut && Owner_roraz.activeSkill != null);
        if (Owner_roraz.activeSkill is not { } skill) return;
        costBack.Image = isReady ? "round-gold" : skill.bReadySP ? "round-blue" : "round-red";
        cooling.Amount = 1 - Charge;
        if (fCost == skill.fCostSP) return;
        fCost = skill.fCostSP;
        lb_Cost.Text = $"{fCost:0.#}";
    }
}
