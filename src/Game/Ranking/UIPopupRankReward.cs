using Engine;

namespace Game;

/// <summary>The rewards of a ranking. The one for the player's current rank is golden.</summary>
public class UIPopupRankReward : UIBase
{
    [Text(Count = 3)] const int FirstPayDay = 106006;

    [Linked] Layout m_Rows = null!;
    [Linked] Label m_txtPayDay = null!;

    public static void Open(IEnumerable<RankPrize> prizes, ESeason season, RankingEntry? mine)
    {
        var page = UIManager.Instance.GetUI<UIPopupRankReward>()!;
        List<RankPrize> rows = [.. prizes];
        var earned = mine is null ? null : rows.Find(prize => prize.IsFor(mine));
        page.Show(true);
        page.m_Rows.Fill(rows, (RankRewardSlot row, RankPrize prize) => row.Show(prize, prize == earned));
        page.m_txtPayDay.Text = TableManager.GetString(FirstPayDay + (int)season);
    }
}

public class RankRewardSlot : ListRow
{
    [Linked] Sprite m_sprMedal = null!;
    [Linked] Label txtRankRange = null!;
    [Linked] Amount m_First = null!, m_Second = null!;

    public void Show(RankPrize prize, bool earned)
    {
        SetStyle(golden: earned);
        m_sprMedal.Image = prize.Grade != EAltarGrade.None
            ? prize.Grade.Emblem()
            : prize.First == prize.Last ? PlayerRow.MedalOf(prize.First) : "";
        txtRankRange.Text = prize.Title;
        foreach (var (i, amount) in new[] { m_First, m_Second }.Index())
        {
            amount.Node.SetActive(i < prize.Goods.Length);
            if (i < prize.Goods.Length)
                amount.Show(prize.Goods[i].strIconName, NumberFormat.Times(prize.Goods[i].nValue));
        }
    }
}
