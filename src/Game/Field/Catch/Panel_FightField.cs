using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>Receives the taps during a catch, and shows the gauge and the remaining time.</summary>
public class Panel_FightField : Component
{
    [Text] const int ChanceNow = 102006;
    const float ShineLevel = 0.9f, SmoothingRate = 25, SlideDistance = 400, SlideSeconds = 0.3f, FlashSeconds = 0.08f;

    [Linked] Node controls = null!, finger = null!, shine = null!, sparks = null!;
    [Linked] Gauge bar = null!;
    /// <summary>The label in the gauge, which shows the current chance of a catch.</summary>
    [Linked] Label bonus = null!;
    /// <summary>How many friends have yet to start running, or "Now!".</summary>
    [Linked] Label count = null!;
    /// <summary>The disc that shrinks while the time runs out.</summary>
    [Linked] Sprite time = null!;
    [Linked] Sprite paw = null!, flash = null!;

    FightField fight = null!;
    int displayedChance = -1;

    /// <summary>Sets the fight that it shows. Must be called before the first frame.</summary>
    public void Follow(FightField followed) => fight = followed;

    /// <summary>
    /// Shows how many friends have yet to start running. Each of them empties the gauge, so only taps after the last
    /// one matter: then it shows "Now!" and the remaining time.
    /// </summary>
    /// <param name="fightSeconds">Seconds until the end of the fight. Used only after the last friend.</param>
    public void ShowRemainingFriends(int remainingFriends, float fightSeconds)
    {
        controls.SetActive(true);
        finger.SetActive(true);
        count.Text = remainingFriends > 0 ? $"{remainingFriends}" : CommonUtil.ByLanguage("지금!", "Now!");
        count.Node.SetActive(false); // restarts its animation
        count.Node.SetActive(true);
        GameSoundManager.Instance.PlaySFX(remainingFriends > 0 ? GameSound.snd_ui_slot : GameSound.ef_start);
        if (remainingFriends > 0) return;
        Tween.Value(Node, 1, 0, fightSeconds, fraction => time.Amount = fraction).With(Ease.Linear);
        Tween.Alpha(controls, 1, 0.1f);
    }

    void OnPress(bool isDown)
    {
        if (!isDown || !controls.Active || !fight.IsRunning) return;
        fight.Tap();
        finger.SetActive(false);
        GameSoundManager.Instance.PlaySFX(GameSound.ef_touch, pitch: 0.8f + 0.8f * fight.Gauge.Value);
        Tween.Scale(paw.Node, new(1), 0.18f).From(new(1.35f));
        if (ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab("ef_ui_031"), sparks) is not { } spark) return;
        spark.LocalPosition = new(Pointer.Position, 0);
        spark.DestroyAfter(1);
    }

    /// <summary>Slides the gauge out of view at the end of the fight, so that nothing covers the creature.</summary>
    public void SlideOut()
    {
        finger.SetActive(false);
        Tween.MoveY(controls, controls.LocalPosition.Y - SlideDistance, SlideSeconds).With(Ease.InQuad)
            .Then(() => controls.SetActive(false));
    }

    /// <summary>Turns the screen white when the creature joins. Returns a wait until it is.</summary>
    public Wait Flash()
    {
        Tween.Alpha(flash.Node, 1, FlashSeconds).From(default);
        return Wait.Seconds(FlashSeconds);
    }

    protected override void OnLateUpdate()
    {
        var gauge = fight.Gauge;
        bar.Value = float.Lerp(bar.Value, gauge.Value, Math.Min(1, Clock.Delta * SmoothingRate));
        shine.SetActive(gauge.Value >= ShineLevel);
        if (displayedChance == fight.Chance) return;
        displayedChance = fight.Chance;
        bonus.Text = CommonUtil.Format(ChanceNow, displayedChance);
    }
}
