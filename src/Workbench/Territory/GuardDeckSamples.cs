/*
 * Shows the popups for guard decks and their members, and supplies decks to other samples.
 * GiveDecks builds the decks from the player's inventory and replaces the client's list; CleanUp
 * then requests the server's list again. AddWithDecks runs GiveDecks before a popup opens, because
 * OpenSlot needs the deck to exist. The three constants are the deck numbers by which samples
 * refer to them.
 */
using Game;
using QZO.TBL;

namespace Workbench;

sealed class GuardDeckSamples : Samples
{
    [Text] const int SendTreeGuide = 81106, MeadowDeck = 81062;

    /// <summary>
    /// GuardDeck has to stay the highest, since the extra empty decks are numbered from GuardDeck +
    /// 1.
    /// </summary>
    public const int PlainDeck = 1, FireDeck = 2, GuardDeck = 3;

    /// <summary>Name of an area; with maximum values, with the 24 letters that the server allows.</summary>
    public static string LandName => GameHarness.NameOverride ?? (UsesMaxValues
        ? CommonUtil.ByLanguage("마을끝커다란느티나무아래에있는우리들의비밀놀이터", "UnderTheBigOldElmAtWorld") : CommonUtil.ByLanguage("하늘이네마당", "SkylarsYard"));

    /// <summary>
    /// Gives the client a full deck, one without a leader and one on guard. With maximum values, also adds an empty
    /// one of every kind.
    /// </summary>
    public static void GiveDecks()
    {
        // With maximum values, the longest leader skill texts come first; otherwise all sort keys
        // are 0 and the inventory's order remains.
        var owned = Data.GetInvenRorazList()
            .OrderByDescending(static roraz => UsesMaxValues ? roraz.m_strLeaderSkillDesc.Length : 0).ToList();
        // The first six go to the other two decks, so nobody is in two decks. The null in front
        // leaves slot 0 empty, and up to two Fire members follow.
        var fiery = owned.Skip(6).Where(static roraz => roraz.m_eAttribute == EAttribute.Fire).Take(2).Prepend(null);
        var kinds = table_deckshop.Data._list;
        var withLongestText = kinds.MaxBy(static kind => TableManager.GetString(kind._desc_key).Length)!;
        List<AccountKingDeckVO> decks =
        [
            CreateDeck(PlainDeck, kinds[0], owned.Take(4)),
            CreateDeck(FireDeck, kinds[2], fiery),
            CreateDeck(GuardDeck, UsesMaxValues ? withLongestText : kinds[1], owned.Skip(4).Take(2)),
        ];
        // Index 2 is GuardDeck, because the list starts with deck number 1.
        decks[2].use_deck = true;
        decks[2].deck_name = LandName;
        if (UsesMaxValues) decks.AddRange(kinds.Select(static (kind, i) => CreateDeck(GuardDeck + 1 + i, kind, [])));
        Data.InitBrakkaDeck(decks);
        // Added with +=, so that callers can combine it with steps of their own.
        CleanUp += static () => Player.Ask(new ReqKingDeckList());
    }

    static AccountKingDeckVO CreateDeck(int index, table_deckshop.Data.Values kind, IEnumerable<CRorazData?> members)
    {
        // A null member becomes 0, and four zeros at the end guarantee four values: null, A, B
        // gives 0, A, B, 0.
        long[] sids = [.. members.Select(static roraz => roraz?.m_nSID ?? 0), 0, 0, 0, 0];
        return new()
        {
            deck_index = index, kingdeck_key = kind._key, skill_order1 = index == PlainDeck ? 1 : 0,
            roraz1_inven_sid = sids[0], roraz2_inven_sid = sids[1], roraz3_inven_sid = sids[2], roraz4_inven_sid = sids[3],
        };
    }

    void AddWithDecks(EUIPage page, Action open, string variant = "") =>
        Add(page.ToString(), GiveDecks + open, variant);

    static void OpenSlot(int deck, int slot) => new DeckSlot(Data.GetBrakkaDeck(deck)!, slot).Open();

    public GuardDeckSamples()
    {
        AddPage<UIPopupBrakkaDeckList>(static page =>
        {
            // Opened before GiveDecks, the reverse of AddWithDecks, because the server's list
            // would otherwise replace the invented decks.
            page.Open(showSelect: true, guards: LessonTeams.Diri());
            Player.Step(); // the server's list arrives first
            GiveDecks();
        });
        AddPage<UIPopupBrakkaDeckList>(static page => page.Open(), variant: "first");
        AddPage<UIPopupBrakkaDeckList>(static page => page.Open_Tutorial(UsesMaxValues ? 4 : 0), variant: "lesson");
        // Slot 0 of FireDeck is the one left empty, while the next two samples open slots that
        // have a member.
        AddWithDecks(EUIPage.UIPopupRorazEntry, static () => OpenSlot(FireDeck, 0), "territory");
        AddWithDecks(EUIPage.UIPopupRorazInfo, static () => OpenSlot(GuardDeck, UsesMaxValues ? 1 : 0), "guard");
        AddWithDecks(EUIPage.UIPopupRorazInfo, static () => OpenSlot(PlainDeck, 1), "territory");
        Add(nameof(UIPopupRorazEntry), static () => LessonTeams.OpenPicker(ChooseText(MeadowDeck), 2), "lesson");
        Add(nameof(UIPopupRorazEntry),
            static () => UIPopupBrakkaSpecifiedRoraz.OpenSpecificRoraz_Tutorial(
                UIBrakkaGOTutorial.Clovercat, ChooseText(SendTreeGuide)),
            "guides");
        AddPages(EUIPage.UIPopupBrakkaDeckBuy);
        AddPage<UIPopupBrakkaSpecifiedRoraz>(static page =>
            page.SetData(UIPopupBrakkaSpecifiedRoraz.Offered, UIPopupBrakkaSpecifiedRoraz.TowerGuide, null));
        AddPage<UIPopupBrakkaSpecifiedRoraz>(static page =>
            page.SetData(UIPopupBrakkaSpecifiedRoraz.NoneFree, UIPopupBrakkaSpecifiedRoraz.TreeGuide, null),
            variant: "none");
        AddPanel<BrakkaUserDeckInfo>(nameof(BrakkaUserDeckInfo),
            static card => card.Init_Toutorial(isDiri: UsesMaxValues));
    }
}
