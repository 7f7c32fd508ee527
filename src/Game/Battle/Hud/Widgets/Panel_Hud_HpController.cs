/*
 * Keeps one unit's bars and effect icons in step with the battle. SetOwner runs SetDataPortait for
 * the fixed looks and the starting health; Squad then calls Follow late in each frame to move and
 * fill the bars. The icons are rebuilt only when the unit's IsUIRefresh flag is set.
 */
using Engine;

namespace Game;

/// <summary>The bars above a unit's head: health, skill cooldown, and icons for status effects.</summary>
public sealed class Panel_Hud_HpController : UnitWidget
{
    const float HeightAboveHead = 26, HalfWidth = 76;

    /// <summary>The health bar, the one that trails behind it, and the bar of the skill's cooldown.</summary>
    [Linked] ProgressBar _hp_1_1 = null!, _hp_1_2 = null!, _sp_1_1 = null!;
    [Linked] Sprite fill = null!, skillFill = null!;
    [Linked] Layout buffPivot = null!;
    [Linked] Node bossMark = null!;

    HealthTrail health;

    protected override void SetDataPortait(Roraz unit)
    {
        if (!unit.IsMyTeam) fill.Image = "Battle_Roraz_HPbar_Enemy";
        bossMark.SetActive(unit.IsBoss);
        health = new(UnitView.HealthFraction);
    }

    public override void Follow(float seconds)
    {
        // Comes before the early return, so that the trail keeps up while the bars are hidden.
        health.Follow(UnitView.HealthFraction, seconds);
        Node.SetActive(UnitView.IsStanding);
        if (!Node.Active) return;
        var head = UnitView.HeadOnScreen;
        Node.LocalPosition = new(KeepOnScreen(head.X, HalfWidth), head.Y + HeightAboveHead, 0);
        _hp_1_1.Value = health.Low;
        // Zero empties the trailing bar once both ends have met.
        _hp_1_2.Value = health.High > health.Low ? health.High : 0;
        _sp_1_1.Value = Charge;
        skillFill.Colour = Colour.Names[IsReady ? "light" : "water"];
        // The flag stays set while the unit is hidden or its view delays events, so the icons
        // change later instead of being missed.
        if (Owner_roraz.IsUIRefresh && !UnitView.IsDelayingEvents) UpdateCharUIList();
    }

    void UpdateCharUIList()
    {
        Owner_roraz.IsUIRefresh = false;
        buffPivot.Fill(Owner_roraz.charUIList.Distinct(),
            static (Sprite icon, string name) => icon.Image = CommonUtil.ByLanguage(name, name + "_En"));
    }
}
