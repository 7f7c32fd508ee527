using Engine;
using EventSystem;
using EventSystem.Msg;
using Game;
using QZO.TBL;
using RorazRow = QZO.TBL.table_roraz.Data.Values;
using SkillRow = QZO.TBL.table_roraz_skill.Data.Values;

namespace Tests.Battle;

/// <summary>
/// Base class of tests with single units, which have round numbers, on an empty field. No hit is dodged or critical,
/// unless a test changes that.
/// </summary>
public abstract class BattlefieldTest : StoreTest
{
    /// <summary>Returns the given rolls, and then always the highest possible one.</summary>
    sealed class FixedRandom(Queue<int> rolls) : Random
    {
        public override int Next(int low, int high) => rolls.TryDequeue(out int roll) ? roll : high - 1;
    }

    int nextKey = 100;

    protected readonly List<BattleEvent> Events = [];
    protected static BattleManager Battle => BattleManager.Instance;

    protected BattlefieldTest()
    {
        SetField();
        SetRolls();
        BattleEvents.Raised += Events.Add;
    }

    public override void Dispose()
    {
        BattleEvents.Raised -= Events.Add;
        base.Dispose();
    }

    /// <summary>
    /// Creates an empty field with a round that never ends: the clock stands still, SP do not regenerate, and no skill
    /// is used automatically.
    /// </summary>
    protected static void SetField(CStageData? stage = null)
    {
        var random = BattleRandom.Source;
        if (SystemValues.MaxSP.Row is null)
            AddRows(new table_system_value.Data.Values { _key = SystemValues.MaxSP.Key, _value_1 = 10 });
        BattleManager.ReadyBattle(new(EBattleType.Altar, stage ?? new(), Team.Empty), host: null!);
        Battle.Enabled = false;
        Battle.Mine.Enabled = false;
        Battle.Opponent.Enabled = false;
        Battle.Opponent.AutoSkill.IsAutoBattle = false;
        Battle.Fsm.ChangeState(eFSM_Battle_State.Battle);
        Battle.SetSkillCooltimer(true);
        BattleRandom.Source = random;
    }

    /// <summary>Sets the next rolls. All later ones are the highest possible.</summary>
    protected static void SetRolls(params int[] rolls) => BattleRandom.Source = new FixedRandom(new(rolls));
    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 64));
    protected static void StartAttacking() => Handler.Broadcast(new RoundStarted());
    protected IEnumerable<BattleEvent> EventsOf(BattleEventKind kind) => Events.Where(e => e.Kind == kind);

    /// <summary>
    /// Creates a unit on the player's side, with 1000 health, 100 attack and 100 defence, so that a hit deals 100
    /// damage. Its skill costs 3 SP and has a cooldown of 2 s.
    /// </summary>
    /// <param name="setRole">Sets flags such as <see cref="Roraz.IsBoss"/> before the unit is set up.</param>
    /// <param name="setData">Changes the monster, for example its level.</param>
    protected Roraz AddAlly(float x = -1, Action<RorazRow>? setRow = null, SkillRow? skill = null,
        Action<Roraz>? setRole = null, Action<CRorazData>? setData = null) =>
        CreateUnit(ePlayerType._1, x, setRow, skill, setRole, setData);
    /// <summary>Creates such a unit on the opponent's side.</summary>
    protected Roraz AddEnemy(float x = 1, Action<RorazRow>? setRow = null, SkillRow? skill = null,
        Action<Roraz>? setRole = null, Action<CRorazData>? setData = null) =>
        CreateUnit(ePlayerType._2, x, setRow, skill, setRole, setData);

    Roraz CreateUnit(ePlayerType side, float x, Action<RorazRow>? setRow, SkillRow? skill, Action<Roraz>? setRole,
        Action<CRorazData>? setData)
    {
        var row = new RorazRow
        {
            _key = nextKey += 10, _roraz_class = (byte)ERorazClass.Attacker,
            _base_hp = 1000, _base_atk = 100, _base_def = 100,
            _base_mspd_r = 200, _n_atk_range = 150, _n_atk_spd = 100, _scale = 100,
        };
        if (skill is not null)
        {
            row._skill_key = row._key;
            skill._key = row._key;
            skill._cost = 3;
            skill._cooltime = 200;
            AddRows(skill);
            AddRows(new table_roraz_skill_action.Data.Values { _key = row._key, _invoke_effect_1 = "shot" });
        }
        setRow?.Invoke(row);
        AddRows(row);
        int index = Battle.GetSummoner(side).Igrases.Count;
        var unit = new Node($"{(side == ePlayerType._1 ? "mine" : "theirs")}{index}").Add<Roraz>();
        setRole?.Invoke(unit);
        CRorazData data = new(row._key, 0);
        setData?.Invoke(data);
        unit.InitializeRoraz(data, side);
        unit.Position = new(x, 0, 0);
        unit.Node.Euler = new(0, side == ePlayerType._1 ? 90 : -90, 0);
        Battle.Terrain.RegistRoraz(unit.Allies);
        return unit;
    }
}
