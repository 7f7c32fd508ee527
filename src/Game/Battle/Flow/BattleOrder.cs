using QZO.TBL;

namespace Game;

/// <summary>All that a battle needs. The same order and the same taps give the same battle.</summary>
public sealed record BattleOrder(EBattleType Type, CStageData Stage, Team Mine)
{
    [KeyOf<table_world>] const int FirstBattleStage = 16000000;

    /// <summary>None where the stage brings its own waves, or the castle its boss.</summary>
    public Team? Opponent { get; init; }
    /// <summary>A friend's monster, which lends its leader bonus and one skill.</summary>
    public CRorazData? Helper { get; init; }
    public int Seed { get; init; }
    /// <summary>How the player has left the two switches.</summary>
    public bool Auto { get; init; }
    public bool SpeedUp { get; init; }
    /// <summary>The first battle, at the altar, or the first in the field.</summary>
    public bool IsLesson { get; init; }
    public bool IsSkillTest { get; init; }

    /// <summary>The potions and scrolls of a run through the castle, and the share of health below which a potion is drunk.</summary>
    public IReadOnlyList<(int Key, int Count)> Items { get; init; } = [];
    public float PotionHPRate { get; init; } = 0.5f;
    /// <summary>Rooms of the castle that are cleared, and of a run that goes on the seconds that are gone.</summary>
    public int CroudPoint { get; init; }
    public long CroudLostSeconds { get; init; }
    /// <summary>When the castle's season ends: after that nobody can take the run up again.</summary>
    public DateTime CroudSeasonEnd { get; init; } = DateTime.MaxValue;

    /// <summary>Which of the player's decks stands at the pond.</summary>
    public int PondDeck { get; init; }

    public static BattleOrder Adventure(int stageKey, Team mine) => new(EBattleType.Adventure, new(stageKey), mine);

    /// <summary>A battle against other players, at the place where that kind is held.</summary>
    public static BattleOrder Versus(Team mine, Team? opponent, EBattleType type = EBattleType.Altar)
    {
        var world = type switch
        {
            EBattleType.RankBattle => EWorldType.RankBattle,
            EBattleType.Friendly => EWorldType.Friendly,
            EBattleType.CroudCastle => EWorldType.Croud,
            EBattleType.BrakkaGo => EWorldType.BrakkaGo,
            EBattleType.PondMoon => EWorldType.PondMoon,
            _ => EWorldType.Altar,
        };
        return new(type, new(table_world.Data._list.Find(row => row._type_1 == (int)world)?._key ?? 0), mine) { Opponent = opponent };
    }

    public static BattleOrder FirstBattle() => new(EBattleType.Altar, new(FirstBattleStage), Team.Of(Keys(SystemValues.LessonTeam)))
    {
        Opponent = Team.Of(Keys(SystemValues.LessonOpponents)), IsLesson = true,
    };

    public static BattleOrder FieldLesson()
    {
        var mine = LessonTeams.Mine();
        mine[0].SetSkillLevel(2, 2);
        return Versus(new(mine), new(LessonTeams.Diri()), EBattleType.BrakkaGo) with { IsLesson = true };
    }

    static IEnumerable<int> Keys(SystemValue[] cells) => cells.Select(static cell => cell.Value);
}
