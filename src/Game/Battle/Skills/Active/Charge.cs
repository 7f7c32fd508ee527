using Engine;

namespace Game;

/// <summary>
/// The next three hits of the unit's normal attacks deal the skill's damage and buff instead. Meanwhile the unit
/// attacks at the speed in the skill's row.
/// </summary>
public sealed class skill_melee_charge : ActiveSkill
{
    public const int Hits = 3;

    float addedSpeed;

    public int HitsLeft { get; private set; }
    public override bool bAttackOnEnemy => bActivate;

    protected override void Begin()
    {
        float speed = skillTableInfo._hc_value_2 / 100f;
        if (owner.IsRanged || speed <= 0)
        {
            Logger.WarnOnce($"{ClassName} {skillTableInfo._key} needs an attack speed and a melee unit");
            OnExit();
            return;
        }
        bActivate = true;
        HitsLeft = Hits;
        addedSpeed = speed - (owner.fBaseAttackSpeed + owner.fAddedAttackSpeed);
        owner.fAddedAttackSpeed += addedSpeed;
    }

    public override void ProcessAttackOnEnemy(Roraz enemy)
    {
        if (!bActivate || !enemy.IsFighting) return;
        RaiseHit(enemy);
        enemy.SetDamage(owner, fAttackDamage);
        AddDebuffToObject(enemy);
        HitsLeft--;
        if (HitsLeft <= 0) OnExit();
    }

    /// <summary>Subtracts only what the skill has added, as other effects may have changed the speed.</summary>
    protected override void End()
    {
        owner.fAddedAttackSpeed -= addedSpeed;
        addedSpeed = 0;
        HitsLeft = 0;
    }
}
