using Engine;
using Engine.Models;

namespace Game;

public enum ERorazLevelMsg { Up, Down, Upgrade, Grown }

/// <summary>Shows a monster growing: it spins in a bright light, takes its new form, and its stats count up.</summary>
public class UIPopupRorazNoticeStat : UIBase
{
    [Text]
    static readonly Dictionary<ERorazLevelMsg, int> messages = new()
    {
        [ERorazLevelMsg.Up] = 611, [ERorazLevelMsg.Down] = 612, [ERorazLevelMsg.Upgrade] = 613, [ERorazLevelMsg.Grown] = 81315,
    };

    /// <summary>For a new grade that also brings an awakening, as the monster already had the experience.</summary>
    [Text] const int GradeAndAwakening = 7154;

    /// <summary>How long the monster spins, until the burst in the sound.</summary>
    const float SpinSeconds = 0.9f;
    const float SpinDegrees = 3 * 360, CountSeconds = 0.7f;

    [Linked] Label m_txtMessage = null!;
    [Linked] ModelView m_Model = null!;
    [Linked] Stars m_Stars = null!;
    [Linked] RorazStats m_Stats = null!;
    [Linked] Sparkle m_goUpEffect = null!, m_Fireworks = null!;

    public void Open(ERorazLevelMsg msgType, RorazSnapshot before, CRorazData current)
    {
        UIPopupRorazInfo.HideForPopup();
        Show(false); // stops the previous animation
        Show(true);
        bool hasAwakenedToo = msgType == ERorazLevelMsg.Upgrade && current.m_nAwakeningCount > before.nAwakeningCount;
        m_txtMessage.Text = TableManager.GetString(hasAwakenedToo ? GradeAndAwakening : messages[msgType]);
        m_Stats.ShowChange(before.cStat, current.Snapshot().cStat, msgType == ERorazLevelMsg.Down ? 1 : 0);
        if (msgType == ERorazLevelMsg.Down) ShowForm(current.Snapshot(), current.m_nMaxGrade);
        else StartRoutine(Grow(before, current));
    }

    IEnumerator<Wait> Grow(RorazSnapshot before, CRorazData roraz)
    {
        var after = roraz.Snapshot();
        ShowForm(before, roraz.m_nMaxGrade);
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_gradeup);
        foreach (float progress in ProgressOver(SpinSeconds))
        {
            m_Model.Angle = ModelView.Front + SpinDegrees * progress * progress;
            Glow(progress);
            yield return Wait.Frame;
        }

        ShowForm(after, roraz.m_nMaxGrade);
        m_Model.Cheer();
        m_goUpEffect.Play();
        if (after.nGrade > before.nGrade) m_Fireworks.Play();
        m_SoundManager.PlaySFX(roraz.m_strSoundRoraz, isAlone: true);
        m_Stars.AnimateStar(after.nGrade > before.nGrade ? after.nGrade : after.nAwakeningCount);
        foreach (float progress in ProgressOver(CountSeconds))
        {
            Glow(Math.Max(0, 1 - 2 * progress));
            m_Stats.ShowChange(before.cStat, after.cStat, progress);
            yield return Wait.Frame;
        }
    }

    /// <summary>Returns the elapsed fraction of the given time, once per frame; the last value is 1.</summary>
    static IEnumerable<float> ProgressOver(float seconds)
    {
        for (float elapsed = 0; elapsed < seconds; elapsed += Clock.Delta) yield return elapsed / seconds;
        yield return 1;
    }

    void ShowForm(RorazSnapshot form, int maxGrade)
    {
        m_Model.ShowRoraz(form.strModel);
        m_Stars.Show(form.nGrade, maxGrade, form.nAwakeningCount);
    }

    void Glow(float intensity)
    {
        if (m_Model.Model == null) return; // when the scene changes, models are destroyed before pages
        m_Model.Model.Get<Figure>()!.SetFlash(new(255, 255, 255, (byte)(255 * intensity)));
    }

    public override void OnClickClose()
    {
        Show(false);
        UIPopupRorazInfo.ShowAfterPopup();
    }

    public override void EscapeProc() => OnClickClose();
}
