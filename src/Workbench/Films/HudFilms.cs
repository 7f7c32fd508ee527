using Game;
using static Game.BattleEventKind;

namespace Workbench;

/// <summary>The overlay in every kind of battle, and its own moments.</summary>
sealed class HudFilms : Films
{
    const int ThreeWaves = 10010104;

    public static BattleOrder WithHelper =>
        BattleOrder.Adventure(ThreeWaves, BattleFilms.Eight().Mine) with { Helper = Cast(3, "sunwren").Slots[0] };

    public static BattleOrder Match(EBattleType type)
    {
        var visitors = BattleFilms.Eight().Opponent! with { Name = Visitor.LongestName };
        return BattleOrder.Versus(BattleFilms.Eight().Mine, visitors, type) with { Seed = 7 };
    }

    public static BattleOrder Castle(int items) =>
        Match(EBattleType.CroudCastle) with { Items = [.. new[] { HandOver.Potion, 6600201, 6600301 }.Select(key => (key, items))] };

    protected override IEnumerable<Film> All()
    {
        var clan = new CStageData();
        clan.InitMahaClan(QZO.TBL.table_mahatribe.Data._list[0]._key, default, "");
        var sets = Cast(2, "emberfox", "emberfox", "emberfox", "starowl").WithSets();
        yield return Whole("adventure", WithHelper);
        yield return Whole("clan", new(EBattleType.MahaClan, clan, sets));
        yield return Whole("castle", Castle(items: 4));
        yield return Whole("castle-boss", Castle(items: 4) with { Opponent = null, CroudPoint = SystemValues.CroudRooms });
        yield return Whole("sets", BattleOrder.Versus(sets, sets));
        yield return Whole("first-battle", BattleOrder.FirstBattle());
        yield return Whole("lesson", BattleOrder.FieldLesson());
        EBattleType[] duels =
        [
            EBattleType.Altar, EBattleType.RankBattle, EBattleType.Friendly, EBattleType.BrakkaGo, EBattleType.PondMoon,
        ];
        foreach (var type in duels) yield return Whole(type.ToString().ToLowerInvariant(), Match(type));

        yield return Aimed("perfect", TimingCircle.PerfectFrom);
        yield return Aimed("good", 0.3f);
        yield return new("hud-friend", WithHelper)
        {
            At = static e => e is { Kind: SkillCalled, Unit.IsFriend: true }, Every = 0.6f, Before = 1, Pictures = 6,
            Direct = static battle => battle.Controls.ClickActiveSkill(battle.Mine.friendRoraz!),
        };
        yield return new("hud-round-won", Match(EBattleType.RankBattle))
        {
            At = static e => e.Kind == RoundEnds, Every = 1.2f, Before = 2, Pictures = 12,
        };
        yield return new("hud-moon", Match(EBattleType.PondMoon))
        {
            At = static e => e.Kind == PondBonus, Every = 0.7f, Pictures = 3, Cut = Cut.Full,
            Direct = static battle => { if (battle.IsFighting) battle.Clock.Step(0.5f); },
        };
        yield return new("hud-defeat", WithHelper)
        {
            At = static e => e.Kind == Fall, Every = 1.5f, Pictures = 3, Cut = Cut.Full,
            Direct = static battle => { if (battle.IsFighting) battle.Mine.Surrender(); },
        };
    }

    static Film Whole(string name, BattleOrder order) =>
        new("hud-" + name, order with { Auto = true }) { Every = 3.3f, Before = -1, Pictures = 6 };

    static Film Aimed(string name, float tap) => new("hud-" + name, Match(EBattleType.Altar))
    {
        At = static e => e is { Kind: SkillCalled, Unit.IsMyTeam: true }, Every = 0.3f, Before = 1,
        Direct = battle =>
        {
            if (battle.SkillUse.Circle.IsOpen && battle.SkillUse.Circle.Progress > tap) battle.Controls.OnClickSpirit();
            else battle.Controls.ClickActiveSkill(battle.Mine.Lineup[1]);
        },
    };
}
