/*
 * Plays the creature's skill as a chain of routines. UseSkillOn starts it against an enemy and
 * Play_Manual without one; both first stop the skill in progress, then run BeginSkill and the
 * steps of the skill's type. A skill on an enemy ends in FinishPlaySkill, which removes the enemy
 * and calls EndPlay; a manual one goes straight to EndPlay. While mEnemyAnimator is set, FindEnemy
 * picks no other target. A manual skill leaves it null, so an enemy in range can interrupt it.
 */
using System.Numerics;
using Engine;
using static Game.RorazAnimationType;
using static Game.PlayActiveSkill.SkillType;

namespace Game;

// Each type of skill as a sequence of moves and waits: against an enemy, or without a target if the player presses the
// button.
public sealed partial class PlayActiveSkill
{
    /// <summary>Seconds from the beginning of a skill's clip to its hit.</summary>
    const float mAttackTime = 0.6f;
    /// <summary>Speed of a shot in units per second. Enemies are pushed half as fast.</summary>
    const float mAttechSpd = 10;

    /// <summary>
    /// Holds nested and parallel routines as well as the outer one. Finished routines stay in it
    /// until the next Stop.
    /// </summary>
    readonly List<Routine?> mArrSkillRoutine = [];

    float mMoveSpd => mRorazData._base_mspd_r * 0.02f;
    float SkillLength => mRorazAnimator.GetAnimLength(skilla);
    /// <summary>
    /// The column is read as hundredths of a second here: 150 gives 1.5 seconds.
    /// </summary>
    float ChargeSeconds => mSkillData._hc_value_2 * 0.01f;

    /// <summary>Starts a routine that ends when <see cref="Stop"/> is called.</summary>
    Wait Run(IEnumerator<Wait> steps)
    {
        var routine = StartRoutine(steps);
        mArrSkillRoutine.Add(routine);
        return routine;
    }

    /// <summary>Interrupts the skill in progress.</summary>
    public void Stop()
    {
        mArrSkillRoutine.ForEach(StopRoutine);
        mArrSkillRoutine.Clear();
        DestroySkillEffects(0);
        mIsPlayingSkill = false;
        mEnemyAnimator = null;
    }

    void EndPlay()
    {
        DestroySkillEffects(0.1f);
        mRorazAnimator.PlayAnimation(idle);
        mIsPlayingSkill = false;
        mEnemyAnimator = null;
        mCallbackFinish?.Invoke();
    }

    void UseSkillOn(RorazAnimator enemy)
    {
        // Must come before the two assignments, as it resets both.
        Stop();
        mIsPlayingSkill = true;
        mEnemyAnimator = enemy;
        enemy.Node.LookAt(Creature.Position);
        // Advance moves along the creature's Forward, so it has to face the enemy before the steps
        // begin.
        Creature.LookAt(enemy.Node.Position);
        Run(CoAttackPlayAnimation(enemy));
    }

    IEnumerator<Wait> CoAttackPlayAnimation(RorazAnimator enemy)
    {
        yield return Wait.Frame;
        enemy.PlayAnimation(atk);
        BeginSkill(enemy.Node);
        // Not awaited: the hit effect runs beside the steps of a dash, charge or buff.
        if (skill.TakesTheWholeClip) Run(CoHitEffect(enemy, after: 0.55f));
        // Shoots is tested first and takes Shooting, ShootingAttribute and Healing. CoStrike is
        // left with Normal and RepeatAtk.
        yield return Run(skill.m_SkillType switch
        {
            _ when skill.Shoots => CoShoot(enemy),
            SkillType.Dash or DashReturn => CoDash(enemy),
            Charge => CoCharge(enemy),
            AllBuff => CoAllBuff(enemy),
            _ => CoStrike(enemy),
        });
        FinishPlaySkill(enemy);
    }

    void BeginSkill(Node? enemy)
    {
        ShowBriefly(AuraEffect, Creature);
        PlaySound(mRorazData._roraz_sound);
        PlaySound(mSkillData._skill_sound);
        mRorazAnimator.PlayAnimation(skilla);
        StartSkillEffect(enemy);
    }

    IEnumerator<Wait> CoShoot(RorazAnimator enemy)
    {
        yield return Wait.Seconds(mAttackTime);
        mRorazAnimator.PlayAnimation(idle);
        // The distance is measured after the wait. An enemy 6 units away gives a flight of 5
        // units, which takes about 0.5 seconds.
        yield return Run(Advance(mAttechSpd, DistanceTo(enemy) - 1, withCreature: false));
        DestroySkillEffects(0);
        yield return Run(PlayEnemyDamage(enemy));
    }

    IEnumerator<Wait> CoDash(RorazAnimator enemy)
    {
        var start = Creature.Position;
        // Stops 1.5 units short. A creature already closer than that stays where it is, as Slide
        // then makes no step.
        yield return Run(Advance(mMoveSpd * 2.5f, DistanceTo(enemy) - 1.5f, withCreature: true));
        DestroySkillEffects(0);
        if (skill.m_SkillType == DashReturn) Creature.Position = start;
        mRorazAnimator.PlayAnimation(idle);
        yield return Run(PlayEnemyDamage(enemy));
    }

    IEnumerator<Wait> CoCharge(RorazAnimator enemy)
    {
        yield return Wait.Seconds(SkillLength);
        mRorazAnimator.PlayAnimation(move);
        yield return Run(Advance(mMoveSpd, DistanceTo(enemy) - 3, withCreature: true));
        PlaySound(mRorazData._skill_sound);
        mRorazAnimator.PlayAnimation(atk);
        yield return Wait.Seconds(ChargeSeconds * 0.4f);
        Run(CoHitEffect(enemy, after: 0));
        PlaySound(mRorazData._hit_sound);
        enemy.PlayAnimation(dam);
        DestroySkillEffects(1);
        ShowBuffs(enemy);
        yield return Wait.Seconds(0.8f);
    }

    IEnumerator<Wait> CoAllBuff(RorazAnimator enemy)
    {
        yield return Wait.Seconds(SkillLength);
        mRorazAnimator.PlayAnimation(idle);
        DestroySkillEffects(1);
        ShowBuffs(enemy);
        yield return Wait.Seconds(2);
    }

    IEnumerator<Wait> CoStrike(RorazAnimator enemy)
    {
        yield return Wait.Seconds(mAttackTime);
        mRorazAnimator.PlayAnimation(idle);
        if (skill.m_SkillType == Normal) DestroySkillEffects(1);
        // A Normal skill with this buff shows the hit and the buffs itself instead of running
        // PlayEnemyDamage. The enemy is still removed afterwards.
        if (skill.m_SkillType == Normal && mSkillData._buff_type_1 == "roraz_hp_r")
        {
            Run(CoHitEffect(enemy, after: 0));
            ShowBuffs(enemy);
            yield return Wait.Seconds(0.8f);
        }
        else yield return Run(PlayEnemyDamage(enemy));
    }

    /// <summary>Uses the skill without a target. An enemy that comes within range interrupts it.</summary>
    public void Play_Manual()
    {
        Stop();
        mIsPlayingSkill = true;
        Run(CoAttackPlayAnimation_Manual());
    }

    IEnumerator<Wait> CoAttackPlayAnimation_Manual()
    {
        BeginSkill(null);
        yield return Wait.Seconds(skill.TakesTheWholeClip ? SkillLength : mAttackTime);
        // Without an enemy there is no distance to measure, so a shot flies a fixed 4 units in
        // about 0.4 seconds. A dash plays its clip on the spot.
        if (skill.Shoots) yield return Run(Advance(mAttechSpd, 4, withCreature: false));
        else if (skill.m_SkillType == Charge)
        {
            PlaySound(mRorazData._skill_sound);
            mRorazAnimator.PlayAnimation(atk);
            yield return Wait.Seconds(ChargeSeconds * 0.5f);
        }
        EndPlay();
    }

    float DistanceTo(RorazAnimator enemy) => Vector3.Distance(enemy.Node.Position, Creature.Position);

    /// <summary>Moves the skill's effects the way the creature faces, with or without the creature.</summary>
    IEnumerator<Wait> Advance(float speed, float distance, bool withCreature) =>
        Slide(Creature.Forward, speed, distance, step =>
        {
            if (withCreature) Creature.Position += step;
            foreach (var effect in mArrSkillEffect) if (effect != null) effect.Position += step;
        });

    /// <summary>Moves something by exactly this distance, however long a frame is.</summary>
    static IEnumerator<Wait> Slide(Vector3 direction, float speed, float distance, Action<Vector3> move)
    {
        // The step and the subtraction use the same frame's Delta, as the wait comes before both.
        // The last step is cut to what is left: 1 unit at speed 10 with frames of 0.03 seconds
        // gives 0.3, 0.3, 0.3 and 0.1. Speed must be positive for the loop to end.
        for (; distance > 0; distance -= speed * Clock.Delta)
        {
            yield return Wait.Frame;
            move(direction * Math.Min(distance, speed * Clock.Delta));
        }
    }
}
