/*
 * Lets the player tick awakenings of one monster and pay Kolva to roll them again. SetData starts
 * with no ticks, each tick redraws the rows and the price through Refresh, and OnClickReset checks
 * the ticks and the Kolva before it asks for confirmation. The result arrives in NetInventory,
 * which opens UIPopupResetAwakeningComplete.
 */
using Engine;

namespace Game;

/// <summary>Lists the awakenings of a monster with their gains, and rolls the ticked ones again for Kolva.</summary>
public class UIPopupResetAwakening : UIBase
{
    [Text] const int RollAgain = 574, AskRoll = 585, NothingTicked = 624, MayBeWorse = 7120;

    [Linked] Layout m_Awakening = null!;
    [Linked] PriceButton m_btnFee = null!;

    /// <summary>
    /// Sorted, so the request and the rows of the result go by level: ticking 3 and then 1 sends 1,
    /// 3.
    /// </summary>
    readonly SortedSet<int> m_listResetIndex = [];
    CRorazData m_cData = new();

    /// <summary>The price for all ticked awakenings; for one if none is ticked.</summary>
    int Price => m_UIManager.m_bTutorial ? 0 : Math.Max(1, m_listResetIndex.Count) * m_cData.AwakeningResetPrice;

    public void SetData(CRorazData data)
    {
        m_cData = data;
        // Ticks are levels of the previous monster and must not carry over to this one.
        m_listResetIndex.Clear();
        Show(true);
    }

    protected override void Refresh()
    {
        m_Awakening.Fill(Enumerable.Range(1, m_cData.m_nMaxGrade), (CInnerAwakening row, int level) =>
            row.Show(level, m_cData.GetAwakeningStep(level), m_listResetIndex.Contains(level), () => OnClickTabAwakening(level)));
        // The dimmed button keeps its collider, so a click without ticks still reaches
        // OnClickReset and gets an explanation.
        m_btnFee.SetEnable(enableCollider: true, m_listResetIndex.Count > 0);
        m_btnFee.Show(nameof(EGoodsType.Kolva), Price, OwnedKolva, OnClickReset);
    }

    long OwnedKolva() => m_DataManager.GetGoodsCount(EGoodsType.Kolva);

    /// <param name="index">The awakening, from 1.</param>
    public void OnClickTabAwakening(int index)
    {
        // Remove returns false if the level was not ticked, so one click ticks and the next one
        // unticks.
        if (!m_listResetIndex.Remove(index)) m_listResetIndex.Add(index);
        Refresh();
    }

    /// <summary>
    /// In a lesson Price is 0, so the check of the Kolva passes.
    /// </summary>
    public void OnClickReset()
    {
        if (m_listResetIndex.Count == 0) UIPopupInvenConfirm.Notice(TableManager.GetString(NothingTicked));
        else if (OwnedKolva() < Price)
        {
            Show(false);
            m_UIManager.LoadPopupLackGoods(EGoodsType.Kolva);
        }
        else
        {
            var confirm = m_UIManager.GetUI<UIPopupInvenConfirm>()!;
            confirm.SetFrame(confirm: true, _ =>
            {
                // Runs only on confirmation. Until then this popup stays open with its ticks.
                m_NetManager.RequestAwakeningReset(m_cData.m_nSID, [.. m_listResetIndex]);
                Show(false);
            }, index: 0);
            confirm.SetConfirmMsg(TableManager.GetString(AskRoll), TableManager.GetString(MayBeWorse),
                TableManager.GetString(RollAgain));
        }
    }
}
