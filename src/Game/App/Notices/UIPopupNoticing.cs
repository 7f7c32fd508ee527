using Engine;

namespace Game;

/// <summary>A small notice that appears again and again, on top of everything, while the field ignores taps.</summary>
/// <remarks>The game does not use this popup at present.</remarks>
public class UIPopupNoticing : UIBase
{
    public float NOTICING_TIME = 3, RENOTICING_TIME = 5;

    [Linked] Node objPopup = null!;
    [Linked] Label txtTitle = null!, txtNotice = null!;
    int mTitleTableCode, mNoticeTableCode;

    protected override void OnStart()
    {
        base.OnStart();
        Node.SetLayer(Layers.TopUI);
    }

    /// <summary>Sets the texts for the next <see cref="Show"/>. The field ignores taps from now on.</summary>
    public void SetNoticing(int titleKey, int noticeKey)
    {
        mTitleTableCode = titleKey;
        mNoticeTableCode = noticeKey;
        BrakkaAttackContainer.Instance.isFieldOut = true;
    }

    public override void Show(bool show)
    {
        base.Show(show);
        StopAllRoutines();
        if (!show)
        {
            BrakkaAttackContainer.Instance.isFieldOut = false;
            return;
        }
        txtTitle.Text = TableManager.GetString(mTitleTableCode);
        txtNotice.Text = TableManager.GetString(mNoticeTableCode);
        StartRoutine(CO_Noticing());
    }

    IEnumerator<Wait> CO_Noticing()
    {
        while (true)
        {
            ShowPopup();
            yield return Wait.Seconds(NOTICING_TIME);
            HidePopup();
            yield return Wait.Seconds(RENOTICING_TIME);
        }
    }

    public void ShowPopup()
    {
        objPopup.SetActive(true);
        Tween.Alpha(objPopup, 1, 1);
    }

    public void HidePopup()
    {
        Tween.Stop(objPopup);
        objPopup.Get<Widget>()!.Alpha = 0;
        objPopup.SetActive(false);
    }
}
