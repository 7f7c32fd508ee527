using Engine;

namespace Game;

/// <summary>The properties of a shot. With nothing but an effect, it is a normal attack.</summary>
/// <param name="Speed">In units per second; 0 for the default.</param>
/// <param name="BuffTime">In 1/100 s.</param>
/// <param name="Erases">Destroys the shots of other units on contact.</param>
/// <param name="Target">If set, only this unit is hit, without buff or area damage.</param>
public readonly record struct Shot(
    string Effect, float Speed = 0, string Buff = "", float BuffTime = 0, float Damage = 0,
    bool Erases = false, bool Pure = false, bool Piercing = false, bool Relative = false, Roraz? Target = null)
{
    public bool IsSkillShot => Speed > 0 || Buff != "";
}

/// <summary>Launches the shots of a battle, and reuses the projectiles.</summary>
public sealed class ProjectileManager : Component
{
    readonly List<Projectile> _projectiles = [];
    readonly Stack<Projectile> pool = [];
    int launchedCount;

    /// <summary>The shots in flight, oldest first.</summary>
    public IReadOnlyList<Projectile> Projectiles => _projectiles;

    /// <summary>Launches a shot, unless the round has been decided since the attack or skill began.</summary>
    public void ThrowProjectile(Roraz thrower, in Shot shot)
    {
        if (!BattleManager.Instance.IsFighting) return;
        if (!pool.TryPop(out var projectile)) projectile = new Node("projectile", Node).Add<Projectile>();
        _projectiles.Add(projectile);
        projectile.Number = ++launchedCount;
        projectile.Init(thrower, shot);
    }

    public void DestroyProjectile(Projectile projectile)
    {
        if (!_projectiles.Remove(projectile)) return;
        projectile.Node.SetActive(false);
        pool.Push(projectile);
    }

    public void DespawnEffectAll()
    {
        while (_projectiles.Count > 0) DestroyProjectile(_projectiles[^1]);
    }
}
