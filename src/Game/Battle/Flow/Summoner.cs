using Engine;
using QZO.TBL;

namespace Game;

/// <summary>One side of a battle: its units, its SP and its automatic skills.</summary>
public sealed partial class Summoner : Component
{
    const int MaxUnitsOnField = 4;
    const float SortInterval = 1;

    readonly List<Roraz?> unitsBySlot = [];
    BattleManager battle = null!;
    float sinceSorted;

    public ePlayerType PlayerType { get; private set; }
    public Team Team { get; private set; } = Team.Empty;
    /// <summary>The units on the field, including fallen ones. During a round, the front unit comes first.</summary>
    public readonly List<Roraz> Igrases = [];
    /// <summary>The units that have a portrait, in the order of the portraits.</summary>
    public readonly List<Roraz> Lineup = [];
    public Roraz? leaderRoraz { get; private set; }
    public Roraz? friendRoraz { get; private set; }
    /// <summary>The units whose leader skill is active: the leader, then the helper.</summary>
    public List<Roraz> LeaderSkillOwners => Lineup.FindAll(static unit => unit.psvSkillData is not null);
    public SpGauge SP { get; } = new();
    public AutoSkill AutoSkill { get; private set; } = null!;

    bool IsMine => PlayerType == ePlayerType._1;

    public void Init(BattleManager owner, ePlayerType playerType)
    {
        battle = owner;
        PlayerType = playerType;
        AutoSkill = Add<AutoSkill>();
    }

    /// <summary>Returns the unit in a slot of the team, on the field or in reserve.</summary>
    public Roraz? GetRoraz(int slot) => unitsBySlot.ElementAtOrDefault(slot);

    // ---- creating the units

    /// <summary>
    /// Replaces all units with those of a team and lets them enter. The player's first four fight, the others are in
    /// reserve.
    /// </summary>
    /// <param name="bosses">How many units are bosses, counted from the first slot.</param>
    public void InitRoraz(Team team, int bosses = 0, CRorazData? helper = null)
    {
        DetachParent();
        Team = team;
        foreach (var data in team.Slots) unitsBySlot.Add(CreateRoraz(data, IsBoss: Igrases.Count < bosses));
        if (IsMine) SetReserveDeck();
        leaderRoraz = Igrases.FirstOrDefault();
        friendRoraz = CreateRoraz(helper, IsFriend: true);
        Lineup.AddRange(Igrases);
        TakePositions(keepDirection: false);
        SetPassiveSkill();
        AutoSkill.InitSkillList();
    }

    /// <summary>Destroys all units.</summary>
    void DetachParent()
    {
        foreach (var unit in unitsBySlot.Append(friendRoraz))
        {
            if (unit == null) continue;
            battle.Terrain.Remove(unit);
            battle.rorazPoolMgr.standbyRorazList.Remove(unit);
            unit.Node.DestroyNow();
        }
        unitsBySlot.Clear();
        Igrases.Clear();
        Lineup.Clear();
        reserves.Clear();
    }

    /// <summary>Creates a unit, which adds itself to <see cref="Igrases"/>. Null if the slot is empty.</summary>
    Roraz? CreateRoraz(CRorazData? data, bool IsBoss = false, bool IsFriend = false)
    {
        if (data is null) return null;
        if (TableManager.GetRoraz(data.m_nKey) is null)
        {
            if (data.m_nKey != 0) Logger.Error($"no monster has the key {data.m_nKey}");
            return null;
        }
        int index = Igrases.Count;
        var unit = new Node($"{Name}_roraz_{index + 1}({data.m_strName})", Node).Add<Roraz>();
        unit.IsBoss = IsBoss;
        unit.IsFriend = IsFriend;
        unit.InitializeRoraz(data, PlayerType);
        return unit;
    }

    // ---- passives and bonuses

    void SetPassiveSkill()
    {
        foreach (var unit in unitsBySlot.Append(friendRoraz).OfType<Roraz>())
        {
            unit.IsLeader = unit == leaderRoraz;
            if (unit.IsFriend || unit.IsLeader && battle.BattleType != EBattleType.PondMoon) unit.SetPassiveSkill();
            unit.SetOptionCardSkill();
            if (battle.Setup.IsLesson) Lesson.Strengthen(unit, battle.BattleType);
        }
    }

    /// <summary>Starts the passives for a round: all of them, or only those that repeat in every wave.</summary>
    public void EnforcePassiveSkill(bool force)
    {
        // the leader's passives continue even if a reserve has replaced it
        foreach (var unit in Lineup.Prepend(friendRoraz).Prepend(leaderRoraz).OfType<Roraz>().Distinct())
            foreach (var passive in unit.passiveSkillList)
                if (force) passive.OnEnter();
                else if (passive.bLoopWave) passive.OnExecute();
    }

    /// <summary>Gives the bonuses of the team's sets, then those of its territory.</summary>
    public void GiveDeckBonuses()
    {
        foreach (var (key, slots) in Team.SetEffects)
        {
            if (table_setdeck.Data.GetItem(key) is not { } row) continue;
            foreach (var unit in slots.Select(GetRoraz).OfType<Roraz>())
            {
                Give(unit, row._use_key_1, row._use_value_1);
                Give(unit, row._use_key_2, row._use_value_2);
            }
            BattleEvents.Raise(new(BattleEventKind.SetBonus, leaderRoraz, Amount: key));
        }
        foreach (var (effect, value) in Team.DecoBonuses.Concat(Team.DeckBonuses)) GiveAll(effect, value);
    }

    public void GiveAll(string effect, int value) => Lineup.ForEach(unit => Give(unit, effect, value));

    static void Give(Roraz unit, string effect, int value)
    {
        if (!Skills.IsNone(effect)) unit.GiveBonus(effect, value);
    }

    // ---- status

    /// <summary>Counts the units on the field. Fallen ones count until they disappear.</summary>
    public int CountOnField() => Count(static unit => unit.IsActiveAndEnabled && !unit.IsFriend);
    public int CountAlive() => Count(static unit => unit.IsFighting);
    public bool IsInPosition() => Count(static unit => unit.IsFighting && !unit.IsCompleteTeleport) == 0;
    public int LeaderGrade => leaderRoraz != null ? leaderRoraz.RorazData.m_nGrade : 0;
    /// <summary>The total health of the living units, where a unit with full health counts as 1.</summary>
    public float HealthSum() => Igrases.Where(static unit => unit.IsAlive).Sum(static unit => unit.HealthRatio);

    /// <summary>The fraction of its full health that the team has left, from 0 to 1, including reserves.</summary>
    public float HealthFraction()
    {
        List<Roraz> units = [.. unitsBySlot.OfType<Roraz>()];
        return units.Count == 0
            ? 0
            : units.Sum(static unit => unit.fCurrHealth) / units.Sum(static unit => unit.fCurrMaxHealth);
    }

    int Count(Func<Roraz, bool> condition)
    {
        int count = 0;
        foreach (var unit in Igrases) count += condition(unit) ? 1 : 0;
        return count;
    }

    protected override void OnUpdate()
    {
        if (!battle.IsFighting) return;
        sinceSorted += Clock.Delta;
        if (sinceSorted < SortInterval) return;
        sinceSorted = 0;
        // an insertion sort: the front unit comes first, and units at the same position keep their order
        float forward = IsMine ? 1 : -1;
        for (int i = 1; i < Igrases.Count; i++)
            for (int j = i; j > 0 && (Igrases[j].Position.X - Igrases[j - 1].Position.X) * forward > 0; j--)
                (Igrases[j], Igrases[j - 1]) = (Igrases[j - 1], Igrases[j]);
    }
}
