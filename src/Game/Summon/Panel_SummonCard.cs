/*
 * Shows what its callers tell it and hands clicks back through public delegates, so the decisions
 * about cards and battles are made by whoever subscribes. The Show methods share a little state:
 * ShowType stores the prompt, ShowState whether a card is lacking, and ShowSource whether the
 * camera is in use. ShowVision chooses its hint from these, so they have to be up to date before
 * it is called. During a battle, level, gold and item time arrive as events instead, while the
 * seconds are passed to TimeTxt.
 */
using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using static Game.GameSoundManager;

namespace Game;

/// <summary>The interface above the camera image: choice of cards and pictures, hints, stick, battle values.</summary>
public sealed class Panel_SummonCard : Panel_Base
{
    [Text] const int Level = 5006, CameraName = 111010, PutCard = 111020, Looking = 111021, NoCard = 111022;
    [Text] const int TwoCards = 111023, PossibleCard = 111024, Today = 111040;
    [Text] public const int OnlyOnLinux = 111034;
    /// <summary>The first of four texts, in the order of <see cref="ECardType"/>.</summary>
    [Text(Count = 4)] const int FirstPrompt = 111000;
    /// <summary>
    /// Has an entry for every error except None, because ShowVision looks errors up without a
    /// fallback. A new error needs a text here, or the lookup throws.
    /// </summary>
    [Text]
    static readonly Dictionary<EVisionError, int> errors = new()
    {
        [EVisionError.NotSupported] = OnlyOnLinux, [EVisionError.NoLibrary] = 111030,
        [EVisionError.NoCamera] = 111031, [EVisionError.CameraLost] = 111032, [EVisionError.NoPicture] = 111033,
    };

    /// <summary>
    /// The order of the tabs on the screen, which differs from that of the enum. ShowType turns a
    /// type into a tab with it, and OnClickType a tab into a type.
    /// </summary>
    static readonly ECardType[] tabs = [ECardType.Melee, ECardType.Ranged, ECardType.Defence, ECardType.Healing];

    [Linked] Node _goBackBtn = null!, _goChoice = null!, _goAttackInfo = null!, _goFrame = null!;
    [Linked] Node msgDetectedObj = null!;
    [Linked] Node btnSkillObj = null!, btnStartObj = null!, joystick = null!;
    [Linked] Label title = null!, _txtSource = null!, _txtCount = null!, _txtHint = null!, _txtLevel = null!;
    [Linked] Label _txtGold = null!, _txtTime = null!;
    [Linked] Sprite _imgSwitch = null!;
    [Linked] Choice _kinds = null!;
    [Linked] Label _txtToday = null!;

    public Action? eventStartClick, eventSkillClick, eventCameraClick, eventFolderClick;
    public Action<ECardType>? eventTypeClick;
    /// <summary>Called with 1 for the next picture, and with -1 for the previous one.</summary>
    public Action<int>? eventPictureClick;

    bool showsCamera, lacksCard;
    /// <summary>Key of the text that asks for a card of the chosen type.</summary>
    int prompt;
    /// <summary>
    /// Starts at a value that no countdown shows, so that even a first 0 is written.
    /// </summary>
    int displayedSeconds = -1;

    protected override void OnCreate()
    {
        foreach (var type in (eType[])[eType.SommonPlay_LevelUp, eType.SommonPlay_EnemyKill,
            eType.SommonPlay_ItemTime])
            Handler.RegListner(OnEvent, type);
    }

    /// <summary>
    /// Ranged, for example, has the enum value 2, so its text is 111002, but it is the second tab,
    /// with index 1.
    /// </summary>
    public void ShowType(ECardType type)
    {
        prompt = FirstPrompt + (int)type;
        title.Text = TableManager.GetString(prompt);
        _kinds.Chosen = Array.IndexOf(tabs, type);
    }

    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    /// <summary>
    /// The way back disappears only in Battle, not yet in Starting, whereas the skill button is
    /// there in both. The stick depends on the creature alone, whatever the state.
    /// </summary>
    public void ShowState(ESummonState state, bool isSummoned)
    {
        bool isLooking = state == ESummonState.Looking;
        bool isFighting = state is ESummonState.Starting or ESummonState.Battle;
        lacksCard = isLooking && !isSummoned;
        _goChoice.SetActive(isLooking);
        _goAttackInfo.SetActive(state == ESummonState.Battle);
        _goBackBtn.SetActive(state != ESummonState.Battle);
        btnStartObj.SetActive(isLooking && isSummoned);
        // Read anew at each call, so the day's total on the screen is only as recent as the last
        // change of state.
        int today = DataManager.Instance.GetAccount().cRecord.nSummonTodayCoin;
        int dailyLimit = SystemValues.SummonDailyCoins;
        _txtToday.Text = CommonUtil.Format(Today,
            TextTint.Lacking(NumberFormat.OutOf(today, dailyLimit), today >= dailyLimit, onNavy: true));
        btnSkillObj.SetActive(isFighting);
        joystick.SetActive(isSummoned);
    }

    /// <summary>Shows whether the cards come from the camera or from a picture, and from which.</summary>
    /// <param name="picture">Name of the picture; null for the camera.</param>
    public void ShowSource(string? picture, int number, int count)
    {
        showsCamera = picture is null;
        _txtSource.Text = picture ?? TableManager.GetString(CameraName);
        _txtCount.Text = NumberFormat.OutOf(number, count);
        _txtCount.Node.SetActive(!showsCamera);
        _imgSwitch.Image = showsCamera ? "icon-card" : "icon-camera";
    }

    /// <summary>Shows why there is no creature, and what to do about it.</summary>
    /// <param name="otherType">True if there are cards, but none of the chosen type.</param>
    /// <param name="hasPossibleCard">True if there is something like a card that was not recognised.</param>
    public void ShowVision(EVisionError error, bool isLoading, int cardsFound, bool otherType, bool hasPossibleCard)
    {
        // The first condition that holds wins, and 0 means no hint. Two cards are reported even
        // when a creature is already there, as that test comes before lacksCard. With one card of
        // another type, no creature and loading done, the result is the prompt for the chosen
        // type.
        int hint = error != EVisionError.None ? errors[error]
            : cardsFound > 1 ? TwoCards
            : !lacksCard ? 0
            : isLoading ? Looking
            : otherType ? prompt
            : hasPossibleCard ? PossibleCard
            : showsCamera ? PutCard : NoCard;
        _goFrame.SetActive(hint is PutCard or Looking or PossibleCard);
        msgDetectedObj.SetActive(hint != 0);
        if (hint != 0) _txtHint.Text = TableManager.GetString(hint);
    }

    /// <summary>
    /// Sets the starting values, level 1 and no gold, since the events only report later changes.
    /// </summary>
    public void ShowBattleUI()
    {
        _txtLevel.Text = CommonUtil.Format(Level, 1);
        _txtGold.Text = NumberFormat.Times(0);
    }

    public void TimeTxt(int seconds)
    {
        // Skips the text when the second is still the same, so this can be called every frame. 7
        // is shown as 07.
        if (seconds == displayedSeconds) return;
        displayedSeconds = seconds;
        _txtTime.Text = $"{seconds:D2}";
    }

    void OnEvent(Base msg)
    {
        switch (msg)
        {
            case SommonPlay_LevelUp wave:
                _txtLevel.Text = CommonUtil.Format(Level, wave.level);
                Pulse(_txtLevel, GameSound.ef_popup, 1.2f, 0.35f);
                break;
            case SommonPlay_EnemyKill kill:
                // The event's gold replaces the text and is not added to it.
                _txtGold.Text = NumberFormat.Times(kill.gold);
                Pulse(_txtGold, GameSound.ef_coin, 1.32f, 0.45f);
                break;
            case SommonPlay_ItemTime:
                Pulse(_txtTime, GameSound.ef_lock, 1.2f, 0.35f);
                break;
        }
    }

    /// <summary>
    /// Grows the label to its peak, then shrinks it in 0.1 seconds less, so the duration must be
    /// more than 0.1: 0.35 up and 0.25 down.
    /// </summary>
    static void Pulse(Label label, GameSound sound, float peak, float seconds)
    {
        GameSoundManager.Instance.PlaySFX(sound);
        // A second event may come during a pulse. Without this, two tweens would work on the same
        // scale.
        Tween.Stop(label.Node);
        Tween.Scale(label.Node, new(peak), seconds).From(Vector3.One).With(Ease.OutCubic)
            .Then(() => Tween.Scale(label.Node, Vector3.One, seconds - 0.1f).With(Ease.InCubic));
    }

    /// <summary>
    /// The index comes from the button and must be from 0 to 3; 0 is Melee.
    /// </summary>
    public void OnClickType(int tab) => eventTypeClick?.Invoke(tabs[tab]);

    public void Click_Previous() => eventPictureClick?.Invoke(-1);
    public void Click_Next() => eventPictureClick?.Invoke(1);
    public void Click_Camera() => eventCameraClick?.Invoke();
    public void Click_Folder() => eventFolderClick?.Invoke();
    public void Click_BattleStart() => eventStartClick?.Invoke();
    public void Click_SkillPlay() => eventSkillClick?.Invoke();
    public void Click_Back() => Leave();

    public static void Leave() => UIManager.Instance.ChangeScene(eSCENE_TYPE.LOBBY);
}
