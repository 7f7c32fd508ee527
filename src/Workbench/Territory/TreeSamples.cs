/*
 * Registers samples of the territory pages, each a static lambda that builds its data and opens
 * one page in a given state. Most go through OpenInZone, which fills the shared field container,
 * the player's deck and rank, and only then runs the opener. The Create methods build the records,
 * and UsesMaxValues swaps modest values for the widest ones. The tree page is opened by
 * OpenTreePage and initialised by the caller afterwards.
 */
using Game;
using QZO.TBL;

namespace Workbench;

sealed class TreeSamples : Samples
{
    /// <summary>
    /// CreateBuilding takes Cottage, or Bench under UsesMaxValues; TownHall is the landmark that a
    /// public zone has in place of the tree.
    /// </summary>
    [KeyOf<table_decoopt>] const int Cottage = 1032, Bench = 1003, TownHall = 10011;
    [KeyOf<table_deckshop>] const int RoyalDeck = 1008;
    /// <summary>
    /// Ties three records together: the area's owner_tree_sid, the square's deploy_sid and the
    /// seat's sid must agree.
    /// </summary>
    const long SeatSid = 7;

    /// <summary>
    /// The lambdas read UsesMaxValues and the account when they run, not when they are added.
    /// Entries for the same page differ in their last argument.
    /// </summary>
    public TreeSamples()
    {
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () => OpenTreePage(CreateArea()).Init(CreateGuardDeck()));
        Add(nameof(UIPopupBrakkaKingKolvaTree),
            static () => OpenTreePage(CreateArea(), isHidden: true).Init(CreateGuardDeck()), "hidden");
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () => OpenTreePage(new()).Init(null), "diri");
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () =>
            OpenTreePage(CreateArea(), isPublic: true).Init(CreateGuardDeck()), "tower");
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () => OpenTreePage(CreateArea()).Init_Own(), "own");
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () => OpenTreePage(new()).Init_Tutorial(isDiri: true),
            "lesson");
        // Page is fetched in the inner lambda, hence after the zone is set.
        Add(nameof(UIPopupBrakkaKolvaTree),
            static () => OpenInZone(CreateArea(), static () => UIPopupBrakkaKolvaTree.Page.Init(0)));
        Add(nameof(UIPopupBrakkaKolvaTree),
            static () => OpenInZone(CreateArea(), static () => UIPopupBrakkaKolvaTree.Page.Init(1)), "family");
        Add(nameof(UIPopupBrakkaKolvaTree),
            static () =>
                OpenInZone(CreateArea(), static () => UIPopupBrakkaKolvaTree.Page.Init_Tower(), isPublic: true),
            "tower");
        // These pages take their data as an argument and skip OpenInZone, so they set neither zone
        // nor deck.
        AddPage<UIPopupBrakkaFamily>(before: static page => page.Open(CreateFamilyArea()));
        AddPage<UIPopupBrakkaObject>(before: static page => page.Open(CreateBuilding(), null));
        AddPage<UIPopupBrakkaObjectM>(before: static page => page.Open(CreateBuilding()));
        Add(nameof(UIPopupBrakkaObjectDestroy), static () => UIPopupBrakkaObjectDestroy.Open(CreateBuilding()));
        Add(nameof(UIBrakkaResult),
            static () =>
                OpenInZone(CreateArea(), static () =>
                    UIBrakkaResult.Page.Open(true, TerritoryDialogSamples.AreaName, false)));
        // fieldZoneName is read in the inner lambda, after NameZone has run.
        Add(nameof(UIBrakkaResult),
            static () => OpenInZone(new(), static () => UIBrakkaResult.Page.Open(false, Field.fieldZoneName, true)),
            "lost");
        Add(nameof(UIBrakkaResult),
            static () => OpenInZone(new(), static () =>
                UIBrakkaResult.Page.Open(true, Field.fieldZoneName, false, isTooLate: true)),
            "too late");
    }

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    static string Name => Data.GetAccount().strNickname;
    static int Level => Data.GetAccount().nLevel;
    static int Count => UsesMaxValues ? 9_999_999 : 128;

    /// <summary>
    /// Fills only the first tree slot. The owner's sid, 2, matches the square in OpenInZone.
    /// </summary>
    static KingAreaVO CreateArea() => new()
    {
        owner_account_sid = 2, owner_account_name = Name, owner_account_level = Level,
        owner_avatar_key = (int)EPlayerType.Gabi, owner_tree_sid = SeatSid,
        owner_harvest_count = Count, tree_account_name_1 = Name, tree_account_level_1 = Level, tree_avatar_key_1 = (int)EPlayerType.Kai,
    };

    static AccountZoneObjVO CreateBuilding() => new()
    {
        deploy_key = UsesMaxValues ? Bench : Cottage, deploy_name = UsesMaxValues ? TerritoryDialogSamples.AreaName : "",
        account_name = Name, account_level = Level, avatar_key = (int)EPlayerType.Vez,
    };

    static List<AccountInventoryRorazVO> CreateTeam() =>
        LessonTeams.Diri().ConvertAll(static one => new AccountInventoryRorazVO { roraz_key = one.m_nKey });

    /// <summary>
    /// Needs a team of at least four; a shorter list throws at the index.
    /// </summary>
    static AccountKingDeckVO CreateGuardDeck()
    {
        var team = CreateTeam();
        return new()
        {
            kingdeck_key = RoyalDeck, voRoraz1 = team[0], voRoraz2 = team[1], voRoraz3 = team[2], voRoraz4 = team[3],
        };
    }

    /// <summary>
    /// With Count 128, the second family (i = 1) gets 256 and 64; at the maximum, the fourth gets
    /// 39,999,996 and 2,499,999.
    /// </summary>
    static CBrakkaArea CreateFamilyArea()
    {
        var area = new CBrakkaArea();
        for (int i = 0; i < (UsesMaxValues ? 4 : 2); i++)
            area.SetFamily(i, i + 1, i + 1, Name, Level, i + 2, Count * (i + 1), Count / (i + 1));
        return area;
    }

    /// <summary>
    /// The opener is empty because callers choose among Init, Init_Own and Init_Tutorial on the
    /// returned page.
    /// </summary>
    static UIPopupBrakkaKingKolvaTree OpenTreePage(KingAreaVO area, bool isPublic = false, bool isHidden = false)
    {
        OpenInZone(area, static () => { }, isPublic, isHidden);
        return UIPopupBrakkaKingKolvaTree.Page;
    }

    static void OpenInZone(KingAreaVO area, Action open, bool isPublic = false, bool isHidden = false)
    {
        var square = new KingAreaJoinVO
        {
            owner_account_sid = 2, owner_account_name = Name, owner_account_level = Level, owner_avatar_key = 2,
            deploy_sid = SeatSid,
        };
        // isHidden matters only for the tree; a public zone ignores it.
        AccountZoneObjVO seat = isPublic
            ? new() { sid = SeatSid, deploy_type = ZoneObjects.Landmark, deploy_key = TownHall }
            : new() { sid = SeatSid, deploy_type = ZoneObjects.Tree, hidden_flag = isHidden ? 1 : 0 };
        Field.SetZone((int)(isPublic ? EAreaType.Public : EAreaType.Private), area, square, [seat], CreateTeam(), []);
        Field.NameZone(TerritoryDialogSamples.AreaName);
        // The index chosen next must be that of the deck made here, since GetBrakkaDeck() is then
        // used without a null check.
        Data.InitBrakkaDeck([new() { deck_index = 1, kingdeck_key = RoyalDeck }]);
        Data.SetBrakkaDeckIndex(1);
        Data.GetBrakkaDeck()!.Update(Data.GetInvenRorazList().ConvertAll(static roraz => roraz.m_nSID));
        Data.GetAccount().nBrakkaKingRank = UsesMaxValues ? 9999 : 12;
        // Last, so that the page finds zone, deck and rank in place.
        open();
    }
}
