using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The tile that shows one monster in every list and deck. Its screen fills it anew for each entry.</summary>
public class RorazSlot : Tile
{
    [Text] const int InDeck = 553;

    [Linked] Sprite frame = null!, attribute = null!, stance = null!, deckIcon = null!, helperIcon = null!;
    [Linked] Picture portrait = null!;
    [Linked] Stars stars = null!;
    [Linked] Node deckTag = null!, helper = null!, hearts = null!, crown = null!, costTag = null!, setMark = null!;
    [Linked] Label deckText = null!, helperName = null!, heartCount = null!, expText = null!, costText = null!;
    [Linked] ProgressBar exp = null!;

    CBaseRoraz shown = new();

    public void SetData(CBaseRoraz cData, Action? tap = null, Action? hold = null)
    {
        Begin(filled: true, tap, hold);
        shown = cData;
        frame.Image = (cData.m_eRarity, cData.m_nMaxGrade) switch
        {
            ( > ERorazRarity.Normal, _) => "RorazFrameSpecialBg",
            (_, 4) => "RorazFrameNormalBg",
            (_, 5) => "RorazFrameRareBg",
            (_, 6) => "RorazFrameSuperBg",
            _ => "InnerFrame_1",
        };
        attribute.Image = CommonUtil.GetAttributeIcon(cData.m_eAttribute);
        stance.Image = cData.m_eClass == ERorazClass.None ? "" : "Stance" + (int)cData.m_eClass;
        portrait.Image = CommonUtil.GetPortrait(cData.m_strIconName);
        stars.Show(cData);
        SetExp(cData.m_nCurExp, cData.m_nNextExp);
    }

    protected override void Begin(bool filled, Action? tap, Action? hold)
    {
        base.Begin(filled, tap, hold);
        foreach (var mark in (ReadOnlySpan<Node>)[deckTag, helper, crown, costTag, setMark, exp.Node]) mark.SetActive(false);
    }

    /// <summary>Leaves only the picture of a rival's monster.</summary>
    public void Conceal()
    {
        attribute.Image = stance.Image = "";
        stars.Show(0, 0);
    }

    public void SetAwakeningStar(int nAwakeningCount) => stars.Show(shown.m_nGrade, shown.m_nMaxGrade, nAwakeningCount);
    public void SetLeader(bool bLeader) => crown.SetActive(bLeader);
    public void DisplayExpGauge(bool bShow) => exp.Node.SetActive(bShow);

    /// <summary>What it would mean for a deck: its cost, in red where that is too much.</summary>
    public void SetCost(int nCost, bool bFits)
    {
        costText.Text = bFits ? $"{nCost}" : TextTint.Of($"{nCost}", "lack");
        costTag.SetActive(true);
    }

    public void SetMakesSet(bool bMakesSet) => setMark.SetActive(bMakesSet);

    public void SetDeckString(string strString)
    {
        (deckText.Text, deckIcon.Image) = (strString, "Check_Used");
        deckTag.SetActive(true);
    }

    public void SetCheckInDeck(bool bInDeck)
    {
        SetLocked(false);
        SetDeckString(TableManager.GetString(InDeck));
        deckTag.SetActive(bInDeck);
    }

    /// <param name="bGuard">Stands in a deck that guards a territory.</param>
    /// <param name="bCurDeck">Stands in the deck that is being edited.</param>
    public void SetCheckBrakkaDeck(bool bInDeck, bool bGuard, bool bCurDeck)
    {
        SetCheckInDeck(bInDeck);
        SetDim(bGuard);
        deckIcon.Image = bGuard ? "Crown" : bCurDeck ? "Check_Used" : "Checked";
    }

    /// <summary>Veils one who may not join, with a word why.</summary>
    public void SetRefused(string strWhy)
    {
        SetDeckString(strWhy);
        SetDim(true);
        deckIcon.Image = "icon-cross";
    }

    /// <summary>Marks what cannot be sold.</summary>
    public void SetCheckSelling()
    {
        if (shown.m_bInsertDeck) SetCheckInDeck(true);
        else if (shown.m_bLocked) SetLocked(true);
    }

    /// <param name="bHelper">A stranger who helps; otherwise a friend.</param>
    public void SetHelper(bool bHelper, string strNickname, bool bHeartVisible)
    {
        helper.SetActive(true);
        (helperIcon.Image, helperName.Text) = (bHelper ? "Icon_Explorer" : "Icon_Friend", strNickname);
        heartCount.Text = $"+{(bHelper ? SystemValues.HelperHearts : SystemValues.FriendHearts)}";
        hearts.SetActive(bHeartVisible);
    }

    // ---- experience

    void SetExp(int nExp, int nNext) => (exp.Value, expText.Text) = nNext > 0 ? ((float)nExp / nNext, $"{nExp}/{nNext}") : (1, "MAX");

    /// <summary>What the step after that one takes; 0 where the grade allows no more.</summary>
    int ExpOf(int nLevel) => nLevel < shown.m_nGrade ? table_roraz_exp.Data.GetItem(shown.m_nExpGroupKey * 10 + nLevel + 1)?._next_exp ?? 0 : 0;

    /// <summary>Shows the monster on its way from an earlier awakening and experience to those that it has now.</summary>
    /// <param name="fDone">How much of the way, from 0 to 1.</param>
    public void ShowGrowth(int nPreLevel, int nPreExp, float fDone)
    {
        int nGain = shown.m_nCurExp - nPreExp, nLevel = nPreLevel;
        for (int i = nPreLevel; i < shown.m_nAwakeningCount; i++) nGain += ExpOf(i);
        int nExp = nPreExp + (int)(nGain * fDone);
        while (nLevel < shown.m_nAwakeningCount && nExp >= ExpOf(nLevel)) nExp -= ExpOf(nLevel++);
        DisplayExpGauge(true);
        SetExp(nExp, ExpOf(nLevel));
        SetAwakeningStar(nLevel);
    }
}
