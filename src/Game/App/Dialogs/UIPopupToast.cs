using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows a short message that fades out automatically.</summary>
public class UIPopupToast : UIBase
{
    public delegate void DismissReceiver();

    /// <summary>Decrease of the alpha value per second.</summary>
    const float FadeSpeed = 1.8f;

    [Linked] Label labelMsg = null!;
    [Linked] Sprite m_sprBack = null!;
    public float mDismissTime = 1.5f;
    string mMessage = "";
    DismissReceiver? mCallbackDismiss;
    Routine? m_coDismiss;

    /// <summary>Sets the message for the next <see cref="Show"/>, and a callback for its end.</summary>
    public void SetMessage(string msg, DismissReceiver? receiver)
    {
        mMessage = msg;
        mCallbackDismiss = receiver;
    }

    public override void Show(bool show)
    {
        base.Show(show);
        StopRoutine(m_coDismiss);
        if (!show) return;
        Get<Panel>()!.Alpha = 1;
        labelMsg.Text = mMessage;
        m_sprBack.Size = labelMsg.TextSize + new Vector2(90, 56);
        m_coDismiss = StartRoutine(CoDismiss());
    }

    IEnumerator<Wait> CoDismiss()
    {
        yield return Wait.Seconds(mDismissTime);
        var panel = Get<Panel>()!;
        while (true)
        {
            panel.Alpha -= FadeSpeed * Clock.RealDelta;
            if (panel.Alpha <= 0) break;
            yield return Wait.Frame;
        }
        Show(false);
        mCallbackDismiss?.Invoke();
    }
}
