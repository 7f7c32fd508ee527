using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The player's decks of one kind: their tabs, and of the current one its slots, what it gives and what it costs.</summary>
public class DeckEditor : Component
{
    [Text] const int AskEmpty = 104, NoLeader = 325, HasSetEffect = 9100;
    const string ChangeEffect = "ef_ui_003_2";

    [Linked] Choice tabs = null!;
    [Linked] Layout slots = null!;
    [Linked] Label leaderEffect = null!, setEffect = null!;
    [Linked] Amount cost = null!;
    [Linked] Node setLine = null!, hasOrder = null!;
    [Linked] Node[] setMarks = [];

    CRorazDeckData? deck;
    EntryLimit limit;
    // as the deck was shown last, to tell what is new
    List<long> shownSids = [];
    bool shownSet;

    static DataManager Data => DataManager.Instance;
    static UIManager Screens => UIManager.Instance;

    public void Show(ERorazDeckType eType, EntryLimit limit = default)
    {
        var before = deck;
        (deck, this.limit, tabs.Chosen) = (Data.GetCurrentDeck(eType), limit, Data.GetCurDeckIndex(eType));
        if (deck is null) return;
        deck.CheckSetEffect();
        ShowSlots(deck);
        ShowEffects(deck);
        int nMost = Data.GetAccount().nMaxDeckCost;
        cost.Node.SetActive(deck.HasCostLimit);
        cost.Show("icon-deck", $"{(deck.Cost > nMost ? TextTint.Of($"{deck.Cost}", "lack") : deck.Cost)}/{nMost}");
        hasOrder.SetActive(deck.listSkillOrder.Exists(static nTurn => nTurn != 0));

        if (deck == before) TellChanges(deck);
        (shownSids, shownSet) = ([.. deck.listRorazSid], deck.listSetDeckEffect.Count > 0);
    }

    protected override void OnDisabled() => deck = null;

    public Node? GetSlot(int nIndex) => slots.Node.Children.ElementAtOrDefault(nIndex);

    void ShowSlots(CRorazDeckData deck) => slots.Fill(deck.Slots.Index(), (RorazSlot tile, (int Index, CRorazData? Roraz) slot) =>
    {
        var place = new DeckPlace(deck, slot.Index, limit);
        if (slot.Roraz is not { } roraz) tile.SetEmpty(place.Open);
        else
        {
            tile.SetData(roraz, place.Open);
            tile.SetDim(!limit.Admits(roraz));
        }
        tile.SetLeader(slot.Index == 0);
        setMarks[slot.Index].SetActive(slot.Roraz is not null && deck.listSetDeckEffect.Count > 0);
    });

    void ShowEffects(CRorazDeckData deck)
    {
        leaderEffect.Text = deck.Slots[0]?.m_strLeaderSkillDesc ?? TableManager.GetString(NoLeader);
        setLine.SetActive(deck.listSetDeckEffect.Count > 0);
        setEffect.Text = string.Join(", ", deck.listSetDeckEffect.Select(static effect => table_setdeck.Data.GetItem(effect.nTblKey)!)
            .Select(static set => $"{TableManager.GetString(set._name_key)}: {TableManager.GetString(set._desc_key)}"));
    }

    void TellChanges(CRorazDeckData deck)
    {
        foreach (var (i, nSid) in deck.listRorazSid.Index())
            if (nSid != 0 && nSid != shownSids[i]) EffectManager.Instance.SetActiveUIPageEffect(ChangeEffect, GetSlot(i)!.Position);
        if (!shownSet && deck.listSetDeckEffect.Count > 0) Screens.ShowMessagePopup(HasSetEffect);
    }

    void OnClickRorazGroup(int nIndex)
    {
        if (deck is null) return;
        Data.SetCurrentDeck(deck.eDeckType, nIndex);
        GameManagerContainer.Instance.m_SettingInfo.SetLastDeck(deck.eDeckType, nIndex);
    }

    void OnClickDeckClear()
    {
        if (deck is not { nSID: var nSid } || deck.IsEmpty()) return;
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        (info.strMessage, info.cbButtons[0]) = (TableManager.GetString(AskEmpty), _ => NetManager.Instance.RequestInvenDeckClear(nSid));
        Screens.LoadPopup(info);
    }

    void OnClickSkillOrder()
    {
        if (deck is not null) Screens.GetUI<UIPopupSkillOrder>(EUIPage.UIPopupSkillOrder)!.SetDeckInfo(deck);
    }
}
