using Engine;

namespace Game;

/// <summary>Floats above a unit's head: its health, the cool time of its skill, and the icons of what it suffers.</summary>
public sealed class Panel_Hud_HpController : UnitWidget
{
    const float Above = 26, HalfWidth = 76;

    /// <summary>The front bar, the one that trails behind it, and the skill's.</summary>
    [Linked] ProgressBar _hp_1_1 = null!, _hp_1_2 = null!, _sp_1_1 = null!;
    [Linked] Sprite fill = null!, skillFill = null!;
    [Linked] Layout buffPivot = null!;
    [Linked] Node bossMark = null!;

    HealthTrail health;

    protected override void SetDataPortait(Roraz unit)
    {
        if (!unit.IsMyTeam) fill.Image = "Battle_Roraz_HPbar_Enemy";
        bossMark.SetActive(unit.IsBoss);
        health = new(Picture.HealthShare);
    }

    public override void Follow(float seconds)
    {
        health.Follow(Picture.HealthShare, seconds);
        Node.SetActive(Picture.IsStanding);
        if (!Node.Active) return;
        var head = Picture.HeadOnScreen;
        Node.LocalPosition = new(KeepOnScreen(head.X, HalfWidth), head.Y + Above, 0);
        _hp_1_1.Value = health.Low;
        _hp_1_2.Value = health.High > health.Low ? health.High : 0;
        _sp_1_1.Value = Charge;
        skillFill.Colour = Colour.Names[IsReady ? "light" : "water"];
        if (Owner_roraz.IsUIRefresh && !Picture.KeepsBack) UpdateCharUIList();
    }

    void UpdateCharUIList()
    {
        Owner_roraz.IsUIRefresh = false;
        buffPivot.Fill(Owner_roraz.charUIList.Distinct(),
            static (Sprite icon, string name) => icon.Image = CommonUtil.ByLanguage(name, name + "_En"));
    }
}
