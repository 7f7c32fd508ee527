using Engine;

namespace Game;

/// <summary>
/// The tile of a monster in all lists and decks. Pages refill it for each entry. It shows the element and class above,
/// the stars below, and one small mark if the monster is in use. Further information goes into a caption, never over
/// the picture.
/// </summary>
public class RorazSlot : Tile
{
    /// <summary>Scale and upward shift of the picture when there is a line below it.</summary>
    const float CaptionBodyScale = 0.86f, CaptionBodyOffset = 17;

    [Linked] Sprite frame = null!, attribute = null!, stance = null!, dutyIcon = null!, captionIcon = null!;
    [Linked] Picture portrait = null!;
    [Linked] Stars stars = null!;
    [Linked] Node body = null!, duty = null!, caption = null!, hearts = null!, crown = null!, costTag = null!;
    [Linked] Label captionText = null!, heartCount = null!, expText = null!, costText = null!;
    [Linked] ProgressBar exp = null!;

    CBaseRoraz monster = new();

    public void SetData(CBaseRoraz data, Action? tap = null, Action? hold = null)
    {
        Begin(filled: true, tap, hold);
        monster = data;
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
        foreach (var mark in (ReadOnlySpan<Node>)[duty, caption, hearts, crown, costTag, exp.Node])
            mark.SetActive(false);
        MakeRoomForCaption(false);
    }

    void MakeRoomForCaption(bool hasCaption)
    {
        body.LocalScale = new(hasCaption ? CaptionBodyScale : 1);
        body.LocalPosition = new(0, hasCaption ? CaptionBodyOffset : 0, 0);
    }

    /// <summary>Hides the element, class and stars of a rival's monster.</summary>
    public void Conceal()
    {
        attribute.Image = stance.Image = "";
        stars.Show(0, 0);
    }

    public void SetAwakeningStar(int awakeningCount) =>
        stars.Show(monster.m_nGrade, monster.m_nMaxGrade, awakeningCount);
    public void SetLeader(bool leader) => crown.SetActive(leader);

    public void DisplayExpGauge(bool show)
    {
        exp.Node.SetActive(show);
        MakeRoomForCaption(show);
    }

    /// <summary>Shows what the monster costs in a deck, in red if that is too much.</summary>
    public void SetCost(int cost, bool fits)
    {
        costText.Text = fits ? $"{cost}" : TextTint.Of($"{cost}", "lack");
        costTag.SetActive(true);
    }

    /// <summary>Shows a text below the picture, with an optional icon.</summary>
    public void SetCaption(string text, string icon = "")
    {
        captionText.Text = text;
        captionIcon.Image = icon;
        captionIcon.Node.SetActive(icon != "");
        captionText.MayCut = false;
        caption.SetActive(true);
        MakeRoomForCaption(true);
    }

    /// <summary>Shows or hides the mark of a monster that is in use, and removes the padlock.</summary>
    void SetDuty(bool shown, string icon)
    {
        SetLocked(false);
        dutyIcon.Image = icon;
        duty.SetActive(shown);
    }

    public void SetCheckInDeck(bool inDeck) => SetDuty(inDeck, "icon-deck");

    /// <summary>Shows the monster's power, for choosing between several.</summary>
    /// <param name="makesSet">True if it forms a set with others of the deck.</param>
    /// <param name="curDeck">True if it is in the edited deck. In another deck, its mark is paler.</param>
    public void SetPower(CRorazData roraz, bool makesSet, bool curDeck)
    {
        SetDuty(roraz.m_bInsertDeck, curDeck ? "Check_Used" : "Checked");
        SetCaption($"{roraz.m_nCombatPoint:N0}", makesSet ? "icon-paw" : "icon-sword");
    }

    /// <param name="guard">True if its deck guards an area.</param>
    /// <param name="curDeck">True if it is in the deck that is being edited.</param>
    public void SetCheckBrakkaDeck(bool inDeck, bool guard, bool curDeck)
    {
        SetDuty(inDeck, guard ? "Crown" : curDeck ? "Check_Used" : "Checked");
        SetDim(guard);
    }

    /// <summary>Dims a monster that cannot join the deck, and shows the reason.</summary>
    public void SetRefused(string reason)
    {
        SetCaption(reason);
        SetDim(true);
    }

    /// <summary>Marks a monster that cannot be sold, because it is in a deck or locked.</summary>
    public void SetCheckSelling()
    {
        if (monster.m_bInsertDeck || monster is CRorazData { m_bInGuardDeck: true }) SetCheckInDeck(true);
        else if (monster.m_bLocked) SetLocked(true);
    }

    /// <param name="bHelper">True for a stranger who helps, false for a friend.</param>
    public void SetHelper(bool bHelper, string nickname, bool heartVisible)
    {
        SetCaption(nickname, bHelper ? "Icon_Explorer" : "Icon_Friend");
        captionText.MayCut = true;
        heartCount.Text = $"+{(bHelper ? SystemValues.HelperHearts : SystemValues.FriendHearts)}";
        hearts.SetActive(heartVisible);
    }

    // ---- experience

    void SetExp(int nExp, int next)
    {
        exp.Value = next > 0 ? (float)nExp / next : 0;
        expText.Text = next > 0 ? NumberFormat.OutOf($"{nExp}", $"{next}") : "MAX";
    }

    /// <summary>Returns the experience needed for the next awakening; 0 if the grade allows no more.</summary>
    int ExpToAwaken(int level) => level < monster.m_nGrade ? Experience.ToAwaken(monster.m_nExpGroupKey, level) : 0;

    /// <summary>Shows the growth from an earlier awakening and experience to the current ones.</summary>
    /// <param name="progress">0 for the earlier state, 1 for the current one.</param>
    public void ShowGrowth(int preLevel, int preExp, float progress)
    {
        int gain = monster.m_nCurExp - preExp;
        for (int i = preLevel; i < monster.m_nAwakeningCount; i++) gain += ExpToAwaken(i);
        int level = preLevel;
        int shownExp = preExp + (int)(gain * progress);
        while (level < monster.m_nAwakeningCount && shownExp >= ExpToAwaken(level))
        {
            shownExp -= ExpToAwaken(level);
            level++;
        }
        DisplayExpGauge(true);
        SetExp(shownExp, ExpToAwaken(level));
        SetAwakeningStar(level);
    }
}
