using Engine;

namespace Game;

/// <summary>
/// The portrait of one of the player's monsters. A veil covers it from the top as it loses health, and a golden frame
/// says that a tap starts its skill.
/// </summary>
public sealed class UIBattlePortait : UnitWidget
{
    const float DangerHealth = 0.3f, RaisedHeight = 12, RiseRate = 14;
    static readonly Colour fallenColour = new(96, 98, 126);
    static readonly Colour waitingColour = new(200, 200, 216);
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
    float displayedCost = -1;

    public void ClickActiveSkill() => BattleManager.Instance.Controls.ClickActiveSkill(Owner_roraz);

    protected override void SetDataPortait(Roraz unit)
    {
        var data = unit.RorazData;
        bool firstBattle = BattleManager.Instance.Setup is { IsLesson: true, Type: EBattleType.Altar };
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
        health = new(UnitView.HealthFraction);
    }

    /// <summary>True for the helper once a unit has fallen: auto battle does not use the helper.</summary>
    bool AsksForTap => Owner_roraz.IsFriend && BattleManager.Instance is { Controls.IsAutoBattle: true } battle
        && battle.Mine.Lineup.Exists(static unit => !unit.IsFriend && !unit.IsAlive);

    public override void Follow(float seconds)
    {
        float fraction = UnitView.HealthFraction;
        bool isOut = UnitView.HasFallen || Owner_roraz.IsUsedFriendSkill;
        health.Follow(fraction, seconds);
        float shownHealth = health.Low < fraction ? health.Low : health.High; // the end that still moves
        spr_hp.Amount = isOut ? 0 : 1 - shownHealth;
        mark.SetActive(UnitView.HasFallen);
        danger.SetActive(!isOut && fraction < DangerHealth);
        var battle = BattleManager.Instance;
        bool isReady = IsReady;
        Show(ready.Node, isReady, asksForTap: !battle.Controls.IsAutoBattle);
        Show(call.Node, isReady && AsksForTap, asksForTap: true);
        // where all skills are used automatically, a tap shows a message that says so
        bool isLocked = battle.Controls.IsAutoLocked;
        bool mayStart = battle.SkillUse.IsEnforceSkill(Owner_roraz);
        button.Touch = isLocked || mayStart;
        // do not ask for a tap there, or while another skill runs: it would be refused
        HudPart.FadeLight(ready, mayStart && !isLocked);
        HudPart.FadeLight(call, mayStart && !isLocked);

        // rare monsters have a golden frame too, so a portrait that is ready is also raised and brighter
        portait.Colour = isOut ? fallenColour : Colour.White;
        rare_back.Grey = isOut;
        rare_back.Colour = isOut ? fallenColour : isReady ? Colour.White : waitingColour;
        float targetHeight = isReady ? RaisedHeight : 0;
        float height = float.Lerp(Node.LocalPosition.Y, targetHeight, Math.Min(1, RiseRate * Clock.RealDelta));
        Node.LocalPosition = Node.LocalPosition with { Y = height };

        costBack.Node.SetActive(!isOut && Owner_roraz.activeSkill != null);
        if (Owner_roraz.activeSkill is not { } skill) return;
        costBack.Image = isReady ? "round-gold" : skill.bReadySP ? "round-blue" : "round-red";
        cooling.Amount = 1 - Charge;
        if (displayedCost == skill.fCostSP) return;
        displayedCost = skill.fCostSP;
        lb_Cost.Text = $"{displayedCost:0.#}";
    }
}
