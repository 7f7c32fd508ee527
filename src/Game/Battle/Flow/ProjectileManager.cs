namespace Game;

/// <summary>What is thrown. Without speed and buff it is a normal attack.</summary>
public readonly record struct Shot(string Effect, float Speed = 0, string Buff = "", float BuffValue = 0, float Damage = 0,
    bool Erases = false, bool Pure = false, bool Piercing = false, bool Relative = false);

/// <summary>Takes what the units throw. Nothing flies yet.</summary>
public sealed class ProjectileManager
{
    public readonly List<(Roraz Thrower, Shot Shot)> Thrown = [];

    public void ThrowProjectile(Roraz thrower, Shot shot) => Thrown.Add((thrower, shot));
}
