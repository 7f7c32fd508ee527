using System.Numerics;
using Engine;
using EventSystem;
using static Game.RorazAnimationType;

namespace Game;

/// <summary>The creature of a card that the camera sees stands on it, and can be walked about.</summary>
public sealed partial class Scene_SummonCard : SceneBase
{
    [Text] const int PutPictures = 111041, AskLeave = 111042;
    const string Question = "leaving the cards";
    const float FarthestSquared = 120, CameraPause = 3;
    /// <summary>How much larger the creature is drawn than its enemies.</summary>
    const float Larger = 1.55f;

    [Linked] CardView ARCamera = null!;
    [Linked] MARCam mArCam = null!;
    [Linked] PlayActiveSkill m_mgrActiveSkill = null!;
    [Linked] Node placeMainObject = null!, m_goGround = null!, m_goRays = null!, m_goArena = null!;

    public float mspdSpeed = 0.1f;

    Panel_SummonCard m_panelSummonCard = null!;
    List<MARMarker> listMarker = [];
    List<(string File, string Name)> pictures = [];
    int picture, ownPictures;
    bool usesCamera;
    MARMarker? currentMarker;
    RorazAnimator? m_RorazAnimator;
    float nMoveSpeed;
    Routine? loading, awaiting;

    /// <summary>Where the player may put pictures of their own.</summary>
    public static string OwnPictures => Path.Combine(Device.DataFolder, "cards");

    protected override void OnStart()
    {
        if (InitSceneInSession()) Open(() => loading is not null, Enter());
    }

    IEnumerator<Wait> Enter()
    {
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.SUMMON_CARD;
        // before the engine, which forgets the level when it hears of the end
        foreach (var type in (eType[])[eType.SommonPlay_BattleStarted, eType.SommonPlay_BattleFinished, eType.SommonPlay_ItemTime])
            Handler.RegListner(OnEvent, type);
        m_mgrActiveSkill.Initialize(SkillPlayFinish);
        m_NetMgr.InitSummonPlay();

        var panel = m_panelSummonCard = LoadPanel("Panel_SummonCard")!.Get<Panel_SummonCard>()!;
        panel.eventStartClick = () => StartRoutine(Evt_BattleStart());
        panel.eventSkillClick = Evt_SkillPlay;
        panel.eventTypeClick = SetType;
        panel.eventPictureClick = TurnPicture;
        panel.eventCameraClick = SwitchCamera;
        panel.eventFolderClick = OpenFolder;
        usesCamera = MARCam.Sight.HasCamera;
        ShowType(ECardType.Melee);
        Load();
        if (MARCam.Sight.IsHere) m_UIMgr.ShowGuidePopup(EGuideType.PlaySummon);
        yield break;
    }

    protected override void OnDestroy()
    {
        Clock.Release(Question);
        Handler.RemoveListner(OnEvent);
        if (NetManager.Existing is { } net) net.RemoveSummonPlay();
        if (m_isImminentTime) SetImminent(false);
    }

    // ---- where the player looks for a card

    static List<string> OwnFiles => !Directory.Exists(OwnPictures) ? []
        : [.. Directory.EnumerateFiles(OwnPictures, "*", new EnumerationOptions()).Order(StringComparer.Ordinal)];

    /// <summary>The player's own pictures come first, then the cards of a type on a table.</summary>
    void ShowType(ECardType type)
    {
        var own = OwnFiles;
        listMarker = MARData.GetRorazMarkerData(type);
        ownPictures = own.Count;
        pictures =
        [
            .. own.Select(static file => (file, Path.GetFileName(file))),
            .. listMarker.Select(static card =>
                (Path.Combine(Templates.Folder, card.OnTable),
                    TableManager.GetString(TableManager.GetRoraz(card.MarkerId)!._name_key))),
        ];
        picture = Math.Min(picture, pictures.Count - 1); // a card of another type has come into sight
        m_panelSummonCard.ShowType(type);
    }

    /// <summary>The camera knows cards of every type, so that it need not begin anew.</summary>
    void SetType(ECardType type)
    {
        ShowType(type);
        picture = ownPictures;
        if (!usesCamera) Load();
    }

    void OpenFolder() => OpenFolder(OwnPictures, PutPictures);

    /// <summary>Opens a folder for cards where they can be played, and names it, as not every desk can open one.</summary>
    public static void OpenFolder(string folder, int hint)
    {
        if (!MARCam.Sight.IsHere)
        {
            UIManager.Instance.Notice(TableManager.GetString(Panel_SummonCard.OnlyOnLinux));
            return;
        }
        Directory.CreateDirectory(folder);
        Device.OpenFolder(folder);
        UIManager.Instance.Notice(CommonUtil.Format(hint, folder));
    }

    /// <summary>The player comes back, perhaps from putting a picture into the folder.</summary>
    void LookForNewPictures()
    {
        if (state != ESummonState.Looking || loading is null || OwnFiles.Count <= ownPictures) return;
        ShowType(listMarker[0].CardType);
        usesCamera = false;
        picture = 0;
        Load();
    }

    void TurnPicture(int step)
    {
        if (!usesCamera) picture = (picture + step + pictures.Count) % pictures.Count;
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
        if (usesCamera) Dismiss(); // it may take long to open
        ShowSource();
        Device.Reclaim(); // pictures are large, and the player waits anyway
        StopRoutine(loading);
        loading = StartRoutine(Look(usesCamera ? null : pictures[picture].File));
    }

    /// <summary>The last picture keeps its creature until the next one is there with its own.</summary>
    IEnumerator<Wait> Look(string? file)
    {
        for (var steps = mArCam.SetMarkers(file); steps.MoveNext();) yield return steps.Current;
        if (state == ESummonState.Looking) Dismiss();
        Detect();
    }

    /// <summary>A camera that has gone may be plugged in again. Its creature stays meanwhile.</summary>
    IEnumerator<Wait> AwaitCamera()
    {
        while (mArCam.Trouble != ESightTrouble.None)
        {
            yield return Wait.RealSeconds(CameraPause);
            if (!MARCam.Sight.HasCamera) continue;
            for (var steps = mArCam.SetMarkers(null); steps.MoveNext();) yield return steps.Current;
        }
    }

    void ShowSource() =>
        m_panelSummonCard.ShowSource(usesCamera ? null : pictures[picture].Name, picture + 1, pictures.Count);

    // ---- the creature

    protected override void OnUpdate()
    {
        if (loading is null) return;
        if (Keys.Pressed(Key.Back) && m_UIMgr.ProcEscape()) Leave();
        if (state == ESummonState.Battle && m_UIMgr.IsOpen(EUIPage.UIPopup)) Clock.Ask(Question, 0); else Clock.Release(Question);
        if (state != ESummonState.Result) Detect();
        m_panelSummonCard.ShowState(state, isSummoned: currentMarker is not null);
        int sought = 0;
        for (int i = 0; i < mArCam.Found.Count; i++) if (IsSought(mArCam.Found[i].Card)) sought++;
        bool otherType = sought == 0 && mArCam.Found.Count > 0;
        var trouble = awaiting is { Done: false } ? ESightTrouble.CameraLost : mArCam.Trouble; // its words stay while another is tried
        m_panelSummonCard.ShowSight(trouble, !loading.Done, sought, otherType, mArCam.Almost);
        m_goRays.SetActive(state == ESummonState.Looking);
        m_goArena.SetActive(ARCamera.ShowsArena = state is ESummonState.Starting or ESummonState.Battle);
        if (loading.Done && usesCamera && mArCam.Trouble == ESightTrouble.CameraLost)
        {
            awaiting = StartRoutine(AwaitCamera());
            loading = awaiting;
        }
        Move();
    }

    void Leave()
    {
        if (state is ESummonState.Starting or ESummonState.Battle) m_UIMgr.Confirm(AskLeave, Panel_SummonCard.Leave, ButtonWords.Leave);
        else Panel_SummonCard.Leave();
    }

    /// <summary>A picture brings its type along; held to the camera, only cards of the chosen type count.</summary>
    bool IsSought(MARMarker card) => !usesCamera || card.CardType == listMarker[0].CardType;

    /// <summary>A creature stays when its card leaves the picture, until another card comes.</summary>
    void Detect()
    {
        var found = mArCam.Found;
        Sighting? first = null;
        for (int i = 0; i < found.Count; i++)
        {
            if (!IsSought(found[i].Card)) continue;
            first ??= found[i];
            if (found[i].Card.MarkerId != currentMarker?.MarkerId) continue;
            ARCamera.Follow(mArCam.Place(found[i]));
            return;
        }
        if (first is null) return;
        ARCamera.Follow(mArCam.Place(first), atOnce: true);
        Summon(first.Card);
    }

    void Summon(MARMarker card)
    {
        if (card.CardType != listMarker[0].CardType)
        {
            ShowType(card.CardType);
            ShowSource(); // there are fewer or more pictures now
        }
        if (m_RorazAnimator != null) m_RorazAnimator.Node.Destroy();
        var row = TableManager.GetRoraz(card.MarkerId)!;
        var creature = ResourceManager.LoadRoraz(card.MarkerId, placeMainObject, shadow: true)!;
        creature.LocalEuler = new(0, 180, 0);
        Tween.Scale(creature, new(Larger), 0.45f).From(new(0.05f)).With(Ease.OutBack);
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
        creature.Euler = new(0, ARCamera.Node.Euler.Y + MathF.Atan2(stick.X, stick.Y) * Turns.ToDegrees, 0);
        SkillPlayFinish();
        CardView.Move(creature, creature.Forward * (nMoveSpeed * Clock.Delta));
    }

    void Evt_SkillPlay() { if (m_RorazAnimator != null && !m_mgrActiveSkill.mIsPlayingSkill) m_mgrActiveSkill.Play_Manual(); }

    /// <summary>Who has strayed too far is put back on the card.</summary>
    void SkillPlayFinish()
    {
        if (m_RorazAnimator!.Node.Position.LengthSquared() > FarthestSquared)
            m_RorazAnimator.Node.Position = Vector3.Zero;
    }
}
