/*
 * The static openers store the battle type and the rival in the page and then show it. Show hands
 * both to the managers, and Refresh draws the decks, odds, stakes and price from the same fields,
 * so they must be set before the page appears. The start button checks the deck and sends the
 * request that fits the type. SetBattleStartAnimation then opens the opening animation, provided
 * the page is still active.
 */
using Engine;

namespace Game;

/// <summary>The page before a battle of the altar deck: for points, a rank or revenge, or against a friend.</summary>
public class UIAltarReady : ReadyPage
{
    [Text] const int NoTicket = 186, Points = 297, FriendlyTakesTicket = 435, IsOnline = 108012, IsBot = 108013;
    /// <summary>
    /// Refresh looks the type up by its key without a fallback, so a battle type that is missing
    /// here throws as soon as the page is drawn.
    /// </summary>
    [Text]
    static readonly Dictionary<EBattleType, int> titles = new()
    {
        [EBattleType.Altar] = 108014, [EBattleType.RankBattle] = 108015, [EBattleType.Friendly] = 108016,
    };
    const ERorazDeckType DeckType = ERorazDeckType.Altar;
    /// <summary>
    /// The rival's grid gets this many tiles even if the rival has fewer monsters.
    /// </summary>
    const int SlotCount = 4;

    [Linked] Standee m_Summoner = null!, m_Rival = null!;
    [Linked] Sprite m_sprUserRank = null!;
    [Linked] Label m_txtUserLevel = null!, m_txtUserNickname = null!, m_txtMatchBuff = null!, m_txtMatchAbsRank = null!;
    [Linked] Label m_txtOdds = null!, m_txtGetPoints = null!, m_txtLosePoints = null!;
    [Linked] Amount m_GetMana = null!, m_GetGold = null!, m_LoseMana = null!, m_LoseGold = null!;
    [Linked] Amount m_Mana = null!, m_Tickets = null!;
    [Linked] Node m_goMatchNormal = null!, m_goMatchBuff = null!;
    [Linked] Layout m_GridMatchDeck = null!;
    [Linked] PriceButton m_BtnSearch = null!;

    EBattleType m_eType = EBattleType.Altar;
    CUserAccount m_cUser = new();

    public static void Open(EBattleType type, CUserAccount user)
    {
        var page = UIManager.Instance.GetUI<UIAltarReady>()!;
        page.m_eType = type;
        page.m_cUser = user;
        // Only a battle for points remembers its rival in the account; a friend or a rank rival
        // leaves the stored one as it was.
        if (type == EBattleType.Altar) DataManager.Instance.GetAccount().cAltarRival = user;
        UIManager.Instance.ShowUIPage(EUIPage.UIAltarReady, stack: true);
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_vs);
    }

    /// <summary>Opens the page so that its back button leads to the altar's main page.</summary>
    public static void OpenFromAltar(CUserAccount user)
    {
        UIManager.Instance.SetStackPageProc(EUIPage.UIAltar);
        Open(EBattleType.Altar, user);
    }

    /// <summary>Starts the battle to which the server has agreed, with its opening animation.</summary>
    public static void SetBattleStartAnimation()
    {
        // Does nothing if the player has left the page in the meantime, since the battle type is
        // read from the page itself.
        if (UIManager.Instance.FindUI(EUIPage.UIAltarReady) is UIAltarReady { IsActivate: true } page)
            UIPopupAltarStartEff.Open(page.m_eType, DeckType, DataManager.Instance.GetCurDeckIndex(DeckType));
    }

    public override void Show(bool show)
    {
        // Done before the base class shows the page, so that everything it triggers already finds
        // this rival and the altar deck as the current ones. Hiding undoes none of it: the result
        // page still reads the match player for a replay.
        if (show)
        {
            m_UIManager.m_eCurrBattleType = m_eType;
            m_DataManager.SetMatchPlayer(m_cUser, DeckType);
            m_DataManager.SetCurrentDeck(DeckType);
            m_UIManager.CheckGoodsCaution(EGoodsType.Coin, EUIPage.UICraft);
        }
        base.Show(show);
    }

    protected override EData Shows => base.Shows | EData.Goods;

    protected override void Refresh()
    {
        bool forPoints = m_eType == EBattleType.Altar;
        bool forRank = m_eType == EBattleType.RankBattle;
        List<CRorazData> mine = [.. m_DataManager.GetCurrentDeck(DeckType)?.Members ?? []];
        // Key 0 marks an empty slot. The filtered list serves the strength and the rivals'
        // display; the grid below reads the unfiltered list, because there the position is the
        // slot.
        List<CRorazData> theirs = m_cUser.listRoraz.FindAll(static roraz => roraz.m_nKey != 0);
        ShowRivals(TableManager.GetString(titles[m_eType]), "rawtextures/BattleMode_Bg_01", theirs);
        decks.Show(DeckType);
        // A rank battle costs no ticket, the other types cost one.
        start.Show(nameof(EGoodsType.AltarTicket), forRank ? 0 : 1,
            static () => AltarRules.Tickets, OnClickBattleStart);
        m_BtnSearch.Node.SetActive(forPoints);
        m_BtnSearch.Show(EGoodsType.ManaPiece, AltarRules.GetManaPieceCost());

        m_Summoner.Show(CommonUtil.GetModel(m_DataManager.GetAccount().ePlayerType));
        m_Rival.Show(CommonUtil.GetModel(m_cUser.ePlayerType));
        // The bot flag is tested first, so a bot that also counts as online is labelled as a bot.
        string status = forRank
            ? ""
            : m_cUser.bAIBot ? TableManager.GetString(IsBot) : m_cUser.bOnline ? TableManager.GetString(IsOnline) : "";
        m_txtUserLevel.Text = $"{NumberFormat.Level(m_cUser.nLevel)}  {status}";
        m_txtUserNickname.Text = m_cUser.strNickname;
        // Without a monster in the player's own deck there is nothing to compare, and the odds
        // stay blank.
        m_txtOdds.Text = mine.Count == 0 ? "" : Strength.Odds(Strength.Points(mine), Strength.Points(theirs)).Word();
        m_sprUserRank.Image = m_cUser.eAltarGrade.Emblem();
        m_goMatchNormal.SetActive(forPoints);
        m_GetMana.Show(EGoodsType.ManaPiece, m_cUser.nGetManaPiece);
        m_GetGold.Show(EGoodsType.Coin, AltarRules.Winnings(m_cUser));
        m_txtGetPoints.Text = $"+{CommonUtil.Format(Points, m_cUser.nGetPoint)}";
        // Stake returns the amounts without a sign for a loss, so they are negated for display: a
        // stake of 50 coins is shown as -50.
        var (lostCoins, lostMana) = AltarRules.Stake(m_cUser);
        m_LoseGold.Show(EGoodsType.Coin, -lostCoins);
        m_LoseMana.Show(EGoodsType.ManaPiece, -lostMana);
        m_txtLosePoints.Text = CommonUtil.Format(Points, -m_cUser.nLosePoint);
        m_Mana.Node.SetActive(forPoints);
        m_Mana.Show(EGoodsType.ManaPiece, m_DataManager.GetGoodsCount(EGoodsType.ManaPiece));
        m_Tickets.Node.SetActive(!forRank);
        AltarRules.ShowTickets(m_Tickets);
        m_txtMatchAbsRank.Text = forRank ? AltarRules.AbsoluteTitle(m_cUser.nAbsoluteRank) : "";
        // The pattern needs a first entry with a key other than 0, so an empty list or an empty
        // leader slot gives no text. The box is then hidden, as it is for a leader without a
        // description.
        m_txtMatchBuff.Text = m_cUser.listRoraz is [{ m_nKey: not 0 } leader, ..] ? leader.m_strLeaderSkillDesc : "";
        m_goMatchBuff.SetActive(m_txtMatchBuff.Text != "");
        // Slots beyond the end of the list count as empty: with two monsters listed, tiles 2 and 3
        // are cleared. Tile 0 keeps its leader mark even when it is empty.
        m_GridMatchDeck.Fill(Enumerable.Range(0, SlotCount), (RorazSlot tile, int slot) =>
        {
            if (m_cUser.listRoraz.ElementAtOrDefault(slot) is { m_nKey: not 0 } roraz)
                tile.SetData(roraz, () => UIPopupRorazInfo.Open(roraz, hideButton: true));
            else tile.SetEmpty();
            tile.SetLeader(slot == 0);
        });
    }

    public override void OnClickBattleStart()
    {
        // Only a rank battle skips the check for free room.
        if (!DeckReadiness.CanFight(DeckType, needsRoom: m_eType != EBattleType.RankBattle)) return;
        // The order of the cases matters. A rank battle matches first, whatever the ticket count;
        // a friendly battle without tickets offers some; any other type with a ticket starts an
        // altar battle. An altar battle with 0 tickets thus reaches the default and only shows a
        // notice.
        switch (m_eType, AltarRules.Tickets > 0)
        {
            case (EBattleType.RankBattle, _): m_NetManager.RequestAbsBattleStart(m_cUser.nSid); break;
            case (EBattleType.Friendly, true): m_NetManager.RequestFriendlyBattle(); break;
            case (EBattleType.Friendly, false): AltarRules.OfferTickets(FriendlyTakesTicket); break;
            case (_, true): m_NetManager.RequestAltarBattleStart(); break;
            default: m_UIManager.Notice(TableManager.GetString(NoTicket)); break;
        }
    }

    void OnClickFindOpponent() => AltarRules.FindRival();
}
