using Engine;

namespace Game;

/// <summary>Picks the five option cards that a mystery cube takes. Several may come from one stack.</summary>
public class UIPopupMisteryBox : UIBase
{
    [Text] const int FiveAtMost = 303, Question = 162, OpenCube = 161, PickFive = 7420;

    [Linked] Layout m_Places = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;
    [Linked] Amount m_Count = null!;
    [Linked] UICustomButton m_btnConfirm = null!;

    /// <summary>For each place the stack from which its card comes, or 0.</summary>
    readonly long[] m_arrSelected = new long[5];
    long m_nUseItemSID;

    public void Open(long useItemSID)
    {
        m_nUseItemSID = useItemSID;
        Array.Clear(m_arrSelected);
        Show(true);
        m_ScrollView.ResetPosition();
    }

    CBaseItem? Card(long sid) => m_DataManager.GetInvenItem(EItemCategory.Card, sid);
    int Left(CBaseItem card) => card.nVolume - m_arrSelected.Count(card.nSID);

    protected override EData Shows => EData.Items;

    protected override void Refresh()
    {
        for (int i = 0; i < m_arrSelected.Length; i++)
            if (Card(m_arrSelected[i]) is not { } card || Left(card) < 0) m_arrSelected[i] = 0;

        m_Places.Fill(m_arrSelected.Index(), (ItemTile tile, (int Place, long Sid) one) =>
        {
            if (Card(one.Sid) is { } card) tile.SetData(card, 1, () => Put(one.Place, 0));
            else tile.SetEmpty(icon: "icon-card");
        });
        var cards = m_DataManager.GetInvenItemList(EItemCategory.Card);
        m_ScrollView.Fill(cards, (ItemTile tile, CBaseItem card) =>
        {
            tile.SetData(card, Left(card), () => OnCallbackItemSlot(card));
            tile.SetDim(Left(card) == 0);
        });
        int room = m_DataManager.GetMaxInvenSlot(EItemCategory.Card);
        m_Count.Show("icon-card", Numbers.Of(cards.Count, room, cards.Count >= room, onNavy: true));
        m_btnConfirm.SetEnable(true, !m_arrSelected.Contains(0));
    }

    void OnCallbackItemSlot(CBaseItem card)
    {
        int place = Array.IndexOf(m_arrSelected, 0L);
        if (place < 0) UIPopupInvenConfirm.Notice(TableManager.GetString(FiveAtMost));
        else if (Left(card) > 0) Put(place, card.nSID);
    }

    void Put(int place, long sid)
    {
        m_arrSelected[place] = sid;
        Refresh();
    }

    void OnClickFilter() => m_UIManager.GetUI<SortPopup>(EUIPage.UIPopupOptCardSort)!.OpenFilter(m_ScrollView.ResetPosition);

    void OnClickConfirm()
    {
        if (m_arrSelected.Contains(0)) UIPopupInvenConfirm.Notice(TableManager.GetString(PickFive));
        else m_UIManager.Confirm(Question, OnCallbackUseMisteryBox, OpenCube);
    }

    void OnCallbackUseMisteryBox()
    {
        var keys = Array.ConvertAll(m_arrSelected, sid => Card(sid)?.nKey ?? -1);
        m_NetManager.RequestUseMisteryCube(m_nUseItemSID, keys[0], keys[1], keys[2], keys[3], keys[4]);
        Show(false);
    }
}
