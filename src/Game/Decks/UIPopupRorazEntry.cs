using Engine;

namespace Game;

/// <summary>Lets the player pick a monster: for a deck slot, for a super mango, or from the caller's list.</summary>
public class UIPopupRorazEntry : UIBase
{
    [Text] const int CostsTooMuch = 578, AskReplacement = 7022, AskForFreeSlot = 7023, HowToFormSets = 7026;
    [Text] const int OnlyFirstFour = 108055, AskWhoEats = 117000;
    [Text] const int AskMango = 81314, NoFit = 81256;
    [Text] const int Grade = 7150, Awakening = 7151, Skill = 7152, LeaderSkill = 7153;

    /// <summary>The maximum height of the list, and of the list together with the text below it.</summary>
    const float MaxListHeight = 1210, MaxHeightWithText = 1470;

    [Linked] Label m_txtName = null!, m_txtCount = null!, m_txtQuestion = null!, m_txtSets = null!;
    [Linked] Node m_goTools = null!, m_goCost = null!, m_goSets = null!;
    [Linked] Sprite m_sprSets = null!;
    [Linked] Gauge m_Cost = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    /// <summary>The deck slot that the monster is picked for; null for another purpose.</summary>
    DeckSlot? m_Slot;
    /// <summary>The monsters to pick from; null for all that the player has.</summary>
    List<CRorazData>? m_listOffered;
    List<CRorazData> m_listData = [];
    Action<RorazSlot, CRorazData> m_ShowTile = null!;

    public static UIPopupRorazEntry Page => UIManager.Instance.GetUI<UIPopupRorazEntry>()!;

    public ScrollView List => m_ScrollView;

    public void OpenEntry(DeckSlot slot) =>
        Open(DeckTexts.Title(slot.Deck), "", null, (tile, roraz) => ShowForDeck(tile, roraz, slot), slot);
    public void OpenEntry(string itemName) => Open(itemName, TableManager.GetString(AskWhoEats), null, ShowForMango);

    /// <param name="offered">The monsters to pick from, in this order; null for all that the player has.</param>
    /// <param name="show">Fills a tile and sets what a tap on it does.</param>
    public void Open(
        string title, string question, List<CRorazData>? offered, Action<RorazSlot, CRorazData> show,
        DeckSlot? slot = null)
    {
        m_txtName.Text = title;
        m_txtQuestion.Text = question;
        m_listOffered = offered;
        m_ShowTile = show;
        m_Slot = slot;
        m_UIManager.HideUI(EUIPage.UIPopupOptCardList);
        Show(true);
        m_ScrollView.ResetPosition();
    }

    protected override EData Shows => EData.Creatures | EData.Decks;

    protected override void Refresh()
    {
        m_listData = m_listOffered ?? m_DataManager.GetInvenRorazList();
        int count = m_listData.Count;
        int capacity = m_DataManager.GetMaxInvenSlot(EItemCategory.Roraz);
        m_txtCount.Text = m_listOffered is null ? NumberFormat.OutOf(count, capacity, count >= capacity) : "";
        m_goTools.SetActive(m_listOffered is null);
        m_goCost.SetActive(m_Slot is { Deck.HasCostLimit: true });
        m_goSets.SetActive(m_Slot is
        {
            Deck: { eDeckType: not ERorazDeckType.Attack, UsableSlots: >= SDeckSetEffect.RequiredMembers },
        });
        if (m_Slot is { } slot) ShowDeck(slot);
        // a long text about sets leaves less room for the list
        m_ScrollView.Most = Math.Min(MaxListHeight, MaxHeightWithText - (m_goSets.Active ? m_txtSets.TextSize.Y : 0));
        m_ScrollView.Fill(m_listData, m_ShowTile);
    }

    void ShowDeck(DeckSlot slot)
    {
        var deck = slot.Deck;
        m_Cost.Show(deck.Cost, deck.CostLimit,
            freed: slot.Member?.GetDeckCost() ?? 0, warn: deck.Cost >= deck.CostLimit);
        m_txtQuestion.Text = slot.Member is { } member
            ? CommonUtil.Format(AskReplacement, member.m_strName)
            : TableManager.GetString(AskForFreeSlot);
        if (!deck.bTerritory) m_listData = [.. deck.Members.Union(m_listData)];
        m_sprSets.Image = deck.bTerritory ? "icon-deck" : "icon-paw";
        m_txtSets.Text = deck.bTerritory ? DeckTexts.DescribeRules(deck.Kind) : DescribePossibleSets(slot);
    }

    string DescribePossibleSets(DeckSlot slot)
    {
        // monsters that are alike in all of these would complete the same sets
        var sets = m_listData
            .DistinctBy(roraz =>
            {
                int slotInDeck = slot.Deck.listRorazSid.IndexOf(roraz.m_nSID);
                return (roraz.m_nBase, roraz.m_eAttribute, roraz.m_nDeckSetKey, slotInDeck);
            })
            .SelectMany(slot.SetsWith)
            .Distinct()
            .ToList();
        // described one by one, without warnings: each set would need a different monster
        string description = sets.Count == 0
            ? TableManager.GetString(HowToFormSets)
            : string.Join("\n", sets.Select(static set => DeckTexts.DescribeSets([set])));
        return slot.Deck.eDeckType == ERorazDeckType.Croud
            ? $"{description}\n{TableManager.GetString(OnlyFirstFour)}"
            : description;
    }

    void OnClickFilter() => m_UIManager.GetUI<UIPopupRorazFilter>()!.OpenFilter(m_ScrollView.ResetPosition);

    // ---- for a deck

    void ShowForDeck(RorazSlot tile, CRorazData roraz, DeckSlot slot)
    {
        tile.SetData(roraz, () => Pick(roraz, slot),
            hold: () => UIPopupRorazInfo.Open(roraz, hideButton: false).SetDeckData(slot));
        if (slot.Deck.HasCostLimit) tile.SetCost(roraz.GetDeckCost(), slot.CanAfford(roraz));
        tile.SetFocus(roraz.m_nSID == slot.Deck.listRorazSid[slot.Index]);
        if (slot.Deck.bTerritory)
        {
            tile.SetCheckBrakkaDeck(
                roraz.m_nBrakkaDeckIndex != -1, roraz.m_bInGuardDeck, roraz.m_nBrakkaDeckIndex == slot.Deck.nIndex);
            if (!slot.Admits(roraz)) tile.SetRefused(TableManager.GetString(NoFit));
            return;
        }
        tile.SetPower(roraz,
            makesSet: slot.SetsWith(roraz).Count > 0, curDeck: slot.Deck.listRorazSid.Contains(roraz.m_nSID));
        tile.SetDim(!slot.Admits(roraz));
    }

    void Pick(CRorazData roraz, DeckSlot slot)
    {
        if (slot.Deck.bTerritory && (roraz.m_bInGuardDeck || !slot.Admits(roraz))) return; // the tile shows the reason
        if (roraz == slot.Member) Show(false);
        else if (!slot.CanAfford(roraz)) UIPopupInvenConfirm.Notice(TableManager.GetString(CostsTooMuch));
        else slot.Put(roraz, this, OnClickClose);
    }

    /// <summary>Scrolls to the first monster of a kind and returns its tile, for a lesson to point at.</summary>
    public Node? GetSlotTranform(int rorazKey) =>
        m_ScrollView.Reveal(m_listData.FindIndex(roraz => roraz.m_nKey == rorazKey));

    // ---- for a mango

    void ShowForMango(RorazSlot tile, CRorazData roraz)
    {
        tile.SetData(roraz, roraz.IsFullyGrown ? null : () => OfferMango(roraz),
            hold: () => UIPopupRorazInfo.Open(roraz, hideButton: false));
        tile.SetCheckInDeck(roraz.m_bInsertDeck);
        tile.SetDim(roraz.IsFullyGrown);
    }

    void OfferMango(CRorazData roraz)
    {
        var confirm = m_UIManager.GetUI<UIPopupInvenConfirm>()!;
        confirm.SetFrame(confirm: true, _ =>
        {
            m_NetManager.RequestSuperMango(roraz.m_nSID);
            Show(false);
        }, index: 0);
        (int Text, int Current, int Max)[] growth =
        [
            (Grade, roraz.m_nGrade, roraz.m_nMaxGrade), (Awakening, roraz.m_nAwakeningCount, roraz.m_nMaxGrade),
            (Skill, roraz.m_nSkillLevel, roraz.m_nMaxSkillLevel),
            (LeaderSkill, roraz.m_nLeaderSkillLevel, roraz.m_nMaxLeaderBuffLevel),
        ];
        var gains = growth
            .Where(static gain => gain.Current < gain.Max)
            .Select(static gain => CommonUtil.Format(gain.Text, gain.Current, gain.Max));
        string details = string.Join('\n', gains);
        if (roraz.m_nGrade < roraz.m_nMaxGrade)
        {
            int grownKey = roraz.m_nKey + roraz.m_nMaxGrade - roraz.m_nGrade; // the last digit of a key is the grade
            var (cost, warning) = DeckTexts.DescribeCostAfterGrowth(roraz, grownKey);
            details = $"{details}\n{cost}\n{warning}".Trim();
        }
        confirm.SetConfirmMsg(CommonUtil.Format(AskMango, roraz.m_strName), details,
            TableManager.GetString(ButtonWords.Feed));
    }
}
