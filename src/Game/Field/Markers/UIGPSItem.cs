using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>
/// The object of a marker. From afar only its pin is visible, nearer its model too, and within reach it has a ring. A
/// hidden creature takes no taps: it attacks players who walk into its bush and are able to catch it.
/// </summary>
public sealed class UIGPSItem : Component, ITappable
{
    /// <summary>Metres up to which the model is visible.</summary>
    const float ModelRange = 130;
    /// <summary>Metres up to which a marker stays enabled even if it is off-screen.</summary>
    const float NearRange = 35;
    /// <summary>Metres at which a hidden creature attacks the player.</summary>
    const float AmbushRange = 6;
    /// <summary>Metres beyond which pins are enlarged, so that they can still be seen and tapped.</summary>
    const float PinRange = 45;

    /// <summary>Everything visible; and inside it the model, its glow, the pin and the ring.</summary>
    [Linked] Node m_tfMarker = null!, m_goModel = null!, m_goEffect = null!, pin = null!, ring = null!;

    DeployVO data = null!;
    UIGPSItemPackage m_lsnrClick = null!;
    WildCreature? creature;
    bool m_IsAlreadyOpen, wasInSight, isInside, isReady;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    /// <summary>Distance from the avatar, in metres.</summary>
    public float Distance =>
        Field.transformAvatar != null
            ? Vector3.Distance(Field.transformAvatar.Position, Node.Position)
            : float.MaxValue;

    /// <summary>True if it is on the screen or just beside it. Others are hidden unless they are near.</summary>
    bool IsOnScreen => Camera.Main?.WorldToViewport(Node.Position) is { Z: > 0, X: > -0.1f and < 1.1f };

    public DeployVO.eType GetMarkerType() => data.type;
    public int GetRorazKey() => data.deploy_key;
    public bool isRoraz() => data.type == DeployVO.eType.Roraz;
    public bool IsTouchOn() => Distance <= Field.TOUCH_IN_METER;

    public void Init(DeployVO record, UIGPSItemPackage listener, Vector3 position)
    {
        data = record;
        m_lsnrClick = listener;
        Node.Position = position;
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
        bool isHidden = data.type == DeployVO.eType.Attack;
        bool isInSight = distance <= Field.SEE_IN_METER && !Field.isBuildCamMode;
        if (isInSight && !wasInSight) ScaleIn(m_tfMarker);
        wasInSight = isInSight;
        m_tfMarker.SetActive(isInSight && (distance <= NearRange || m_IsAlreadyOpen || IsOnScreen));
        if (!m_tfMarker.Active) return;
        if (SetVisible(m_goModel.Parent!, distance <= ModelRange) && isRoraz() && creature is null)
            creature = WildCreature.Of(data.table_values!, m_goModel);
        SetVisible(ring, inReach && !isHidden);
        SetVisible(pin, !m_IsAlreadyOpen && (!inReach || isHidden));
        if (pin.Active) PlacePin(distance);
        if (isHidden && !m_IsAlreadyOpen && Field.TakesTaps) CheckAmbush(distance);
    }

    /// <summary>Lets a hidden creature react when the player walks into it, and again once it can be caught.</summary>
    void CheckAmbush(float distance)
    {
        var wasInside = isInside;
        var wasReady = isReady;
        isInside = distance <= AmbushRange;
        isReady = isInside && Field.CatchObstacle is null;
        if (isInside && !wasInside || isReady && !wasReady) Tapped();
    }

    /// <summary>Shows or hides a part. Returns true if it has just appeared.</summary>
    static bool SetVisible(Node part, bool visible)
    {
        if (part.Active == visible) return false;
        part.SetActive(visible);
        if (visible) ScaleIn(part);
        return visible;
    }

    static void ScaleIn(Node part) => Tween.Scale(part, Vector3.One, 0.35f).From(new(0.01f)).With(Ease.OutBack);

    void PlacePin(float distance)
    {
        var head = pin.Children[0];
        // lower if far away, where the HUD would hide it
        float height = float.Lerp(6.5f, 1, Math.Clamp(distance / ModelRange - 1, 0, 1));
        head.LocalScale = new(3 * MathF.Pow(Math.Max(1, distance / PinRange), 0.65f));
        head.LocalPosition = new(0,
            height + 0.3f * MathF.Sin((float)(Clock.Time * 2.5 % Math.Tau) + Node.Position.X), 0);
        // tilted up towards the light
        if (Camera.Main is { } camera) head.LookAt(camera.Node.Position with { Y = head.Position.Y + distance / 2 });
    }

    /// <summary>Opens a box or a trap, unless it is open already.</summary>
    public void OpenMarker()
    {
        if (m_IsAlreadyOpen) return;
        m_IsAlreadyOpen = true;
        m_goEffect.SetActive(false);
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_itembox);
        ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab("ef_itemopen2"), m_goModel);
        if (data.type == DeployVO.eType.Trap)
            ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab("ef_egg_q"), m_goModel);
        m_goModel.GetInChildren<Animator>()?.SetTrigger("Open");
    }

    /// <summary>Shrinks and destroys it within the given number of seconds.</summary>
    public void Vanish(float seconds)
    {
        m_IsAlreadyOpen = true;
        Tween.Scale(Node, new(0.01f), 0.3f).After(seconds - 0.3f).Then(Node.Destroy);
    }

    public void Flee()
    {
        m_IsAlreadyOpen = true;
        if (data.table_values is not { } row || !m_goModel.ActiveInTree) Node.Destroy();
        else (creature ??= WildCreature.Of(row, m_goModel)).RunAway(then: () => Vanish(0.3f));
    }
}
