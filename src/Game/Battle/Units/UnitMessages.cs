using Engine;
using Game;

namespace EventSystem.Msg;

/// <summary>A unit's health has changed. Each unit reuses the object: read it immediately, do not keep it.</summary>
public sealed class RorazHpChanged(Roraz roraz) : Base(eType.RorazHpChanged)
{
    public Roraz roraz { get; } = roraz;
    public ePlayerType pPlayerType => roraz.PlayerType;
    public int pMaxHp { get; set; }
    public int pBeforeHp { get; set; }
    public int pAfterHp { get; set; }
}

/// <summary>A clip has reached a hit. Each unit reuses the object: read it immediately, do not keep it.</summary>
public sealed class AttackHited(Roraz attacker) : Base(eType.AttackHited)
{
    public Roraz AttackRoraz { get; } = attacker;
    public ePlayerType pAttacker => AttackRoraz.PlayerType;
    public IReadOnlyList<Roraz> TargetRoraz => AttackRoraz.TargetRoraz;
    public int EventIndex { get; set; }
    public int EventMax { get; set; }
}

public sealed class ProjectileHited(Projectile projectile) : Base(eType.ProjectileHited)
{
    public Projectile pProjectile { get; } = projectile;
}

/// <summary>Ends all effects that were added by code and have a duration.</summary>
public sealed class BuffRemove() : Base(eType.BuffRemove);

/// <summary>The close-up on a unit starts.</summary>
public sealed class FadeIn(Node self) : Base(eType.FadeIn) { public Node _self { get; } = self; }
public sealed class FadeOut() : Base(eType.FadeOut);
