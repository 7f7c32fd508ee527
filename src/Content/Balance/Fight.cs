namespace Content;

/// <summary>
/// A rough battle by the damage formula, without luck: good enough to see whether a stage is fair.
/// </summary>
sealed class Fight(Design design)
{
    // Walking up, the length of a blow and the pause between two waves, in seconds.
    const float Approach = 1.5f, Blow = 0.8f, Pause = 3, Step = 0.1f, Limit = 600;

    // A player's skills add about half to the blows of the team.
    const float Skills = 1.5f;

    /// <param name="bonuses">Rows whose additions in 1/10000 count together.</param>
    sealed class Unit(Row monster, float strength, params Row[] bonuses)
    {
        public readonly int Class = monster.Int("roraz_class");
        public readonly float MaxHealth = Total(monster, strength, bonuses, "hp");
        public readonly float Attack = Total(monster, strength, bonuses, "atk");
        public readonly float Defence = Total(monster, strength, bonuses, "def");
        public readonly float Interval = 100f / monster.Int("n_atk_spd") + Blow;
        public float Health = Total(monster, strength, bonuses, "hp");
        public float Wait;
        public bool Heals;

        static float Total(Row monster, float strength, Row[] bonuses, string what) =>
            monster.Int($"base_{what}") * (strength + bonuses.Sum(bonus => bonus.Int($"{what}_add_r")) / 10000f);
    }

    /// <summary>Seconds until the end, and how much of its health the team has left: 0 when it lost.</summary>
    /// <param name="strength">1 plus what awakening, cards and leaders add to the team.</param>
    public (float Seconds, float Health) Run(IEnumerable<int> team, float strength, int stage)
    {
        var world = design["table_world"].Find(stage)!;
        var deploy = design["table_deploy"].Find(world.Int("deploy_key"))!;
        var friends = team.Select(key => new Unit(Monster(key), strength)).ToList();
        var seconds = 0f;
        for (var wave = 1; wave <= 4; wave++)
        {
            var enemies = Enumerable.Range(1, 4).Select(slot => deploy.Int($"monster_key{wave}_{slot}")).Where(key => key != 0)
                .Select(key => new Unit(Monster(key), 1, world)).ToList();
            if (wave == 4 && deploy.Int("boss_key") != 0)
                enemies.Add(new Unit(Monster(deploy.Int("boss_key")), 1, world, design["table_boss_set"].Find(deploy.Int("boss_set_key"))!));
            if (enemies.Count > 0)
                seconds += Pause + Wave(friends, enemies);
        }
        return (seconds, friends.Sum(unit => Math.Max(0, unit.Health)) / friends.Sum(unit => unit.MaxHealth));

        Row Monster(int key) => design["table_roraz"].Find(key)!;
    }

    static float Wave(List<Unit> friends, List<Unit> enemies)
    {
        foreach (var unit in friends.Concat(enemies))
            unit.Wait = Approach + unit.Interval;
        for (var time = 0f; time < Limit; time += Step)
        {
            Act(friends, enemies, Skills);
            Act(enemies, friends, 1);
            if (enemies.All(unit => unit.Health <= 0) || friends.All(unit => unit.Health <= 0))
                return time;
        }
        return Limit;
    }

    static void Act(List<Unit> side, List<Unit> others, float skills)
    {
        foreach (var unit in side.Where(unit => unit.Health > 0 && (unit.Wait -= Step) <= 0))
        {
            unit.Wait = unit.Interval;
            unit.Heals = unit.Class == 4 && !unit.Heals;
            if (unit.Heals && side.Where(friend => friend.Health > 0).MinBy(friend => friend.Health / friend.MaxHealth) is { } friend)
                friend.Health = Math.Min(friend.MaxHealth, friend.Health + unit.Attack);
            else if (others.Where(other => other.Health > 0).MinBy(other => other.Class) is { } target)
                target.Health -= skills * unit.Attack * unit.Attack / target.Defence;
        }
    }
}
