using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A shot. It flies straight ahead until it hits its target or leaves the field; a piercing one continues after each
/// hit. During a close-up it stands still.
/// </summary>
public sealed class Projectile : Component, IOverlapListener
{
    public const float Radius = 0.25f;
    const float DefaultSpeed = 5;

    readonly List<Roraz> beatenList = new((int)eRorazType.Max);
    SphereShape shape = null!;
    ActiveSkill? skill;
    float fSkillAttackDamage, fHitRange;
    bool wasOutside;

    public Roraz Thrower { get; private set; } = null!;
    public Shot Shot { get; private set; }
    public Roraz? Target => Shot.Target;
    /// <summary>The shot's number in this battle, from 1. It identifies a shot, as projectiles are reused.</summary>
    public int Number { get; internal set; }
    /// <summary>The units that the shot has hit.</summary>
    public IReadOnlyList<Roraz> HitUnits => beatenList;
    /// <summary>True if another shot has destroyed this one.</summary>
    public bool WasErased { get; private set; }

    /// <summary>True while the shot with that number is in flight.</summary>
    public bool IsFlying(int number) => IsActiveAndEnabled && Number == number;

    static BattleManager Battle => BattleManager.Instance;

    protected override void OnCreate() => Node.Add(shape = new() { Radius = Radius, Sensor = true });

    internal void Init(Roraz thrower, in Shot shot)
    {
        Thrower = thrower;
        Shot = shot;
        fSkillAttackDamage = shot.Damage;
        skill = thrower.activeSkill; // a boss may have another skill by the time the shot hits
        fHitRange = skill?.fHitRange ?? 0;
        wasOutside = WasErased = false;
        beatenList.Clear();
        Node.Position = thrower.LaunchPoint;
        Node.Rotation = thrower.Node.Rotation;
        Node.SetActive(true);
        shape.Jump();
    }

    /// <summary>Removes the shot a step after it has left the field, so that its last step can still hit.</summary>
    protected override void OnFixedUpdate()
    {
        if (wasOutside) DespawnEffect();
        wasOutside = !Battle.Terrain.IsInProjectileBounds(Node.Position);
    }

    protected override void OnUpdate()
    {
        if (Thrower == null || !Battle.IsRoundStarted) DespawnEffect();
        else if (Battle.CloseUpUnit == null)
            Node.Position += Node.Forward * ((Shot.Speed > 0 ? Shot.Speed : DefaultSpeed) * Clock.Delta);
    }

    public void OnTriggerEnter(in Contact contact)
    {
        if (contact.Other.Get<Roraz>() is { } defender)
        {
            bool isTarget = Target is null
                ? defender.PlayerType != Thrower.PlayerType
                : ReferenceEquals(defender, Target);
            if (isTarget && !beatenList.Contains(defender)) Hit(defender, contact.Position);
        }
        else if (Shot.Erases && contact.Other.Get<Projectile>() is { } other && other.Thrower != Thrower)
        {
            other.Erase();
            if (other.Shot.Erases) Erase();
        }
    }

    void Erase()
    {
        WasErased = true;
        DespawnEffect();
    }

    void Hit(Roraz defender, Vector3 position)
    {
        beatenList.Add(defender);
        bool isAimed = Target is not null;
        if (!isAimed && skill?.projectile_post_calc_damage(defender) is > 0 and var damage)
            fSkillAttackDamage = damage;
        if (!Shot.IsSkillShot) defender.SetDamage(Thrower);
        else if (isAimed) defender.SetDamage(Thrower, fSkillAttackDamage);
        else
        {
            DealDamage(defender);
            DealAreaDamage(defender, position);
        }
        if (Shot.IsSkillShot) skill?.RaiseHit(defender);
        skill?.projectile_attack_succeed(defender);
        if (!isAimed) DeBuff.Give(Shot.Buff, defender, Thrower, skill?.fAttackDamage ?? 0, Shot.BuffTime);
        if (isAimed || !Shot.Piercing) DespawnEffect();
    }

    void DealAreaDamage(Roraz defender, Vector3 position)
    {
        foreach (var other in defender.Allies.Snapshot())
            if (other != defender && other.IsAlive && Vector3.Distance(position, other.Position) < fHitRange)
                DealDamage(other);
    }

    void DealDamage(Roraz defender) =>
        defender.SetDamage(Thrower, fSkillAttackDamage, Shot.Pure, relative: Shot.Relative);

    void DespawnEffect() => Battle.ProjectileManager.DestroyProjectile(this);
}
