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
        foreach (var sprite in Node.GetAllInChildren<Sprite>(inactive: true)) sprite.Grey = m_IsDim;
    }

    /// <summary>Gives a button of the kit another of its colours, and its word the one that can be read on it.</summary>
    public void SetColour(string colour)
    {
        var face = Node.Child("Face")!.Get<Sprite>()!;
        face.Image = face.Image[..(face.Image.LastIndexOf('-') + 1)] + colour;
        foreach (var word in Node.GetAllInChildren<Label>(inactive: true))
            if (word.Kind == "button") word.Colour = Colour.Names["on-" + colour];
    }

    public bool IsButtonDim() => m_IsDim;
    public void SetBtnText(string text) { if (Node.GetInChildren<Label>(true) is { } label) label.Text = text; }

    protected override void OnDestroy() => OnButtonEvent = null;
}
