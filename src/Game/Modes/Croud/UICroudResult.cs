using Engine;

namespace Game;

public enum ECroudPlayData { DPS, DAMAGE, ATTACKED, HEAL }

/// <summary>What one monster did in a run.</summary>
public sealed record CPlayData(CRorazData cRoraz, long uDPS, long uDamage, long uAttacked, long uHeal)
{
    public static CPlayData Of(Roraz unit, float fSeconds) =>
        new(unit.RorazData, fSeconds < 1 ? 0 : unit.ulAccumDamageAmount / (long)fSeconds, unit.ulAccumDamageAmount, unit.ulAccumAttackedAmount, unit.ulAccumHealAmount);

    public long this[ECroudPlayData eKind] =>
        eKind switch { ECroudPlayData.DPS => uDPS, ECroudPlayData.DAMAGE => uDamage, ECroudPlayData.ATTACKED => uAttacked, _ => uHeal };
}

/// <summary>After a run: how far it led, the place that it has earned, and who did what.</summary>
public class UICroudResult : OutcomePage
{
    [Text] const int Rooms = 668, Rank = 669, LastRank = 670;

    [Linked] Amount m_CroudCoin = null!;
    [Linked] StandingWell m_Ranking = null!;
    [Linked] Label m_txtPrevRanking = null!;
    [Linked] Choice m_Tabs = null!;
    [Linked] Layout m_Table = null!;

    List<CPlayData> m_listPlayData = [];

    public void SetResult(long nCroudCoin, int nRanking, long nGameCount, List<CPlayData> listPlayData)
    {
        int nBefore = Account.nCroudRanking;
        ShowOutcome(nGameCount > 0, CommonUtil.Format(Rooms, nGameCount), [.. listPlayData.Take(4).Select(static one => one.cRoraz)]);
        team.Node.SetActive(false); // the table names all ten
        m_CroudCoin.ShowChange(nameof(EGoodsType.CroudCoin), nCroudCoin);
        m_Ranking.ShowPlace(nRanking == 0 ? "-" : CommonUtil.Format(Rank, nRanking), nBefore, nRanking);
        m_txtPrevRanking.Text = nBefore == 0 ? "" : CommonUtil.Format(LastRank, nBefore);
        (Account.nCroudRanking, m_listPlayData) = (nRanking, listPlayData); // the next run may begin without a visit to the lobby
        OnClickInfo(m_Tabs.Chosen = 0);
    }

    void OnClickInfo(int nIndex) => m_Table.Fill(m_listPlayData.OrderByDescending(one => one[(ECroudPlayData)nIndex]),
        (CroudPlayLine line, CPlayData one) => line.Show(one.cRoraz.m_strName, one[(ECroudPlayData)nIndex]));

    void OnClickOpenShop() => UICroudShop.Open(ECroudShop.BattleEnd);
    public override void OnClickBack() => OnClickOpenShop();
}

public class CroudPlayLine : Component
{
    [Linked] Label title = null!, number = null!;

    public void Show(string strName, long nValue) => (title.Text, number.Text) = (strName, $"{nValue:N0}");
}

/// <summary>The ten of a player in the castle's ranking.</summary>
public class UIPopupCroudDeckInfo : UIBase
{
    [Linked] Label m_txtNickname = null!;
    [Linked] Standee m_Player = null!;
    [Linked] CroudDeck m_GridDeck = null!;

    public void Open(CUserAccount cAccount, IEnumerable<CRorazData?> slots)
    {
        Show(true);
        m_txtNickname.Text = $"LV.{cAccount.nLevel} {cAccount.strNickname}";
        m_Player.Show(CommonUtil.GetModel(cAccount.ePlayerType));
        m_GridDeck.Show(slots);
    }
}
