using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>Takes the taps of a catch, and shows its gauge and the time that is left.</summary>
public class Panel_FightField : Component
{
    [Text] const int ChanceNow = 102006;
    const float Brimming = 0.9f, Eagerness = 25, SinksBy = 400, SinkTime = 0.3f, FlashTime = 0.08f;

    [Linked] Node controls = null!, finger = null!, shine = null!, sparks = null!;
    [Linked] Gauge bar = null!;
    [Linked] Label bonus = null!, count = null!;
    [Linked] Sprite time = null!, paw = null!, flash = null!;

    FightField fight = null!;
    int shownChance = -1;

    public void Follow(FightField followed) => fight = followed;

    /// <summary>The gauge begins anew with every friend who sets off, so the friends to come are the count-in.</summary>
    public void CountIn(int toCome, float secondsLeft)
    {
        controls.SetActive(true);
        finger.SetActive(true);
        count.Text = toCome > 0 ? $"{toCome}" : CommonUtil.ByLanguage("지금!", "Now!");
        count.Node.SetActive(false); // it jumps in anew
        count.Node.SetActive(true);
        GameSoundManager.Instance.PlaySFX(toCome > 0 ? GameSound.snd_ui_slot : GameSound.ef_start);
        if (toCome > 0) return;
        Tween.Value(Node, 1, 0, secondsLeft, left => time.Amount = left).With(Ease.Linear);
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

    /// <summary>The last effort is over, and the picture belongs to the creature.</summary>
    public void Sink()
    {
        finger.SetActive(false);
        Tween.MoveY(controls, controls.LocalPosition.Y - SinksBy, SinkTime).With(Ease.InQuad).Then(() => controls.SetActive(false));
    }

    public Wait Flash()
    {
        Tween.Alpha(flash.Node, 1, FlashTime).From(default);
        return Wait.Seconds(FlashTime);
    }

    protected override void OnLateUpdate()
    {
        var gauge = fight.Gauge;
        bar.Value = float.Lerp(bar.Value, gauge.Value, Math.Min(1, Clock.Delta * Eagerness));
        shine.SetActive(gauge.Value >= Brimming);
        if (shownChance != fight.Chance) bonus.Text = CommonUtil.Format(ChanceNow, shownChance = fight.Chance);
    }
}
