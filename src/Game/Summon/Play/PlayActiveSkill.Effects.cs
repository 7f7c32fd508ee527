using Engine;
using QZO.TBL;
using static Game.RorazAnimationType;
using static Game.PlayActiveSkill.BuffType;

namespace Game;

// What a play shows, and how an enemy takes it.
public sealed partial class PlayActiveSkill
{
    const string Aura = "ef_autospirit";
    const string Hit = "ef_Allhit_big_001";
    const string Teleport = "ef_teleport_in_001";
    const string Gone = "ef_battle_gone";
    const string Heal = "ef_Allhill_001";
    const string Buff = "ef_Allbuff_001";
    const string Debuff = "ef_Alldebuff_001";
    /// <summary>The only creature whose skill appears on the enemy itself.</summary>
    [KeyOf<table_roraz>] const int StrikesFromAfar = 8012526;

    /// <summary>The effects of the running play.</summary>
    readonly List<Node> mArrSkillEffect = [];

    static void Play(string sound, bool isAlone = false) => GameSoundManager.Instance.PlaySFX(sound, isAlone: isAlone);

    /// <summary>At somebody's feet, and measured by them.</summary>
    static Node? Place(string name, Node at)
    {
        if (Skills.IsNone(name)
            || ResourceManager.LoadEffectPrefab(name)?.Instantiate(new Node(name)).Parent is not { } effect)
        {
            return null;
        }
        effect.Position = at.Position;
        effect.LocalScale = at.Parent!.WorldScale;
        return effect;
    }

    /// <summary>An effect that belongs to no play.</summary>
    static void Flash(string name, Node at) => Place(name, at)?.DestroyAfter(0.8f);

    void DestroySkillEffects(float after)
    {
        foreach (var effect in mArrSkillEffect)
            if (after > 0) effect.DestroyAfter(after); else effect.Destroy();
        mArrSkillEffect.Clear();
    }

    void StartSkillEffect(Node? enemy)
    {
        var row = mSkillEffectData;
        Flash(Element.Of((EAttribute)mRorazData._attribute).Burst, Creature);
        Run(CoSkillAction(row._start_time_1, row._position_1, skill.FirstEffect ?? row._invoke_effect_1, enemy));
        Run(CoSkillAction(row._start_time_2, row._position_2, row._invoke_effect_2, enemy));
        Run(CoSkillAction(row._start_time_3, row._position_3, row._invoke_effect_3, enemy));
    }

    /// <summary>A skill's own thing is made for the battlefield; its gesture tells where it belongs here.</summary>
    IEnumerator<Wait> CoSkillAction(float start, string part, string name, Node? enemy)
    {
        if (start < 0) yield break;
        if (start > 0) yield return Wait.Seconds(start);
        var place = enemy != null && mRorazData._key == StrikesFromAfar ? enemy : Creature;
        if (Place(name, place) is not { } effect) yield break;
        mArrSkillEffect.Add(effect);
        var gesture = effect.GetInChildren<Gesture>();
        if (gesture is not null) Play(gesture.Sound);
        if (gesture is RunGesture or StompGesture or null) yield break;

        effect.LocalScale = System.Numerics.Vector3.One;
        effect.Position = (place.FindBelow(part) is { } found ? found : place).Position;
        effect.Rotation = Creature.Rotation * Turns.FromEuler(new(0, -90, 0)); // it is drawn facing right
        if (enemy == null || skill.Shoots || gesture is GiftGesture or WaveGesture) yield break;
        var goal = enemy.Position with { Y = effect.Position.Y };
        if (gesture is ChargeGesture) effect.Position = goal; else Tween.Move(effect, goal, mAttackTime).With(Ease.InCubic);
    }

    IEnumerator<Wait> CoHitEffect(RorazAnimator enemy, float after)
    {
        yield return Wait.Seconds(after);
        if (enemy == null || Place(Hit, enemy.Node) is not { } hit) yield break;
        hit.Position = enemy.Node.ToWorld(new(0, 0.7f, 0));
        hit.DestroyAfter(0.8f);
        Flash(Element.Of((EAttribute)mRorazData._attribute).Strike, enemy.Node);
    }

    /// <summary>Shows how an enemy is hurt. The routine ends when the enemy may fall.</summary>
    IEnumerator<Wait> PlayEnemyDamage(RorazAnimator enemy)
    {
        const int KnocksDown = 1, Pushes = 2, PushesFar = 3;
        int action = mSkillData._hit_action;
        Run(CoHitEffect(enemy, after: 0));
        Play(mSkillData._hit_sound);
        if (action == KnocksDown) GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.battle_down);
        enemy.PlayAnimation(action == KnocksDown ? dam2 : dam);
        var shown = ShowBuffs(enemy, 0.8f);
        yield return action is Pushes or PushesFar
            ? Run(Slide(-enemy.Node.Forward, mAttechSpd / 2, action == Pushes ? 2 : 4, step => CardView.Move(enemy.Node, step))) : shown;
    }

    Wait ShowBuffs(RorazAnimator enemy, float seconds)
    {
        var on = skill.m_typeTarget switch
        {
            TargetType.Enemy => enemy.Node,
            TargetType.PartyAll or TargetType.Me => Creature,
            _ => null,
        };
        foreach (var buff in (ReadOnlySpan<BuffType>)[skill.m_typeBuff1, skill.m_typeBuff2])
            if (on != null
                && buff != NONE
                && Place(buff switch { BUFF => Buff, DEBUFF => Debuff, _ => Heal }, on) is { } effect)
            {
                mArrSkillEffect.Add(effect);
            }
        return Wait.Seconds(seconds);
    }
}
