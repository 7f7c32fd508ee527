/*
 * Describes films of staged battles, each made of a battle order, the event it is timed by, and an
 * action that steers the battle. All yields them in turn: skills, helpers, items, and one parade
 * of signs. Use and Parade build the steering actions, which count on being called once per frame
 * because they measure time in Visitor.FrameSeconds. Their counters live in the returned action,
 * so each film needs a new one and cannot share it with another battle.
 */
using Game;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Desktop;

/// <summary>Every skill from both sides of the field, every helper and item, and all signs.</summary>
sealed class SkillFilms : Films
{
    const int Health = 50_000;
    const float LinesMeet = 3.2f, Forever = 100_000;

    static readonly string[] friends = ["brookstone", "coalpaw", "podshot", "clovercat"], foes = ["kettleback", "inkpaw", "dewpop", "honeyjelly"];

    protected override IEnumerable<Film> All()
    {
        foreach (var monster in SkillTest.Monsters)
        {
            // The last two characters of the model name are cut off to get an id like those in
            // friends. Classes count from 1: a monster of class 2 replaces coalpaw, and the team
            // becomes that monster, brookstone, podshot and clovercat.
            var row = TableManager.GetRoraz(monster.m_nKey)!;
            // it takes the place of the one of its class
            var (team, others) = (Sturdy([row._model[..^2], .. friends.Where((_, i) => i != row._roraz_class - 1)]), Sturdy(foes));
            string name = Look(row._skill_key);
            yield return Strip("skills/" + name, Versus(team, others), SkillBegins, Use(static battle => battle.Mine.leaderRoraz));
            yield return Strip("skills-theirs/" + name, Versus(others, team), SkillBegins, Use(static battle => battle.Opponent.leaderRoraz));
        }
        foreach (var helper in Cast(2, foes).Slots)
        {
            var order = Versus(Sturdy(friends), Sturdy(foes)) with { Helper = helper };
            // The helper's skill follows from its class, which counts from 1 while the list counts
            // from 0.
            string name = Look(SystemValues.HelperSkills[TableManager.GetRoraz(helper!.m_nKey)!._roraz_class - 1]);
            yield return Strip("helpers/" + name, order, SkillCalled, Use(static battle => battle.Mine.friendRoraz)) with { Every = 0.35f, Before = 0 };
        }
        // Only items whose type is a named value of the enum get a film.
        foreach (var item in table_item.Data._list.Where(static item => Enum.IsDefined((ActiveSkillItem.eSkillItemType)item._item_type)))
        {
            var order = Versus(Sturdy(friends), Sturdy(foes)) with { Type = EBattleType.CroudCastle, Items = [(item._key, 9)], PotionHPRate = 0.9f };
            yield return Strip("items/" + Look(item._type_key), order, SkillHits, Use(static battle => battle.Mine.leaderRoraz)) with
            {
                Every = 0.12f, Pictures = 6, Before = 3, Cut = Cut.Small,
            };
        }
        // The last name of the enum, in order of value, is not a buff to show here; the five names
        // after it are added by hand.
        string[] buffs = [.. Enum.GetNames<Roraz.eDebuff>()[..^1], "roraz_atk_r", "roraz_def_r", "roraz_cri_r", "roraz_mspd_r", "roraz_max_hp_r"];
        yield return new("signs", Versus(Sturdy(friends), Sturdy(foes)))
        {
            At = static e => e.Kind == BuffOn && e.Name == nameof(buff_charmed), Direct = Parade(buffs), Every = 1, Pictures = 12, Cut = Cut.Field,
        };
    }

    /// <summary>
    /// The film is named after the part of the effect behind the last '#', or the whole text if
    /// there is none: "a#b" gives "b".
    /// </summary>
    static string Look(int skillKey) => table_roraz_skill_action.Data.GetItem(skillKey)!._invoke_effect_1.Split('#')[^1];

    static BattleOrder Versus(Team mine, Team theirs) => BattleOrder.Versus(mine, theirs, EBattleType.Friendly) with { Seed = 7 };

    static Team Sturdy(string[] ids)
    {
        var team = Cast(2, ids);
        foreach (var monster in team.Slots) monster!.m_cStat.nHP = Health;
        return team;
    }

    /// <summary>
    /// A SkillBegins event without a unit does not count as the film's moment. These timings are
    /// defaults, which callers replace using "with".
    /// </summary>
    static Film Strip(string name, BattleOrder order, BattleEventKind at, Action<BattleManager> direct) =>
        new(name, order) { At = e => e.Kind == at && (at != SkillBegins || e.Unit != null), Direct = direct, Every = 0.18f, Before = -4, Cut = Cut.Strip };

    /// <summary>Everybody is hurt. When the lines have met they hold their blows, and one unit uses its skill.</summary>
    static Action<BattleManager> Use(Func<BattleManager, Roraz?> star)
    {
        // Doubles as clock and state: 0 means nobody has been hurt yet, below LinesMeet the user
        // waits, from there on it tries its skill, and above Forever it is done.
        float fought = 0;
        return battle =>
        {
            if (!battle.IsFighting || star(battle) is not { } user) return;
            foreach (var unit in battle.Mine.Igrases.Concat(battle.Opponent.Igrases))
            {
                // Set again on each frame for all units, the user included, so no skill becomes
                // ready by itself. The user's own cooldown must therefore be cleared after this
                // loop.
                unit.activeSkill!.fCurrCoolTime = Forever;
                if (fought == 0) unit.CurrHealth = unit.fCurrMaxHealth * 0.6f;
                // Only a user that is not ranged is spared this call.
                if (unit != user || unit.IsRanged) unit.Stop_CoAttackTime();
            }
            // Once the user is seen as the caster, the addition below lifts the clock past
            // Forever, and the skill is not started a second time. Until then each frame tries
            // again.
            if (ReferenceEquals(battle.SkillUse.Caster, user)) fought = Forever;
            if ((fought += Visitor.FrameSeconds) is < LinesMeet or > Forever) return;
            (user.activeSkill!.fCurrCoolTime, user.Side.SP.Value) = (0, user.Side.SP.Max);
            if (user.IsFriend) battle.SkillUse.ProcessFriendSkill_AI(user); else battle.SkillUse.ProcessAutoSkill_AI(user);
        };
    }

    /// <summary>All stand in their lines and carry a buff each; every two seconds they take the next ones.</summary>
    static Action<BattleManager> Parade(string[] buffs)
    {
        // At 30 frames a second, for example, a round would last 60 frames.
        int frame = 0, round = 0, every = (int)MathF.Round(2 / Visitor.FrameSeconds);
        return battle =>
        {
            if (!battle.IsFighting) return;
            // Frames before the fight are not counted, so the first buffs are given on its first
            // frame.
            bool isDue = frame++ % every == 0;
            foreach (var (i, unit) in battle.Mine.Igrases.Concat(battle.Opponent.Igrases).Index())
            {
                (unit.activeSkill!.fCurrCoolTime, unit.Position) = (Forever, battle.Terrain.GetRorazTerrainPos(unit));
                if (!isDue) continue;
                // The old buff has to go first, or buffs would pile up from round to round.
                unit.SubtractAll_Debuff(bClearAll: true);
                // Each round moves on by four names. With four units a side, the first side takes
                // in round 1 the names 4 to 7, which the other side carried in round 0; the
                // remainder wraps around at the end of the list.
                DeBuff.Give(buffs[(round * 4 + i) % buffs.Length], unit, unit, value: 0, Forever);
            }
            if (isDue) round++;
        };
    }
}
