using Engine;

namespace Game;

/// <summary>
/// The next three enemies that the unit's normal attacks hit take the skill instead, and those attacks come at the
/// skill's pace.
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
            Journal.Once($"{ClassName} {skillTableInfo._key} would never end: it needs a speed and a unit that fights at close range");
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
        TellHit(enemy);
        enemy.SetDamage(owner, fAttackDamage);
        AddDebuffToObject(enemy);
        if (--HitsLeft <= 0) OnExit();
    }

    /// <summary>Takes back its own share only: a slowing may have come or gone meanwhile.</summary>
    protected override void End()
    {
        owner.fAddedAttackSpeed -= addedSpeed;
        addedSpeed = 0;
        HitsLeft = 0;
    }
}
