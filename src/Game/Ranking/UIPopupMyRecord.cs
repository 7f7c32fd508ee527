using Engine;
using QZO.TBL;

namespace Game;

/// <summary>What the player has and has done, in figures.</summary>
public class UIPopupMyRecord : UIBase
{
    [Text(Count = 20)] const int FirstName = 106020;

    [Linked] UIScrollViewReuse m_Figures = null!;

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) m_NetManager.RequestMyRecord();
    }

    protected override EData Shows => EData.Account | EData.Friends;

    protected override void Refresh()
    {
        var r = m_DataManager.GetAccount().cRecord;
        r.Refresh();
        (string Icon, object Value, string Whose)[] figures =
        [
            ("icon-return", r.nReturnRorazCount, ""), ("icon-monster", Numbers.Of(r.nRorazCount, r.nRorazInvenSlotCount), ""),
            ("icon-card", r.nOptCardCount, ""), ("icon-craft", r.nCraftSlotCount, ""),
            ("icon-chest", r.nTotalMakeItemCount, ""), ("icon-friends", Numbers.Of(r.nFriendCount, r.nFriendSlotCount), ""),
            ("icon-territory", r.nHaveAreaCount, ""), ("icon-tree", r.nPlantKolvaTreeCount, ""),
            ("icon-home", r.nInstallObjectCount, ""), ("icon-deck", r.nKnightDeckCount, ""),
            ("icon-shield", r.nUsableKnightDeckCount, ""), ("icon-paw", r.nUsableRorazCount, ""),
            ("icon-compass", r.nUsableHawkEagleCount, NameOf(CRecord.HawkEagle)),
            ("icon-compass", r.nUsableFlyingSquirrelCount, NameOf(CRecord.FlyingSquirrel)),
            ("icon-altar", $"{Numbers.Of(r.nAltarWinCount, r.nAltarLoseCount)} ({r.fAltarWinRate * 100:0.#}%)", ""),
            ("icon-castle", r.nCroudHighScore, ""),
            ("icon-adventure", r.nAdventurePlayCount, ""), ("icon-moon-pond", r.nMoonpond_max_win_count, ""),
            ("icon-tribe", r.nMahaClanPlayCount, ""), ("icon-card-summon", r.nSummonPlayAccCoin, ""),
        ];
        m_Figures.Fill(Enumerable.Range(0, figures.Length), (RecordSlot tile, int i) =>
            tile.Show(figures[i].Icon, CommonUtil.Format(FirstName + i, figures[i].Whose), $"{figures[i].Value:N0}"));
    }

    static string NameOf(int line) => TableManager.GetString(table_roraz.Data._list.Find(row => row._base_roraz == line)?._name_key ?? 0);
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
