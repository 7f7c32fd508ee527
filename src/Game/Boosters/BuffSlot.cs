/*
 * Shows one booster with its count, remaining time and use button. SetData fills the row and keeps
 * the callback that a tap on the button runs, while OnFinished takes away the golden look and the
 * timer without new data.
 */
using Engine;

namespace Game;

/// <summary>A row with one kind of booster. It is golden while the boost is active.</summary>
public class BuffSlot : ListRow
{
    [Linked] Sprite m_texIcon = null!;
    [Linked] Label m_txtVolume = null!, m_txtName = null!, m_txtDesc = null!;
    [Linked] Countdown m_Timer = null!;
    [Linked] UICustomButton m_btnUse = null!;

    Action m_OnCallback = null!;

    public int ItemKey { get; private set; }
    public Node UseButton => m_btnUse.Node;

    public void SetData(CBaseItem item, int volume, int remainTime, Action OnCallback)
    {
        m_texIcon.Image = item.strIcon;
        m_txtName.Text = item.strName;
        m_txtDesc.Text = item.strDesc;
        m_txtVolume.Text = NumberFormat.Times(volume);
        m_OnCallback = OnCallback;
        ItemKey = item.nKey;
        // The collider stays enabled even at volume 0, because the callback answers that tap with
        // a way to the workshop.
        m_btnUse.SetEnable(enableCollider: true, volume > 0);
        m_Timer.Node.SetActive(remainTime > 0);
        m_Timer.Show(remainTime);
        SetStyle(golden: remainTime > 0);
    }

    void OnFinished()
    {
        SetStyle(golden: false);
        m_Timer.Node.SetActive(false);
    }

    void OnClickItemUse() => m_OnCallback();
}
