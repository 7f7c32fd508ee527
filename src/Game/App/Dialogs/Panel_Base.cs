using System.Numerics;
using Engine;

namespace Game;

/// <summary>Base of panels that are not pages. They can be placed under any node, on top of what is there.</summary>
public abstract class Panel_Base : Component
{
    public bool isShow = true;
    /// <summary>True to let the panel grow from nothing when it is shown. No panel sets it at present.</summary>
    public bool showPopupAnimaiton;
    protected float tweenDuration = 0.25f;
    Node? goBackground, waitMessageDialog;

    protected virtual void ShowComplete() { }
    protected virtual void HideComplete() => Node.Destroy();
    protected override void OnDestroy() => goBackground?.Destroy();

    /// <param name="autoDestroy">Destroys the panel once it is hidden.</param>
    public void Show(bool isShow, bool autoDestroy)
    {
        this.isShow = isShow;
        goBackground?.Destroy();
        if (!isShow)
        {
            Scale(Vector3.Zero, Ease.InBack).Then(autoDestroy ? HideComplete : null);
            return;
        }
        goBackground = PrefabLoader.GetPrefab("UIBackground")?.Instantiate(Node.Parent);
        goBackground?.Get<Panel>()!.Raise();
        Get<Panel>()?.Raise();
        if (!showPopupAnimaiton) return;
        Node.LocalScale = Vector3.Zero;
        Scale(Vector3.One, Ease.OutBack).After(0.2f).Then(ShowComplete);
    }

    Tween Scale(Vector3 to, Ease ease)
    {
        Tween.Stop(Node);
        return Tween.Scale(Node, to, tweenDuration).With(ease).InRealTime();
    }

    // ---- panels above this one

    T? Open<T>(string name) where T : Component => PrefabLoader.GetPrefab(name)?.Instantiate(Node).Get<T>();

    public Panel_MessageDialog? ShowMessage(string message, MessageType mtype, MessageDialogCallBack? eventYESOKCallback = null,
        MessageDialogCallBack? eventNOCancelCallback = null, string msgWarning = "", string ok = "", string yes = "", string no = "")
    {
        var box = Open<Panel_MessageDialog>("Panel_MessageDialog");
        box?.SetMessage(message, mtype, eventYESOKCallback, eventNOCancelCallback, msgWarning, ok, yes, no);
        return box;
    }

    public Panel_OnlyMessageDialog? ShowOnlyMessage(string message, MessageDialogCallBack? callbackClose = null)
    {
        var box = Open<Panel_OnlyMessageDialog>("Panel_OnlyMessageDialog");
        box?.SetMessage(message, callbackClose);
        return box;
    }

    public void ShowWaitMessage(bool show)
    {
        waitMessageDialog?.Destroy();
        waitMessageDialog = show ? PrefabLoader.GetPrefab("Panel_Wait")?.Instantiate(Node) : null;
    }
}
