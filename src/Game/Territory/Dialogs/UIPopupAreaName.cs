using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>Renames an area or something that stands on it: first the old name and the fee, then a line to type in. The reply closes it.</summary>
public partial class UIPopupAreaName : TerritoryPopup
{
    [Text] const int AreaTitle = 81005, AreaQuestion = 81008, AreaFee = 81006, ObjectTitle = 81113, ObjectQuestion = 81114, ObjectFee = 85027;
    [Text] const int WriteIt = 81009, Rule = 3017;

    [Linked] Label m_txtTitle = null!, m_txtName = null!, m_txtMsg1 = null!, m_txtMsg2 = null!;
    [Linked] Node m_goNormal = null!, m_goEdit = null!, m_goBtnNoFee = null!, m_goBtnSend = null!;
    [Linked] PriceButton m_btnFee = null!;
    [Linked] TextInput m_Input = null!;

    Action<string> send = static _ => { };

    public static bool IsValidString(string strName) => WholeName().IsMatch(strName);

    public void OpenArea(CBrakkaArea cArea) =>
        Open(AreaTitle, AreaQuestion, AreaFee, cArea.strAreaName, cArea.nNameChangeCount == 0 ? 0 : SystemValues.AreaNamePrice,
            strName => m_NetManager.RequestKingChangeAreaName(strName, cArea.AREA_X, cArea.AREA_Y));

    public void OpenObject(long nObjSID, string strName, int nChangeCount, float nLat, float nLon) =>
        Open(ObjectTitle, ObjectQuestion, ObjectFee, strName, nChangeCount == 0 ? 0 : SystemValues.ObjectNamePrice,
            strNew => m_NetManager.RequestBrakkaObjectChangeName(nObjSID, strNew, nLat, nLon));

    void Open(int nTitle, int nQuestion, int nAboutFee, string strName, int nCost, Action<string> send)
    {
        this.send = send;
        (m_txtTitle.Text, m_txtName.Text) = (TableManager.GetString(nTitle), strName);
        m_btnFee.Show(nameof(EGoodsType.Kolva), nCost, () => m_DataManager.GetGoodsCount(EGoodsType.Kolva), static () => UIPopupBrakkaMsg.Lack(EGoodsType.Kolva));
        SetView(bEdit: false, nQuestion, nAboutFee);
        m_btnFee.Node.SetActive(nCost > 0);
        m_goBtnNoFee.SetActive(nCost == 0);
        Show(true);
    }

    public void OpenEdit()
    {
        SetView(bEdit: true, WriteIt, Rule);
        (m_Input.Value, m_Input.Validate, m_Input.IsFocused) = ("", OnCallbackValidate, true);
    }

    void SetView(bool bEdit, int nLine1, int nLine2)
    {
        foreach (var part in (ReadOnlySpan<Node>)[m_goNormal, m_goBtnNoFee, m_btnFee.Node]) part.SetActive(!bEdit);
        m_goEdit.SetActive(bEdit);
        m_goBtnSend.SetActive(bEdit);
        (m_txtMsg1.Text, m_txtMsg2.Text) = (TableManager.GetString(nLine1), TableManager.GetString(nLine2));
    }

    /// <summary>Says why the name will not do.</summary>
    public void SetMessage(int nText) => m_txtMsg2.Text = TextTint.Of(TableManager.GetString(nText), "warning");

    /// <summary>Enter sends.</summary>
    char OnCallbackValidate(string strText, int nCharIndex, char nAddChar)
    {
        if (nAddChar != '\n' || strText == "") return nAddChar;
        OnClickComplete();
        return '\0';
    }

    public void OnClickComplete()
    {
        if (IsValidString(m_Input.Value)) send(m_Input.Value);
        else if (m_Input.Value != "") SetMessage(Rule);
    }

    [GeneratedRegex(@"\A[a-zA-Z0-9가-힣]+\z")]
    private static partial Regex WholeName();
}
