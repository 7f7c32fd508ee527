using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The card that shows one monster in every list and deck. Its screen fills it anew for each entry.</summary>
public class RorazSlot : Component, IPointerTarget
{
    [Text] const int InDeck = 553;
    const float GainTime = 2;

    [Linked] Sprite m_sprFrameBg = null!, m_sprAttribute = null!, m_sprStance = null!;
    [Linked] Picture m_sprRoraz = null!;
    [Linked] Grid m_Stars = null!;
    [Linked] Node[] m_goMaxGrade = [], m_goAwakening = [], m_goGrade = [];

    // A slot that never shows one of these leaves it out.
    Node? m_goHelper, m_goFocus, m_goNewMark, m_goFrameDim, m_goLocked, m_goDim;
    Sprite? m_sprHelperIcon, m_sprHeart;
    Label? m_txtHelperName, m_txtHeartValue, m_ExpValue, m_txtDeckLabel, m_txtEmpty;
    ProgressBar? m_ExpGauge;

    CallbackFunc? m_OnSlotClick;
    Action<int, int>? m_OnLongTouch;
    int m_nIndex, m_nExpKey, m_nMaxAwakening;
    bool m_bInDeck, m_bLocked, m_bDragScroll;
    /// <summary>Begins without a monster.</summary>
    public bool m_bEmpty;

    protected override void OnCreate() { if (m_bEmpty) SetEmpty(); }

    /// <param name="cbFunc">Called by a tap, with the index.</param>
    /// <param name="bDragScroll">A drag that begins here moves the list around it.</param>
    public void Init(int nIndex, CallbackFunc? cbFunc, bool bDragScroll)
    {
        (m_nIndex, m_OnSlotClick) = (nIndex, cbFunc);
        SetDragScroll(bDragScroll);
    }

    public void SetDragScroll(bool bDrag) => m_bDragScroll = bDrag;
    bool IPointerTarget.TakesDrag => !m_bDragScroll;

    // ---- what it shows

    public void SetData(CBaseRoraz cData)
    {
        m_txtEmpty?.Node.SetActive(false);
        ShowKind(true);
        ShowRoraz(cData);
        (m_bInDeck, m_bLocked, m_nExpKey) = (cData.m_bInsertDeck, cData.m_bLocked, cData.m_nExpGroupKey);
        SetExp(cData.m_nCurExp, cData.m_nNextExp);
    }

    /// <param name="isShow">Hides who it is, but for the picture.</param>
    public void SetData_BrakkaGo(CBaseRoraz cData, bool isShow)
    {
        ShowRoraz(cData);
        if (isShow) return;
        m_sprAttribute.Image = m_sprStance.Image = "";
        HideStars();
    }

    public void SetEmpty()
    {
        m_txtEmpty?.Node.SetActive(true);
        ShowKind(false);
        m_sprFrameBg.Image = "RorazFrameNormalBg";
        HideStars();
    }

    void ShowKind(bool bShow)
    {
        m_sprAttribute.Node.SetActive(bShow);
        m_sprStance.Node.SetActive(bShow);
        m_sprRoraz.Node.SetActive(bShow);
        m_sprFrameBg.Alpha = bShow ? 1 : 0.4f;
    }

    void ShowRoraz(CBaseRoraz cData)
    {
        SetRorazFrame(cData.m_eRarity, cData.m_nMaxGrade);
        m_sprAttribute.Image = CommonUtil.GetAttributeIcon(cData.m_eAttribute);
        m_sprStance.Image = "Stance" + (int)cData.m_eClass;
        m_sprRoraz.Image = CommonUtil.GetPortrait(cData.m_strIconName);
        m_nMaxAwakening = cData.m_nGrade;
        for (int i = 0; i < m_goMaxGrade.Length; i++)
        {
            m_goMaxGrade[i].Parent!.SetActive(i < cData.m_nMaxGrade);
            m_goMaxGrade[i].SetActive(i >= cData.m_nGrade && i < cData.m_nMaxGrade);
        }
        SetAwakeningStar(cData.m_nAwakeningCount);
        m_Stars.Reposition();
    }

    void HideStars()
    {
        foreach (var star in m_goMaxGrade) star.Parent!.SetActive(false);
    }

    public void SetRorazFrame(ERorazRarity eRarity, int nMaxGrade) => m_sprFrameBg.Image = (eRarity, nMaxGrade) switch
    {
        ( > ERorazRarity.Normal, _) => "RorazFrameSpecialBg",
        (_, 4) => "RorazFrameNormalBg",
        (_, 5) => "RorazFrameRareBg",
        (_, 6) => "RorazFrameSuperBg",
        _ => "InnerFrame_1",
    };

    /// <summary>Draws the first of the grade's stars as awakened.</summary>
    public void SetAwakeningStar(int nAwakeningCount)
    {
        for (int i = 0; i < m_goGrade.Length; i++)
        {
            m_goGrade[i].SetActive(i < m_nMaxAwakening && i >= nAwakeningCount);
            m_goAwakening[i].SetActive(i < m_nMaxAwakening && i < nAwakeningCount);
        }
    }

    // ---- marks

    public void SetFocus(bool bFocus) => m_goFocus?.SetActive(bFocus);
    public void ShowNewMark(bool bShow) => m_goNewMark?.SetActive(bShow);
    public void DisplayExpGauge(bool bShow) => m_ExpGauge?.Node.SetActive(bShow);
    public void DisplaySelected(bool bSelect) => m_goFrameDim?.SetActive(bSelect);
    public void SetLocked(bool bLocked) => m_goLocked?.SetActive(bLocked);
    public void SetDim(bool bDim) => m_goDim?.SetActive(bDim);

    public void SetCheckInDeck(bool bInDeck)
    {
        SetLocked(false);
        m_txtDeckLabel?.Text = TableManager.GetString(InDeck);
        m_txtDeckLabel?.Node.SetActive(bInDeck);
    }

    /// <param name="bGuard">Stands in a deck that guards a territory.</param>
    /// <param name="bCurDeck">Stands in the deck that is being edited.</param>
    public void SetCheckBrakkaDeck(bool bInDeck, bool bGuard, bool bCurDeck)
    {
        SetCheckInDeck(bInDeck);
        SetDim(bGuard);
        if (m_txtDeckLabel?.Node.Child("Checked")?.Get<Sprite>() is { } check)
            check.Image = bGuard ? "Crown" : bCurDeck ? "Check_Used" : "Checked";
    }

    public void SetDeckString(string strString)
    {
        m_txtDeckLabel?.Text = strString;
        m_txtDeckLabel?.Node.SetActive(true);
    }

    /// <summary>Marks what cannot be sold.</summary>
    public void SetCheckSelling()
    {
        if (m_bInDeck) m_txtDeckLabel?.Node.SetActive(true);
        else if (m_bLocked) SetLocked(true);
    }

    /// <param name="bHelper">A stranger who helps; otherwise a friend.</param>
    public void SetHelper(bool bHelper, string strNickname, bool bHeartVisible)
    {
        m_goHelper?.SetActive(true);
        m_sprHelperIcon?.Image = bHelper ? "Icon_Explorer" : "Icon_Friend";
        m_txtHelperName?.Text = strNickname;
        m_txtHeartValue?.Text = $"+{(bHelper ? SystemValues.HelperHearts : SystemValues.FriendHearts)}";
        m_txtHeartValue?.Node.SetActive(bHeartVisible);
        m_sprHeart?.Node.SetActive(bHeartVisible);
    }

    public void SetRecursiveLayer(int nLayer) => Node.SetLayer(nLayer);

    // ---- touches

    /// <summary>Tells of long presses from now on.</summary>
    public void SetLongTouch(Action<int, int>? OnCallback)
    {
        if (Get<UICustomTooltip>() is { } touch) touch.Enabled = true;
        m_OnLongTouch = OnCallback;
    }

    public void OnClickSlot() => m_OnSlotClick?.Invoke(m_nIndex);
    /// <param name="nState">1 once the slot has been held for a while, 0 when it is let go.</param>
    public void OnPressLongTouch(int nState) => m_OnLongTouch?.Invoke(m_nIndex, nState);

    // ---- experience

    void SetExp(int nExp, int nNext)
    {
        if (m_ExpGauge is null) return;
        m_ExpGauge.Value = nNext > 0 ? (float)nExp / nNext : 0;
        m_ExpValue?.Text = $"{nExp}/{nNext}";
    }

    void SetMaxExp()
    {
        m_ExpGauge?.Value = 0;
        m_ExpValue?.Text = "MAX";
    }

    int ExpOf(int nLevel) => table_roraz_exp.Data.GetItem(m_nExpKey * 10 + nLevel + 1)?._next_exp ?? 0;

    /// <summary>Shows how the experience of a battle arrives. The result page runs it.</summary>
    public IEnumerator<Wait> ExpGaugeProc(int nPreExp, int nPreLevel, int nCurExp, int nCurLevel, int nGainExp)
    {
        int nLevel = nPreLevel;
        float fExp = nPreExp;
        SetAwakeningStar(nLevel);
        for (float fTime = 0; fTime < GainTime && nLevel < m_nMaxAwakening; fTime += Clock.Delta)
        {
            fExp += nGainExp / GainTime * Clock.Delta;
            int nNext = ExpOf(nLevel);
            if (fExp < nNext) SetExp((int)fExp, nNext);
            else
            {
                SetExp(nNext, nNext);
                SetAwakeningStar(++nLevel);
                fExp = 0;
            }
            yield return Wait.Frame;
        }
        if (nCurLevel >= m_nMaxAwakening) SetMaxExp(); else SetExp(nCurExp, ExpOf(nCurLevel));
        SetAwakeningStar(nCurLevel);
    }
}

/// <summary>One row of a list of monsters, and behind each the tile that stands in its place when there is none.</summary>
public class RorazSlotGroup : Component
{
    [Linked] public RorazSlot[] m_Slot = [], m_AddSlot = [];
}
