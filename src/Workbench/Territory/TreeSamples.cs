using Game;
using QZO.TBL;

namespace Workbench;

sealed class TreeSamples : Samples
{
    [KeyOf<table_decoopt>] const int Cottage = 1032, Bench = 1003, TownHall = 10011;
    [KeyOf<table_deckshop>] const int RoyalDeck = 1008;
    const long Seat = 7;

    public TreeSamples()
    {
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () => TreePage(Land()).Init(Guards()));
        Add(nameof(UIPopupBrakkaKingKolvaTree),
            static () => TreePage(Land(), isHidden: true).Init(Guards()), "hidden");
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () => TreePage(new()).Init(null), "diri");
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () => TreePage(Land(), isPublic: true).Init(Guards()), "tower");
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () => TreePage(Land()).Init_Own(), "own");
        Add(nameof(UIPopupBrakkaKingKolvaTree), static () => TreePage(new()).Init_Tutorial(isDiri: true), "lesson");
        Add(nameof(UIPopupBrakkaKolvaTree),
            static () => InZone(Land(), static () => UIPopupBrakkaKolvaTree.Page.Init(0)));
        Add(nameof(UIPopupBrakkaKolvaTree),
            static () => InZone(Land(), static () => UIPopupBrakkaKolvaTree.Page.Init(1)), "family");
        Add(nameof(UIPopupBrakkaKolvaTree),
            static () => InZone(Land(), static () => UIPopupBrakkaKolvaTree.Page.Init_Tower(), isPublic: true),
            "tower");
        Page<UIPopupBrakkaFamily>(before: static page => page.Open(Family()));
        Page<UIPopupBrakkaObject>(before: static page => page.Open(Thing(), null));
        Page<UIPopupBrakkaObjectM>(before: static page => page.Open(Thing()));
        Add(nameof(UIPopupBrakkaObjectDestroy), static () => UIPopupBrakkaObjectDestroy.Open(Thing()));
        Add(nameof(UIBrakkaResult),
            static () =>
                InZone(Land(), static () => UIBrakkaResult.Page.Open(true, TerritoryDialogSamples.AreaName, false)));
        Add(nameof(UIBrakkaResult),
            static () => InZone(new(), static () => UIBrakkaResult.Page.Open(false, Field.fieldZoneName, true)),
            "lost");
        Add(nameof(UIBrakkaResult),
            static () => InZone(new(), static () => UIBrakkaResult.Page.Open(true, Field.fieldZoneName, false, isTooLate: true)),
            "too late");
    }

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    static string Name => Data.GetAccount().strNickname;
    static int Level => Data.GetAccount().nLevel;
    static int Count => UsesMaxValues ? 9_999_999 : 128;

    static KingAreaVO Land() => new()
    {
        owner_account_sid = 2, owner_account_name = Name, owner_account_level = Level,
        owner_avatar_key = (int)EPlayerType.Gabi, owner_tree_sid = Seat,
        owner_harvest_count = Count, tree_account_name_1 = Name, tree_account_level_1 = Level, tree_avatar_key_1 = (int)EPlayerType.Kai,
    };

    static AccountZoneObjVO Thing() => new()
    {
        deploy_key = UsesMaxValues ? Bench : Cottage, deploy_name = UsesMaxValues ? TerritoryDialogSamples.AreaName : "",
        account_name = Name, account_level = Level, avatar_key = (int)EPlayerType.Vez,
    };

    static List<AccountInventoryRorazVO> Team() =>
        LessonTeams.Diri().ConvertAll(static one => new AccountInventoryRorazVO { roraz_key = one.m_nKey });

    static AccountKingDeckVO Guards()
    {
        var team = Team();
        return new()
        {
            kingdeck_key = RoyalDeck, voRoraz1 = team[0], voRoraz2 = team[1], voRoraz3 = team[2], voRoraz4 = team[3],
        };
    }

    static CBrakkaArea Family()
    {
        var area = new CBrakkaArea();
        for (int i = 0; i < (UsesMaxValues ? 4 : 2); i++)
            area.SetFamily(i, i + 1, i + 1, Name, Level, i + 2, Count * (i + 1), Count / (i + 1));
        return area;
    }

    static UIPopupBrakkaKingKolvaTree TreePage(KingAreaVO area, bool isPublic = false, bool isHidden = false)
    {
        InZone(area, static () => { }, isPublic, isHidden);
        return UIPopupBrakkaKingKolvaTree.Page;
    }

    static void InZone(KingAreaVO area, Action open, bool isPublic = false, bool isHidden = false)
    {
        var square = new KingAreaJoinVO
        {
            owner_account_sid = 2, owner_account_name = Name, owner_account_level = Level, owner_avatar_key = 2,
            deploy_sid = Seat,
        };
        AccountZoneObjVO seat = isPublic
            ? new() { sid = Seat, deploy_type = ZoneObjects.Landmark, deploy_key = TownHall }
            : new() { sid = Seat, deploy_type = ZoneObjects.Tree, hidden_flag = isHidden ? 1 : 0 };
        Field.SetZone(isPublic ? 1 : 2, area, square, [seat], Team(), []);
        Field.NameZone(TerritoryDialogSamples.AreaName);
        Data.InitBrakkaDeck([new() { deck_index = 1, kingdeck_key = RoyalDeck }]);
        Data.SetBrakkaDeckIndex(1);
        Data.GetBrakkaDeck()!.Update(Data.GetInvenRorazList().ConvertAll(static roraz => roraz.m_nSID));
        Data.GetAccount().nBrakkaKingRank = UsesMaxValues ? 9999 : 12;
        open();
    }
}
