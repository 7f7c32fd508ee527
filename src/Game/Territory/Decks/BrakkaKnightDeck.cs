using Engine;

namespace Game;

/// <summary>A row in the list of decks: the deck, the area it guards, its bonuses, and a selection button.</summary>
public class BrakkaKnightDeck : Component
{
    [Text] const int MeadowDeck = 81062, NoBonus = 81067, AtRest = 105039;
    [KeyOf<QZO.TBL.table_roraz_leader_buff>] const int LessonLeaderBuff = 1021210;
    const int LessonLeaderCost = 48, LessonMemberCost = 16;

    [Linked] BrakkaDeckInfo m_cDeckInfo = null!;
    [Linked] Node m_goGuard = null!, m_goWait = null!, m_goChallenge = null!;
    [Linked] Label m_txtWait = null!;
    [Linked] Label m_txtAreaName = null!, m_txtSlotBuff = null!, m_txtLeaderBuff = null!;
    [Linked] UICustomButton m_btnSelect = null!;
    [Linked] Amount m_ChallengeCost = null!;

    Action? m_OnSelect;

    public BrakkaDeckInfo DeckInfo => m_cDeckInfo;

    /// <param name="select">Called when the deck is selected; null if decks are only managed.</param>
    /// <param name="challengeCost">Price of the fight in coins; null if the deck is to guard an area.</param>
    /// <param name="odds">The deck's chances in the fight; null if unknown.</param>
    public void InitViewDeck(CRorazDeckData deck, Action? select, int? challengeCost, EOdds? odds)
    {
        m_cDeckInfo.Init(deck);
        // a deck on guard is named after its area
        Show(deck.bGuard ? deck.strDeckName : null, select, challengeCost, odds);
        m_txtLeaderBuff.Text = DeckTexts.DescribeLeaderEffect(deck.Slots[0]);
        m_txtSlotBuff.Text = DeckTexts.DescribeRules(deck.Kind, deck.Slots[0]);
        m_btnSelect.SetEnable(enableCollider: true, !deck.bGuard && !deck.IsEmptyLeader());
    }

    /// <param name="filled">How many monsters of the lesson's team are in the deck.</param>
    public void InitViewDeck_Tutorial(int filled)
    {
        List<CRorazData> team = [.. LessonTeams.Mine().Take(filled)];
        int cost = team.Count == 0 ? 0 : LessonLeaderCost + LessonMemberCost * (team.Count - 1);
        m_cDeckInfo.InitReadOnly(TableManager.GetString(MeadowDeck), team, cost, limit: 0);
        Show(null, static () => { }, SystemValues.ChallengeCoins, odds: null); // the lesson handles the tap
        m_txtLeaderBuff.Text = team.Count == 0
            ? DeckTexts.DescribeLeaderEffect(null)
            : CommonUtil.GetRorazBuffDesc(LessonLeaderBuff, level: 2);
        m_txtSlotBuff.Text = TableManager.GetString(NoBonus);
        m_btnSelect.SetEnable(enableCollider: true, team.Count > 0);
    }

    void Show(string? guardedArea, Action? select, int? challengeCost, EOdds? odds)
    {
        m_txtWait.Text = odds?.Word() ?? TableManager.GetString(AtRest);
        m_txtAreaName.Text = guardedArea ?? "";
        m_OnSelect = select;
        m_goGuard.SetActive(guardedArea is not null);
        m_goWait.SetActive(guardedArea is null);
        m_btnSelect.Node.SetActive(select is not null);
        m_goChallenge.SetActive(challengeCost is not null);
        m_ChallengeCost.Show(nameof(EGoodsType.Coin), PriceButton.FormatPrice(challengeCost ?? 0));
    }

    void OnClickSelect() => m_OnSelect?.Invoke();
}
