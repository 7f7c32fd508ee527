/*
 * Collects five cards in m_arrSelected and sends their keys with the cube's sid. A tap on a card
 * in the list puts its sid into the first empty slot, and a tap on a filled slot empties it; both
 * go through Put, which refreshes the view. The inventory itself is not changed by this, so
 * Remaining subtracts the chosen cards from the stack's volume.
 */
using Engine;

namespace Game;

/// <summary>Lets the player choose the five option cards for a mystery cube, also several from one stack.</summary>
public class UIPopupMisteryBox : UIBase
{
    [Text] const int FiveAtMost = 303, AskOpen = 162, OpenCube = 161, PickFive = 7420;

    [Linked] Layout m_Places = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;
    [Linked] Amount m_Count = null!;
    [Linked] UICustomButton m_btnConfirm = null!;

    /// <summary>The sid of the stack that the card in each slot comes from; 0 for an empty slot.</summary>
    readonly long[] m_arrSelected = new long[5];
    long m_nUseItemSID;

    public void Open(long useItemSID)
    {
        m_nUseItemSID = useItemSID;
        Array.Clear(m_arrSelected);
        Show(true);
        m_ScrollView.ResetPosition();
    }

    CBaseItem? FindCard(long sid) => m_DataManager.GetInvenItem(EItemCategory.Card, sid);
    /// <summary>
    /// A stack of 3 whose sid is in two slots has 1 left to choose.
    /// </summary>
    int Remaining(CBaseItem card) => card.nVolume - m_arrSelected.Count(card.nSID);

    protected override EData Shows => EData.Items;

    protected override void Refresh()
    {
        // Empties slots whose stack has vanished or become too small. With a volume of 1 and the
        // sid in slots 0 and 2, Remaining is -1 at slot 0, which is cleared; at slot 2 it is then
        // 0, so that card stays.
        for (int i = 0; i < m_arrSelected.Length; i++)
            if (FindCard(m_arrSelected[i]) is not { } card || Remaining(card) < 0) m_arrSelected[i] = 0;

        m_Places.Fill(m_arrSelected.Index(), (ItemTile tile, (int Slot, long Sid) selected) =>
        {
            if (FindCard(selected.Sid) is { } card) tile.SetData(card, 1, () => Put(selected.Slot, 0));
            else tile.SetEmpty(icon: "icon-card");
        });
        var cards = m_DataManager.GetInvenItemList(EItemCategory.Card);
        m_ScrollView.Fill(cards, (ItemTile tile, CBaseItem card) =>
        {
            tile.SetData(card, Remaining(card), () => OnCallbackItemSlot(card));
            tile.SetDim(Remaining(card) == 0);
        });
        int capacity = m_DataManager.GetMaxInvenSlot(EItemCategory.Card);
        m_Count.Show("icon-card", NumberFormat.OutOf(cards.Count, capacity, cards.Count >= capacity, onNavy: true));
        // The button can be tapped before all slots are filled; OnClickConfirm then tells the
        // player to pick five.
        m_btnConfirm.SetEnable(enableCollider: true, !m_arrSelected.Contains(0));
    }

    void OnCallbackItemSlot(CBaseItem card)
    {
        // IndexOf gives -1 when no slot is empty. This is tested first, so with five cards chosen
        // even a used-up stack brings the notice; otherwise a tap on such a stack does nothing.
        int slot = Array.IndexOf(m_arrSelected, 0L);
        if (slot < 0) UIPopupInvenConfirm.Notice(TableManager.GetString(FiveAtMost));
        else if (Remaining(card) > 0) Put(slot, card.nSID);
    }

    void Put(int slot, long sid)
    {
        m_arrSelected[slot] = sid;
        Refresh();
    }

    void OnClickFilter() =>
        m_UIManager.GetUI<SortPopup>(EUIPage.UIPopupOptCardSort)!.OpenFilter(m_ScrollView.ResetPosition);

    void OnClickConfirm()
    {
        if (m_arrSelected.Contains(0)) UIPopupInvenConfirm.Notice(TableManager.GetString(PickFive));
        else m_UIManager.Confirm(AskOpen, OnCallbackUseMisteryBox, OpenCube);
    }

    void OnCallbackUseMisteryBox()
    {
        // The request takes item keys, not sids. They are looked up only after the player has
        // confirmed, and a stack that no longer exists by then gives -1.
        var keys = Array.ConvertAll(m_arrSelected, sid => FindCard(sid)?.nKey ?? -1);
        m_NetManager.RequestUseMisteryCube(m_nUseItemSID, keys[0], keys[1], keys[2], keys[3], keys[4]);
        Show(false);
    }
}
