using Engine;

namespace Game;

/// <summary>Picks one of the player's monsters: for a slot of a deck, or to be given a super mango.</summary>
public class UIPopupRorazEntry : UIBase
{
    [Text] const int CostsTooMuch = 578, InPlaceOf = 7022, InFreePlace = 7023, HowSetsCome = 7026, AskMango = 81314, OK = 128;

    [Linked] Label m_txtName = null!, m_txtCount = null!, m_txtQuestion = null!, m_txtSets = null!;
    [Linked] Node m_goCost = null!, m_goSets = null!;
    [Linked] Gauge m_Cost = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    /// <summary>None while a mango is given.</summary>
    DeckPlace? m_Place;
    List<CRorazData> m_listData = [];

    public void OpenEntry(DeckPlace place) => Open(place, DeckWords.Title(place.Deck.eDeckType));
    public void OpenEntry(string strItemName) => Open(null, strItemName);

    void Open(DeckPlace? place, string strTitle)
    {
        (m_Place, m_txtName.Text) = (place, strTitle);
        m_UIManager.HideUI(EUIPage.UIPopupOptCardList);
        Show(true);
        m_ScrollView.ResetPosition();
    }

    protected override EData Shows => EData.Creatures | EData.Decks;

    protected override void Refresh()
    {
        var owned = m_DataManager.GetInvenRorazList();
        int nRoom = m_DataManager.GetMaxInvenSlot(EItemCategory.Roraz);
        m_txtCount.Text = $"{TextTint.Lacking($"{owned.Count:N0}", owned.Count >= nRoom)} / {nRoom:N0}";
        m_goCost.SetActive(m_Place is { Deck.HasCostLimit: true });
        m_goSets.SetActive(m_Place is { Deck.eDeckType: not ERorazDeckType.Attack });
        if (m_Place is not { } place)
        {
            m_txtQuestion.Text = "";
            m_ScrollView.Fill<RorazSlot, CRorazData>(m_listData = owned, ShowForMango);
            return;
        }
        m_Cost.Show(place.Deck.Cost, m_DataManager.GetAccount().nMaxDeckCost, freed: place.Holder?.GetDeckCost() ?? 0);
        m_txtQuestion.Text = place.Holder is { } holder ? CommonUtil.Format(InPlaceOf, holder.m_strName) : TableManager.GetString(InFreePlace);
        m_listData = [.. place.Deck.Members.Union(owned)];
        var sets = m_listData.DistinctBy(roraz => (roraz.m_nBase, roraz.m_nDeckSetKey, place.Deck.listRorazSid.IndexOf(roraz.m_nSID)))
            .SelectMany(place.SetsWith).Distinct().ToList();
        m_txtSets.Text = sets.Count > 0 ? DeckWords.Describe(sets) : TableManager.GetString(HowSetsCome);
        m_ScrollView.Fill(m_listData, (RorazSlot tile, CRorazData roraz) => ShowForDeck(tile, roraz, place));
    }

    void OnClickFilter() =>
        m_UIManager.GetUI<UIPopupRorazFilter>(EUIPage.UIPopupRorazFilter)!.OpenFilter(_ => m_ScrollView.ResetPosition());

    // ---- for a deck

    void ShowForDeck(RorazSlot tile, CRorazData roraz, DeckPlace place)
    {
        tile.SetData(roraz, () => Pick(roraz, place), hold: () => UIPopupRorazInfo.Open(roraz, bHideButton: false).SetDeckData(place));
        tile.SetCheckInDeck(roraz.m_bInsertDeck);
        tile.SetDim(!place.Limit.Admits(roraz));
        if (place.Deck.HasCostLimit) tile.SetCost(roraz.GetDeckCost(), place.CanAfford(roraz));
        tile.SetMakesSet(place.SetsWith(roraz).Count > 0);
        tile.SetFocus(roraz.m_nSID == place.Deck.listRorazSid[place.Slot]);
    }

    void Pick(CRorazData roraz, DeckPlace place)
    {
        if (roraz == place.Holder) Show(false);
        else if (!place.CanAfford(roraz)) UIPopupInvenConfirm.Notice(TableManager.GetString(CostsTooMuch));
        else place.Put(roraz, this, OnClickClose);
    }

    /// <summary>For a lesson: the tile of the first monster of a kind, brought into view.</summary>
    public Node? GetSlotTranform(int nRorazKey)
    {
        int nIndex = m_listData.FindIndex(roraz => roraz.m_nKey == nRorazKey);
        if (nIndex < 0) return null;
        m_ScrollView.ScrollTo(nIndex);
        return m_ScrollView.CellOf(nIndex);
    }

    public void TutorialDeckUpdate(int nRorazKey)
    {
        if (m_listData.Find(roraz => roraz.m_nKey == nRorazKey) is { } roraz) m_Place?.Put(roraz, this, OnClickClose);
    }

    // ---- for a mango

    void ShowForMango(RorazSlot tile, CRorazData roraz)
    {
        tile.SetData(roraz, roraz.IsFullyGrown ? null : () => OfferMango(roraz));
        tile.SetCheckInDeck(roraz.m_bInsertDeck);
        tile.SetDim(roraz.IsFullyGrown);
    }

    void OfferMango(CRorazData roraz)
    {
        var confirm = m_UIManager.GetUI<UIPopupInvenConfirm>(EUIPage.UIPopupInvenConfirm)!;
        confirm.SetFrame(true, _ =>
        {
            m_NetManager.RequestSuperMango(roraz.m_nSID);
            Show(false);
        }, 0);
        confirm.SetConfirmMsg(CommonUtil.Format(AskMango, roraz.m_strName), TableManager.GetString(OK));
    }
}
