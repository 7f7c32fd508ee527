/*
 * Shows how a run ended and compares its monsters in a table. CPlayData.Of takes a snapshot of a
 * unit's totals, and SetResult receives these snapshots, fills the page and keeps them in
 * m_listPlayData. OnClickInfo then sorts and redraws the table for the chosen tab. Leaving with
 * the back button leads to the shop.
 */
using Engine;

namespace Game;

/// <summary>
/// The order must match the tabs, because OnClickInfo casts the tab index to this type: tab 1 is
/// DAMAGE.
/// </summary>
public enum ECroudPlayData { DPS, DAMAGE, ATTACKED, HEAL }

/// <summary>The statistics of one monster in a run.</summary>
public sealed record CPlayData(CRorazData cRoraz, long uDPS, long uDamage, long uAttacked, long uHeal)
{
    /// <summary>
    /// Under one second the rate is 0, which avoids a division by zero. Otherwise seconds lose
    /// their fraction and the division rounds down: 1000 damage in 3.9 seconds gives 1000 / 3 =
    /// 333.
    /// </summary>
    public static CPlayData Of(Roraz unit, float seconds) =>
        new(unit.RorazData, seconds < 1 ? 0 : unit.ulAccumDamageAmount / (long)seconds, unit.ulAccumDamageAmount,
            unit.ulAccumAttackedAmount, unit.ulAccumHealAmount);

    public long this[ECroudPlayData kind] => kind switch
    {
        ECroudPlayData.DPS => uDPS,
        ECroudPlayData.DAMAGE => uDamage,
        ECroudPlayData.ATTACKED => uAttacked,
        _ => uHeal,
    };
}

/// <summary>The result page of a run: the cleared rooms, the new rank, and the statistics of the monsters.</summary>
public class UICroudResult : ResultPageBase
{
    [Text] const int Rooms = 668, Rank = 669, LastRank = 670, AllRooms = 108074, PaidBefore = 108073;

    [Linked] Amount m_CroudCoin = null!;
    [Linked] StandingWell m_Ranking = null!;
    [Linked] Label m_txtPrevRanking = null!;
    [Linked] Node m_goSinceReturn = null!, m_goGlory = null!;
    [Linked] Choice m_Tabs = null!;
    [Linked] Layout m_Table = null!;

    List<CPlayData> m_listPlayData = [];

    /// <param name="wasResumed">True if the run was resumed: the statistics only cover the time since then.</param>
    public void SetResult(long croudCoin, int ranking, long gameCount, List<CPlayData> listPlayData,
        bool wasResumed = false)
    {
        // Read before the account's rank is overwritten further down; otherwise old and new rank
        // would always be equal.
        int before = Account.nCroudRanking;
        ShowOutcome(gameCount > 0, CommonUtil.Format(Rooms, gameCount),
            [.. listPlayData.Take(4).Select(static one => one.cRoraz)]);
        // Rooms were cleared but brought no coins, so the player is told why.
        if (gameCount > 0 && croudCoin == 0) Say(TableManager.GetString(PaidBefore));
        team.Node.SetActive(false); // the table lists all ten
        m_CroudCoin.ShowChange(nameof(EGoodsType.CroudCoin), croudCoin);
        m_Ranking.ShowRank(ranking == 0 ? "-" : CommonUtil.Format(Rank, ranking), before, ranking);
        m_txtPrevRanking.Text = before == 0 ? "" : CommonUtil.Format(LastRank, before);
        Account.nCroudRanking = ranking; // the next run may begin without a visit to the lobby
        m_listPlayData = listPlayData;
        m_goSinceReturn.SetActive(wasResumed);
        // A page used again would otherwise keep the tab of the previous result; the call below
        // fills the table to match.
        m_Tabs.Chosen = 0;
        OnClickInfo(0);
        // Normal and boss rooms count together; only a run that reaches their sum gets the special
        // title, node and sound.
        bool clearedAll = gameCount >= SystemValues.CroudRooms + SystemValues.CroudBossRooms;
        m_goGlory.SetActive(clearedAll);
        if (!clearedAll) return;
        SetTitle(CommonUtil.Format(AllRooms, gameCount));
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_gradeup);
    }

    /// <summary>
    /// The chosen figure decides both the order, highest first, and the number on each line.
    /// </summary>
    void OnClickInfo(int index) => m_Table.Fill(m_listPlayData.OrderByDescending(one => one[(ECroudPlayData)index]),
        (CroudPlayLine line, CPlayData one) => line.Show(one.cRoraz.m_strName, one[(ECroudPlayData)index]));

    void OnClickOpenShop() => UICroudShop.Open(ECroudShop.BattleEnd);
    public override void OnClickBackButton() => OnClickOpenShop();
}

public class CroudPlayLine : Component
{
    [Linked] Label title = null!, number = null!;

    public void Show(string name, long value)
    {
        title.Text = name;
        number.Text = $"{value:N0}";
    }
}
