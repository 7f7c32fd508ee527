using Game;
using static Game.BattleEventKind;

namespace Workbench;

/// <summary>What every battle shows, whatever its skills.</summary>
sealed class BattleFilms : Films
{
    const int ThreeWaves = 10010104, EndsChapter = 10010110;

    /// <summary>Four against four, of all classes and elements.</summary>
    public static BattleOrder Eight(int shape = 2)
    {
        var order = BattleOrder.Versus(
            Cast(shape, "brookstone", "emberfox", "starowl", "clovercat"),
            Cast(shape, "kettleback", "inkpaw", "dewpop", "honeyjelly"), EBattleType.Friendly);
        return order with { Auto = true, Seed = 7 };
    }

    protected override IEnumerable<Film> All()
    {
        var eight = Eight();
        var waves = BattleOrder.Adventure(ThreeWaves, Eight().Mine) with { Auto = true };
        yield return new("entrance", waves) { Every = 0.4f, Pictures = 18 };
        yield return new("entrance-altar", eight) { Every = 0.4f, Pictures = 18 };
        yield return new("fight", eight) { At = static e => e.Kind == RoundBegins, Every = 0.5f, Pictures = 24 };
        yield return new("fight-fast", eight with { SpeedUp = true })
        {
            At = static e => e.Kind == RoundBegins, Every = 0.5f, Pictures = 24,
        };
        yield return Close("blow", eight, static e => e is { Kind: Blow, Flags: BlowFlags.None, Source.IsRanged: false });
        yield return Close("critical", eight, static e => e is { Kind: Blow, Flags: BlowFlags.Critical });
        yield return Close("dodge", eight, static e => e.Kind == Dodge);
        yield return Close("heal", eight, static e => e.Kind == BattleEventKind.Heal);
        yield return Close("fall", eight, static e => e.Kind == Fall && BattleView.Instance.Cast?.Age > 1) with
        {
            Every = 0.2f,
            Pictures = 12,
        };
        yield return new("skill", eight) { At = static e => e.Kind == SkillCalled, Pictures = 18 };
        yield return new("skill-aimed", eight with { Auto = false })
        {
            At = static e => e is { Kind: SkillCalled, Unit.IsMyTeam: true }, Direct = Aim, Every = 0.2f, Pictures = 18,
        };
        yield return new("next-wave", waves) { At = static e => e.Kind == RoundEnds, Every = 0.4f, Before = 2, Pictures = 30 };
        yield return new("next-wave-fast", waves with { SpeedUp = true })
        {
            At = static e => e.Kind == RoundEnds, Every = 0.4f, Before = 2, Pictures = 24,
        };
        yield return new("next-boss", BattleOrder.Adventure(EndsChapter, Eight(shape: 3).Mine) with { Auto = true })
        {
            At = static e => e.Kind == BossComes, Every = 0.4f, Pictures = 30,
        };
        yield return Asked("next-room", static () => CroudRun.SetOut(UIManager.Instance));
        yield return Asked("next-island", static () =>
            NetManager.Instance.RequestPondFindMatchList(0, DataManager.Instance.GetCurDeckIndex(ERorazDeckType.PondMoon)));
        yield return new("next-round", HudFilms.Match(EBattleType.RankBattle))
        {
            At = static e => e.Kind == RoundEnds, Every = 0.4f, Pictures = 24,
        };
        yield return new("end-lost", BattleOrder.Versus(Eight(shape: 1).Mine, Eight(shape: 3).Opponent) with { Auto = true, Seed = 7 })
        {
            At = static e => e.Kind == RoundEnds, Every = 0.4f, Before = 1, Pictures = 12,
        };
        foreach (var row in QZO.TBL.table_world.Data._list
            .Where(static row => row._type_1 == (int)EWorldType.Normal)
            .DistinctBy(static row => row._map))
        {
            yield return new("next-clearing-" + row._map, waves with { Stage = new(row._key) })
            {
                At = static e => e.Kind == RoundEnds, Every = 0.6f, Before = -2, Pictures = 6,
            };
        }
        foreach (string scene in Wayside.Names)
            yield return new("way/" + scene, waves)
            {
                At = static e => e.Kind == RoundEnds, Direct = _ => Wayside.Pack.Stack(scene), Every = 0.2f,
                Before = -14, Pictures = 18, Cut = Cut.Strip,
            };
        yield return new("end", eight with { Mine = Eight(shape: 3).Mine })
        {
            At = static e => e.Kind == RoundEnds, Every = 0.3f, Before = 3, Pictures = 18,
        };
        yield return Stills("small", Eight(shape: 1));
        var large = BattleOrder.Versus(
            Cast(3, "plopjelly", "mossgate", "nightveil", "flarewing"),
            Cast(3, "inkpool", "kilndrake", "acornip", "sunwren"));
        yield return Stills("large", large with { Auto = true });
        var boss = BattleOrder.Versus(Eight(shape: 3).Mine, null, EBattleType.CroudCastle);
        yield return Stills("boss", boss with { CroudPoint = SystemValues.CroudRooms });
        foreach (var row in QZO.TBL.table_world.Data._list.DistinctBy(static row => row._map))
            yield return Stills("ground-" + row._map, eight with { Stage = new(row._key) }) with { Pictures = 1 };
    }

    /// <summary>The first round is won at once, and the next opponent is asked for.</summary>
    static Film Asked(string name, Action ask) => new(name, Eight())
    {
        Ask = ask, At = static e => e.Kind == RoundEnds, Every = 0.4f, Pictures = 30,
        Direct = static battle => { if (battle.IsFighting) battle.Opponent.Surrender(); },
    };

    static Film Close(string name, BattleOrder order, Func<BattleEvent, bool> at) =>
        new(name, order) { At = at, Before = 2, Pictures = 9, Cut = Cut.Field };
    static Film Stills(string name, BattleOrder order) =>
        new(name, order) { At = static e => e.Kind == RoundBegins, Every = 3, Pictures = 3, Cut = Cut.Full };

    /// <summary>Calls the second unit's skill as soon as it may, and times it perfectly.</summary>
    static void Aim(BattleManager battle)
    {
        if (battle.SkillUse.Circle is { IsOpen: true, Progress: > TimingCircle.PerfectFrom } circle) circle.OnClickSpirit();
        else battle.SkillUse.Aim(battle.Mine.Lineup[1]);
    }
}
