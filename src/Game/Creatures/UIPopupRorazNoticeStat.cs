using Engine;
using Engine.Models;

namespace Game;

public enum ERorazLevelMsg { Up, Down, Upgrade, Grown }

/// <summary>The moment of growing: the monster whirls in the light, bursts out as what it has become, and its values run up.</summary>
public class UIPopupRorazNoticeStat : UIBase
{
    [Text]
    static readonly Dictionary<ERorazLevelMsg, int> messages = new()
    {
        [ERorazLevelMsg.Up] = 611, [ERorazLevelMsg.Down] = 612, [ERorazLevelMsg.Upgrade] = 613, [ERorazLevelMsg.Grown] = 81315,
    };

    /// <summary>Experience may have waited for the new grade.</summary>
    [Text] const int GradeAndAwakening = 7154;

    /// <summary>How long the monster whirls, until the burst in the sound.</summary>
    const float WhirlSeconds = 0.9f;
    const float WhirlDegrees = 3 * 360, CountSeconds = 0.7f;

    [Linked] Label m_txtMessage = null!;
    [Linked] ModelView m_Model = null!;
    [Linked] Stars m_Stars = null!;
    [Linked] RorazStats m_Stats = null!;
    [Linked] Sparkle m_goUpEffect = null!, m_Fireworks = null!;

    public void Open(ERorazLevelMsg msgType, RorazSnapshot before, CRorazData current)
    {
        UIPopupRorazInfo.StepAside();
        Show(false); // ends what it showed before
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
        foreach (float done in Over(WhirlSeconds))
        {
            m_Model.Angle = ModelView.Front + WhirlDegrees * done * done;
            Glow(done);
            yield return Wait.Frame;
        }

        ShowForm(after, roraz.m_nMaxGrade);
        m_Model.Cheer();
        m_goUpEffect.Play();
        if (after.nGrade > before.nGrade) m_Fireworks.Play();
        m_SoundManager.PlaySFX(roraz.m_strSoundRoraz, isAlone: true);
        m_Stars.Pop(after.nGrade > before.nGrade ? after.nGrade : after.nAwakeningCount);
        foreach (float done in Over(CountSeconds))
        {
            Glow(Math.Max(0, 1 - 2 * done));
            m_Stats.ShowChange(before.cStat, after.cStat, done);
            yield return Wait.Frame;
        }
    }

    /// <summary>How much of that time has passed, a frame at a time; 1 at last.</summary>
    static IEnumerable<float> Over(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Clock.Delta) yield return passed / seconds;
        yield return 1;
    }

    void ShowForm(RorazSnapshot form, int maxGrade)
    {
        m_Model.ShowRoraz(form.strModel);
        m_Stars.Show(form.nGrade, maxGrade, form.nAwakeningCount);
    }

    void Glow(float share)
    {
        if (m_Model.Model == null) return; // a change of scene takes the models away before the pages
        m_Model.Model.Get<Figure>()!.SetFlash(new(255, 255, 255, (byte)(255 * share)));
    }

    public override void OnClickClose()
    {
        Show(false);
        UIPopupRorazInfo.ComeBack();
    }

    public override void EscapeProc() => OnClickClose();
}
