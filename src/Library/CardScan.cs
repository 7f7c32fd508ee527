using System.Numerics;
using Engine;
using Game;

namespace QizoUtilities;

public enum eImageTargetType { None = 0, Roraz = 2 }

/// <summary>Type and table key of a recognised card.</summary>
public sealed record CardInfo(eImageTargetType _cardType, int _tableKey, bool _use_in_inventory);

/// <summary>Type and table key of a card, as a component of the card's node.</summary>
public sealed class ImgTargetInfo : Component
{
    public eImageTargetType CardType { get; private set; } = eImageTargetType.Roraz;
    public int TableKey { get; private set; }

    public void Init() => CopyFrom(eImageTargetType.None, 0);
    public void CopyFrom(eImageTargetType cardType, int tableKey)
    {
        CardType = cardType;
        TableKey = tableKey;
    }
    public void CopyFrom(CardInfo card) => CopyFrom(card._cardType, card._tableKey);
    public void CopyFrom(ImgTargetInfo other) => CopyFrom(other.CardType, other.TableKey);
    public CardInfo ToCardInfo() => new(CardType, TableKey, false);
    public bool IsEqual(ImgTargetInfo? other) => IsEqual(other != null ? other.ToCardInfo() : null);

    public bool IsEqual(CardInfo? card)
    {
        if (card is null) Logger.Error("WHY THE NULL");
        return (card?._cardType, card?._tableKey) == (CardType, TableKey);
    }
}

/// <summary>Holds the node of a detected card, set by other code. Clearing it destroys what is on the card.</summary>
public sealed class ImgTargetDetector : Component
{
    public Node? _detectedImgTarget;
    public Action? callbackImgTargetLost, eventDeviceAutoFocusComplete;
    public Action<Node>? callbackImgTargetFound;

    /// <summary>The parent of the nodes of all cards.</summary>
    public Node? ImgTargets_rorazObj { get; set; }

    public bool IsStarted { get; private set; }

    protected override void OnStart() => IsStarted = true;

    // these do nothing: the card detector itself decides how many cards it looks for
    public void SetHint_MaxObjectTargers(int count) { }
    public void SetHint_MaxImageTargers(int count) { }

    /// <summary>Forgets the last card. Other code does the detecting.</summary>
    public void StartDetect(eImageTargetType cardType) => StopDetect();

    public void StopDetect()
    {
        ClearDetectedInfo();
        StopAllRoutines();
    }

    public void ClearDetectedInfo()
    {
        if (_detectedImgTarget == null) return;
        _detectedImgTarget.DestroyChildren();
        _detectedImgTarget = null;
        callbackImgTargetLost?.Invoke();
    }
}

/// <summary>While no map card is visible, turns with the device and looks at the centre of the world.</summary>
public sealed class ExtARCamCtrl : Component
{
    /// <summary>Orientation of the device; does not change on a computer.</summary>
    public Quaternion gyro = Quaternion.Identity;
    public Node? arcam;
    public bool isBattle;

    public bool isLostMap { get; private set; } = true;
    public bool isOnceLost { get; private set; }
    public bool isOnceFound { get; private set; }

    public void OnMapCardLost()
    {
        isLostMap = true;
        isOnceLost = true;
    }

    public void OnMapCardFound()
    {
        isLostMap = false;
        isOnceFound = true;
    }

    protected override void OnUpdate()
    {
        if (!isOnceLost && !isOnceFound) OnMapCardLost();
        if (!isLostMap) return;
        Node.LocalRotation = new(gyro.Y, -gyro.Z, -gyro.X, gyro.W);
        if (arcam == null) return;
        arcam.LocalPosition = default;
        arcam.LocalRotation = Quaternion.Identity;
        arcam.LookAt(default);
    }
}

/// <summary>Mutes the music while a summoning is shown. A tap ends the summoning early.</summary>
public sealed class SummonDirector : Singleton<SummonDirector>
{
    public Action? _eventFinish;

    Node? _effect;
    float _musicVolume;

    public bool IsFinished { get; private set; } = true;

    /// <param name="effect">Must contain an <see cref="OpenEffectCtrl"/>; destroyed when the summoning ends.</param>
    public void StartDirection(int summonerKey, int rorazKey, Node? effect)
    {
        if (IsFinished) _musicVolume = GameSoundManager.Instance.GetMusicVolume();
        GameSoundManager.Instance.SetMusicVolume(0);
        if (_effect != null) _effect.Destroy();
        _effect = effect;
        IsFinished = false;
        if (effect != null && effect.GetInChildren<OpenEffectCtrl>() is { } opening)
        {
            opening._summonerTableKey = summonerKey;
            opening._rorazTableKey = rorazKey;
            opening.eventFinish = StopDirection;
            return;
        }
        Logger.Error("Effect_Summon was not found");
        StopDirection();
    }

    protected override void OnUpdate() { if (Pointer.Pressed) StopDirection(); }

    public void StopDirection()
    {
        if (IsFinished) return;
        IsFinished = true;
        GameSoundManager.Instance.SetMusicVolume(_musicVolume);
        if (_effect != null) _effect.Destroy();
        _eventFinish?.Invoke();
    }
}
