/*
 * Describes films of battles: entrances, blows, skills, changes of opponent, endings and grounds.
 * All yields one Film at a time, each joining a BattleSetup to a trigger event, an interval and a
 * number of pictures. CloseUp, Stills and Requested supply common settings, which a with
 * expression can still replace. FourAgainstFour is the usual setup, and Aim plays a skill by hand
 * where automatic play is off.
 */
using Game;
using static Game.BattleEventKind;

namespace Workbench;

/// <summary>Films of what every battle shows, whatever its skills.</summary>
sealed class BattleFilms : Films
{
    const int ThreeWaves = 10010104, EndsChapter = 10010110;

    /// <summary>Creates a battle of four against four, with all classes and elements.</summary>
    public static BattleSetup FourAgainstFour(int shape = 2)
    {
        var setup = BattleSetup.Versus(
            CreateTeam(shape, "brookstone", "emberfox", "starowl", "clovercat"),
            CreateTeam(shape, "kettleback", "inkpaw", "dewpop", "honeyjelly"), EBattleType.Friendly);
        // The fixed seed gives each film made from this setup the same starting point for chance.
        return setup with { Auto = true, Seed = 7 };
    }

    protected override IEnumerable<Film> All()
    {
        var eight = FourAgainstFour();
        // Only the player's team is taken over. Adventure creates a new setup, so Auto has to be
        // set again.
        var waves = BattleSetup.Adventure(ThreeWaves, FourAgainstFour().Mine) with { Auto = true };
        // Has no trigger. Eighteen pictures 0.4 seconds apart span 6.8 seconds.
        yield return new("entrance", waves) { Interval = 0.4f, Pictures = 18 };
        yield return new("entrance-altar", eight) { Interval = 0.4f, Pictures = 18 };
        yield return new("fight", eight)
        {
            Trigger = static e => e.Kind == RoundBegins, Interval = 0.5f, Pictures = 24,
        };
        yield return new("fight-fast", eight with { SpeedUp = true })
        {
            Trigger = static e => e.Kind == RoundBegins, Interval = 0.5f, Pictures = 24,
        };
        // Demands no flags at all, so critical blows are left out, and a source that is not
        // ranged.
        yield return CloseUp("blow", eight,
            static e => e is { Kind: Damage, Flags: DamageFlags.None, Source.IsRanged: false });
        // Matches only when Critical is the sole flag; a blow with a further flag does not count.
        yield return CloseUp("critical", eight, static e => e is { Kind: Damage, Flags: DamageFlags.Critical });
        yield return CloseUp("dodge", eight, static e => e.Kind == Dodge);
        yield return CloseUp("heal", eight, static e => e.Kind == BattleEventKind.Heal);
        // While no cast exists the comparison with null is false, so a fall then does not start
        // the film. The with expression replaces the interval and the nine pictures of CloseUp.
        yield return CloseUp("fall", eight, static e => e.Kind == Fall && BattleView.Instance.Cast?.Age > 1) with
        {
            Interval = 0.2f,
            Pictures = 12,
        };
        yield return new("skill", eight) { Trigger = static e => e.Kind == SkillCalled, Pictures = 18 };
        // Automatic play is off, so that Aim decides when the skill is used. The trigger waits for
        // a skill of the player's own team.
        yield return new("skill-aimed", eight with { Auto = false })
        {
            Trigger = static e => e is { Kind: SkillCalled, Unit.IsMyTeam: true }, OnFrame = Aim,
            Interval = 0.2f, Pictures = 18,
        };
        yield return new("next-wave", waves)
        {
            Trigger = static e => e.Kind == RoundEnds, Interval = 0.4f, PicturesBefore = 2, Pictures = 30,
        };
        yield return new("next-wave-fast", waves with { SpeedUp = true })
        {
            Trigger = static e => e.Kind == RoundEnds, Interval = 0.4f, PicturesBefore = 2, Pictures = 24,
        };
        yield return new("next-boss", BattleSetup.Adventure(EndsChapter, FourAgainstFour(shape: 3).Mine) with { Auto = true })
        {
            Trigger = static e => e.Kind == BossComes, Interval = 0.4f, Pictures = 30,
        };
        // These battles come from a request, not from a setup made here. Requested makes the
        // opponent surrender on each frame of fighting, so a round ends without a real fight.
        yield return Requested("next-room", static () => CroudRun.StartOrResume(UIManager.Instance));
        yield return Requested("next-island", static () =>
            NetManager.Instance.RequestPondFindMatchList(0, DataManager.Instance.GetCurDeckIndex(ERorazDeckType.PondMoon)));
        yield return new("next-round", HudFilms.CreateMatch(EBattleType.RankBattle))
        {
            Trigger = static e => e.Kind == RoundEnds, Interval = 0.4f, Pictures = 24,
        };
        // Shape 1 meets shape 3, the reverse of "end" below, where the player's team has shape 3.
        // Versus returns a new setup, so Auto and Seed are given again.
        yield return new("end-lost", BattleSetup.Versus(FourAgainstFour(shape: 1).Mine, FourAgainstFour(shape: 3).Opponent) with { Auto = true, Seed = 7 })
        {
            Trigger = static e => e.Kind == RoundEnds, Interval = 0.4f, PicturesBefore = 1, Pictures = 12,
        };
        // DistinctBy keeps the first row of each map, so a map used by many stages is filmed once.
        foreach (var row in QZO.TBL.table_world.Data._list
            .Where(static row => row._type_1 == (int)EWorldType.Normal)
            .DistinctBy(static row => row._map))
        {
            yield return new("next-clearing-" + row._map, waves with { Stage = new(row._key) })
            {
                Trigger = static e => e.Kind == RoundEnds, Interval = 0.6f, PicturesBefore = -2, Pictures = 6,
            };
        }
        foreach (string scene in Wayside.Names)
            yield return new("way/" + scene, waves)
            {
                Trigger = static e => e.Kind == RoundEnds, OnFrame = _ => Wayside.Bag.PutNext(scene), Interval = 0.2f,
                PicturesBefore = -14, Pictures = 18, Crop = Crop.Strip,
            };
        // Replaces only the player's team; the opponent, Auto and Seed stay those of the shared
        // setup.
        yield return new("end", eight with { Mine = FourAgainstFour(shape: 3).Mine })
        {
            Trigger = static e => e.Kind == RoundEnds, Interval = 0.3f, PicturesBefore = 3, Pictures = 18,
        };
        yield return Stills("small", FourAgainstFour(shape: 1));
        var large = BattleSetup.Versus(
            CreateTeam(3, "plopjelly", "mossgate", "nightveil", "flarewing"),
            CreateTeam(3, "inkpool", "kilndrake", "acornip", "sunwren"));
        yield return Stills("large", large with { Auto = true });
        // Passes no opponent, since a boss of the castle takes that place. The castle point is
        // added below.
        var boss = BattleSetup.Versus(FourAgainstFour(shape: 3).Mine, null, EBattleType.CroudCastle);
        yield return Stills("boss", boss with { CroudPoint = SystemValues.CroudRooms });
        // Goes through all rows of the table, not just the normal worlds, and takes one picture
        // per map instead of three.
        foreach (var row in QZO.TBL.table_world.Data._list.DistinctBy(static row => row._map))
            yield return Stills("ground-" + row._map, eight with { Stage = new(row._key) }) with { Pictures = 1 };
    }

    /// <summary>A battle from the server. Every round is won immediately, to show the next opponent.</summary>
    static Film Requested(string name, Action request) => new(name, FourAgainstFour())
    {
        Request = request, Trigger = static e => e.Kind == RoundEnds, Interval = 0.4f, Pictures = 30,
        OnFrame = static battle => { if (battle.IsFighting) battle.Opponent.Surrender(); },
    };

    static Film CloseUp(string name, BattleSetup setup, Func<BattleEvent, bool> trigger) =>
        new(name, setup) { Trigger = trigger, PicturesBefore = 2, Pictures = 9, Crop = Crop.Field };
    /// <summary>
    /// Three pictures at intervals of 3 seconds cover 6 seconds from the first to the last.
    /// </summary>
    static Film Stills(string name, BattleSetup setup) =>
        new(name, setup) { Trigger = static e => e.Kind == RoundBegins, Interval = 3, Pictures = 3, Crop = Crop.Full };

    /// <summary>Uses the second unit's skill as soon as possible, with perfect timing.</summary>
    static void Aim(BattleManager battle)
    {
        // Called for each frame. Until the circle is open and past PerfectFrom, the other branch
        // aims again with the second unit, so Aim on SkillUse is called repeatedly. The first
        // frame beyond the threshold clicks.
        if (battle.SkillUse.Circle is { IsOpen: true, Progress: > TimingCircle.PerfectFrom } circle)
            circle.OnClickSpirit();
        else battle.SkillUse.Aim(battle.Mine.Lineup[1]);
    }
}
