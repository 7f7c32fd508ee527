using System.Numerics;
using Engine;

namespace Game;

/// <summary>After a run-up the unit races through the enemy line, until its hits are used up or the field ends.</summary>
public abstract class Dash : ActiveSkill
{
    const float RunUp = 0.5f, Speed = 20, RestAtEdge = 0.25f;
    /// <summary>No step is longer, however long the frame: it must not jump over anybody.</summary>
    const float LongestStep = 0.4f;

    /// <summary>Those who are not to be hit again for now.</summary>
    protected readonly List<Roraz> touched = [];
    int nTargetCount;

    protected Vector3 Ahead => owner.IsMyTeam ? Vector3.UnitX : -Vector3.UnitX;

    protected override void Begin()
    {
        owner.HasBody = false;
        nTargetCount = skillTableInfo._target_count;
        touched.Clear();
        StartRoutine(Run());
    }

    IEnumerator<Wait> Run()
    {
        yield return Wait.Seconds(RunUp);
        bActivate = true;
        while (Battle.Terrain.IsInBounds(owner.Position + Ahead * 0.5f))
        {
            for (float way = Speed * Clock.Delta; way > 0 && Battle.Terrain.IsInBounds(owner.Position + Ahead * 0.5f); way -= LongestStep)
            {
                owner.Position += Ahead * Math.Min(way, LongestStep);
                HitWhoIsTouched();
                if (!IsRunning) yield break;
            }
            yield return Wait.Frame;
        }
        owner.Position = Battle.Terrain.Clamp(owner.Position);
        bActivate = false;
        yield return Wait.Seconds(RestAtEdge);
        Finish(hitsLeft: nTargetCount != 0);
    }

    void HitWhoIsTouched()
    {
        var middle = owner.Position - Ahead * (owner.BodyRadius / 2);
        foreach (var enemy in owner.Enemies.Snapshot())
        {
            if (!enemy.IsFighting || !enemy.HasBody || Vector3.Distance(middle, enemy.Position) >= 0.5f + enemy.BodyRadius) Passed(enemy);
            else if (IsRunning && !touched.Contains(enemy))
            {
                touched.Add(enemy);
                TellHit(enemy);
                Hit(enemy);
                AddDebuffToObject(enemy);
                if (--nTargetCount <= 0 && IsRunning) Finish(hitsLeft: false);
            }
        }
    }

    void Finish(bool hitsLeft)
    {
        ComeToRest(hitsLeft);
        owner.Fsm.ChangeState(eFSM_Roraz_State.Idle);
        OnExit();
    }

    protected virtual void Hit(Roraz enemy) => enemy.SetDamage(owner, fAttackDamage);
    protected virtual void Passed(Roraz enemy) { }
    protected abstract void ComeToRest(bool hitsLeft);
}

/// <summary>Each hit also strikes those close by. It stops where its last hit was; from the edge it goes back to its spot.</summary>
public sealed class skill_melee_dash : Dash
{
    protected override void Hit(Roraz enemy)
    {
        base.Hit(enemy);
        foreach (var other in owner.Enemies.Snapshot())
            if (other != enemy && other.IsFighting && owner.DistanceTo(other) < fHitRange) base.Hit(other);
    }

    protected override void Passed(Roraz enemy) => touched.Remove(enemy);

    protected override void ComeToRest(bool hitsLeft) =>
        owner.Position = hitsLeft ? Battle.Terrain.GetRorazTerrainPos(owner) : owner.Position - Ahead;
}

/// <summary>Hits each enemy once and comes back. If an enemy is then behind it, everybody returns to the formation.</summary>
public sealed class skill_melee_dash_return : Dash
{
    const float Behind = 120;

    Vector3 vOriPos;

    protected override void Begin()
    {
        vOriPos = owner.Position;
        Battle.SkillUse.Holder = this;
        base.Begin();
    }

    protected override void ComeToRest(bool hitsLeft)
    {
        owner.Position = vOriPos;
        bool passed = false;
        foreach (var enemy in owner.Enemies) passed |= enemy.IsFighting && IsBehind(owner.Node.ToLocal(enemy.Position));
        if (!passed) return;
        foreach (var side in (ReadOnlySpan<List<Roraz>>)[owner.Allies, owner.Enemies])
            foreach (var unit in side)
                if (unit.IsFighting) unit.Position = Battle.Terrain.GetRorazTerrainPos(unit);

        static bool IsBehind(Vector3 local) => Math.Abs(MathF.Atan2(local.X, local.Z) * Turns.ToDegrees) > Behind;
    }
}
