using System.Numerics;
using Engine;
using Game;

namespace QizoUtilities;

/// <summary>Something thrown, outside the rules of battle. It ends when it has flown too high or fallen too deep.</summary>
public abstract class Missile : Component
{
    public Node? owner, destTarget;

    protected virtual bool IsLost => Math.Abs(Node.Position.Y) >= 10;
}

/// <summary>Waits a third of its time, then curves toward its target and bursts there.</summary>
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
        var way = target - Node.Position;
        if (way.LengthSquared() <= 0.5f)
        {
            if (ResourceManager.LoadEffectPrefab(strDestEff)?.Instantiate() is { } burst) burst.Position = target;
            Node.Destroy();
            return;
        }
        mVel += Vector3.Normalize(way) * (20.1f * Clock.Delta);
        Node.Position += (mVel + way with { X = Math.Clamp(way.X, -3.5f, -2.2f) } * 0.8f) * Clock.Delta;
    }
}

/// <summary>Homes in on its target, or flies on by itself. The first unit that it reaches loses its owner's attack in health.</summary>
public sealed class SimpleProjectile : Missile, IOverlapListener
{
    public enum eDirection { straight, back, down, up }

    static readonly Vector3 vGravity = new(0, -9.81f, 0);
    static readonly Vector3 Chest = new(0, 0.5f, 0);

    Vector3 vVel;
    eDirection eDir;
    float fOwnerAttackPower, speed;
    bool bEnforce, bDestroy;

    protected override bool IsLost => base.IsLost || Math.Abs(Node.Position.X) >= 50;

    /// <param name="arriveTime">The share of the way to the target that it makes in its first step.</param>
    /// <param name="destroy">When it is lost; else it is only switched off.</param>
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
        if (dest != null) Node.Position = owner.Position + Chest;
    }

    protected override void OnFixedUpdate()
    {
        if (!bEnforce) return;
        if (IsLost)
        {
            if (bDestroy) Node.Destroy();
            else Node.SetActive(false);
        }
        else if (destTarget != null) Home(destTarget);
        else
        {
            if (eDir != eDirection.straight) vVel += vGravity * (1.5f * Clock.FixedStep);
            vVel += vVel * Clock.FixedStep;
            Node.Position += vVel * Clock.FixedStep;
        }
    }

    void Home(Node target)
    {
        var point = target.Position + Chest;
        speed = Math.Clamp(speed + 0.25f * Clock.FixedStep, 0, 1);
        Node.LookAt(point);
        Node.Position = Vector3.Lerp(Node.Position, point, speed);
        if (Vector3.Distance(Node.Position, point) < 0.1f) Hit(target);
    }

    public void OnTriggerEnter(in Touch touch)
    {
        if (touch.Other.Node != owner && touch.Other.Get<Roraz>() != null) Hit(touch.Other.Node);
    }

    void Hit(Node target)
    {
        target.Get<Roraz>()?.SetDamage((int)fOwnerAttackPower);
        Node.Destroy();
    }
}

/// <summary>Is moved by others, and ends at the first thing that it touches.</summary>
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

    public void OnTriggerEnter(in Touch touch)
    {
        if (!touch.Other.Sensor && touch.Other.Node != owner) Node.Destroy();
    }
}
