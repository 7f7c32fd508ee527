/*
 * Registers gallery sheets and fills them with example data. The constructor pairs a sheet's name
 * with a fill action, and AddSheet makes a panel sample that stores the panel's root in the shared
 * page field before it runs that action. The fill actions reach their widgets through Find and
 * FillList, which search below that node. LargeNumber and Nickname switch to extreme values when
 * maximum values are asked for, so the same sheets also appear with long content.
 */
using Engine;
using Game;
using QZO.TBL;

namespace Workbench;

/// <summary>The interface's standard widgets in all their states.</summary>
sealed class WidgetSamples : Samples
{
    /// <summary>
    /// Root of the sheet being filled. AddSheet sets it, and Find and FillList depend on it, so
    /// neither can be used before a sheet has been opened.
    /// </summary>
    static Node page = null!;

    static int LargeNumber => UsesMaxValues ? 99_999 : 1_240;
    static string Nickname => ChooseText("Skylar", GameHarness.LongestName);
    /// <summary>
    /// Evaluated anew on each use, so every enumeration makes fresh objects; Tiles can change the
    /// one it picks without affecting the others.
    /// </summary>
    static IEnumerable<CBaseRoraz> Kinds => table_roraz.Data._list.Select(static row => new CBaseRoraz(row._key));

    public WidgetSamples()
    {
        AddSheet("Tiles", Tiles);
        AddSheet("Parts", Parts);
        AddSheet("Patterns", Patterns);
        AddSheet("MenuPage",
            static () =>
                Find<UIScrollViewReuse>().Fill(Data.GetInvenRorazList(),
                    static (RorazSlot slot, CRorazData one) => slot.SetData(one)));
        // The type arguments are spelled out because an empty list and a lambda without parameter
        // types give the compiler nothing to infer them from.
        AddSheet("MenuPage",
            static () => Find<UIScrollViewReuse>().Fill<RorazSlot, int>([], static (_, _) => { }), "empty");
        AddSheet("ModePage", ModePage);
    }

    /// <summary>
    /// The page field has to be set before fill runs, since the fill actions look up their widgets
    /// through it.
    /// </summary>
    void AddSheet(string name, Action fill, string variant = "") => AddPanel<Widget>("Gallery/" + name, root =>
    {
        Screens.HideTopMenu();
        page = root.Node;
        fill();
    }, variant);

    /// <summary>
    /// Searches the whole sheet when no name is given, otherwise just below the named node.
    /// Inactive nodes count too, so a widget that starts hidden is found. A name that the sheet
    /// lacks ends in an exception, not in null.
    /// </summary>
    static T Find<T>(string? name = null) where T : class =>
        (name is null ? page : page.FindBelow(name)!).GetInChildren<T>(inactive: true)!;

    /// <summary>
    /// Makes one cell for each state. The actions themselves serve as the list's data: the layout
    /// hands each cell its action, which is then called on that cell. The first layout below the
    /// named node that has a cell name is used, and First throws if there is none.
    /// </summary>
    static void FillList<T>(string name, params Action<T>[] states) where T : Component =>
        page.FindBelow(name)!.GetAllInChildren<Layout>(inactive: true).First(static layout => layout.Cell != "")
            .Fill(states, static (T cell, Action<T> show) => show(cell));

    static void Tiles()
    {
        // Grade 4 of at most 5 is needed here; First throws if the table has no such row.
        var creature = Kinds.First(static kind => kind is { m_nGrade: 4, m_nMaxGrade: 5 });
        creature.m_nAwakeningCount = 2;
        creature.m_nCurExp = 80;
        // Both numbers become the largest in the table, so the experience is exactly at its goal
        // while the digits are as long as they get.
        if (UsesMaxValues)
            creature.m_nCurExp = creature.m_nNextExp = table_roraz_exp.Data._list.Max(static row => row._next_exp);
        // Each action adds one mark or state to a slot that already shows the creature. The last
        // five replace the creature with kinds that differ in rarity or highest grade.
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
        // Adding delegates runs them in order: SetData(creature) comes first and the mark second,
        // so the mark is applied to a filled slot.
        FillList("Creatures", [.. marks.Select(mark => (slot => slot.SetData(creature)) + mark)]);

        var items = table_item.Data._list.Select(static row => new CBaseItem(row._key, 0) { nVolume = UsesMaxValues ? 9_999 : 12 }).ToList();
        var item = items.Find(static item => item.eCategory == EItemCategory.Item)!;
        var card = items.FindLast(static item => item.eCategory == EItemCategory.Card)!;
        Action<ItemTile> pile = tile => tile.SetData(item);
        // As with the creatures, pile + mark fills the tile before marking it. Entries without
        // pile set the tile's whole content themselves.
        FillList("Things", pile, tile => tile.SetData(card),
            tile => tile.ShowRequirement("block_fire", UsesMaxValues ? 9_999 : 52, UsesMaxValues ? 999 : 40), tile => tile.ShowRequirement("crystal_fire", 3, 5),
            pile + (tile => tile.ShowNewMark(true)), pile + (tile => tile.SetFocus(true)), pile + (tile => tile.DisplaySelected(true)),
            pile + (tile => tile.SetDim(true)), pile + (tile => tile.SetLocked(true)), tile => tile.SetAdd(static () => { }));
        Find<Layout>("Faces").Fill(Kinds.DistinctBy(static kind => kind.m_eAttribute).Take(5),
            static (FaceTile face, CBaseRoraz kind) => face.Show(kind));
        Find<Stars>("Stars").Show(4, 6, awakened: 2);
    }

    static void Parts()
    {
        Find<Amount>("Purse").Show(EGoodsType.Coin, Data.GetGoodsCount(EGoodsType.Coin));
        Find<Choice>("Tabs").Mark(1, true);
        Find<StatLine>("Attack").Show(237, 25, 320);
        // With 1,240 this passes -124 and 1,860, with 99,999 it passes -9,999 and 149,998, as
        // integer division drops the fraction.
        Find<StatLine>("Defence").Show(LargeNumber, -LargeNumber / 10, LargeNumber * 3 / 2);
        // The change runs from 849 to 1,240 normally, and from 99,608 to 99,999 with maximum
        // values.
        Find<StatLine>("Health").ShowChange(LargeNumber - 391, LargeNumber);
        Find<Gauge>("Cost").Show(27, 36, freed: 8);
        Find<Stepper>("Stepper").Show(UsesMaxValues ? 9_999 : 12, 1, 9_999);
    }

    static void Patterns()
    {
        // The rows cover a leader, the player's own entry and a faded one with rank and score 0.
        FillList<PlayerRow>("Players",
            row => row.Show(1, "Grade_Master", 51, "HoneyPot", LargeNumber * 4),
            row => row.Show(LargeNumber, "Grade_Gold", 12, Nickname, LargeNumber * 10, isMe: true),
            row => { row.Show(0, "Grade_Bronze", 19, "Woodpecker", 0); row.SetStyle(golden: false, faded: true); });
        FillList<PrizeTile>("Prizes",
            prize => prize.Show(EGoodsType.Kolva, 5), prize => prize.Show("icon-egg"),
            prize => prize.Show(EGoodsType.Coin, LargeNumber * 10),
            prize => prize.Show(new CItemIcon(EItemIconType.Roraz, Kinds.First().m_strIconName, 1, 0)),
            prize => prize.ShowUnknown(), prize => prize.ShowMissed(), prize => prize.Show(EGoodsType.Heart, 3, received: true));
        Find<PriceButton>("Cheap").Show(EGoodsType.Coin, UsesMaxValues ? 2_300_000 : 500);
        Find<PriceButton>("Golden").Show(EGoodsType.Kolva, 40);
        Find<PriceButton>("Dear").Show(EGoodsType.Heart, LargeNumber);
        Find<PriceButton>("CanPay").Show(EGoodsType.Banana, 5);
        Find<PriceButton>("CannotPay").Show(EGoodsType.Kolva, LargeNumber * 100);
        Find<Countdown>("Days").Show(300_000);
        Find<Countdown>("Seconds").Show(UsesMaxValues ? 400_000 : 48_247);
        Find<Countdown>("Minutes").Show(300);
        FillList<Amount>("Changes", one => one.ShowChange("Exp", 320), one => one.ShowChange("Coin", LargeNumber),
            one => one.ShowChange("ManaPiece", -40));
    }

    static void ModePage()
    {
        Find<Layout>("Guests")
            .Fill(["barkhorn_3", "thistlecat_3"], static (Standee guest, string model) => guest.Show(model));
        // Integer division makes the numbers fall with the rank: with 1,240, rank 1 gets 60 and
        // 12,400, and rank 100 gets 10 and 124. Rank 5 is shown as the player's own row.
        Find<UIScrollViewReuse>().Fill(Enumerable.Range(1, 100), static (PlayerRow row, int rank) =>
            row.Show(rank, "Grade_Gold", 60 - rank / 2, Nickname, LargeNumber * 10 / rank, isMe: rank == 5));
        Find<PriceButton>().Show(EGoodsType.Banana, 5);
    }
}
