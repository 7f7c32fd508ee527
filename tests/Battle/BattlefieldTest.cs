using Engine;
using EventSystem;
using EventSystem.Msg;
using Game;
using QZO.TBL;
using RorazRow = QZO.TBL.table_roraz.Data.Values;
using SkillRow = QZO.TBL.table_roraz_skill.Data.Values;

namespace Tests.Battle;

/// <summary>Units with round numbers on a bare field. Unless a test says otherwise, nobody dodges and no hit is critical.</summary>
public abstract class BattlefieldTest : StoreTest
{
    /// <summary>Answers the given rolls, then always the highest.</summary>
    sealed class Rigged(Queue<int> rolls) : Random
    {
        public override int Next(int low, int high) => rolls.TryDequeue(out int roll) ? roll : high - 1;
    }

    int nextKey = 100;

    protected readonly List<BattleEvent> Events = [];
    protected static BattleManager Battle => BattleManager.Instance;

    protected BattlefieldTest()
    {
        TableManager.Load(_ => [0, 0, 0, 0]);
        SetField();
        Rolls();
        BattleEvents.Raised += Events.Add;
    }

    public override void Dispose()
    {
        BattleEvents.Raised -= Events.Add;
        base.Dispose();
    }

    /// <summary>An empty field with a round that nobody judges: no clock, no SP that comes back, no skill by itself.</summary>
    protected static void SetField(CStageData? stage = null)
    {
        var random = BattleRandom.Source;
        if (SystemValues.MaxSP.Row is null) Rows(new table_system_value.Data.Values { _key = SystemValues.MaxSP.Key, _value_1 = 10 });
        BattleManager.ReadyBattle(new(EBattleType.Altar, stage ?? new(), Team.Empty), host: null!);
        Battle.Enabled = Battle.Mine.Enabled = Battle.Opponent.Enabled = Battle.Opponent.AutoSkill.IsAutoBattle = false;
        Battle.Fsm.ChangeState(eFSM_Battle_State.Battle);
        Battle.SetSkillCooltimer(true);
        BattleRandom.Source = random;
    }

    protected static void Rolls(params int[] rolls) => BattleRandom.Source = new Rigged(new(rolls));
    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 64));
    protected static void StartAttacking() => Handler.Broadcast(new RoundStarted());
    protected IEnumerable<BattleEvent> Told(BattleEventKind kind) => Events.Where(e => e.Kind == kind);

    /// <summary>Health 1000, attack and defence 100: a hit takes 100. Its skill costs 3 and cools down in 2 s.</summary>
    /// <param name="growth">What its owner has made of it.</param>
    protected Roraz Mine(float x = -1, Action<RorazRow>? shape = null, SkillRow? skill = null,
        Action<Roraz>? role = null, Action<CRorazData>? growth = null) =>
        Unit(ePlayerType._1, x, shape, skill, role, growth);
    protected Roraz Theirs(float x = 1, Action<RorazRow>? shape = null, SkillRow? skill = null,
        Action<Roraz>? role = null, Action<CRorazData>? growth = null) =>
        Unit(ePlayerType._2, x, shape, skill, role, growth);

    Roraz Unit(ePlayerType side, float x, Action<RorazRow>? shape, SkillRow? skill, Action<Roraz>? role,
        Action<CRorazData>? growth)
    {
        var row = new RorazRow
        {
            _key = nextKey += 10, _roraz_class = (byte)ERorazClass.Attacker, _base_hp = 1000, _base_atk = 100, _base_def = 100,
            _base_mspd_r = 200, _n_atk_range = 150, _n_atk_spd = 100, _scale = 100,
        };
        if (skill is not null)
        {
            row._skill_key = row._key;
            skill._key = row._key;
            skill._cost = 3;
            skill._cooltime = 200;
            Rows(skill);
            Rows(new table_roraz_skill_action.Data.Values { _key = row._key, _invoke_effect_1 = "shot" });
        }
        shape?.Invoke(row);
        Rows(row);
        var unit = new Node($"{(side == ePlayerType._1 ? "mine" : "theirs")}{Battle.GetSummoner(side).Igrases.Count}").Add<Roraz>();
        role?.Invoke(unit);
        CRorazData data = new(row._key, 0);
        growth?.Invoke(data);
        unit.InitializeRoraz(data, side);
        unit.Position = new(x, 0, 0);
        unit.Node.Euler = new(0, side == ePlayerType._1 ? 90 : -90, 0);
        Battle.Terrain.RegistRoraz(unit.Allies);
        return unit;
    }
}
