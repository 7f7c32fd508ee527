/*
 * Lists twenty figures from the account's record, each with an icon, a title and a value. Showing
 * the page requests the record, and Refresh builds the rows from whatever the account holds at
 * that time. Titles are found by position, so the order of the array is tied to the order of the
 * texts.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Statistics about what the player owns and has done.</summary>
public class UIPopupMyRecord : UIBase
{
    /// <summary>
    /// Row i has the text 106020 + i, so the last of the twenty is 106039. A row that is inserted
    /// or moved shifts the titles of those after it unless the texts move too.
    /// </summary>
    [Text(Count = 20)] const int FirstTitle = 106020;

    [Linked] UIScrollViewReuse m_Figures = null!;

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) m_NetManager.RequestMyRecord();
    }

    /// <summary>
    /// Friends are included because one row shows their number.
    /// </summary>
    protected override EData Shows => EData.Account | EData.Friends;

    protected override void Refresh()
    {
        var record = m_DataManager.GetAccount().cRecord;
        // Comes before the array, whose values are read from the record at once.
        record.Refresh();
        (string Icon, object Value, string Name)[] figures =
        [
            ("icon-return", record.nReturnRorazCount, ""),
            ("icon-monster", NumberFormat.OutOf(record.nRorazCount, record.nRorazInvenSlotCount), ""),
            ("icon-card", record.nOptCardCount, ""), ("icon-craft", record.nCraftSlotCount, ""),
            ("icon-chest", record.nTotalMakeItemCount, ""),
            ("icon-friends", NumberFormat.OutOf(record.nFriendCount, record.nFriendSlotCount), ""),
            ("icon-territory", record.nHaveAreaCount, ""), ("icon-tree", record.nPlantKolvaTreeCount, ""),
            ("icon-home", record.nInstallObjectCount, ""), ("icon-deck", record.nKnightDeckCount, ""),
            ("icon-shield", record.nUsableKnightDeckCount, ""), ("icon-paw", record.nUsableRorazCount, ""),
            ("icon-compass", record.nUsableHawkEagleCount, NameOf(CRecord.HawkEagle)),
            ("icon-compass", record.nUsableFlyingSquirrelCount, NameOf(CRecord.FlyingSquirrel)),
            ("icon-altar",
                $"{NumberFormat.OutOf(record.nAltarWinCount, record.nAltarLoseCount)}"
                    + $" ({record.fAltarWinRate * 100:0.#}%)", ""),
            ("icon-castle", record.nCroudHighScore, ""),
            ("icon-adventure", record.nAdventurePlayCount, ""), ("icon-moon-pond", record.nMoonpond_max_win_count, ""),
            ("icon-tribe", record.nMahaClanPlayCount, ""), ("icon-card-summon", record.nSummonPlayAccCoin, ""),
        ];
        // The format N0 groups the digits of plain numbers, so 36963 becomes 36,963, and leaves
        // strings as they are. The altar's string therefore formats its own rate, where 0.333
        // gives 33.3%. The name is empty except for the two rows whose titles need one.
        m_Figures.Fill(Enumerable.Range(0, figures.Length), (RecordSlot tile, int i) =>
            tile.Show(figures[i].Icon, CommonUtil.Format(FirstTitle + i, figures[i].Name), $"{figures[i].Value:N0}"));
    }

    /// <summary>
    /// Takes the first table row of the line, and text key 0 if there is none.
    /// </summary>
    static string NameOf(int line) =>
        TableManager.GetString(table_roraz.Data._list.Find(row => row._base_roraz == line)?._name_key ?? 0);
}

public class RecordSlot : Component
{
    [Linked] Sprite icon = null!;
    [Linked] Label title = null!, figure = null!;

    public void Show(string strIcon, string strTitle, string strFigure)
    {
        icon.Image = strIcon;
        title.Text = strTitle;
        figure.Text = strFigure;
    }
}
