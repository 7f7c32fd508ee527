/*
 * Builds films in which one skill, helper, item or set of signs can be seen undisturbed. The film
 * builders pair sturdy teams in a seeded match and name each film after its effect. UseSkill and
 * ShowBuffs return the OnFrame callbacks that direct the battle before each frame; they keep their
 * progress in captured variables, so every film needs a callback of its own. The triggers mostly
 * check only the kind of event, and rely on these callbacks to keep other skills from starting.
 */
using Game;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Workbench;

/// <summary>Films of every skill from both sides of the field, every helper and item, and all signs.</summary>
sealed class SkillFilms : Films
{
    const int Health = 50_000;
    /// <summary>
    /// Forever exceeds the 200 seconds after which FilmGallery gives up, so a cooldown or delay of
    /// this length does not end within a film.
    /// </summary>
    const float Approach = 3.2f, Forever = 100_000;

    static readonly string[] friends = ["brookstone", "coalpaw", "podshot", "clovercat"];
    static readonly string[] foes = ["kettleback", "inkpaw", "dewpop", "honeyjelly"];
    static readonly string[] attributeBuffs =
    [
        nameof(roraz_atk_r), nameof(roraz_def_r), nameof(roraz_cri_r), nameof(roraz_mspd_r), nameof(roraz_max_hp_r),
    ];

    /// <summary>
    /// The list is built at once, unlike an iterator, so the setups and callbacks of all skill
    /// films exist before the first battle starts.
    /// </summary>
    protected override IEnumerable<Film> All() =>
        [.. SkillTest.Monsters.SelectMany(FilmsOfSkill), .. FilmsOfHelpers(), .. FilmsOfItems(), FilmOfSigns()];

    static IEnumerable<Film> FilmsOfSkill(CRorazData monster)
    {
        // Cutting two characters turns a model such as "brookstone_2" into the id that CreateTeam
        // expects, which adds the shape again. The friends stand in the order of their classes: a
        // creature of class 3 leaves out "podshot" at index 2, and stands first itself.
        var row = TableManager.GetRoraz(monster.m_nKey)!;
        // it replaces the creature of its class
        var team = CreateSturdyTeam([row._model[..^2], .. friends.Where((_, i) => i != row._roraz_class - 1)]);
        var others = CreateSturdyTeam(foes);
        // Negative values skip the start of the skill: a slow one is shown from 0.75 to 3.5
        // seconds after it begins, others from 0.72 to 2.7 seconds.
        bool isSlow = Skills.Is<ShotSkill>(table_roraz_skill.Data.GetItem(row._skill_key)!._skill_type);
        var ours = new Film("skills/" + EffectName(row._skill_key), Versus(team, others))
        {
            Trigger = static e => e.Kind == SkillBegins, OnFrame = UseSkill(static battle => battle.Mine.leaderRoraz),
            Interval = isSlow ? 0.25f : 0.18f, PicturesBefore = isSlow ? -3 : -4, Crop = Crop.Strip,
        };
        // The copy keeps the trigger and the timing but needs a new UseSkill: the callback of the
        // first film would remember that its skill has been used.
        var theirs = ours with
        {
            Name = "skills-theirs/" + EffectName(row._skill_key),
            Setup = Versus(others, team),
            OnFrame = UseSkill(static battle => battle.Opponent.leaderRoraz),
        };
        return [ours, theirs];
    }

    static IEnumerable<Film> FilmsOfHelpers() =>
        from helper in CreateTeam(2, foes).Slots
        let skill = SystemValues.HelperSkills[TableManager.GetRoraz(helper.m_nKey)!._roraz_class - 1]
        let setup = Versus(CreateSturdyTeam(friends), CreateSturdyTeam(foes)) with { Helper = helper }
        select new Film("helpers/" + EffectName(skill), setup)
        {
            Trigger = static e => e.Kind == SkillCalled, OnFrame = UseSkill(static battle => battle.Mine.friendRoraz),
            Interval = 0.35f, Crop = Crop.Strip,
        };

    static IEnumerable<Film> FilmsOfItems() =>
        from item in table_item.Data._list
        where Enum.IsDefined((ActiveSkillItem.eSkillItemType)item._item_type)
        let setup = Versus(CreateSturdyTeam(friends), CreateSturdyTeam(foes)) with
        {
            // The copy replaces the friendly match that Versus creates, and brings nine pieces of
            // the one item.
            Type = EBattleType.CroudCastle,
            Items = [(item._key, 9)],
            PotionHPRate = 0.9f,
        }
        select new Film("items/" + EffectName(item._type_key), setup)
        {
            // A hit without a source tells an item from a unit's skill. The caster's delay is
            // Forever, so no skill of its own is started here.
            Trigger = static e => e is { Kind: SkillHits, Source: null },
            OnFrame = UseSkill(static battle => battle.Mine.leaderRoraz, after: Forever),
            Interval = 0.12f, PicturesBefore = 3, Pictures = 6, Crop = Crop.Small,
        };

    static Film FilmOfSigns() => new("signs", Versus(CreateSturdyTeam(friends), CreateSturdyTeam(foes)))
    {
        // The last name of the enum is left out, and the attribute buffs follow the others. The
        // pictures are taken 2 to 12 seconds after the round begins.
        Trigger = static e => e.Kind == RoundBegins, Interval = 2, PicturesBefore = -1, Pictures = 6,
        Crop = Crop.Field, OnFrame = ShowBuffs([.. Enum.GetNames<Roraz.eDebuff>()[..^1], .. attributeBuffs]),
    };

    /// <summary>
    /// Takes the part after the last '#', or the whole text if there is none.
    /// </summary>
    static string EffectName(int skillKey) =>
        table_roraz_skill_action.Data.GetItem(skillKey)!._invoke_effect_1.Split('#')[^1];

    static BattleSetup Versus(Team mine, Team theirs) =>
        BattleSetup.Versus(mine, theirs, EBattleType.Friendly) with { Seed = 7 };

    static Team CreateSturdyTeam(string[] ids)
    {
        var team = CreateTeam(2, ids);
        foreach (var monster in team.Slots) monster!.m_cStat.nHP = Health;
        return team;
    }

    /// <summary>
    /// Wounds all units and stops their attacks, except those of a melee caster. The caster uses its skill after the
    /// given number of seconds.
    /// </summary>
    static Action<BattleManager> UseSkill(Func<BattleManager, Roraz?> findCaster, float after = Approach)
    {
        float elapsed = 0;
        bool hasUsedSkill = false;
        return battle =>
        {
            // Time counts only while the battle is fought and the caster exists, so the delay does
            // not run out during the opening.
            if (!battle.IsFighting || findCaster(battle) is not { } caster) return;
            foreach (var unit in battle.Mine.Igrases.Concat(battle.Opponent.Igrases))
            {
                // Repeated before each frame, so that no other unit's skill sets off the trigger,
                // and so that the caster does not start a second one.
                unit.activeSkill!.fCurrCoolTime = Forever;
                // Only on the first fighting frame, while elapsed is still 0; later damage and
                // healing remain visible.
                if (elapsed == 0) unit.CurrHealth = unit.fCurrMaxHealth * 0.6f;
                if (unit != caster || unit.IsRanged) unit.Stop_CoAttackTime();
            }
            elapsed += GameHarness.FrameSeconds;
            // The request below is repeated on each frame until the battle names this unit as the
            // caster, since a single call may not succeed.
            hasUsedSkill |= ReferenceEquals(battle.SkillUse.Caster, caster);
            if (elapsed < after || hasUsedSkill) return;
            // Undoes the cooldown that the loop has just set, and fills the side's SP, so that
            // neither holds back the skill.
            caster.activeSkill!.fCurrCoolTime = 0;
            caster.Side.SP.Value = caster.Side.SP.Max;
            if (caster.IsFriend) battle.SkillUse.ProcessFriendSkill_AI(caster);
            else battle.SkillUse.ProcessAutoSkill_AI(caster);
        };
    }

    /// <summary>Keeps all units in their lines, with one buff each that changes every two seconds.</summary>
    static Action<BattleManager> ShowBuffs(string[] buffs)
    {
        // Starting at half an interval, 60 of 120 frames, puts the changes at about 1, 3 and 5
        // seconds of fighting instead of at its start.
        int interval = (int)MathF.Round(2 / GameHarness.FrameSeconds), frame = interval / 2, round = 0;
        return battle =>
        {
            if (!battle.IsFighting) return;
            bool isDue = frame++ % interval == 0;
            foreach (var (i, unit) in battle.Mine.Igrases.Concat(battle.Opponent.Igrases).Index())
            {
                unit.activeSkill!.fCurrCoolTime = Forever;
                unit.Position = battle.Terrain.GetRorazTerrainPos(unit);
                if (!isDue) continue;
                unit.SubtractAll_Debuff(clearAll: true);
                // Each round moves on by four buffs. With four units a side, round 0 gives buffs 0
                // to 7 and round 1 gives 4 to 11, so what the opponents wore is next seen on the
                // player's team.
                DeBuff.Give(buffs[(round * 4 + i) % buffs.Length], unit, unit, value: 0, Forever);
            }
            if (isDue) round++;
        };
    }
}
