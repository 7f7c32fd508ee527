/*
 * Opens a popup with one row per reward and marks the one that the player's entry earns. Open does
 * all the work in one call, and each RankRewardSlot draws its medal, title and goods.
 */
using Engine;

namespace Game;

/// <summary>The rewards of a ranking. The one for the player's current rank is golden.</summary>
public class UIPopupRankReward : UIBase
{
    [Text(Count = 3)] const int FirstPayDay = 106006;

    [Linked] Layout m_Rows = null!;
    [Linked] Label m_txtPayDay = null!;

    public static void Open(IEnumerable<RankReward> rewards, ESeason season, RankingEntry? mine)
    {
        var page = UIManager.Instance.GetUI<UIPopupRankReward>()!;
        // Copied into a list because the rewards are lazy queries. A second run would create new
        // Goods arrays, which records compare by reference, so no row would equal the earned one.
        List<RankReward> rows = [.. rewards];
        var earned = mine is null ? null : rows.Find(reward => reward.IsFor(mine));
        page.Show(true);
        page.m_Rows.Fill(rows, (RankRewardSlot row, RankReward reward) => row.Show(reward, reward == earned));
        // Day, Week and Month take texts 106006 to 106008 in that order.
        page.m_txtPayDay.Text = TableManager.GetString(FirstPayDay + (int)season);
    }
}

public class RankRewardSlot : ListRow
{
    [Linked] Sprite m_sprMedal = null!;
    [Linked] Label txtRankRange = null!;
    [Linked] Amount m_First = null!, m_Second = null!;

    public void Show(RankReward reward, bool earned)
    {
        SetStyle(golden: earned);
        // A grade has its emblem and a single rank its medal, but a range has no picture.
        m_sprMedal.Image = reward.Grade != EAltarGrade.None
            ? reward.Grade.Emblem()
            : reward.First == reward.Last ? PlayerRow.MedalOf(reward.First) : "";
        txtRankRange.Text = reward.Title;
        foreach (var (i, amount) in new[] { m_First, m_Second }.Index())
        {
            amount.Node.SetActive(i < reward.Goods.Length);
            if (i < reward.Goods.Length)
                amount.Show(reward.Goods[i].strIconName, NumberFormat.Times(reward.Goods[i].nValue));
        }
    }
}
