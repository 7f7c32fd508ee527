using Engine;
using Engine.Models;

namespace Game;

public enum ERorazLevelMsg { Up, Down, Upgrade, Grown }

/// <summary>The moment of growing: the monster whirls in the light, bursts out as what it has become, and its values run up.</summary>
public class UIPopupRorazNoticeStat : UIBase
{
    [Text] static readonly Dictionary<ERorazLevelMsg, int> messages = new()
    {
        [ERorazLevelMsg.Up] = 611, [ERorazLevelMsg.Down] = 612, [ERorazLevelMsg.Upgrade] = 613, [ERorazLevelMsg.Grown] = 81315,
    };

    /// <summary>Until the burst in its sound.</summary>
    const float WhirlSeconds = 0.9f;
    const float WhirlDegrees = 3 * 360, CountSeconds = 0.7f;

    [Linked] Label m_txtMessage = null!;
    [Linked] ModelView m_Model = null!;
    [Linked] Stars m_Stars = null!;
    [Linked] RorazStats m_Stats = null!;
    [Linked] Sparkle m_goUpEffect = null!, m_Fireworks = null!;

    public void Open(ERorazLevelMsg eMsgType, RorazSnapshot cBefore, CRorazData cCurrent)
    {
        UIPopupRorazInfo.StepAside();
        Show(false); // ends what it showed before
        Show(true);
        m_txtMessage.Text = TableManager.GetString(messages[eMsgType]);
        m_Stats.ShowChange(cBefore.cStat, cCurrent.Snapshot().cStat, eMsgType == ERorazLevelMsg.Down ? 1 : 0);
        if (eMsgType == ERorazLevelMsg.Down) ShowForm(cCurrent.Snapshot(), cCurrent.m_nMaxGrade);
        else StartRoutine(Grow(cBefore, cCurrent));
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
        m_SoundManager.PlaySFX(roraz.m_strSoundRoraz);
        m_Stars.Pop(after.nGrade > before.nGrade ? after.nGrade : after.nAwakeningCount);
        foreach (float done in Over(CountSeconds))
        {
            Glow(Math.Max(0, 1 - 2 * done));
            m_Stats.ShowChange(before.cStat, after.cStat, done);
            yield return Wait.Frame;
        }
    }

    /// <summary>How much of that time has passed, a frame at a time; 1 at last.</summary>
    static IEnumerable<float> Over(float fSeconds)
    {
        for (float fPassed = 0; fPassed < fSeconds; fPassed += Clock.Delta) yield return fPassed / fSeconds;
        yield return 1;
    }

    void ShowForm(RorazSnapshot form, int nMaxGrade)
    {
        m_Model.ShowRoraz(form.strModel);
        m_Stars.Show(form.nGrade, nMaxGrade, form.nAwakeningCount);
    }

    void Glow(float fShare) => m_Model.Model!.Get<Figure>()!.SetFlash(new(255, 255, 255, (byte)(255 * fShare)));

    public override void OnClickClose()
    {
        Show(false);
        UIPopupRorazInfo.ComeBack();
    }

    public override void EscapeProc() => OnClickClose();
}
