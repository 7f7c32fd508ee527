using Engine;

namespace Game;

/// <summary>Who in the family of an area has brought most coins: so far, and today.</summary>
public class UIPopupBrakkaFamily : UIBase
{
    [Linked] Layout m_Accumulated = null!, m_DailySlot = null!;

    public void Open(CBrakkaArea area)
    {
        Rank(m_Accumulated, area, static kin => kin.nAccumulatedCoin);
        Rank(m_DailySlot, area, static kin => kin.nDailyCoin);
        Show(true);
    }

    static void Rank(Layout rows, CBrakkaArea area, Func<CAreaFamily, int> coinsOf)
    {
        var ranked = area.aFamily.OfType<CAreaFamily>().Where(static kin => kin.nSID != 0).OrderByDescending(coinsOf).ToList();
        rows.Fill(Enumerable.Range(0, area.aFamily.Length),
            (FamilyRow row, int place) => row.Show(place, ranked.ElementAtOrDefault(place), coinsOf));
    }
}

public class FamilyRow : Component
{
    [Linked] Node goExist = null!;
    [Linked] Sprite medal = null!;
    [Linked] FaceTile face = null!;
    [Linked] Label rank = null!, txtLevel = null!, txtNickname = null!;
    [Linked] Amount coins = null!;

    /// <param name="place">From 0.</param>
    public void Show(int place, CAreaFamily? kin, Func<CAreaFamily, int> coinsOf)
    {
        goExist.SetActive(kin is not null);
        if (kin is null) return;
        medal.Image = PlayerRow.MedalOf(place + 1);
        rank.Text = medal.Image == "" ? $"{place + 1}" : "";
        txtLevel.Text = Numbers.Level(kin.nLevel);
        txtNickname.Text = kin.strName;
        face.Show(kin.ePlayerType);
        coins.ShowChange(nameof(EGoodsType.Coin), coinsOf(kin));
    }
}
