using Engine;

namespace Game;

public enum EEventTrigger { OnPress, OnClick, OnRelease }

/// <summary>
/// The game's button: one event with a number, a click sound, and two switches that are independent of each other,
/// whether it takes the touch and whether it looks enabled.
/// </summary>
public class UICustomButton : Button
{
    public EEventTrigger eTrigger = EEventTrigger.OnClick;
    public int nBtnIndex;
    public bool m_IsDim, m_bDefaultSFX = true;
    public GameSoundManager.GameSound eBtnSound = GameSoundManager.GameSound.snd_ui_btn;
    public event CallbackFunc? OnButtonEvent;
    string? live;

    public override void Press(bool isDown)
    {
        if (IsDown == isDown) return;
        base.Press(isDown);
        if (eTrigger != EEventTrigger.OnClick && isDown == (eTrigger == EEventTrigger.OnPress)) Raise();
    }

    public override void Click()
    {
        if (eTrigger != EEventTrigger.OnClick || !Raise()) return;
        if (m_bDefaultSFX) GameSoundManager.Instance.PlaySFX(eBtnSound);
    }

    bool Raise()
    {
        if (!Touch || !IsActiveAndEnabled) return false;
        base.Click();
        OnButtonEvent?.Invoke(nBtnIndex);
        return true;
    }

    public void SetEnable(bool enable) => SetEnable(enable, enable);

    /// <param name="enableCollider">Takes the touch.</param>
    /// <param name="enableBtn">Looks enabled.</param>
    public void SetEnable(bool enableCollider, bool enableBtn)
    {
        Touch = enableCollider;
        m_IsDim = !enableBtn;
        Paint();
    }

    /// <summary>Gives a button of the kit another of its colours.</summary>
    public void SetColour(string colour)
    {
        live = colour;
        Paint();
    }

    /// <summary>Everything that cannot be done now looks the same, also what answers a tap with the reason.</summary>
    protected virtual bool LooksDead => m_IsDim;

    protected void Paint()
    {
        // the icon of a price still tells in what it is paid
        foreach (var sprite in Node.GetAllInChildren<Sprite>(inactive: true)) sprite.Grey = LooksDead && sprite.Node.Name != "Icon";
        if (Node.Child("Face")?.Get<Sprite>() is not { } face || face.Image.LastIndexOf('-') + 1 is not (> 0 and var end)) return;
        live ??= face.Image[end..];
        string colour = LooksDead ? "dead" : live;
        face.Image = face.Image[..end] + colour;
        face.Grey = false;
        foreach (var word in Node.GetAllInChildren<Label>(inactive: true))
            if (word.Kind == "button") word.Colour = Colour.Names["on-" + colour];
    }

    public bool IsButtonDim() => m_IsDim;
    public void SetBtnText(string text) { if (Node.GetInChildren<Label>(true) is { } label) label.Text = text; }

    protected override void OnDestroy() => OnButtonEvent = null;
}
