using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A shot that flies the way its thrower faced, until it hits an enemy or leaves the field. It stands still during a
/// close-up.
/// </summary>
public sealed class Projectile : Component, IOverlapListener
{
    public const float Radius = 0.25f;
    const float UsualSpeed = 5;

    readonly List<Roraz> beatenList = new((int)eRorazType.Max);
    SphereShape shape = null!;
    ActiveSkill? skill;
    float fSkillAttackDamage, fHitRange;
    bool bOutside;

    public Roraz Thrower { get; private set; } = null!;
    public Shot Shot { get; private set; }
    public Roraz? Target => Shot.Target;
    /// <summary>Counts the shots of a battle from 1: a spent projectile flies again as another one.</summary>
    public int Number { get; internal set; }
    /// <summary>Whom it has hit, and whether another shot has taken it out of the air.</summary>
    public IReadOnlyList<Roraz> Beaten => beatenList;
    public bool WasErased { get; private set; }

    public bool Flies(int number) => IsActiveAndEnabled && Number == number;

    static BattleManager Battle => BattleManager.Instance;

    protected override void OnCreate() => Node.Add(shape = new() { Radius = Radius, Sensor = true });

    internal void Init(Roraz thrower, in Shot shot)
    {
        Thrower = thrower;
        Shot = shot;
        fSkillAttackDamage = shot.Damage;
        skill = thrower.activeSkill; // a boss has another one by the time it hits
        fHitRange = skill?.fHitRange ?? 0;
        bOutside = WasErased = false;
        beatenList.Clear();
        Node.Position = thrower.LaunchPoint;
        Node.Rotation = thrower.Node.Rotation;
        Node.SetActive(true);
        shape.Jump();
    }

    /// <summary>It ends one step after it has left the field, so that the last stretch of its way still hits.</summary>
    protected override void OnFixedUpdate()
    {
        if (bOutside) DespawnEffect();
        bOutside = !Battle.Terrain.IsInProjectileBounds(Node.Position);
    }

    protected override void OnUpdate()
    {
        if (Thrower == null || !Battle.IsRoundStarted) DespawnEffect();
        else if (Battle.SkillTarget == null) Node.Position += Node.Forward * ((Shot.Speed > 0 ? Shot.Speed : UsualSpeed) * Clock.Delta);
    }

    public void OnTriggerEnter(in Touch touch)
    {
        if (touch.Other.Get<Roraz>() is { } defender)
        {
            bool isMeant = Target is null ? defender.PlayerType != Thrower.PlayerType : ReferenceEquals(defender, Target);
            if (isMeant && !beatenList.Contains(defender)) Hit(defender, touch.At);
        }
        else if (Shot.Erases && touch.Other.Get<Projectile>() is { } other && other.Thrower != Thrower)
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

    void Hit(Roraz defender, Vector3 at)
    {
        beatenList.Add(defender);
        bool isAimed = Target is not null;
        if (!isAimed && skill?.projectile_post_calc_damage(defender) is > 0 and var damage) fSkillAttackDamage = damage;
        if (!Shot.IsSkillShot) defender.SetDamage(Thrower);
        else if (isAimed) defender.SetDamage(Thrower, fSkillAttackDamage);
        else
        {
            Hurt(defender);
            HurtAround(defender, at);
        }
        if (Shot.IsSkillShot) skill?.TellHit(defender);
        skill?.projectile_attack_succeed(defender);
        if (!isAimed) DeBuff.Give(Shot.Buff, defender, Thrower, skill?.fAttackDamage ?? 0, Shot.BuffValue);
        if (isAimed || !Shot.Piercing) DespawnEffect();
    }

    void HurtAround(Roraz defender, Vector3 at)
    {
        foreach (var other in defender.Allies.Snapshot())
            if (other != defender && other.IsAlive && Vector3.Distance(at, other.Position) < fHitRange) Hurt(other);
    }

    void Hurt(Roraz defender) => defender.SetDamage(Thrower, fSkillAttackDamage, Shot.Pure, relative: Shot.Relative);

    void DespawnEffect() => Battle.ProjectileManager.DestroyProjectile(this);
}
