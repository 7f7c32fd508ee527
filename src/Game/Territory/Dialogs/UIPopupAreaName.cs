/*
 * Asks for a new name in two views of one popup, and sends it only if it consists of allowed
 * characters. OpenArea and OpenObject differ in texts, price and request; both call the private
 * Open, which stores the request in send and shows the first view. OpenEdit switches to the input
 * field, and Enter leads to OnClickComplete, which checks the name and calls send. One of the two
 * openers must therefore run before OpenEdit.
 */
using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>
/// Renames an area or a building: shows first the old name and the price, then an input field. The reply from the
/// server closes it.
/// </summary>
public partial class UIPopupAreaName : TerritoryPopup
{
    [Text] const int AreaTitle = 81005, AreaQuestion = 81008, AreaFreeOnce = 81006, ObjectTitle = 81113;
    [Text] const int ObjectQuestion = 81114, ObjectFreeOnce = 85027;
    [Text] const int WriteIt = 81009, OnlyLettersAndDigits = 3022;

    [Linked] Label m_txtTitle = null!, m_txtName = null!, m_txtMsg1 = null!, m_txtMsg2 = null!;
    [Linked] Node m_goNormal = null!, m_goEdit = null!, m_goBtnNoFee = null!, m_goBtnSend = null!;
    [Linked] PriceButton m_btnFee = null!;
    [Linked] TextInput m_Input = null!;

    Action<string> send = static _ => { };

    public static bool IsValidString(string name) => ValidName().IsMatch(name);

    public void OpenArea(CBrakkaArea area) =>
        Open(AreaTitle, AreaQuestion, AreaFreeOnce, area.strAreaName,
            area.nNameChangeCount == 0 ? 0 : SystemValues.AreaNamePrice,
            name => m_NetManager.RequestKingChangeAreaName(name, area.AREA_X, area.AREA_Y));

    public void OpenObject(long objSID, string name, int changeCount) =>
        Open(ObjectTitle, ObjectQuestion, ObjectFreeOnce, name, changeCount == 0 ? 0 : SystemValues.ObjectNamePrice,
            strNew => m_NetManager.RequestBrakkaObjectChangeName(objSID, strNew));

    void Open(int title, int question, int freeOnce, string name, int cost, Action<string> send)
    {
        this.send = send;
        m_txtTitle.Text = TableManager.GetString(title);
        m_txtName.Text = name;
        m_btnFee.Show(nameof(EGoodsType.Kolva), cost, () => m_DataManager.GetGoodsCount(EGoodsType.Kolva),
            static () => UIPopupBrakkaMsg.Lack(EGoodsType.Kolva));
        SetView(edit: false, question, freeOnce);
        // SetView has just written the line about the free change, which holds only at a cost of
        // 0.
        if (cost > 0) m_txtMsg2.Text = "";
        // Must follow SetView, which has turned on both buttons: a cost of 0 leaves only the free
        // one, a higher cost only the one with the price.
        m_btnFee.Node.SetActive(cost > 0);
        m_goBtnNoFee.SetActive(cost == 0);
        Show(true);
    }

    public void OpenEdit()
    {
        SetView(edit: true, WriteIt, OnlyLettersAndDigits);
        m_Input.Value = "";
        m_Input.Validate = OnCallbackValidate;
        m_Input.IsFocused = true;
    }

    void SetView(bool edit, int line1, int line2)
    {
        foreach (var part in (ReadOnlySpan<Node>)[m_goNormal, m_goBtnNoFee, m_btnFee.Node]) part.SetActive(!edit);
        m_goEdit.SetActive(edit);
        m_goBtnSend.SetActive(edit);
        m_txtMsg1.Text = TableManager.GetString(line1);
        m_txtMsg2.Text = TableManager.GetString(line2);
    }

    /// <summary>Shows why a name is not accepted.</summary>
    public void SetMessage(int text) => m_txtMsg2.Text = TextTint.Of(TableManager.GetString(text), "warning");

    /// <summary>Sends the name when the player presses Enter.</summary>
    char OnCallbackValidate(string text, int charIndex, char nAddChar)
    {
        // Enter in an empty field is returned like other characters and sends nothing.
        if (nAddChar != '\n' || text == "") return nAddChar;
        OnClickComplete();
        return '\0';
    }

    public void OnClickComplete()
    {
        m_Input.IsFocused = true;
        // An empty name is neither sent nor reported, so the hint stays as it was.
        if (IsValidString(m_Input.Value)) send(m_Input.Value);
        else if (m_Input.Value != "") SetMessage(OnlyLettersAndDigits);
    }

    /// <summary>
    /// \z matches only at the very end, whereas $ would also allow a final line break. Spaces fail,
    /// and the length has no upper limit here.
    /// </summary>
    [GeneratedRegex(@"\A[a-zA-Z0-9가-힣]+\z")]
    private static partial Regex ValidName();
}
