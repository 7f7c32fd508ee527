/*
 * Registers samples of the adventure map, its tooltip, the preparation for battle and the result
 * pages. ClearStages brings the shared stage list and account into a known state and returns the
 * next stage, which pages and effects then use. PrepareDeck builds on it for the preparation page,
 * while Team and CreateVictory read stage deck 0 as earlier calls left it. Changes stay in the
 * shared data unless a sample undoes them, so each sample has to set up what it depends on.
 */
using Game;

namespace Workbench;

sealed class AdventureSamples : Samples
{
    const float ResultSeconds = 8;

    public AdventureSamples()
    {
        AddPage<UIAdventure>(static _ => ClearStages());
        AddPage<UIAdventure>(static _ => ClearStages(),
            static page => page.Node.FindBelow("World")!.Get<UICustomButton>()!.Click(), "worlds");
        AddPage<UIAdventure>(static _ => ClearStages(), static page => page.OpenWorldList(EWorldType.Normal, 2),
            "kiln");
        AddPage<UIAdventure>(static _ => ClearStages(32), static page => page.OpenWorldList(EWorldType.Maniac, 1),
            "ahead");
        AddPage<UIAdventure>(static _ =>
        {
            ClearStages();
            // The flag holds only until the second callback, so the page has to read it before
            // that; samples that follow find it false again.
            Data.GetAccount().bRecvMissionStar = true;
        }, static _ => Data.GetAccount().bRecvMissionStar = false, "present-taken");
        AddPage<UIAdventureTooltip>(static page =>
        {
            var stage = ClearStages();
            Screens.ShowUIPage(EUIPage.UIAdventure, stack: true);
            page.Open(stage, -634);
        });
        foreach (var (name, won) in ((string, int)[])[("won", 4), ("next-chapter", 10)])
            AddStrip(nameof(UIAdventure), () =>
            {
                // The effect goes to the first stage that is not cleared: index 4 after 4 wins,
                // index 10 after 10.
                ClearStages(won).nUnlockEffect = 1;
                Screens.ShowUIPage(EUIPage.UIAdventure, stack: true);
            }, name, 12, 0.15f);
        foreach (int scene in Enumerable.Range(0, RoadScenes.Count))
            AddStrip(nameof(UIAdventure), () =>
            {
                ClearStages();
                Screens.ShowUIPage(EUIPage.UIAdventure, stack: true);
                // RoadScenes has to be on the stage by now, so the page is shown first. Scenes
                // count from 0 here but from 1 in the variant's name.
                Engine.Stage.Find<RoadScenes>()!.Play(scene);
            }, $"scene-{scene + 1}", 8, 0.45f);
        AddPage<UIAdventureReady>(static _ => PrepareDeck(0));
        AddPage<UIAdventureReady>(static _ => PrepareDeck(1), variant: "empty");
        AddPage<UIAdventureReady>(static _ =>
        {
            PrepareDeck(0);
            Screens.m_eCurrBattleType = EBattleType.MahaClan;
            Data.GetAccount().cMahaStage = CreateFortress();
        }, variant: "fortress");
        AddPage<UIAdventureReady>(static _ =>
        {
            PrepareDeck(0);
            // Has to follow PrepareDeck, which with maximum values fills the same deck and would
            // overwrite this team.
            Data.GetDeck(ERorazDeckType.Stage, 0)!.Update(WastedBonusTeam());
        }, variant: "in-vain");
        AddPage<UIAdventureResult>(static page => page.SetResult(CreateVictory(), ClearStages()),
            seconds: ResultSeconds);
        // Same result as above, but with 1.2 seconds instead of ResultSeconds, to see the page at
        // an earlier moment.
        AddPage<UIAdventureResult>(static page => page.SetResult(CreateVictory(), ClearStages()), variant: "telling",
            seconds: 1.2f);
        AddPage<UIAdventureResult>(static page =>
        {
            // The flag is up only during SetResult, so the page has to take it into account there,
            // and later samples are not affected.
            UIManager.Instance.m_bTutorial = true;
            page.SetResult(CreateVictory(), ClearStages());
            UIManager.Instance.m_bTutorial = false;
        }, variant: "lesson", seconds: ResultSeconds);
        AddPage<UIAdventureResult>(static page =>
            page.SetResult(new(false, 0, 0, 0) { Team = Team(), Bonus = [] }, ClearStages()), variant: "lost");
        // Integer division numbers the variants: 29 / 30 + 1 gives "end-1" and 89 / 30 + 1 gives
        // "end-3".
        foreach (int won in (int[])[29, 89])
            AddPage<UIAdventureResult>(page =>
                page.SetResult(CreateVictory() with { EndsDifficulty = true }, ClearStages(won)),
                variant: $"end-{won / 30 + 1}", seconds: ResultSeconds);
        Add(nameof(UIAdventureResult), static () =>
        {
            var setup = BattleFilms.FourAgainstFour();
            // The map has to be set before the battle is entered. The result is filled in only
            // once the fight has begun, so that the battle scene exists by then.
            setup.Stage.strMapPath = "Fieldmap_Dark";
            Player.EnterBattle(setup);
            Player.Until(static () => BattleManager.Instance.IsFighting);
            Scene_Game.Instance!.SetGUIRoot(true);
            Screens.GetUI<UIAdventureResult>()!.SetResult(CreateVictory(), ClearStages());
        }, "in-the-marsh", ResultSeconds);
        AddPage<UIMahaClanResult>(static page =>
            page.SetResult(CreateVictory() with { Bonus = null }, CreateFortress()),
            seconds: ResultSeconds);
    }

    /// <summary>
    /// Clears the given number of stages and selects the next one. For 0, clears those before the first boss or, with
    /// maximum values, before the very last stage.
    /// </summary>
    static CStageData ClearStages(int won = 0)
    {
        // The indices below count within this filtered list, not within the full stage list.
        var stages = Data.GetStageList().FindAll(static stage => stage.eType <= EWorldType.Maniac);
        // The result must lie between 1 and stages.Count - 1, because both the stage before it and
        // the stage at it are read below. For the default, this means that the first boss may not
        // be in the very first stage.
        int next = won > 0 ? won : UsesMaxValues
            ? stages.Count - 1
            : stages.FindIndex(static stage => stage.IsExistBoss);
        // The arguments cycle through 3, 2, 1 and through 62, 79, 96 up to 164, so that cleared
        // stages do not look alike.
        foreach (var (i, stage) in stages.Take(next).Index()) stage.UpdateClear(3 - i % 3, 62 + 17 * (i % 7));
        // The list is shared, so stages cleared by a sample with more wins, such as the one with
        // 89, have to be reset here.
        foreach (var stage in stages.Skip(next))
        {
            stage.IsClear = false;
            stage.IsEnable = false;
            stage.nStarCount = 0;
        }
        Data.GetAccount().SetClearAdventure(stages[next - 1].nKey);
        Data.GetAccount().nSelectStageKey = stages[next].nKey;
        return stages[next];
    }

    /// <summary>
    /// Selects a stage deck, with the first helper for deck 0 and none for another. Without maximum
    /// values the deck's members stay as they are.
    /// </summary>
    static void PrepareDeck(int deck)
    {
        ClearStages();
        Data.SetCurrentDeck(ERorazDeckType.Stage, deck);
        Data.SetHelper(deck == 0 ? Data.GetHelperList()[0] : null);
        if (!UsesMaxValues) return;
        foreach (var helper in Data.GetHelperList()) helper.strNickname = GameHarness.LongestName;
        // three of a set, behind the leader with the longest skill text
        var owned = Data.GetInvenRorazList();
        var leader = owned.MaxBy(static roraz => roraz.m_strLeaderSkillDesc.Length)!;
        // Takes the set whose member comes first in the inventory; First throws if no owned roraz
        // belongs to a set.
        var set = owned.Where(static roraz => roraz.m_nDeckSetKey != 0)
            .GroupBy(static roraz => roraz.m_nDeckSetKey).First();
        // Fills deck 0 whichever deck was selected, so the "empty" sample does not get its deck
        // filled here.
        Data.GetDeck(ERorazDeckType.Stage, 0)!.Update([leader.m_nSID, .. set.Select(static roraz => roraz.m_nSID)]);
    }

    /// <summary>Returns a team whose bonuses do not add up, if the player has one.</summary>
    static List<long> WastedBonusTeam()
    {
        var owned = Data.GetInvenRorazList();
        // Tries each leader with up to three members of each set, leaving the leader out of the
        // set, and stops at the first team whose bonus text changes once the leader is taken into
        // account. If there is none, the first owned roraz stands alone with three zeros for the
        // other places.
        return (from leader in owned
                from family in owned
                    .Where(one => one.m_nDeckSetKey != 0 && one != leader)
                    .GroupBy(static one => one.m_nDeckSetKey)
                let team = family.Take(3).Prepend(leader).ToList()
                let sets = DeckTexts.FindSets(team, ERorazDeckType.Stage)
                where DeckTexts.DescribeSets(sets, leader) != DeckTexts.DescribeSets(sets)
                select team.ConvertAll(static one => one.m_nSID)).FirstOrDefault() ?? [owned[0].m_nSID, 0, 0, 0];
    }

    static CStageData CreateFortress()
    {
        var clan = QZO.TBL.table_mahatribe.Data._list[0];
        var stage = new CStageData();
        var titles = Data.GetMahaClanList()
            .Select(static one => CommonUtil.ByLanguage(one.m_strTitle, one.m_strTitle_En));
        stage.InitMahaClan(clan._key, EDifficulty.Special, ChooseText(titles));
        return stage;
    }

    /// <summary>
    /// Entries may be null, so callers that need a certain member have to make sure that the deck
    /// has one there.
    /// </summary>
    static List<BattleResult.Member?> Team() => BattleResult.TeamOf(Data.GetDeck(ERorazDeckType.Stage, 0));

    /// <summary>
    /// Builds a won result for the current stage deck 0. With maximum values the deck's second
    /// place has to be filled, because that member is replaced by a changed copy.
    /// </summary>
    static BattleResult CreateVictory()
    {
        var team = Team();
        // one member has awakened, with the largest gains
        if (UsesMaxValues) team[1] = team[1]! with { Level = -1, Stats = new(0, 0, 0) };
        // Takes each 29th row of the table, so four items come from rows 0, 29, 58 and 87. The
        // second index counts the chosen items only, which gives amounts of 1 to 4.
        var items = QZO.TBL.table_item.Data._list.Where(static (_, i) => i % 29 == 0).Take(UsesMaxValues ? 10 : 4)
            .Select(static (item, i) => new CItemIcon(EItemIconType.Item, item._icon, UsesMaxValues ? 1200 : i + 1, item._key));
        // with maximum values, any experience would lead to the last level, which shows none
        return new(IsWon: true, Stars: UsesMaxValues ? 3 : 2, Coins: UsesMaxValues ? 1_234_500 : 340,
            Exp: UsesMaxValues ? 0 : 6)
        {
            Team = team, Found = [.. items], Bonus = [new(EItemIconType.Goods, nameof(EGoodsType.Coin), 100, 0)],
        };
    }
}
