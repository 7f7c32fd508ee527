using Engine;

namespace Game;

/// <summary>
/// Picks one of the player's monsters: for a slot of a deck, to be given a super mango, or for whatever its caller
/// offers.
/// </summary>
public class UIPopupRorazEntry : UIBase
{
    [Text] const int CostsTooMuch = 578, InPlaceOf = 7022, InFreePlace = 7023, HowSetsCome = 7026;
    [Text] const int OnlyWhoBegins = 108055, WhoEats = 117000;
    [Text] const int AskMango = 81314, NoFit = 81256;
    [Text] const int Grade = 7150, Awakening = 7151, Skill = 7152, LeaderSkill = 7153;

    /// <summary>How high the list may be, and the list with the words below it.</summary>
    const float MostOfList = 1210, MostWithSets = 1470;

    [Linked] Label m_txtName = null!, m_txtCount = null!, m_txtQuestion = null!, m_txtSets = null!;
    [Linked] Node m_goTools = null!, m_goCost = null!, m_goSets = null!;
    [Linked] Sprite m_sprSets = null!;
    [Linked] Gauge m_Cost = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    /// <summary>The slot of a deck for which a monster is picked; none when it is for something else.</summary>
    DeckPlace? m_Place;
    /// <summary>The monsters to pick from; null for all that the player has.</summary>
    List<CRorazData>? m_listOffered;
    List<CRorazData> m_listData = [];
    Action<RorazSlot, CRorazData> m_ShowTile = null!;

    public static UIPopupRorazEntry Page => UIManager.Instance.GetUI<UIPopupRorazEntry>()!;

    public ScrollView List => m_ScrollView;

    public void OpenEntry(DeckPlace place) =>
        Open(DeckWords.Title(place.Deck), "", null, (tile, roraz) => ShowForDeck(tile, roraz, place), place);
    public void OpenEntry(string itemName) => Open(itemName, TableManager.GetString(WhoEats), null, ShowForMango);

    /// <param name="offered">Only these, and in this order.</param>
    /// <param name="show">Fills a tile, and says what a tap on it does.</param>
    public void Open(string title, string question, List<CRorazData>? offered, Action<RorazSlot, CRorazData> show, DeckPlace? place = null)
    {
        m_txtName.Text = title;
        m_txtQuestion.Text = question;
        m_listOffered = offered;
        m_ShowTile = show;
        m_Place = place;
        m_UIManager.HideUI(EUIPage.UIPopupOptCardList);
        Show(true);
        m_ScrollView.ResetPosition();
    }

    protected override EData Shows => EData.Creatures | EData.Decks;

    protected override void Refresh()
    {
        m_listData = m_listOffered ?? m_DataManager.GetInvenRorazList();
        int count = m_listData.Count;
        int room = m_DataManager.GetMaxInvenSlot(EItemCategory.Roraz);
        m_txtCount.Text = m_listOffered is null ? Numbers.Of(count, room, count >= room) : "";
        m_goTools.SetActive(m_listOffered is null);
        m_goCost.SetActive(m_Place is { Deck.HasCostLimit: true });
        m_goSets.SetActive(m_Place is { Deck: { eDeckType: not ERorazDeckType.Attack, Places: >= SDeckSetEffect.Members } });
        if (m_Place is { } place) ShowDeck(place);
        // the words of many sets take some of its room
        m_ScrollView.Most = Math.Min(MostOfList, MostWithSets - (m_goSets.Active ? m_txtSets.TextSize.Y : 0));
        m_ScrollView.Fill(m_listData, m_ShowTile);
    }

    void ShowDeck(DeckPlace place)
    {
        var deck = place.Deck;
        m_Cost.Show(deck.Cost, deck.CostLimit,
            freed: place.Holder?.GetDeckCost() ?? 0, warn: deck.Cost >= deck.CostLimit);
        m_txtQuestion.Text = place.Holder is { } holder
            ? CommonUtil.Format(InPlaceOf, holder.m_strName)
            : TableManager.GetString(InFreePlace);
        if (!deck.bTerritory) m_listData = [.. deck.Members.Union(m_listData)];
        (m_sprSets.Image, m_txtSets.Text) = deck.bTerritory ? ("icon-deck", DeckWords.Terms(deck.Kind)) : ("icon-paw", SetsInReach(place));
    }

    string SetsInReach(DeckPlace place)
    {
        var sets = m_listData
            .DistinctBy(roraz => (roraz.m_nBase, roraz.m_eAttribute, roraz.m_nDeckSetKey, place.Deck.listRorazSid.IndexOf(roraz.m_nSID)))
            .SelectMany(place.SetsWith).Distinct().ToList();
        // different picks bring them, so none is weighed against another
        string gains = sets.Count == 0
            ? TableManager.GetString(HowSetsCome)
            : string.Join("\n", sets.Select(static set => DeckWords.Describe([set])));
        return place.Deck.eDeckType == ERorazDeckType.Croud
            ? $"{gains}\n{TableManager.GetString(OnlyWhoBegins)}"
            : gains;
    }

    void OnClickFilter() => m_UIManager.GetUI<UIPopupRorazFilter>()!.OpenFilter(m_ScrollView.ResetPosition);

    // ---- for a deck

    void ShowForDeck(RorazSlot tile, CRorazData roraz, DeckPlace place)
    {
        tile.SetData(roraz, () => Pick(roraz, place), hold: () => UIPopupRorazInfo.Open(roraz, hideButton: false).SetDeckData(place));
        if (place.Deck.HasCostLimit) tile.SetCost(roraz.GetDeckCost(), place.CanAfford(roraz));
        tile.SetFocus(roraz.m_nSID == place.Deck.listRorazSid[place.Slot]);
        if (place.Deck.bTerritory)
        {
            tile.SetCheckBrakkaDeck(roraz.m_nBrakkaDeckIndex != -1, roraz.m_bInGuardDeck, roraz.m_nBrakkaDeckIndex == place.Deck.nIndex);
            if (!place.Admits(roraz)) tile.SetRefused(TableManager.GetString(NoFit));
            return;
        }
        tile.SetPower(roraz, makesSet: place.SetsWith(roraz).Count > 0, curDeck: place.Deck.listRorazSid.Contains(roraz.m_nSID));
        tile.SetDim(!place.Admits(roraz));
    }

    void Pick(CRorazData roraz, DeckPlace place)
    {
        if (place.Deck.bTerritory && (roraz.m_bInGuardDeck || !place.Admits(roraz))) return; // its tile tells why
        if (roraz == place.Holder) Show(false);
        else if (!place.CanAfford(roraz)) UIPopupInvenConfirm.Notice(TableManager.GetString(CostsTooMuch));
        else place.Put(roraz, this, OnClickClose);
    }

    /// <summary>For a lesson: the tile of the first monster of a kind, brought into view.</summary>
    public Node? GetSlotTranform(int rorazKey) => m_ScrollView.Reveal(m_listData.FindIndex(roraz => roraz.m_nKey == rorazKey));

    // ---- for a mango

    void ShowForMango(RorazSlot tile, CRorazData roraz)
    {
        tile.SetData(roraz, roraz.IsFullyGrown ? null : () => OfferMango(roraz));
        tile.SetCheckInDeck(roraz.m_bInsertDeck);
        tile.SetDim(roraz.IsFullyGrown);
    }

    void OfferMango(CRorazData roraz)
    {
        var confirm = m_UIManager.GetUI<UIPopupInvenConfirm>()!;
        confirm.SetFrame(true, _ =>
        {
            m_NetManager.RequestSuperMango(roraz.m_nSID);
            Show(false);
        }, 0);
        (int Text, int Now, int Then)[] growth =
        [
            (Grade, roraz.m_nGrade, roraz.m_nMaxGrade), (Awakening, roraz.m_nAwakeningCount, roraz.m_nMaxGrade),
            (Skill, roraz.m_nSkillLevel, roraz.m_nMaxSkillLevel),
            (LeaderSkill, roraz.m_nLeaderSkillLevel, roraz.m_nMaxLeaderBuffLevel),
        ];
        var gains = growth
            .Where(static gain => gain.Now < gain.Then)
            .Select(static gain => CommonUtil.Format(gain.Text, gain.Now, gain.Then));
        string news = string.Join('\n', gains);
        if (roraz.m_nGrade < roraz.m_nMaxGrade)
        {
            var (cost, broken) = DeckWords.AfterGrowth(roraz, roraz.m_nKey + roraz.m_nMaxGrade - roraz.m_nGrade);
            news = $"{news}\n{cost}\n{broken}".Trim();
        }
        confirm.SetConfirmMsg(CommonUtil.Format(AskMango, roraz.m_strName), news,
            TableManager.GetString(ButtonWords.Feed));
    }
}
