using Engine;
using QZO.TBL;
using static Game.RorazAnimationType;
using static Game.PlayActiveSkill.BuffType;

namespace Game;

// The effects of a skill, and how an enemy reacts.
public sealed partial class PlayActiveSkill
{
    const string AuraEffect = "ef_autospirit";
    const string HitEffect = "ef_Allhit_big_001";
    const string TeleportEffect = "ef_teleport_in_001";
    const string DefeatEffect = "ef_battle_gone";
    const string HealEffect = "ef_Allhill_001";
    const string BuffEffect = "ef_Allbuff_001";
    const string DebuffEffect = "ef_Alldebuff_001";
    /// <summary>Key of the only creature whose skill appears at the enemy instead of at itself.</summary>
    [KeyOf<table_roraz>] const int CreatureWithRemoteSkill = 8012526;

    /// <summary>The effects of the skill in progress.</summary>
    readonly List<Node> mArrSkillEffect = [];

    static void PlaySound(string sound, bool isAlone = false) =>
        GameSoundManager.Instance.PlaySFX(sound, isAlone: isAlone);

    /// <summary>Creates an effect at a creature's feet, in its scale; null if there is none.</summary>
    static Node? CreateEffect(string name, Node creature)
    {
        if (Skills.IsNone(name)
            || ResourceManager.LoadEffectPrefab(name)?.Instantiate(new Node(name)).Parent is not { } effect)
        {
            return null;
        }
        effect.Position = creature.Position;
        effect.LocalScale = creature.Parent!.WorldScale;
        return effect;
    }

    /// <summary>Shows an effect that is not removed with the skill in progress.</summary>
    static void ShowBriefly(string name, Node creature) => CreateEffect(name, creature)?.DestroyAfter(0.8f);

    void DestroySkillEffects(float after)
    {
        foreach (var effect in mArrSkillEffect)
            if (after > 0) effect.DestroyAfter(after); else effect.Destroy();
        mArrSkillEffect.Clear();
    }

    void StartSkillEffect(Node? enemy)
    {
        var row = mSkillEffectData;
        ShowBriefly(Element.Of((EAttribute)mRorazData._attribute).Burst, Creature);
        Run(CoSkillAction(row._start_time_1, row._position_1, skill.FirstEffect ?? row._invoke_effect_1, enemy));
        Run(CoSkillAction(row._start_time_2, row._position_2, row._invoke_effect_2, enemy));
        Run(CoSkillAction(row._start_time_3, row._position_3, row._invoke_effect_3, enemy));
    }

    /// <summary>
    /// Shows one of the skill's effects. They were made for battles between decks; the gesture determines the position
    /// on a card.
    /// </summary>
    IEnumerator<Wait> CoSkillAction(float start, string bodyPart, string name, Node? enemy)
    {
        if (start < 0) yield break;
        if (start > 0) yield return Wait.Seconds(start);
        var origin = enemy != null && mRorazData._key == CreatureWithRemoteSkill ? enemy : Creature;
        if (CreateEffect(name, origin) is not { } effect) yield break;
        mArrSkillEffect.Add(effect);
        var gesture = effect.GetInChildren<Gesture>();
        if (gesture is not null) PlaySound(gesture.Sound);
        if (gesture is RunGesture or StompGesture or null) yield break;

        effect.LocalScale = System.Numerics.Vector3.One;
        effect.Position = (origin.FindBelow(bodyPart) is { } found ? found : origin).Position;
        effect.Rotation = Creature.Rotation * Rotations.FromEuler(new(0, -90, 0)); // it was modelled facing right
        if (enemy == null || skill.Shoots || gesture is GiftGesture or WaveGesture) yield break;
        var target = enemy.Position with { Y = effect.Position.Y };
        if (gesture is ChargeGesture)
            effect.Position = target;
        else Tween.Move(effect, target, mAttackTime).With(Ease.InCubic);
    }

    IEnumerator<Wait> CoHitEffect(RorazAnimator enemy, float after)
    {
        yield return Wait.Seconds(after);
        if (enemy == null || CreateEffect(HitEffect, enemy.Node) is not { } hit) yield break;
        hit.Position = enemy.Node.ToWorld(new(0, 0.7f, 0));
        hit.DestroyAfter(0.8f);
        ShowBriefly(Element.Of((EAttribute)mRorazData._attribute).Strike, enemy.Node);
    }

    /// <summary>Shows how an enemy is hurt. The routine ends when the enemy can be removed.</summary>
    IEnumerator<Wait> PlayEnemyDamage(RorazAnimator enemy)
    {
        const int KnocksDown = 1, Pushes = 2, PushesFar = 3;
        int action = mSkillData._hit_action;
        Run(CoHitEffect(enemy, after: 0));
        PlaySound(mSkillData._hit_sound);
        if (action == KnocksDown) GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.battle_down);
        enemy.PlayAnimation(action == KnocksDown ? dam2 : dam);
        ShowBuffs(enemy);
        yield return action is Pushes or PushesFar
            ? Run(Slide(-enemy.Node.Forward, mAttechSpd / 2, action == Pushes ? 2 : 4,
                step => CardView.Move(enemy.Node, step)))
            : Wait.Seconds(0.8f);
    }

    /// <summary>Shows the skill's buffs on their target.</summary>
    void ShowBuffs(RorazAnimator enemy)
    {
        var target = skill.m_typeTarget switch
        {
            TargetType.Enemy => enemy.Node,
            TargetType.PartyAll or TargetType.Me => Creature,
            _ => null,
        };
        foreach (var buff in (ReadOnlySpan<BuffType>)[skill.m_typeBuff1, skill.m_typeBuff2])
            if (target != null
                && buff != NONE
                && CreateEffect(buff switch { BUFF => BuffEffect, DEBUFF => DebuffEffect, _ => HealEffect }, target)
                    is { } effect)
            {
                mArrSkillEffect.Add(effect);
            }
    }
}
