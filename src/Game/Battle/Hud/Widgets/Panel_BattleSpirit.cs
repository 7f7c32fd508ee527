using System.Numerics;
using Engine;

namespace Game;

/// <summary>The timing circle: the ring is inside the golden band exactly while a tap, anywhere, is perfect.</summary>
public sealed class Panel_BattleSpirit : HudPart
{
    const float ClosingScale = 4, GradeTime = 1.1f, FadeTime = 0.2f;

    [Linked] Button touch = null!;
    [Linked] Widget shown = null!, ring = null!, band = null!;
    [Linked] Node perfect = null!, good = null!;
    [Linked] Label combo = null!, bonus = null!;
    [Linked] Stars stars = null!;

    /// <summary>
    /// The pitches of the sounds while the ring closes: G D G D, which fit the music of every battle. The last one
    /// plays in the band.
    /// </summary>
    static readonly float[] notes = [1, 1.498f, 2, 2.997f];

    List<Particles> sparks = [];
    float gradeTimeLeft;
    int playedNotes;

    TimingCircle Circle => Battle.SkillUse.Circle;

    protected override void OnStart() => sparks = Node.GetAllInChildren<Particles>(inactive: true);

    public void OnClickSpirit() => Battle.Controls.OnClickSpirit();

    protected override void OnShown(BattleEvent e, UnitView? unitView)
    {
        if (e.Kind != BattleEventKind.SkillAimed || Circle.Grade == eSpiritGrade.none) return;
        BattleSounds.Play(GameSoundManager.GameSound.snd_ui_spirit_select);
        BattleSounds.Play(e.Unit!.TableInfo._roraz_sound);
        combo.Text = NumberFormat.Times(Circle.nSpiritCombo);
        bonus.Text = $"+{Circle.ComboBonus * 100:0}%";
        gradeTimeLeft = GradeTime;
        stars.Show(Circle.nSpiritCombo, TimingCircle.MaxCombo);
    }

    /// <summary>Plays the next note each time the ring has come a quarter nearer to the band.</summary>
    void PlayNotes()
    {
        int noteCount = Circle.IsOpen ? (int)(Circle.Progress / TimingCircle.PerfectFrom * notes.Length) : 0;
        if (noteCount > playedNotes && noteCount <= notes.Length)
            BattleSounds.Play(GameSoundManager.GameSound.snd_ui_ring, notes[noteCount - 1]);
        playedNotes = noteCount;
    }

    protected override void OnLateUpdate()
    {
        float seconds = Battle.TimeScaler.RealDelta;
        gradeTimeLeft = Circle.IsOpen ? 0 : gradeTimeLeft - seconds;
        touch.Node.SetActive(Circle.IsOpen);
        perfect.SetActive(gradeTimeLeft > 0 && Circle.Grade == eSpiritGrade.perfect);
        good.SetActive(gradeTimeLeft > 0 && Circle.Grade == eSpiritGrade.good);
        stars.Node.SetActive(gradeTimeLeft > 0);
        PlayNotes();
        shown.Alpha = Math.Clamp(Circle.IsOpen ? shown.Alpha + seconds / FadeTime : gradeTimeLeft / FadeTime, 0, 1);

        // after the tap the ring stays where it was, to show by how much the tap was early or late
        const float bandCentre = (TimingCircle.PerfectFrom + TimingCircle.PerfectUntil) / 2;
        float width = Math.Max(0, 1 + ClosingScale * (bandCentre - Circle.Progress));
        ring.Node.LocalScale = new Vector3(width);
        band.Alpha = ring.Alpha = Circle.IsOpen ? 1 : 0.45f;

        // the sparks keep moving while the game stands still for the wind-up
        if (gradeTimeLeft > 0) foreach (var spark in sparks) spark.Advance(Math.Max(0, seconds - Clock.Delta));
    }
}
