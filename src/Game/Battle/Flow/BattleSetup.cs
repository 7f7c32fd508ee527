using QZO.TBL;

namespace Game;

/// <summary>Everything that a battle needs. The same setup, input and frame times give the same battle.</summary>
public sealed record BattleSetup(EBattleType Type, CStageData Stage, Team Mine)
{
    [KeyOf<table_world>] const int FirstBattleStage = 16000000;

    /// <summary>Null if the stage has its own waves, or if a boss defends the castle room.</summary>
    public Team? Opponent { get; init; }
    /// <summary>A helper, which lends its leader bonus and one skill.</summary>
    public CRorazData? Helper { get; init; }
    public int Seed { get; init; }
    /// <summary>Whether auto battle is on at the start.</summary>
    public bool Auto { get; init; }
    /// <summary>Whether the battle starts at the higher speed.</summary>
    public bool SpeedUp { get; init; }
    /// <summary>True for the first battle, at the altar, and for the first one in the field.</summary>
    public bool IsLesson { get; init; }
    public bool IsSkillTest { get; init; }

    /// <summary>The potions and scrolls for a run through the castle.</summary>
    public IReadOnlyList<(int Key, int Count)> Items { get; init; } = [];
    /// <summary>The fraction of health below which a potion is used.</summary>
    public float PotionHPRate { get; init; } = 0.5f;
    /// <summary>How many rooms of the castle are cleared.</summary>
    public int CroudPoint { get; init; }
    /// <summary>Seconds that a resumed run through the castle has already used, including the penalty.</summary>
    public long CroudLostSeconds { get; init; }
    /// <summary>The end of the castle's season, after which the run cannot be resumed.</summary>
    public DateTime CroudSeasonEnd { get; init; } = DateTime.MaxValue;

    /// <summary>The index of the player's deck that fights at the pond.</summary>
    public int PondDeck { get; init; }

    public static BattleSetup Adventure(int stageKey, Team mine) => new(EBattleType.Adventure, new(stageKey), mine);

    /// <summary>Creates a battle against another team, on the stage for that type of battle.</summary>
    public static BattleSetup Versus(Team mine, Team? opponent, EBattleType type = EBattleType.Altar)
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
        int stageKey = table_world.Data._list.Find(row => row._type_1 == (int)world)?._key ?? 0;
        return new(type, new(stageKey), mine) { Opponent = opponent };
    }

    public static BattleSetup FirstBattle() =>
        new(EBattleType.Altar, new(FirstBattleStage), Team.Of(Keys(SystemValues.LessonTeam)))
        {
            Opponent = Team.Of(Keys(SystemValues.LessonOpponents)), IsLesson = true,
        };

    public static BattleSetup FieldLesson()
    {
        var mine = LessonTeams.Mine();
        mine[0].SetSkillLevel(level: 2, leaderSkillLevel: 2);
        return Versus(new(mine), new(LessonTeams.Diri()), EBattleType.BrakkaGo) with { IsLesson = true };
    }

    static IEnumerable<int> Keys(SystemValue[] cells) => cells.Select(static cell => cell.Value);
}
