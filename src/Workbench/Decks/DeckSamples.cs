/*
 * Registers samples of the deck overview, deck details, member picker, skill order and
 * confirmation popups. Decks and creatures come from the shared Data, while opponents are built by
 * CreateRival, which fills them with a team from ChooseTeam. Several samples change shared decks
 * or account values for a moment. ShowDecks and the skill order sample undo this right after
 * filling the page; others leave the undoing to CleanUp.
 */
using Game;

namespace Workbench;

sealed class DeckSamples : Samples
{
    [Text] const int CostsTooMuch = 578, Release = 531, AskReleasePrecious = 604, ReleaseIsFinal = 605;

    static CRorazDeckData Deck => Data.GetDeck(ERorazDeckType.Stage, 0)!;

    /// <summary>
    /// Returns three creatures; with maximum values, a leader and three of a set, with the longest texts.
    /// </summary>
    static List<CRorazData> ChooseTeam()
    {
        // With ordinary values the team is simply the first three creatures owned, or fewer if the
        // player has fewer.
        var owned = Data.GetInvenRorazList();
        if (!UsesMaxValues) return [.. owned.Take(3)];
        var leader = owned.MaxBy(static roraz => roraz.m_strLeaderSkillDesc.Length)!;
        // Each line sharing m_nBase offers its last three creatures, with the leader put in front:
        // a line of five gives a team of four, a line of one a team of two. The team whose set
        // description is longest wins.
        return owned.GroupBy(static roraz => roraz.m_nBase).Select(line => line.TakeLast(3).Prepend(leader).ToList())
            .MaxBy(static team => DeckTexts.DescribeSets(DeckTexts.FindSets(team, ERorazDeckType.MahaClan)).Length)!;
    }

    /// <summary>
    /// Returns two members each of the four families with the longest texts. A new member may complete any of four
    /// sets.
    /// </summary>
    static IEnumerable<CRorazData> FourPairs() => Data.GetInvenRorazList()
        .DistinctBy(static roraz => (roraz.m_nBase, roraz.m_eAttribute))
        .GroupBy(static roraz => roraz.m_nDeckSetKey)
        .OrderByDescending(static family => DeckTexts.DescribeSets(DeckTexts.FindSets([.. family], ERorazDeckType.Croud)).Length)
        .Take(4)
        .SelectMany(static family => family.Take(2));

    /// <summary>Opens the page on which a further member for a deck is chosen.</summary>
    static void OpenPicker(UIPopupRorazEntry page, ERorazDeckType type, IEnumerable<CRorazData> members)
    {
        // A deck made here rather than one from Data, so the player's own decks stay untouched.
        var deck = new CRorazDeckData { eDeckType = type };
        // The closing 0 is the empty place to be filled. Three members give four sids, and the
        // last index, 3, is the slot that the picker opens for.
        deck.SetMembers([.. members.Select(static roraz => roraz.m_nSID), 0]);
        page.OpenEntry(new DeckSlot(deck, deck.listRorazSid.Count - 1));
    }

    /// <summary>
    /// With maximum values the rank argument is ignored in favour of 9,999; hasDeck counts in both
    /// cases.
    /// </summary>
    public static CUserAccount CreateRival(int rank = 24, bool hasDeck = true)
    {
        var rival = new CUserAccount { nAbsoluteRank = UsesMaxValues ? 9_999 : rank, nBrakkaKingRank = UsesMaxValues ? 99_999 : 7 };
        rival.SetOpponent(2, 4, 31, UsesMaxValues ? GameHarness.LongestName : "HoneyPot");
        rival.eAltarGrade = EAltarGrade.Platinum;
        rival.nGetCoin = UsesMaxValues ? 999_999 : 12_400;
        rival.nGetManaPiece = UsesMaxValues ? 9_999 : 180;
        // The losses are derived from the gains and must be set after them: 12,400 coins give
        // 6,200 lost, 180 mana pieces give 90.
        rival.nLoseCoin = rival.nGetCoin / 2;
        rival.nLoseManaPiece = rival.nGetManaPiece / 2;
        rival.nLosePoint = UsesMaxValues ? 120 : 33;
        rival.nGetPoint = rival.nLosePoint;
        // Without a deck the list stays as the new account made it, which the "empty" sample
        // relies on.
        if (hasDeck) rival.listRoraz.AddRange(ChooseTeam());
        return rival;
    }

    /// <summary>Shows the page as if the decks had these members, then restores them for the other samples.</summary>
    static void ShowDecks(UIDeckViewAll page, IEnumerable<CRorazData> members)
    {
        ERorazDeckType[] kinds = [ERorazDeckType.Stage, ERorazDeckType.MahaClan, ERorazDeckType.Attack];
        // ToArray copies the sids before the decks change. Keeping only the list itself would risk
        // saving the replaced members.
        var saved = Array.ConvertAll(kinds,
            static type => (Deck: Data.GetDeck(type, 0)!, Sids: Data.GetDeck(type, 0)!.listRorazSid.ToArray()));
        // Pads with zeros and cuts to four, so each deck gets exactly four sids: members a, b, c
        // become a, b, c, 0, and an empty team becomes four zeros.
        foreach (var (deck, _) in saved)
            deck.SetMembers([.. members.Select(static roraz => roraz.m_nSID).Concat(new long[4]).Take(4)]);
        page.Show(true);
        // The decks are restored at once and not through CleanUp, so the page must have read them
        // by the time Show returns.
        foreach (var (deck, sids) in saved) deck.SetMembers(sids);
    }

    public DeckSamples()
    {
        AddPage<UIDeckViewAll>(after: static page => ShowDecks(page, ChooseTeam()));
        AddPage<UIDeckViewAll>(after: static page => ShowDecks(page, []), variant: "empty");
        AddPage<UIDeckViewAll>(static page => page.SetIsScrollToAttackDeck(), variant: "end", seconds: 1.2f);
        AddPage<UIPopupDeckInfo>(static page => page.OpenSingle(CreateRival(1)));
        AddPage<UIPopupDeckInfo>(static page => page.OpenFriend(CreateRival()), variant: "friend");
        AddPage<UIPopupDeckInfo>(static page => page.OpenFriend(CreateRival(0, hasDeck: false)), variant: "empty");
        AddPage<UIPopupDeckInfo>(static page => page.OpenMatch(CreateRival(3), ERorazDeckType.Stage, 0),
            variant: "match");
        AddPanel<DeckInfoSlot>(nameof(DeckInfoSlot), static card => card.SetUserDeckInfo(CreateRival(), 0, false));
        AddPanel<DeckInfoSlot>(nameof(DeckInfoSlot),
            static card => card.SetUserDeckInfo(CreateRival(), 0, false, ERorazDeckType.Attack), variant: "land");
        AddPanel<DeckInfoSlot>(nameof(DeckInfoSlot), static card =>
        {
            Screens.m_eCurrBattleType = EBattleType.PondMoon;
            card.SetMyDeckInfo(ERorazDeckType.PondMoon, 1, false);
        }, variant: "pond");
        AddPage<UIPopupRorazEntry>(static page => page.OpenEntry(new DeckSlot(Deck, 1)));
        AddPage<UIPopupRorazEntry>(static page =>
        {
            // Remembered first, because the next line overwrites it. With the limit at the deck's
            // present cost, no further cost fits in.
            int limit = Data.GetAccount().nMaxDeckCost;
            Data.GetAccount().nMaxDeckCost = Deck.Cost;
            CleanUp = () => Data.GetAccount().nMaxDeckCost = limit;
            page.OpenEntry(new DeckSlot(Deck, 3));
        }, variant: "full");
        AddPage<UIPopupRorazEntry>(static page =>
            page.OpenEntry(Data.GetBaseItem(CRorazData.SuperMango)!.strName),
            variant: "mango");
        // With maximum values ChooseTeam can return four creatures. Taking three keeps the leader
        // and two of the line.
        AddPage<UIPopupRorazEntry>(static page => OpenPicker(page, ERorazDeckType.MahaClan, ChooseTeam().Take(3)),
            variant: "set");
        AddPage<UIPopupRorazEntry>(static page => OpenPicker(page, ERorazDeckType.Croud, FourPairs()),
            variant: "castle");
        AddPage<UIPopupSkillOrder>(static page =>
        {
            // Ordinary values give the order 2, 0, 1, 0 without repeating; maximum values give 2,
            // 4, 1, 3 with repeating.
            Deck.SetSkillOrder(repeat: UsesMaxValues, 2, UsesMaxValues ? 4 : 0, 1, UsesMaxValues ? 3 : 0);
            page.SetDeckInfo(Deck);
            // This is the player's real deck, so the order is taken back once the page has been
            // filled.
            Deck.ResetSkillOrder();
        });
        AddPage<UIPopupSkillOrder>(static page => page.SetDeckInfo(Data.GetDeck(ERorazDeckType.PondMoon, 1)!),
            variant: "pond");
        AddPage<UIPopupInvenConfirm>(static page => page.SetNoticeMsg(ChooseText(CostsTooMuch)));
        AddPage<UIPopupInvenConfirm>(static page =>
        {
            page.SetFrame(true, null, 0, isDestructive: true);
            page.SetConfirmMsg(ChooseText(AskReleasePrecious), ChooseText(ReleaseIsFinal), ChooseText(Release));
        }, variant: "asking");
        Add(nameof(UIPopupInvenConfirm), static () =>
        {
            // The deck's first member becomes the agent for this sample, so the sale covers the
            // agent, deck members and creatures with cards together. CleanUp holds the former sid,
            // which must be read before the change.
            long envoy = Data.GetAccount().nAgentRorazSID;
            CleanUp = () => Data.GetAccount().nAgentRorazSID = envoy;
            Data.GetAccount().nAgentRorazSID = Deck.Members.First().m_nSID;
            Sale.Offer([.. Deck.Members, .. Data.GetInvenRorazList().Where(static roraz => roraz.HasCards)]);
        }, variant: "farewell");
    }
}
