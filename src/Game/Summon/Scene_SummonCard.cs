using System.Numerics;
using Engine;
using EventSystem;
using static Game.RorazAnimationType;

namespace Game;

/// <summary>Places a creature on the card that the camera sees. The player can walk it around.</summary>
public sealed partial class Scene_SummonCard : SceneBase
{
    [Text] const int PutPictures = 111041, AskLeave = 111042;
    /// <summary>Key under which the battle is paused while the player is asked whether to leave.</summary>
    const string PauseKey = "leaving the cards";
    const float MaxDistanceSquared = 120, CameraRetryInterval = 3;
    /// <summary>How much larger the creature is drawn than its enemies.</summary>
    const float CreatureScale = 1.55f;

    [Linked] CardView ARCamera = null!;
    [Linked] MARCam mArCam = null!;
    [Linked] PlayActiveSkill m_mgrActiveSkill = null!;
    [Linked] Node placeMainObject = null!, m_goGround = null!, m_goRays = null!, m_goArena = null!;

    public float mspdSpeed = 0.1f;

    Panel_SummonCard m_panelSummonCard = null!;
    List<MARMarker> listMarker = [];
    List<(string File, string Name)> pictures = [];
    int pictureIndex, ownPictureCount;
    bool usesCamera;
    MARMarker? currentMarker;
    RorazAnimator? m_RorazAnimator;
    float nMoveSpeed;
    Routine? loading, reconnecting;

    /// <summary>The folder in which players can put their own pictures.</summary>
    public static string OwnPictures => Path.Combine(Device.DataFolder, "cards");

    protected override void OnStart()
    {
        if (InitSceneInSession()) Open(() => loading is not null, Enter());
    }

    IEnumerator<Wait> Enter()
    {
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.SUMMON_CARD;
        // must be registered before m_mgrActiveSkill, which resets the level when the battle is finished
        foreach (var type in (eType[])[eType.SommonPlay_BattleStarted, eType.SommonPlay_BattleFinished,
            eType.SommonPlay_ItemTime])
            Handler.RegListner(OnEvent, type);
        m_mgrActiveSkill.Initialize(SkillPlayFinish);
        m_NetMgr.InitSummonPlay();

        var panel = m_panelSummonCard = LoadPanel("Panel_SummonCard")!.Get<Panel_SummonCard>()!;
        panel.eventStartClick = () => StartRoutine(Evt_BattleStart());
        panel.eventSkillClick = Evt_SkillPlay;
        panel.eventTypeClick = SetType;
        panel.eventPictureClick = StepPicture;
        panel.eventCameraClick = SwitchCamera;
        panel.eventFolderClick = OpenFolder;
        usesCamera = MARCam.Vision.HasCamera;
        ShowType(ECardType.Melee);
        Load();
        if (MARCam.Vision.IsSupported) m_UIMgr.ShowGuidePopup(EGuideType.PlaySummon);
        yield break;
    }

    protected override void OnDestroy()
    {
        Clock.ReleaseScale(PauseKey);
        Handler.RemoveListner(OnEvent);
        if (NetManager.Existing is { } net) net.RemoveSummonPlay();
        if (m_isImminentTime) SetImminent(false);
    }

    // ---- the camera and the pictures

    static List<string> OwnFiles => !Directory.Exists(OwnPictures) ? []
        : [.. Directory.EnumerateFiles(OwnPictures, "*", new EnumerationOptions()).Order(StringComparer.Ordinal)];

    /// <summary>Shows the pictures for a type of card: the player's own, then the type's cards on a table.</summary>
    void ShowType(ECardType type)
    {
        var own = OwnFiles;
        listMarker = MARData.GetRorazMarkerData(type);
        ownPictureCount = own.Count;
        pictures =
        [
            .. own.Select(static file => (file, Path.GetFileName(file))),
            .. listMarker.Select(static card =>
                (Path.Combine(Templates.Folder, card.OnTable),
                    TableManager.GetString(TableManager.GetRoraz(card.MarkerId)!._name_key))),
        ];
        pictureIndex = Math.Min(pictureIndex, pictures.Count - 1); // the new type may have fewer cards
        m_panelSummonCard.ShowType(type);
    }

    /// <summary>Switches to another type of card. The camera keeps running, as it detects all types.</summary>
    void SetType(ECardType type)
    {
        ShowType(type);
        pictureIndex = ownPictureCount;
        if (!usesCamera) Load();
    }

    void OpenFolder() => OpenFolder(OwnPictures, PutPictures);

    /// <summary>
    /// Opens a folder for cards and shows its path, as not every desktop can open it. On a system without card
    /// detection, it only shows a message.
    /// </summary>
    public static void OpenFolder(string folder, int hint)
    {
        if (!MARCam.Vision.IsSupported)
        {
            UIManager.Instance.Notice(TableManager.GetString(Panel_SummonCard.OnlyOnLinux));
            return;
        }
        Directory.CreateDirectory(folder);
        Device.OpenFolder(folder);
        UIManager.Instance.Notice(CommonUtil.Format(hint, folder));
    }

    /// <summary>Shows the player's own pictures if they have added one to the folder in the meantime.</summary>
    void LookForNewPictures()
    {
        if (state != ESummonState.Looking || loading is null || OwnFiles.Count <= ownPictureCount) return;
        ShowType(listMarker[0].CardType);
        usesCamera = false;
        pictureIndex = 0;
        Load();
    }

    void StepPicture(int step)
    {
        if (!usesCamera) pictureIndex = (pictureIndex + step + pictures.Count) % pictures.Count;
        usesCamera = false;
        Load();
    }

    void SwitchCamera()
    {
        usesCamera = !usesCamera;
        Load();
    }

    void Load()
    {
        if (usesCamera) Dismiss(); // the camera may take long to open
        ShowSource();
        Device.TrimMemory(); // images are large, and the player has to wait anyway
        StopRoutine(loading);
        loading = StartRoutine(LoadImage(usesCamera ? null : pictures[pictureIndex].File));
    }

    /// <summary>
    /// Switches to a picture, or to the camera if null. The creature of the last picture stays until the next picture
    /// has been searched.
    /// </summary>
    IEnumerator<Wait> LoadImage(string? file)
    {
        for (var steps = mArCam.SetMarkers(file); steps.MoveNext();) yield return steps.Current;
        if (state == ESummonState.Looking) Dismiss();
        Detect();
    }

    /// <summary>Opens a lost camera again as soon as it is plugged in. Its creature stays in the meantime.</summary>
    IEnumerator<Wait> ReconnectCamera()
    {
        while (mArCam.Error != EVisionError.None)
        {
            yield return Wait.RealSeconds(CameraRetryInterval);
            if (!MARCam.Vision.HasCamera) continue;
            for (var steps = mArCam.SetMarkers(null); steps.MoveNext();) yield return steps.Current;
        }
    }

    void ShowSource() =>
        m_panelSummonCard.ShowSource(usesCamera ? null : pictures[pictureIndex].Name, pictureIndex + 1,
            pictures.Count);

    // ---- the creature

    protected override void OnUpdate()
    {
        if (loading is null) return;
        if (Keys.Pressed(Key.Back) && m_UIMgr.ProcEscape()) Leave();
        if (state == ESummonState.Battle && m_UIMgr.IsOpen(EUIPage.UIPopup)) Clock.RequestScale(PauseKey, 0);
        else Clock.ReleaseScale(PauseKey);
        if (state != ESummonState.Result) Detect();
        m_panelSummonCard.ShowState(state, isSummoned: currentMarker is not null);
        int wanted = 0;
        for (int i = 0; i < mArCam.Found.Count; i++) if (IsWanted(mArCam.Found[i].Card)) wanted++;
        bool otherType = wanted == 0 && mArCam.Found.Count > 0;
        // keeps the message while the camera is tried again
        var error = reconnecting is { Done: false } ? EVisionError.CameraLost : mArCam.Error;
        m_panelSummonCard.ShowVision(error, !loading.Done, wanted, otherType, mArCam.HasPossibleCard);
        m_goRays.SetActive(state == ESummonState.Looking);
        m_goArena.SetActive(ARCamera.ShowsArena = state is ESummonState.Starting or ESummonState.Battle);
        if (loading.Done && usesCamera && mArCam.Error == EVisionError.CameraLost)
        {
            reconnecting = StartRoutine(ReconnectCamera());
            loading = reconnecting;
        }
        Move();
    }

    void Leave()
    {
        if (state is ESummonState.Starting or ESummonState.Battle)
            m_UIMgr.Confirm(AskLeave, Panel_SummonCard.Leave, ButtonWords.Leave);
        else Panel_SummonCard.Leave();
    }

    /// <summary>
    /// True if a detected card can summon its creature: in a picture every card, before the camera only cards of the
    /// chosen type.
    /// </summary>
    bool IsWanted(MARMarker card) => !usesCamera || card.CardType == listMarker[0].CardType;

    /// <summary>Follows the current card, or summons the creature of another. Without any, nothing changes.</summary>
    void Detect()
    {
        var found = mArCam.Found;
        CardDetection? first = null;
        for (int i = 0; i < found.Count; i++)
        {
            if (!IsWanted(found[i].Card)) continue;
            first ??= found[i];
            if (found[i].Card.MarkerId != currentMarker?.MarkerId) continue;
            ARCamera.Follow(mArCam.PoseOf(found[i]));
            return;
        }
        if (first is null) return;
        ARCamera.Follow(mArCam.PoseOf(first), jump: true);
        Summon(first.Card);
    }

    void Summon(MARMarker card)
    {
        if (card.CardType != listMarker[0].CardType)
        {
            ShowType(card.CardType);
            ShowSource(); // the number of pictures has changed
        }
        if (m_RorazAnimator != null) m_RorazAnimator.Node.Destroy();
        var row = TableManager.GetRoraz(card.MarkerId)!;
        var creature = ResourceManager.LoadRoraz(card.MarkerId, placeMainObject, shadow: true)!;
        creature.LocalEuler = new(0, 180, 0);
        Tween.Scale(creature, new(CreatureScale), 0.45f).From(new(0.05f)).With(Ease.OutBack);
        currentMarker = card;
        m_RorazAnimator = creature.Add<RorazAnimator>();
        nMoveSpeed = mspdSpeed * row._base_mspd_r;
        ARCamera.Creature = creature.GetInChildren<Engine.Models.Figure>();
        m_mgrActiveSkill.SetDetectedData1(row, m_RorazAnimator);
        m_goGround.SetActive(true);
    }

    void Dismiss()
    {
        m_mgrActiveSkill.Clear();
        placeMainObject.DestroyChildren();
        m_goGround.SetActive(false);
        currentMarker = null;
        m_RorazAnimator = null;
    }

    void Move()
    {
        if (m_RorazAnimator == null
            || m_mgrActiveSkill.mIsPlayingSkill
            || m_RorazAnimator.GetCurrentAnimType() is not (idle or move))
        {
            return;
        }
        var stick = UIJoystick.Direction;
        m_RorazAnimator.KeepPlaying(stick == default ? idle : move);
        if (stick == default) return;
        var creature = m_RorazAnimator.Node;
        creature.Euler = new(0, ARCamera.Node.Euler.Y + MathF.Atan2(stick.X, stick.Y) * Rotations.ToDegrees, 0);
        SkillPlayFinish();
        CardView.Move(creature, creature.Forward * (nMoveSpeed * Clock.Delta));
    }

    void Evt_SkillPlay()
    {
        if (m_RorazAnimator != null && !m_mgrActiveSkill.mIsPlayingSkill) m_mgrActiveSkill.Play_Manual();
    }

    /// <summary>Puts a creature that has gone too far back on the card.</summary>
    void SkillPlayFinish()
    {
        if (m_RorazAnimator!.Node.Position.LengthSquared() > MaxDistanceSquared)
            m_RorazAnimator.Node.Position = Vector3.Zero;
    }
}
