using Engine;

namespace Game;

public partial class BrakkaAttackContainer
{
    int popups;

    /// <summary>Taps on the field count for nothing while one of its popups is open.</summary>
    public bool IsPopupOpen() => popups > 0;
    public void AddPopupOpen() => popups++;
    public void RemovePopup() => popups--;

    public UIPopupDim? ShowDim(bool bShow, UIPopupDim.StartType type)
    {
        var curtain = UIManager.Instance.GetUI<UIPopupDim>(EUIPage.UIPopupDim);
        if (bShow) curtain?.SetMessage(type, null, null);
        curtain?.Show(bShow);
        return curtain;
    }
}
