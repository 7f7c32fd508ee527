using Engine;

namespace Game;

/// <summary>The message ticker: one line after the other at the top of the screen.</summary>
public class UIAlarm : UIBase
{
    const float m_cfCheckTime = 1.5f;

    [Linked] Node m_tfRootPos = null!;

    readonly Queue<(string strMsg, bool isBrakkaKing)> m_queAlarm = [];
    /// <summary>The visible line, which destroys itself after a while.</summary>
    AlarmSlot? m_CurSlot;

    bool IsCovered => m_UIManager.IsOpen(EUIPage.UILoading) || m_UIManager.IsOpen(EUIPage.UIPopupGPSLoading);

    /// <summary>Shows or hides the ticker. Hiding drops the waiting messages.</summary>
    public override void Show(bool show)
    {
        base.Show(show);
        if (show) { StartRoutine(UpdateProc()); return; }
        m_queAlarm.Clear();
        m_tfRootPos.DestroyChildren();
    }

    public void AddAlarm(string msg, bool isBrakkaKing) => m_queAlarm.Enqueue((msg, isBrakkaKing));

    IEnumerator<Wait> UpdateProc()
    {
        yield return Wait.Frame; // the first message is added after this call
        while (m_CurSlot != null || m_queAlarm.Count > 0)
        {
            if (IsCovered)
            {
                yield return Wait.Frame; // a message would be covered, and the queue may be cleared meanwhile
                continue;
            }
            if (m_CurSlot == null) ShowNext();
            yield return Wait.Seconds(m_cfCheckTime);
        }
        Show(false);
    }

    void ShowNext()
    {
        var (msg, isBrakkaKing) = m_queAlarm.Dequeue();
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_popup_auto);
        m_CurSlot = PrefabLoader.GetUISlot(EUIScrollSlot.AlarmSlot)?.Instantiate(m_tfRootPos).Get<AlarmSlot>();
        m_CurSlot?.Init(msg, isBrakkaKing);
    }
}
