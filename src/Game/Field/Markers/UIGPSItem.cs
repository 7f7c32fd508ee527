using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>
/// Something to find in the field. From afar only its pin shows, nearer the thing itself, and in reach a ring lies around it.
/// A hidden creature takes no taps: it springs out at whoever walks into its bush and can catch it.
/// </summary>
public sealed class UIGPSItem : Component, ITappable
{
    /// <summary>In metres. Up to the last a pin has its own size; beyond it grows, so that it can still be seen and hit.</summary>
    const float ModelRange = 130, NearRange = 35, WalkInRange = 6, PinRange = 45;

    /// <summary>All that is seen; in it the thing or creature, its glow, its pin and its ring.</summary>
    [Linked] Node m_tfMarker = null!, m_goModel = null!, m_goEffect = null!, pin = null!, ring = null!;

    DeployVO data = null!;
    UIGPSItemPackage m_lsnrClick = null!;
    WildCreature? creature;
    bool m_IsAlreadyOpen, wasInSight, isWalkedInto, isLured;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    /// <summary>From the avatar.</summary>
    public float Distance =>
        Field.transformAvatar != null
            ? Vector3.Distance(Field.transformAvatar.Position, Node.Position)
            : float.MaxValue;

    /// <summary>On the screen or just beside it. What is not, and is not near either, costs nothing.</summary>
    bool IsAhead => Camera.Main?.WorldToViewport(Node.Position) is { Z: > 0, X: > -0.1f and < 1.1f };

    public DeployVO.eType GetMarkerType() => data.type;
    public int GetRorazKey() => data.deploy_key;
    public bool isRoraz() => data.type == DeployVO.eType.Roraz;
    public bool IsTouchOn() => Distance <= Field.TOUCH_IN_METER;

    public void Init(DeployVO record, UIGPSItemPackage listener, Vector3 place)
    {
        data = record;
        m_lsnrClick = listener;
        Node.Position = place;
        if (data.isSpecial) m_goEffect.SetActive(true);
        m_goModel.LocalEuler = new(0, Dice.Roll(0f, 360), 0);
        m_tfMarker.SetActive(false);
        if (data.type == DeployVO.eType.Attack)
            foreach (var shape in Node.GetAllInChildren<Shape>(inactive: true)) shape.Enabled = false;
    }

    public void Tapped()
    {
        if (!m_IsAlreadyOpen) m_lsnrClick.Click_Item(data.uuid, IsTouchOn());
    }

    protected override void OnUpdate()
    {
        float distance = Distance;
        bool inReach = distance <= Field.TOUCH_IN_METER && !m_IsAlreadyOpen;
        bool hidden = data.type == DeployVO.eType.Attack;
        bool isInSight = distance <= Field.SEE_IN_METER && !Field.isBuildCamMode;
        if (isInSight && !wasInSight) PopUp(m_tfMarker);
        wasInSight = isInSight;
        m_tfMarker.SetActive(isInSight && (distance <= NearRange || m_IsAlreadyOpen || IsAhead));
        if (!m_tfMarker.Active) return;
        if (Reveal(m_goModel.Parent!, distance <= ModelRange) && isRoraz() && creature is null)
            creature = WildCreature.Of(data.table_values!, m_goModel);
        Reveal(ring, inReach && !hidden);
        Reveal(pin, !m_IsAlreadyOpen && (!inReach || hidden));
        if (pin.Active) PlacePin(distance);
        if (hidden && !m_IsAlreadyOpen && Field.TakesTaps) LieInWait(distance);
    }

    /// <summary>What is hidden meets whoever walks into it, and once more as soon as they can catch it.</summary>
    void LieInWait(float distance)
    {
        var wasInside = isWalkedInto;
        var wasReady = isLured;
        isWalkedInto = distance <= WalkInRange;
        isLured = isWalkedInto && Field.LacksForCatch is null;
        if (isWalkedInto && !wasInside || isLured && !wasReady) Tapped();
    }

    /// <summary>What appears pops up. True when it does so now.</summary>
    static bool Reveal(Node part, bool shown)
    {
        if (part.Active == shown) return false;
        part.SetActive(shown);
        if (shown) PopUp(part);
        return shown;
    }

    static void PopUp(Node part) => Tween.Scale(part, Vector3.One, 0.35f).From(new(0.01f)).With(Ease.OutBack);

    void PlacePin(float distance)
    {
        var head = pin.Children[0];
        float height = float.Lerp(6.5f, 1, Math.Clamp(distance / ModelRange - 1, 0, 1)); // far ones would hide behind the HUD
        head.LocalScale = new(3 * MathF.Pow(Math.Max(1, distance / PinRange), 0.65f));
        head.LocalPosition = new(0, height + 0.3f * MathF.Sin((float)(Clock.Time * 2.5 % Math.Tau) + Node.Position.X), 0);
        if (Camera.Main is { } eye) head.LookAt(eye.Node.Position with { Y = head.Position.Y + distance / 2 }); // up to the light
    }

    /// <summary>A box or trap springs open, once.</summary>
    public void OpenMarker()
    {
        if (m_IsAlreadyOpen) return;
        m_IsAlreadyOpen = true;
        m_goEffect.SetActive(false);
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_itembox);
        ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab("ef_itemopen2"), m_goModel);
        if (data.type == DeployVO.eType.Trap) ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab("ef_egg_q"), m_goModel);
        m_goModel.GetInChildren<Animator>()?.SetTrigger("Open");
    }

    /// <summary>Shrinks away after some seconds.</summary>
    public void Vanish(float after)
    {
        m_IsAlreadyOpen = true;
        Tween.Scale(Node, new(0.01f), 0.3f).After(after - 0.3f).Then(Node.Destroy);
    }

    public void Flee()
    {
        m_IsAlreadyOpen = true;
        if (data.table_values is not { } row || !m_goModel.ActiveInTree) Node.Destroy();
        else (creature ??= WildCreature.Of(row, m_goModel)).RunAway(then: () => Vanish(0.3f));
    }
}
