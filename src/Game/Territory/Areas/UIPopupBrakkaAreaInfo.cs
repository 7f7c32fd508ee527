using Engine;

namespace Game;

/// <summary>Shows how many areas, owned areas and trees there are in and around a cell of the overview.</summary>
public class UIPopupBrakkaAreaInfo : TerritoryPopup
{
    [Linked] Label brakkaCountValue = null!, conquerBrakkaCountValue = null!, noneConquerBrakkaCountValue = null!;
    [Linked] Label myBrakkaCountValue = null!, kolvaTreeCountValue = null!, myKolvaTreeCountValue = null!;

    /// <param name="areas">The number of areas counted. The server's own number is ignored.</param>
    public void Open(KingAreaSummeryInfoVO counts, int areas)
    {
        brakkaCountValue.Text = $"{areas:N0}";
        conquerBrakkaCountValue.Text = $"{counts.king_brakka_count:N0}";
        noneConquerBrakkaCountValue.Text = $"{Math.Max(0, areas - counts.king_brakka_count):N0}";
        myBrakkaCountValue.Text = $"{counts.my_brakka_count:N0}";
        kolvaTreeCountValue.Text = $"{counts.kolva_tree_count:N0}";
        myKolvaTreeCountValue.Text = $"{counts.my_kolva_tree_count:N0}";
        Show(true);
    }
}
