namespace Game;

public partial class BrakkaAttackContainer
{
    int nCountPopup;

    /// <summary>True if a popup of the field is open. The field ignores taps then.</summary>
    public bool IsPopupOpen() => nCountPopup > 0;
    public void AddPopupOpen() => nCountPopup++;
    public void RemovePopup() => SetPopupCount(nCountPopup - 1);
    public void SetPopupCount(int count) => nCountPopup = Math.Max(0, count);
    public void ResetPopupCnt() => nCountPopup = 0;

    /// <summary>Shows a short message, unless another one is still visible.</summary>
    public void AddToast(string message)
    {
        if (UIManager.Instance.GetUI<UIPopupToast>() is not { IsActivate: false } toast) return;
        toast.SetMessage(message, null);
        toast.Show(true);
    }

    public UIPopupDim? ShowDim(bool show, UIPopupDim.StartType type)
    {
        var curtain = UIManager.Instance.GetUI<UIPopupDim>();
        if (show) curtain?.SetMessage(type, null, null);
        curtain?.Show(show);
        return curtain;
    }
}
