using Engine;
using Game;
using QZO.TBL;

namespace Workbench;

/// <summary>The interface's standard widgets in all their states.</summary>
sealed class WidgetSamples : Samples
{
    static Node page = null!;

    static int Many => UsesMaxValues ? 99_999 : 1_240;
    static string Nickname => Words("Skylar", GameHarness.LongestName);
    static IEnumerable<CBaseRoraz> Kinds => table_roraz.Data._list.Select(static row => new CBaseRoraz(row._key));

    public WidgetSamples()
    {
        Sheet("Tiles", Tiles);
        Sheet("Parts", Parts);
        Sheet("Patterns", Patterns);
        Sheet("MenuPage",
            static () =>
                The<UIScrollViewReuse>().Fill(Data.GetInvenRorazList(),
                    static (RorazSlot slot, CRorazData one) => slot.SetData(one)));
        Sheet("MenuPage",
            static () => The<UIScrollViewReuse>().Fill<RorazSlot, int>([], static (_, _) => { }), "empty");
        Sheet("ModePage", ModePage);
    }

    void Sheet(string name, Action fill, string variant = "") => Panel<Widget>("Gallery/" + name, root =>
    {
        Screens.HideTopMenu();
        page = root.Node;
        fill();
    }, variant);

    static T The<T>(string? name = null) where T : class =>
        (name is null ? page : page.FindBelow(name)!).GetInChildren<T>(inactive: true)!;

    static void Each<T>(string name, params Action<T>[] states) where T : Component =>
        page.FindBelow(name)!.GetAllInChildren<Layout>(inactive: true).First(static layout => layout.Cell != "")
            .Fill(states, static (T cell, Action<T> show) => show(cell));

    static void Tiles()
    {
        var one = Kinds.First(static kind => kind is { m_nGrade: 4, m_nMaxGrade: 5 });
        one.m_nAwakeningCount = 2;
        one.m_nCurExp = 80;
        if (UsesMaxValues)
            one.m_nCurExp = one.m_nNextExp = table_roraz_exp.Data._list.Max(static row => row._next_exp);
        Action<RorazSlot>[] marks =
        [
            slot => slot.ShowNewMark(true), slot => slot.SetCheckInDeck(true), slot => slot.SetFocus(true),
            slot => slot.DisplaySelected(true), slot => slot.SetLeader(true), slot => slot.SetLocked(true), slot => slot.SetDim(true),
            slot => slot.DisplayExpGauge(true), slot => slot.SetHelper(false, Nickname, true),
            slot => slot.SetHelper(true, Nickname, false),
            slot => slot.SetCheckBrakkaDeck(true, true, false), slot => slot.Conceal(),
            slot => slot.SetEmpty(), slot => slot.SetEmpty(static () => { }), slot => slot.SetAdd(static () => { }),
            .. Kinds.DistinctBy(static kind => (kind.m_eRarity, kind.m_nMaxGrade)).Take(5)
                .Select<CBaseRoraz, Action<RorazSlot>>(static kind => slot => slot.SetData(kind)),
        ];
        Each("Creatures", [.. marks.Select(mark => (slot => slot.SetData(one)) + mark)]);

        var items = table_item.Data._list.Select(static row => new CBaseItem(row._key, 0) { nVolume = UsesMaxValues ? 9_999 : 12 }).ToList();
        var thing = items.Find(static item => item.eCategory == EItemCategory.Item)!;
        var card = items.FindLast(static item => item.eCategory == EItemCategory.Card)!;
        Action<ItemTile> pile = tile => tile.SetData(thing);
        Each("Things", pile, tile => tile.SetData(card),
            tile => tile.SetNeed("block_fire", UsesMaxValues ? 9_999 : 52, UsesMaxValues ? 999 : 40), tile => tile.SetNeed("crystal_fire", 3, 5),
            pile + (tile => tile.ShowNewMark(true)), pile + (tile => tile.SetFocus(true)), pile + (tile => tile.DisplaySelected(true)),
            pile + (tile => tile.SetDim(true)), pile + (tile => tile.SetLocked(true)), tile => tile.SetAdd(static () => { }));
        The<Layout>("Faces").Fill(Kinds.DistinctBy(static kind => kind.m_eAttribute).Take(5),
            static (FaceTile face, CBaseRoraz kind) => face.Show(kind));
        The<Stars>("Stars").Show(4, 6, awakened: 2);
    }

    static void Parts()
    {
        The<Amount>("Purse").Show(EGoodsType.Coin, Data.GetGoodsCount(EGoodsType.Coin));
        The<Choice>("Tabs").Mark(1, true);
        The<StatLine>("Attack").Show(237, 25, 320);
        The<StatLine>("Defence").Show(Many, -Many / 10, Many * 3 / 2);
        The<StatLine>("Health").ShowChange(Many - 391, Many);
        The<Gauge>("Cost").Show(27, 36, freed: 8);
        The<Stepper>("Stepper").Show(UsesMaxValues ? 9_999 : 12, 1, 9_999);
    }

    static void Patterns()
    {
        Each<PlayerRow>("Players",
            row => row.Show(1, "Grade_Master", 51, "HoneyPot", Many * 4),
            row => row.Show(Many, "Grade_Gold", 12, Nickname, Many * 10, isMe: true),
            row => { row.Show(0, "Grade_Bronze", 19, "Woodpecker", 0); row.SetStyle(golden: false, faded: true); });
        Each<PrizeTile>("Prizes",
            prize => prize.Show(EGoodsType.Kolva, 5), prize => prize.Show("icon-egg"), prize => prize.Show(EGoodsType.Coin, Many * 10),
            prize => prize.Show(new CItemIcon(EItemIconType.Roraz, Kinds.First().m_strIconName, 1, 0)),
            prize => prize.ShowUnknown(), prize => prize.ShowMissed(), prize => prize.Show(EGoodsType.Heart, 3, received: true));
        The<PriceButton>("Cheap").Show(EGoodsType.Coin, UsesMaxValues ? 2_300_000 : 500);
        The<PriceButton>("Golden").Show(EGoodsType.Kolva, 40);
        The<PriceButton>("Dear").Show(EGoodsType.Heart, Many);
        The<PriceButton>("CanPay").Show(EGoodsType.Banana, 5);
        The<PriceButton>("CannotPay").Show(EGoodsType.Kolva, Many * 100);
        The<Countdown>("Days").Show(300_000);
        The<Countdown>("Seconds").Show(UsesMaxValues ? 400_000 : 48_247);
        The<Countdown>("Minutes").Show(300);
        Each<Amount>("Changes", one => one.ShowChange("Exp", 320), one => one.ShowChange("Coin", Many),
            one => one.ShowChange("ManaPiece", -40));
    }

    static void ModePage()
    {
        The<Layout>("Guests")
            .Fill(["barkhorn_3", "thistlecat_3"], static (Standee guest, string model) => guest.Show(model));
        The<UIScrollViewReuse>().Fill(Enumerable.Range(1, 100), static (PlayerRow row, int place) =>
            row.Show(place, "Grade_Gold", 60 - place / 2, Nickname, Many * 10 / place, isMe: place == 5));
        The<PriceButton>().Show(EGoodsType.Banana, 5);
    }
}
