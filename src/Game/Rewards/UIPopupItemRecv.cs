/*
 * Presents received rewards in one of two layouts. Open shows the popup and passes the rewards to
 * SetRecvItem, which resets the state and starts either Appear, for a few tiles at once, or
 * Reveal, for a list that uncovers a tile at a time. m_nRevealed is the state they share: tiles
 * with a lower index show their reward, the rest a question mark. A tap during the reveal uncovers
 * everything, and later taps open details.
 */
using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// Shows what the player has just received: a single reward enlarged, a small pack all at once, or a list that is
/// revealed one by one.
/// </summary>
public class UIPopupItemRecv : UIBase
{
    const int MaxPackSize = 3, RowsInView = 3;
    const float RevealInterval = 0.5f, RowHeight = 296, SingleScale = 1.5f;
    const string AppearEffect = "ef_ui_031", RevealEffect = "ef_ui_031_2";

    [Linked] Widget m_goRootFew = null!;
    [Linked] Layout m_GridFew = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;
    [Linked] Amount m_Coins = null!;

    List<CItemIcon> m_listRecvItem = [];
    int m_nRevealed;
    (EItemCategory Category, long Sid) m_Reserved;

    /// <param name="coinValue">Coins to show below a list.</param>
    /// <param name="pack">True for the contents of a single item: up to three rewards are shown all at once.</param>
    public static UIPopupItemRecv Open(IEnumerable<CItemIcon> icons, int coinValue = 0, bool pack = false)
    {
        var popup = UIManager.Instance.GetUI<UIPopupItemRecv>()!;
        popup.Show(true);
        popup.SetRecvItem([.. icons], coinValue, pack);
        return popup;
    }

    /// <summary>Sets the stack that is shown again when the popup is closed, if anything is left of it.</summary>
    public void SetReservedItemInfo(EItemCategory category, long itemSID) => m_Reserved = (category, itemSID);

    /// <summary>
    /// Clears the reserved stack as well, so SetReservedItemInfo has to be called after Open.
    /// </summary>
    void SetRecvItem(List<CItemIcon> listData, int coinValue, bool pack)
    {
        // A reveal still running from an earlier opening would go on counting in the new list.
        StopAllRoutines();
        // A pack of three is shown at once and one of four as a list. Outside a pack, two rewards
        // already make a list, and so does a single one with coins.
        bool isList = pack ? listData.Count > MaxPackSize : listData.Count > 1 || coinValue != 0;
        // Done after the choice of layout, so a pack of four that loses its coins is still a list.
        if (isList) listData.RemoveAll(IsCoins);
        m_listRecvItem = listData;
        m_nRevealed = isList ? 0 : listData.Count;
        m_Reserved = default;
        m_goRootFew.Node.SetActive(!isList);
        // If only coins were received, nothing is left for the scroll view and just their line is
        // shown.
        m_ScrollView.Node.SetActive(isList && listData.Count > 0);
        m_Coins.Node.SetActive(isList && coinValue != 0);
        m_Coins.Show(nameof(EGoodsType.Coin), NumberFormat.Times(coinValue));
        StartRoutine(isList ? Reveal() : Appear());
    }

    /// <summary>True for coins, which a list shows in a line of their own.</summary>
    static bool IsCoins(CItemIcon icon) =>
        icon is { eIconType: EItemIconType.Goods, strIconName: nameof(EGoodsType.Coin) };

    IEnumerator<Wait> Appear()
    {
        float scale = m_listRecvItem.Count == 1 ? SingleScale : 1;
        m_GridFew.Node.LocalScale = new(scale);
        // The root grows with its tiles: a single reward makes it 296 * 1.5 = 444 high.
        m_goRootFew.Resize(new(m_goRootFew.Width, RowHeight * scale));
        m_GridFew.Fill(m_listRecvItem, static (RewardTile tile, CItemIcon icon) =>
            tile.Show(icon, () => ShowDetails(icon)));
        m_SoundManager.PlaySFX(GameSound.ef_popup_one);
        yield return Wait.Frame; // until the tiles have their positions
        foreach (var tile in m_GridFew.Node.GetAllInChildren<RewardTile>())
            m_EffManager.SetActiveUIPopupEffect(AppearEffect, tile.ActiveNode);
    }

    IEnumerator<Wait> Reveal()
    {
        // Rounds up to whole rows, three at most. With four columns, five rewards need (5 + 3) / 4
        // = 2 rows.
        int rows = Math.Min(RowsInView, (m_listRecvItem.Count + m_ScrollView.Columns - 1) / m_ScrollView.Columns);
        m_ScrollView.Resize(new(m_ScrollView.Width, rows * RowHeight + m_ScrollView.Pad.X));
        FillList();
        m_ScrollView.ResetPosition();
        while (m_nRevealed < m_listRecvItem.Count)
        {
            // Scrolls so that the row of the next reward is the lowest in view. With four columns,
            // the reward at index 12 is in the fourth row, so the list moves down by one row. In
            // the first three rows the result is zero or negative and is clamped to 0.
            int firstRow = m_nRevealed / m_ScrollView.Columns + 1 - RowsInView;
            m_ScrollView.SpringTo(Math.Clamp(firstRow * RowHeight, 0, m_ScrollView.Range));
            yield return Wait.RealSeconds(RevealInterval);
            // Raised before the list is filled, because FillList compares each index with it. The
            // tile just uncovered is then m_nRevealed - 1.
            m_nRevealed++;
            FillList();
            // The effect is skipped if the reward has no cell, but the sound still plays.
            if (m_ScrollView.CellOf(m_nRevealed - 1) is { } cell)
                m_EffManager.SetActiveUIPopupEffect(RevealEffect, cell.Get<RewardTile>()!.ActiveNode);
            m_SoundManager.PlaySFX(GameSound.ef_popup_one);
        }
    }

    void FillList() => m_ScrollView.Fill(m_listRecvItem.Index(), (RewardTile tile, (int Index, CItemIcon Icon) one) =>
    {
        if (one.Index < m_nRevealed) tile.Show(one.Icon, () => OnCallbackItemSlot(one.Icon));
        else tile.ShowUnknown(OnTabItemArea);
    });

    /// <summary>
    /// Uncovered tiles react to the state at the time of the tap: they end a running reveal first,
    /// and open details only once all are uncovered.
    /// </summary>
    void OnCallbackItemSlot(CItemIcon icon)
    {
        if (m_nRevealed < m_listRecvItem.Count) OnTabItemArea();
        else ShowDetails(icon);
    }

    void OnTabItemArea()
    {
        // Stopped first, so that Reveal can't raise the count past the end of the list.
        StopAllRoutines();
        m_nRevealed = m_listRecvItem.Count;
        FillList();
        m_ScrollView.Value = 1;
    }

    /// <summary>
    /// Goods have no details, so a tap on them does nothing.
    /// </summary>
    static void ShowDetails(CItemIcon icon)
    {
        if (icon.eIconType == EItemIconType.Roraz)
            UIPopupRorazInfo.Open(new CRorazData(icon.nItemKey, 0), hideButton: true);
        else if (icon.eIconType == EItemIconType.Item)
            UIPopupBasicOptionCard.Open(icon.nItemKey, icon.nValue);
    }

    public override void OnClickClose()
    {
        Show(false);
        // Runs after the popup is hidden. If nothing was reserved, both values are still their
        // defaults.
        UIPopupItemInfo.OpenRemaining(m_Reserved.Category, m_Reserved.Sid);
    }

    /// <summary>
    /// Takes the same way out as the close button, so that the reserved stack is offered here too.
    /// </summary>
    public override void EscapeProc() => OnClickClose();
}
