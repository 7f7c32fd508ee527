using System.Numerics;
using Engine;

namespace Game;

/// <summary>After a moment the unit dashes through the enemies until its hits are used up or the field ends.</summary>
public abstract class Dash : ActiveSkill
{
    const float StartDelay = 0.5f, Speed = 20, EdgeDelay = 0.25f;
    /// <summary>The longest distance between two hit tests, so that a long frame does not skip an enemy.</summary>
    const float MaxStep = 0.4f;

    /// <summary>Enemies that must not be hit again for now.</summary>
    protected readonly List<Roraz> hitEnemies = [];
    int nTargetCount;

    protected Vector3 Forward => owner.IsMyTeam ? Vector3.UnitX : -Vector3.UnitX;

    protected override void Begin()
    {
        owner.HasBody = false;
        nTargetCount = skillTableInfo._target_count;
        hitEnemies.Clear();
        StartRoutine(Run());
    }

    IEnumerator<Wait> Run()
    {
        yield return Wait.Seconds(StartDelay);
        bActivate = true;
        while (Battle.Terrain.IsInBounds(owner.Position + Forward * 0.5f))
        {
            for (float distance = Speed * Clock.Delta;
                distance > 0 && Battle.Terrain.IsInBounds(owner.Position + Forward * 0.5f);
                distance -= MaxStep)
            {
                owner.Position += Forward * Math.Min(distance, MaxStep);
                HitTouchedEnemies();
                if (!IsRunning) yield break;
            }
            yield return Wait.Frame;
        }
        owner.Position = Battle.Terrain.Clamp(owner.Position);
        bActivate = false;
        yield return Wait.Seconds(EdgeDelay);
        Finish(hasHitsLeft: nTargetCount != 0);
    }

    void HitTouchedEnemies()
    {
        var middle = owner.Position - Forward * (owner.BodyRadius / 2);
        foreach (var enemy in owner.Enemies.Snapshot())
        {
            bool isTouched = enemy.IsFighting && enemy.HasBody
                && Vector3.Distance(middle, enemy.Position) < 0.5f + enemy.BodyRadius;
            if (!isTouched) OnNoContact(enemy);
            else if (IsRunning && !hitEnemies.Contains(enemy))
            {
                hitEnemies.Add(enemy);
                RaiseHit(enemy);
                Hit(enemy);
                AddDebuffToObject(enemy);
                nTargetCount--;
                if (nTargetCount <= 0 && IsRunning) Finish(hasHitsLeft: false);
            }
        }
    }

    void Finish(bool hasHitsLeft)
    {
        SetEndPosition(hasHitsLeft);
        owner.Fsm.ChangeState(eFSM_Roraz_State.Idle);
        OnExit();
    }

    protected virtual void Hit(Roraz enemy) => enemy.SetDamage(owner, fAttackDamage);
    protected virtual void OnNoContact(Roraz enemy) { }
    protected abstract void SetEndPosition(bool hasHitsLeft);
}

/// <summary>
/// Each hit also damages enemies nearby. After its last hit the unit steps back and stays there; from the edge of the
/// field it returns to its position.
/// </summary>
public sealed class skill_melee_dash : Dash
{
    protected override void Hit(Roraz enemy)
    {
        base.Hit(enemy);
        foreach (var other in owner.Enemies.Snapshot())
            if (other != enemy && other.IsFighting && owner.DistanceTo(other) < fHitRange) base.Hit(other);
    }

    protected override void OnNoContact(Roraz enemy) => hitEnemies.Remove(enemy);

    protected override void SetEndPosition(bool hasHitsLeft) =>
        owner.Position = hasHitsLeft ? Battle.Terrain.GetRorazTerrainPos(owner) : owner.Position - Forward;
}

/// <summary>Hits each enemy once and comes back. If that leaves an enemy behind it, all units line up again.</summary>
public sealed class skill_melee_dash_return : Dash
{
    const float BehindAngle = 120;

    Vector3 vOriPos;

    protected override void Begin()
    {
        vOriPos = owner.Position;
        Battle.SkillUse.BlockingSkill = this;
        base.Begin();
    }

    protected override void SetEndPosition(bool hasHitsLeft)
    {
        owner.Position = vOriPos;
        bool isEnemyBehind = false;
        foreach (var enemy in owner.Enemies)
            isEnemyBehind |= enemy.IsFighting && IsBehind(owner.Node.ToLocal(enemy.Position));
        if (!isEnemyBehind) return;
        foreach (var side in (ReadOnlySpan<List<Roraz>>)[owner.Allies, owner.Enemies])
            foreach (var unit in side)
                if (unit.IsFighting) unit.Position = Battle.Terrain.GetRorazTerrainPos(unit);

        static bool IsBehind(Vector3 local) =>
            Math.Abs(MathF.Atan2(local.X, local.Z) * Rotations.ToDegrees) > BehindAngle;
    }
}
