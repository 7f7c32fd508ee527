using System.Numerics;
using Engine;
using Game;

namespace Library;

// Skills and buffs from before the tables. They can be added to a unit but change nothing in a battle; no table can
// name them.

/// <summary>Was meant to throw a bat. It only creates that projectile and keeps it hidden.</summary>
public sealed class CannonShot : ActiveSkill
{
    public float fMultiplyDamage = 10;
    public Vector3 vDestPos = new(-30, 1, 0);
    public Node? skillEff;

    protected override void OnCreate()
    {
        skillEff = ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab("EF_Mon_Bat_projectile001"));
        skillEff?.SetActive(false);
    }

    protected override void Begin() => OnExit();
    protected override void OnDestroy() => skillEff?.Destroy();
}

public sealed class EarthQuake : ActiveSkill
{
    protected override void Begin() => OnExit();
}

/// <summary>A buff that its unit never registers, so it has no effect. SetActivate(false) removes it.</summary>
public abstract class OlderDeBuff : DeBuff
{
    public float fMultiplyDamage = 10, fHighestHealth;
    public Node? targetEnemy;

    public bool IsActivated { get; private set; } = true;

    /// <summary>The icon that was meant for it.</summary>
    public abstract string strSpriteIcon { get; }

    public void SetActivate(bool activate) => IsActivated = activate;

    protected override void OnUpdate() { if (!IsActivated) Destroy(); }
}

public sealed class DeBuff_Attack : OlderDeBuff
{
    public float fSkillDebuffAttack = 100;
    public override string strSpriteIcon => "Anger_Of_Sword_s";
}

public sealed class DeBuff_Defense : OlderDeBuff
{
    public float fSkillDebuffDefense = 100;
    public override string strSpriteIcon => "Absolute_Defense_s";
}
