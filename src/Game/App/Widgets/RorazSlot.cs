using Engine;

namespace Game;

/// <summary>
/// The tile that shows one monster in every list and deck. Its screen fills it anew for each entry. Its element and class stand above,
/// its stars below, and one small mark tells whether it is on duty; more is said in a line of its own, never on the face.
/// </summary>
public class RorazSlot : Tile
{
    /// <summary>The picture's size and rise where a line stands below it.</summary>
    const float SmallBody = 0.86f, BodyRise = 17;

    [Linked] Sprite frame = null!, attribute = null!, stance = null!, dutyIcon = null!, captionIcon = null!;
    [Linked] Picture portrait = null!;
    [Linked] Stars stars = null!;
    [Linked] Node body = null!, duty = null!, caption = null!, hearts = null!, crown = null!, costTag = null!;
    [Linked] Label captionText = null!, heartCount = null!, expText = null!, costText = null!;
    [Linked] ProgressBar exp = null!;

    CBaseRoraz shown = new();

    public void SetData(CBaseRoraz data, Action? tap = null, Action? hold = null)
    {
        Begin(filled: true, tap, hold);
        shown = data;
        frame.Image = (data.m_eRarity, data.m_nMaxGrade) switch
        {
            ( > ERorazRarity.Normal, _) => "RorazFrameSpecialBg",
            (_, 4) => "RorazFrameNormalBg",
            (_, 5) => "RorazFrameRareBg",
            (_, 6) => "RorazFrameSuperBg",
            _ => "InnerFrame_1",
        };
        attribute.Image = CommonUtil.GetAttributeIcon(data.m_eAttribute);
        stance.Image = data.m_eClass == ERorazClass.None ? "" : "Stance" + (int)data.m_eClass;
        portrait.Image = CommonUtil.GetPortrait(data.m_strIconName);
        stars.Show(data);
        SetExp(data.m_nCurExp, data.m_nNextExp);
    }

    protected override void Begin(bool filled, Action? tap, Action? hold)
    {
        base.Begin(filled, tap, hold);
        foreach (var mark in (ReadOnlySpan<Node>)[duty, caption, hearts, crown, costTag, exp.Node]) mark.SetActive(false);
        MakeRoom(false);
    }

    void MakeRoom(bool forLine)
    {
        body.LocalScale = new(forLine ? SmallBody : 1);
        body.LocalPosition = new(0, forLine ? BodyRise : 0, 0);
    }

    /// <summary>Leaves only the picture of a rival's monster.</summary>
    public void Conceal()
    {
        attribute.Image = stance.Image = "";
        stars.Show(0, 0);
    }

    public void SetAwakeningStar(int awakeningCount) => stars.Show(shown.m_nGrade, shown.m_nMaxGrade, awakeningCount);
    public void SetLeader(bool leader) => crown.SetActive(leader);

    public void DisplayExpGauge(bool show)
    {
        exp.Node.SetActive(show);
        MakeRoom(show);
    }

    /// <summary>What it would mean for a deck: its cost, in red where that is too much.</summary>
    public void SetCost(int cost, bool fits)
    {
        costText.Text = fits ? $"{cost}" : TextTint.Of($"{cost}", "lack");
        costTag.SetActive(true);
    }

    /// <summary>Words or a number below the picture.</summary>
    public void SetCaption(string text, string icon = "")
    {
        captionText.Text = text;
        captionIcon.Image = icon;
        captionIcon.Node.SetActive(icon != "");
        captionText.MayCut = false;
        caption.SetActive(true);
        MakeRoom(true);
    }

    void SetDuty(bool shown, string icon)
    {
        SetLocked(false);
        dutyIcon.Image = icon;
        duty.SetActive(shown);
    }

    public void SetCheckInDeck(bool inDeck) => SetDuty(inDeck, "icon-deck");

    /// <summary>Its power, for the choice between several.</summary>
    /// <param name="makesSet">With the others of the deck.</param>
    /// <param name="curDeck">Stands in the deck that is being edited; a paler mark tells that it stands in another.</param>
    public void SetPower(CRorazData roraz, bool makesSet, bool curDeck)
    {
        SetDuty(roraz.m_bInsertDeck, curDeck ? "Check_Used" : "Checked");
        SetCaption($"{roraz.m_nCombatPoint:N0}", makesSet ? "icon-paw" : "icon-sword");
    }

    /// <param name="guard">Stands in a deck that guards a territory.</param>
    /// <param name="curDeck">Stands in the deck that is being edited.</param>
    public void SetCheckBrakkaDeck(bool inDeck, bool guard, bool curDeck)
    {
        SetDuty(inDeck, guard ? "Crown" : curDeck ? "Check_Used" : "Checked");
        SetDim(guard);
    }

    /// <summary>Veils one who may not join, with a word why.</summary>
    public void SetRefused(string why)
    {
        SetCaption(why);
        SetDim(true);
    }

    /// <summary>Marks what cannot be sold.</summary>
    public void SetCheckSelling()
    {
        if (shown.m_bInsertDeck || shown is CRorazData { m_bInGuardDeck: true }) SetCheckInDeck(true);
        else if (shown.m_bLocked) SetLocked(true);
    }

    /// <param name="bHelper">A stranger who helps; otherwise a friend.</param>
    public void SetHelper(bool bHelper, string nickname, bool heartVisible)
    {
        SetCaption(nickname, bHelper ? "Icon_Explorer" : "Icon_Friend");
        captionText.MayCut = true;
        heartCount.Text = $"+{(bHelper ? SystemValues.HelperHearts : SystemValues.FriendHearts)}";
        hearts.SetActive(heartVisible);
    }

    // ---- experience

    void SetExp(int nExp, int next) =>
        (exp.Value, expText.Text) = next > 0 ? ((float)nExp / next, Numbers.Of($"{nExp}", $"{next}")) : (0, "MAX");

    /// <summary>The experience from one awakening to the next; 0 where the grade allows no more.</summary>
    int ExpOf(int level) => level < shown.m_nGrade ? Experience.ToAwaken(shown.m_nExpGroupKey, level) : 0;

    /// <summary>Shows the monster on its way from an earlier awakening and experience to those that it has now.</summary>
    /// <param name="done">How much of the way, from 0 to 1.</param>
    public void ShowGrowth(int preLevel, int preExp, float done)
    {
        int gain = shown.m_nCurExp - preExp, level = preLevel;
        for (int i = preLevel; i < shown.m_nAwakeningCount; i++) gain += ExpOf(i);
        int exp = preExp + (int)(gain * done);
        while (level < shown.m_nAwakeningCount && exp >= ExpOf(level)) exp -= ExpOf(level++);
        DisplayExpGauge(true);
        SetExp(exp, ExpOf(level));
        SetAwakeningStar(level);
    }
}
