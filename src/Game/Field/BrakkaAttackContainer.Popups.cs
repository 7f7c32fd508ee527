namespace Game;

public partial class BrakkaAttackContainer
{
    int nCountPopup;

    /// <summary>Taps on the field count for nothing while one of its popups is open.</summary>
    public bool IsPopupOpen() => nCountPopup > 0;
    public void AddPopupOpen() => nCountPopup++;
    public void RemovePopup() => SetPopupCount(nCountPopup - 1);
    public void SetPopupCount(int count) => nCountPopup = Math.Max(0, count);
    public void ResetPopupCnt() => nCountPopup = 0;

    /// <summary>Is dropped while another one shows.</summary>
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
