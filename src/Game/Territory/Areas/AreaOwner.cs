/*
 * Fills the owner panel from a KingAreaVO in one call to Show, and compares sids with the player's
 * own account to tell what is theirs.
 */
using Engine;

namespace Game;

/// <summary>Shows an area's owner with face, level and experience, and the four slots for family trees.</summary>
public class AreaOwner : Component
{
    [Text] const int Nobody = 81003;

    [Linked] Label m_txtOwnerName = null!, m_txtLevel = null!;
    [Linked] FaceTile m_sprCharIcon = null!;
    [Linked] ProgressBar m_sprExpGauge = null!;
    [Linked] Sprite[] sprKolva = [];

    static CPlayerAccount Me => DataManager.Instance.GetAccount();

    public static bool IsMine(KingAreaVO area) => area.owner_account_sid == Me.nSid;

    public void Show(KingAreaVO area)
    {
        bool owned = area.owner_account_name != "";
        m_txtOwnerName.Text = owned ? area.owner_account_name : TableManager.GetString(Nobody);
        m_sprCharIcon.Show(owned ? (EPlayerType)area.owner_avatar_key : EPlayerType.Diri);

        int level = area.owner_account_level;
        m_txtLevel.Text = level > 0 ? NumberFormat.Level(level) : "";
        m_sprExpGauge.Node.SetActive(level > 0);
        // The cast keeps the fraction: 50 of 200 points give 0.25. The bar is empty at the maximum
        // level, without a table row, or when _next_exp is 0, which cannot be a divisor.
        m_sprExpGauge.Value = level < Me.nMaxLevel && TableManager.GetAccountLevel(level) is { _next_exp: > 0 } row
            ? (float)area.owner_account_exp_value / row._next_exp : 0;

        sprKolva[0].Node.Parent!.SetActive(area.use_family && area.area_condition != (int)EAreaType.Public);
        ReadOnlySpan<long> family =
            [area.tree_account_sid_1, area.tree_account_sid_2, area.tree_account_sid_3, area.tree_account_sid_4];
        // A sid of 0 marks a free slot. sprKolva needs at least four sprites, in the order of the
        // tree_account_sid fields.
        for (int i = 0; i < family.Length; i++)
            sprKolva[i].Image = family[i] == 0 ? "Kolv_Blank" : family[i] == Me.nSid ? "Kolv_My" : "Kolv_Normal";
    }
}
