using System.Numerics;
using Engine;
using Game;

namespace QizoUtilities;

/// <summary>A projectile outside the battle logic. It is lost once it is 10 units above or below the ground.</summary>
public abstract class Missile : Component
{
    public Node? owner, destTarget;

    protected virtual bool IsLost => Math.Abs(Node.Position.Y) >= 10;
}

/// <summary>Waits for a third of its duration, then curves towards its target and bursts there.</summary>
public sealed class Projectile_Ex : Missile
{
    public float durationTm;
    public string strDestEff = "";

    Vector3 mVel;
    float chkTime;

    protected override void OnStart() => mVel = new(Dice.Roll(-3.5f, -2.2f), Dice.Roll(4.5f, 5.3f), -1);

    protected override void OnUpdate()
    {
        if (IsLost) Node.Destroy();
        else if ((chkTime += Clock.Delta) >= durationTm / 3 && destTarget != null) Chase(destTarget.Position);
    }

    void Chase(Vector3 target)
    {
        var offset = target - Node.Position;
        if (offset.LengthSquared() <= 0.5f)
        {
            if (ResourceManager.LoadEffectPrefab(strDestEff)?.Instantiate() is { } burst) burst.Position = target;
            Node.Destroy();
            return;
        }
        mVel += Vector3.Normalize(offset) * (20.1f * Clock.Delta);
        Node.Position += (mVel + offset with { X = Math.Clamp(offset.X, -3.5f, -2.2f) } * 0.8f) * Clock.Delta;
    }
}

/// <summary>
/// Follows its target, or flies freely without one. The first unit it hits takes its owner's attack power as damage.
/// </summary>
public sealed class SimpleProjectile : Missile, IOverlapListener
{
    public enum eDirection { straight, back, down, up }

    static readonly Vector3 vGravity = new(0, -9.81f, 0);
    static readonly Vector3 ChestOffset = new(0, 0.5f, 0);

    Vector3 vVel;
    eDirection eDir;
    float fOwnerAttackPower, speed;
    bool bEnforce, bDestroy;

    protected override bool IsLost => base.IsLost || Math.Abs(Node.Position.X) >= 50;

    /// <param name="arriveTime">Fraction of the remaining distance covered per step; grows by 0.25 per second.</param>
    /// <param name="destroy">True to destroy it when it is lost, false to deactivate it.</param>
    public void SetDesc(Node owner, Node? dest, float arriveTime, bool destroy, eDirection dir)
    {
        this.owner = owner;
        destTarget = dest;
        speed = arriveTime;
        this.bDestroy = destroy;
        this.eDir = dir;
        bEnforce = true;
        fOwnerAttackPower = owner.Get<Roraz>()?.AttackPower ?? 0;
        vVel = dir switch { eDirection.straight => owner.Forward * 10, eDirection.down => new(0, -0.01f, 0), _ => default };
        if (dest != null) Node.Position = owner.Position + ChestOffset;
    }

    protected override void OnFixedUpdate()
    {
        if (!bEnforce) return;
        if (IsLost)
        {
            if (bDestroy) Node.Destroy();
            else Node.SetActive(false);
        }
        else if (destTarget != null) FollowTarget(destTarget);
        else
        {
            if (eDir != eDirection.straight) vVel += vGravity * (1.5f * Clock.FixedStep);
            vVel += vVel * Clock.FixedStep;
            Node.Position += vVel * Clock.FixedStep;
        }
    }

    void FollowTarget(Node target)
    {
        var point = target.Position + ChestOffset;
        speed = Math.Clamp(speed + 0.25f * Clock.FixedStep, 0, 1);
        Node.LookAt(point);
        Node.Position = Vector3.Lerp(Node.Position, point, speed);
        if (Vector3.Distance(Node.Position, point) < 0.1f) Hit(target);
    }

    public void OnTriggerEnter(in Contact contact)
    {
        if (contact.Other.Node != owner && contact.Other.Get<Roraz>() != null) Hit(contact.Other.Node);
    }

    void Hit(Node target)
    {
        target.Get<Roraz>()?.SetDamage((int)fOwnerAttackPower);
        Node.Destroy();
    }
}

/// <summary>Moved by other code. The first solid object it touches destroys it, except its owner.</summary>
public sealed class StaticProjectile : Missile, IOverlapListener
{
    public void SetDesc(Node owner, Node? dest)
    {
        this.owner = owner;
        destTarget = dest;
    }

    protected override void OnUpdate()
    {
        if (owner is not null && IsLost) Node.Destroy();
    }

    public void OnTriggerEnter(in Contact contact)
    {
        if (!contact.Other.Sensor && contact.Other.Node != owner) Node.Destroy();
    }
}
