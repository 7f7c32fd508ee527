using System.Globalization;
using Engine;

namespace Game;

public enum MessageType { OK, YESNO, WAIT }

public delegate void MessageDialogCallBack();

/// <summary>
/// A message box that belongs to the scene, not to the pages. Its templates differ in what they show beside the
/// message: a price, the switches for music and sound effects, or a save button.
/// </summary>
public class Panel_MessageDialog : Panel_Base
{
    [Text] const int OK = 563, Yes = 821, No = 822;

    [Linked] public Label labelTitle = null!, labelMessage = null!, labelYes = null!, labelNo = null!;
    [Linked] public Node btnYes = null!, btnNo = null!;

    // null in templates that only ask yes or no
    public Label? labelOK;
    /// <summary>A note about the consequences of leaving a battle, or why it was lost.</summary>
    public Label? note;
    public Node? btnOK;
    Label? valueLabel;
    Sprite? valueIcon;
    Node? saveObj;
    /// <summary>Nodes that are visible while music and sound effects are on.</summary>
    Node[] m_goSwitch = [];

    MessageType messagetype;
    string msg = "", msgWarning = "", strOK = "", strYes = "", strNo = "";
    MessageDialogCallBack? eventOKYesCallback, eventNoCancelCallback, eventSaveCallback;

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;

    /// <summary>Sets the content. Omitted button texts get the default words.</summary>
    public void SetMessage(string msg, MessageType messagetype, MessageDialogCallBack? eventOKYesCallback = null,
        MessageDialogCallBack? eventNoCancelCallback = null, string msgWarning = "", string ok = "", string yes = "", string no = "")
    {
        this.msg = msg;
        this.msgWarning = msgWarning;
        this.messagetype = messagetype;
        this.eventOKYesCallback = eventOKYesCallback;
        this.eventNoCancelCallback = eventNoCancelCallback;
        this.strOK = ok;
        this.strYes = yes;
        this.strNo = no;
    }

    public void SetValueData(int value, bool canPay = true)
    {
        if (valueLabel == null) return;
        string price = value.ToString(CultureInfo.InvariantCulture);
        valueLabel.Text = canPay ? price : TextTint.Of(price, "lack");
    }

    public void SetGoodsSprite(string goodsName) { if (valueIcon != null) valueIcon.Image = goodsName; }

    /// <summary>Shows a save button, which also closes this box.</summary>
    public void SetSave(MessageDialogCallBack eventSaveCallback)
    {
        this.eventSaveCallback = eventSaveCallback;
        saveObj?.SetActive(true);
    }

    // Labels that the opener or the template has already filled keep their text.
    protected override void OnStart()
    {
        Get<Panel>()?.Raise();
        Fill(labelTitle, CommonUtil.NoticeTitle);
        Fill(labelMessage, msgWarning == "" ? msg : $"{msg}\n\n[E63C21]{msgWarning}");
        if (labelOK != null) Fill(labelOK, strOK, OK, "확인", "OK");
        Fill(labelYes, strYes, Yes, "예", "Yes");
        Fill(labelNo, strNo, No, "아니요", "No");
        btnOK?.SetActive(messagetype == MessageType.OK);
        btnYes.SetActive(messagetype == MessageType.YESNO);
        btnNo.SetActive(messagetype == MessageType.YESNO);
        for (int i = 0; i < m_goSwitch.Length; i++) ShowSwitch(i);
    }

    /// <summary>Fills an empty label. The last two texts are used until the string table is loaded.</summary>
    static void Fill(Label label, string text, int key = 0, string korean = "", string english = "")
    {
        if (label.Text != "") return;
        if (text == "") text = TableManager.GetString(key);
        label.Text = text != "" ? text : CommonUtil.ByLanguage(korean, english);
    }

    // ---- buttons

    public void Click_OK() => Close(eventOKYesCallback);
    public void Click_Cancel() => Close(eventNoCancelCallback);
    public void OnClickSaveBtn() => Close(eventSaveCallback);

    void Close(MessageDialogCallBack? callback)
    {
        if (m_goSwitch.Length > 0) CommonUtil.SaveSettingFile();
        FadeOutDim();
        Node.Destroy();
        callback?.Invoke(); // it may open the next box
    }

    /// <summary>
    /// Leaves the dark background behind and fades it out slowly. Otherwise the screen would flash before the next
    /// box.
    /// </summary>
    void FadeOutDim()
    {
        var dim = Node.FindBelow("Dim")!.Get<Widget>()!;
        var fadingPanel = new Node("Dusk", Node.Parent).Add<Panel>();
        fadingPanel.Depth = Get<Panel>()!.Depth;
        dim.Node.SetParent(fadingPanel.Node);
        dim.Touch = false;
        Tween.Stop(dim.Node); // it may still be fading in
        Tween.Alpha(dim.Node, 0, 0.15f).With(Ease.InQuad).InRealTime().Then(fadingPanel.Node.Destroy);
    }

    public void OnClickToggle(int index)
    {
        Settings.SetToggleOption((EOptionToggle)index, !IsOn(index));
        ShowSwitch(index);
        CommonUtil.SaveSettingFile();
    }

    void ShowSwitch(int index) => m_goSwitch[index].SetActive(IsOn(index));
    static bool IsOn(int index) => index == (int)EOptionToggle.BGM ? Settings.IsBGM : Settings.IsSFX;
}
