using Engine;

namespace Game;

public enum EEventTrigger { OnPress, OnClick, OnRelease }

/// <summary>
/// The game's button, with one event that carries a number, a click sound, and two independent switches: whether it
/// reacts to touch, and whether it looks enabled.
/// </summary>
public class UICustomButton : Button
{
    public EEventTrigger eTrigger = EEventTrigger.OnClick;
    public int nBtnIndex;
    public bool m_IsDim, m_bDefaultSFX = true;
    public GameSoundManager.GameSound eBtnSound = GameSoundManager.GameSound.snd_ui_btn;
    public event CallbackFunc? OnButtonEvent;
    string? activeColour;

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

    /// <param name="enableCollider">True if it reacts to touch.</param>
    /// <param name="enableBtn">True if it looks enabled.</param>
    public void SetEnable(bool enableCollider, bool enableBtn)
    {
        Touch = enableCollider;
        m_IsDim = !enableBtn;
        UpdateColours();
    }

    /// <summary>Changes the colour variant of the button's face.</summary>
    public void SetColour(string colour)
    {
        activeColour = colour;
        UpdateColours();
    }

    /// <summary>True if the button looks disabled. It may still react to a tap, to explain the reason.</summary>
    protected virtual bool LooksDisabled => m_IsDim;

    protected void UpdateColours()
    {
        // the icon keeps its colours: it shows in which goods the price is paid
        foreach (var sprite in Node.GetAllInChildren<Sprite>(inactive: true))
            sprite.Grey = LooksDisabled && sprite.Node.Name != "Icon";
        Node.Child("Shine")?.SetActive(!LooksDisabled);
        if (Node.Child("Face")?.Get<Sprite>() is not { } face) return;
        int colourStart = face.Image.LastIndexOf('-') + 1; // the name of the image ends with its colour
        if (colourStart == 0) return;
        activeColour ??= face.Image[colourStart..];
        string colour = LooksDisabled ? "dead" : activeColour;
        face.Image = face.Image[..colourStart] + colour;
        face.Grey = false;
        foreach (var word in Node.GetAllInChildren<Label>(inactive: true))
            if (word.Kind == "button") word.Colour = Colour.Names["on-" + colour];
    }

    public bool IsButtonDim() => m_IsDim;
    public void SetBtnText(string text) { if (Node.GetInChildren<Label>(true) is { } label) label.Text = text; }

    protected override void OnDestroy() => OnButtonEvent = null;
}
