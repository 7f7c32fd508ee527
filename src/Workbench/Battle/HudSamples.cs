/*
 * Shows the battle overlay in several situations, and the scene in which a skill is used, by
 * playing a battle up to a chosen moment and then adding what should be visible. The callbacks
 * reach the running battle through Battle, so each enters its own before reading from it. Fight
 * also waits until the fighting has begun; only then do the callbacks look up banners in the
 * overlay and fill them with texts from the tables.
 */
using Engine;
using Game;
using QZO.TBL;

namespace Workbench;

/// <summary>The overlay of a real battle. See <see cref="HudFilms"/> for its motion and all types of battle.</summary>
sealed class HudSamples : Samples
{
    const string Hud = "Panel_battle_Hud";

    static BattleManager Battle => BattleManager.Instance;

    public HudSamples()
    {
        Add(Hud, static () =>
        {
            Fight(HudFilms.WithHelper);
            DeBuff.Give("buff_poison", Battle.Opponent.Lineup[0], Battle.Mine.Lineup[0], 0.2f, 500);
            Stage.Find<UIDamageSpawner>()!.Spawn(new(0, 400), UsesMaxValues ? 9_999_999 : 10);
        });
        Add(Hud, static () =>
        {
            Fight(HudFilms.WithHelper with { Auto = true });
            Battle.Mine.Lineup[1].Die(force: true);
            // With one of the team dead, the battle plays on until the helper's skill is ready,
            // the moment this sample is about.
            Player.Until(static () => Battle.IsFighting && Battle.Mine.friendRoraz!.activeSkill!.IsReady);
        }, "helper-wanted");
        Add(Hud, static () =>
        {
            var castle = HudFilms.CreateCastle(items: 4);
            // three scrolls were chosen, the others were bought during the run, and one is used up
            if (UsesMaxValues)
                castle = castle with
                {
                    Items = [(BattleSetupBuilder.Potion, 99),
                        .. BattleSetupBuilder.Scrolls.Select(static (key, i) => (key, 9 * i))],
                };
            Fight(castle);
            ShowBanner("mySkill", Skills);
            ShowBanner("enemySkill", Skills);
            var (set, gives) = ChooseTexts(Sets);
            HudBanners.ShowSet(FindBanner("setDeck"), set, gives, BonusNote);
        }, "castle");
        Add(Hud, static () =>
        {
            Player.EnterBattle(HudFilms.CreateMatch(EBattleType.RankBattle));
            Player.Until(static () => Battle.IsUnderWay);
            var leaders =
                table_roraz_leader_buff.Data._list.Select(static row => CommonUtil.GetRorazBuffDesc(row._key, 5));
            // With maximum values, a second leader text follows the bonus note on a line of its
            // own, which makes the label as tall as it gets here.
            Stage.Find("leaderskill_desc")!.Get<Label>()!.Text =
                ChooseText(leaders) + BonusNote + (UsesMaxValues ? '\n' + ChooseText(leaders) : "");
        }, "ranking");
        Add("UIPopup_UseSkillScene", static () =>
        {
            // With ordinary values each key is 0, and MaxBy returns the first of equals, so the
            // first monster is taken; with maximum values it is the one with the longest skill
            // description.
            var monster = SkillTest.Monsters.MaxBy(static one => UsesMaxValues ? one.m_strSkillDesc.Length : 0)!;
            Player.EnterBattle(SkillTest.CreateSetup(monster.m_nKey));
            Player.Until(static () => Battle.IsUnderWay);
            UIPopup_UseSkillScene.Open(Battle);
        });
    }

    static IEnumerable<(int Name, int Text)> Skills =>
        table_roraz_skill.Data._list.Select(static row => (row._name_key, row._desc_key));
    static IEnumerable<(int Name, int Text)> Sets =>
        table_setdeck.Data._list.Select(static row => (row._name_key, row._desc_key));

    /// <summary>With maximum values, the note that another bonus replaces part of this one; otherwise empty.</summary>
    static string BonusNote => !UsesMaxValues ? "" : LastingBonus.GetWarning([new("one", true, ""), new("other", true, "")],
        [new("one", true, ChooseText(table_roraz.Data._list.Select(static row => row._name_key)))], onNavy: true);

    static void Fight(BattleSetup setup)
    {
        Player.EnterBattle(setup);
        Player.Until(static () => Battle.IsFighting);
    }

    static void ShowBanner(string banner, IEnumerable<(int Name, int Text)> rows)
    {
        var (name, text) = ChooseTexts(rows);
        FindBanner(banner).Show(name, text, Battle.Mine.Team.Slots[0]);
    }

    /// <summary>
    /// Needs the overlay on the stage and a banner of that name below it; otherwise this throws.
    /// </summary>
    static Banner FindBanner(string name) => Stage.Find<Panel_battle_Hud>()!.Node.FindBelow(name)!.Get<Banner>()!;

    /// <summary>
    /// Name and text are chosen independently, so they may come from different rows. The numbers
    /// are put into each text before the choice, which therefore sees the text as it will be
    /// displayed.
    /// </summary>
    static (string Name, string Text) ChooseTexts(IEnumerable<(int Name, int Text)> rows) =>
        (ChooseText(rows.Select(static row => row.Name)),
            ChooseText(rows.Select(static row => CommonUtil.Format(row.Text, 250, 3.5f))));
}
