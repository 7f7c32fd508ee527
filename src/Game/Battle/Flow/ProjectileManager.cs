using Engine;

namespace Game;

/// <summary>What is thrown. With nothing but its look it is a normal attack.</summary>
/// <param name="Erases">It takes other shots out of the air.</param>
/// <param name="Target">It flies through all others and hits only this one, without buff or blast.</param>
public readonly record struct Shot(
    string Effect, float Speed = 0, string Buff = "", float BuffValue = 0, float Damage = 0,
    bool Erases = false, bool Pure = false, bool Piercing = false, bool Relative = false, Roraz? Target = null)
{
    public bool IsSkillShot => Speed > 0 || Buff != "";
}

/// <summary>Launches the shots of a battle and keeps the spent ones for the next time.</summary>
public sealed class ProjectileManager : Component
{
    readonly List<Projectile> _projectiles = [];
    readonly Stack<Projectile> spent = [];
    int thrown;

    /// <summary>The shots in flight, oldest first.</summary>
    public IReadOnlyList<Projectile> Projectiles => _projectiles;

    /// <summary>Nothing is thrown once a round is decided, though an attack or a skill may still be under way.</summary>
    public void ThrowProjectile(Roraz thrower, in Shot shot)
    {
        if (!BattleManager.Instance.IsFighting) return;
        if (!spent.TryPop(out var projectile)) projectile = new Node("projectile", Node).Add<Projectile>();
        _projectiles.Add(projectile);
        projectile.Number = ++thrown;
        projectile.Init(thrower, shot);
    }

    public void DestroyProjectile(Projectile projectile)
    {
        if (!_projectiles.Remove(projectile)) return;
        projectile.Node.SetActive(false);
        spent.Push(projectile);
    }

    public void DespawnEffectAll()
    {
        while (_projectiles.Count > 0) DestroyProjectile(_projectiles[^1]);
    }
}
