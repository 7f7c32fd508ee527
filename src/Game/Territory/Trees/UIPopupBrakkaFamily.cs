/*
 * Fills two lists with the same family members, each in its own order. Open gives each list a coin
 * selector, which ShowRanking sorts by and FamilyRow displays, so order and amounts agree.
 */
using Engine;

namespace Game;

/// <summary>Ranks the family of an area by the coins that their trees have earned: in total, and today.</summary>
public class UIPopupBrakkaFamily : UIBase
{
    [Linked] Layout m_Accumulated = null!, m_DailySlot = null!;

    public void Open(CBrakkaArea area)
    {
        ShowRanking(m_Accumulated, area, static member => member.nAccumulatedCoin);
        ShowRanking(m_DailySlot, area, static member => member.nDailyCoin);
        Show(true);
    }

    static void ShowRanking(Layout rows, CBrakkaArea area, Func<CAreaFamily, int> coinsOf)
    {
        // OfType drops null slots, and the filter drops entries whose nSID is 0. The sort is
        // stable: equal amounts keep their slot order.
        var ranked = area.aFamily.OfType<CAreaFamily>().Where(static member => member.nSID != 0)
            .OrderByDescending(coinsOf).ToList();
        // One row per slot, not per member: with four slots and two members, indexes 2 and 3
        // receive null and appear empty.
        rows.Fill(Enumerable.Range(0, area.aFamily.Length),
            (FamilyRow row, int index) => row.Show(index, ranked.ElementAtOrDefault(index), coinsOf));
    }
}

public class FamilyRow : Component
{
    [Linked] Node goExist = null!;
    [Linked] Sprite medal = null!;
    [Linked] FaceTile face = null!;
    [Linked] Label rank = null!, txtLevel = null!, txtNickname = null!;
    [Linked] Amount coins = null!;

    /// <param name="index">Position in the ranking, from 0.</param>
    public void Show(int index, CAreaFamily? member, Func<CAreaFamily, int> coinsOf)
    {
        goExist.SetActive(member is not null);
        if (member is null) return;
        medal.Image = PlayerRow.MedalOf(index + 1);
        // The number appears only where MedalOf gives no image, so a row never shows both.
        rank.Text = medal.Image == "" ? $"{index + 1}" : "";
        txtLevel.Text = NumberFormat.Level(member.nLevel);
        txtNickname.Text = member.strName;
        face.Show(member.ePlayerType);
        coins.ShowChange(nameof(EGoodsType.Coin), coinsOf(member));
    }
}
