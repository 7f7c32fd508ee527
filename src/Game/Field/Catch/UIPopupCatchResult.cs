/*
 * Reveals the outcome of a fight or an opened box in stages and decides when a tap may close it.
 * SetResult stores the outcome, Refresh hides the page and starts Reveal, and Reveal waits for the
 * field's animation before ShowResult picks the layout by result type. Meanwhile OnUpdate compares
 * the clock with ShowTime, visibleSince and lastEarlyTap and shows goOn, which Click_AutoClose
 * takes as permission to close. SetResult has to come before Reveal reads the result.
 */
using Engine;
using QZO.TBL;
using static Game.CatchResultType;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// Shows the result of a catch or of opening a box. It can be closed after a short pause in tapping, or after some
/// seconds, so that taps that were meant for the catch do not skip it.
/// </summary>
public class UIPopupCatchResult : FieldPopup
{
    [Text] const int GotAway = 80022, Escaped = 80023, HeldOut = 80024, IsYours = 80028, RewardName = 80030;
    [Text] const int SeedName = 81076, FoundHearts = 80044, FoundInTrap = 80047, FoundWater = 80054;
    [Text] const int RewardTitle = 102002;
    [Text] const int LongWayWalked = 102003, FoundEnergy = 101011;
    const float MinSeconds = 2, MinTapPause = 0.4f, MaxTapWait = 3, OpeningSeconds = 0.8f, StarInterval = 0.14f,
        BookDelay = 0.35f;

    /// <summary>Set by the lesson, whose catches do not count for missions.</summary>
    public bool isTutorial;

    [Linked] ModelView view = null!;
    [Linked] Sprite ribbon = null!, rays = null!, thing = null!;
    [Linked] Label title = null!, message = null!, amount = null!, story = null!;
    [Linked] Stars stars = null!;
    [Linked] RorazSlot card = null!;
    [Linked] Standee summoner = null!;
    [Linked] Amount catchScore = null!, mileage = null!, hearts = null!;
    [Linked] Node page = null!, flash = null!, objCatch = null!, objMessage = null!, sparkles = null!, book = null!;
    [Linked] Node goOn = null!;

    /// <summary>
    /// This starting type has no case in ShowResult and does not belong to a fight, so without
    /// SetResult the page appears with nothing filled in.
    /// </summary>
    Attack_CatchResult mCatchResult = new(USE_ITEM_FAIL_DISCOUNT, null);
    Action? mCallbackClose;
    /// <summary>Time at which the popup was opened. Its content appears later.</summary>
    double ShowTime;
    /// <summary>Time at which the content appeared; infinity before.</summary>
    double visibleSince;
    /// <summary>Time of the last tap that came too early to close the popup.</summary>
    double lastEarlyTap;

    bool IsOfFight => mCatchResult.type is SUCCESS or FAIL or FAIL_DEFEAT_BATTLE or ESCAPE;

    /// <summary>
    /// True if the book has no entry for this kind of monster, and the player owns at most this many of it, of any
    /// grade.
    /// </summary>
    public static bool IsNew(CRorazData roraz, int owned)
    {
        // Integer division groups the grades: keys 1231 and 1234 both give 123. The row found may
        // have another grade than the monster, so the archive is asked for the row's own key. A
        // kind without a row does not count as new.
        int kind = roraz.m_nKey / 10; // without the last digit, which is the grade
        var page = table_dictionary.Data._list.Find(one => one._key / 10 == kind);
        return page is not null && DataManager.Instance.FindArchiveRoraz(page._key) is null
            && DataManager.Instance.GetInvenRorazList().Count(one => one.m_nKey / 10 == kind) <= owned;
    }

    public void SetResult(Attack_CatchResult result, Action? callbackClose)
    {
        mCatchResult = result;
        mCallbackClose = callbackClose;
    }

    protected override void Refresh()
    {
        ShowTime = Clock.Time;
        // Subtracting infinity gives minus infinity, so OnUpdate keeps goOn hidden until Reveal
        // sets a real time. lastEarlyTap needs no reset: a tap from an earlier showing is older
        // than the new visibleSince and loses in Math.Max.
        visibleSince = double.PositiveInfinity;
        page.SetActive(false);
        StartRoutine(Reveal());
    }

    /// <summary>Shows the result after the creature has acted out its decision, or the box has opened.</summary>
    IEnumerator<Wait> Reveal()
    {
        // A fight waits for the verdict. Otherwise the rest of the opening time is waited out:
        // opened at 10.0 and now 10.3 leaves 0.5 seconds. Without a marker the sum is null, which
        // fails the pattern, so the result appears at once.
        if (IsOfFight && FightField.Undecided is { } fight)
        {
            yield return fight.ShowVerdict(joins: mCatchResult.type == SUCCESS);
            flash.SetActive(mCatchResult.type == SUCCESS);
        }
        else if (Field.curMarkerData?.Opened + OpeningSeconds - Clock.Time is > 0 and var remaining)
            yield return Wait.Seconds((float)remaining);
        visibleSince = Clock.Time;
        page.SetActive(true);
        ShowResult();
    }

    void ShowResult()
    {
        Field.fieldReceiver?.OnEvent(eFieldEventType.Field_Show);
        // The meaning of the first value depends on the type: an item key for eggs, a count for
        // hearts, water and energy, the score for a catch.
        int value = mCatchResult.Value(0);
        // An item key missing from the table leaves name, image and text empty, and ShowMessage
        // then hides the message.
        var egg = mCatchResult.type is POINT_SCORE or GET_TRAP_EGG ? table_item.Data.GetItem(value) : null;
        string eggName = egg is null ? "" : TableManager.GetString(egg._name_key);
        string eggImage = egg is null ? "" : "big-" + egg._icon;
        switch (mCatchResult.type)
        {
            case SUCCESS: ShowCatch(); break;
            case FAIL: ShowFailure(GotAway); break;
            case FAIL_DEFEAT_BATTLE: ShowFailure(HeldOut); break;
            case ESCAPE: ShowFailure(Escaped); break;
            case POINT_SCORE:
                ShowReward(RewardTitle, eggImage, egg is null ? "" : CommonUtil.Format(IsYours, eggName));
                break;
            case GET_TRAP_EGG:
                ShowReward(RewardTitle, eggImage, egg is null ? "" : CommonUtil.Format(FoundInTrap, eggName));
                break;
            case GET_HEART: ShowFind("icon-heart", FoundHearts, value); break;
            case GET_BRAKKA_WATER: ShowFind("water", FoundWater, value); break;
            case GET_ENERGY: ShowFind("icon-drop", FoundEnergy, value); break;
            case MILLEAGE:
                ShowReward(LongWayWalked, "", CommonUtil.Format(RewardName, TableManager.GetString(SeedName)));
                // The model takes the place of the picture, so the image name passed above is
                // empty.
                view.ShowObject("pr_kolvatree");
                break;
        }
    }

    CRorazData ShowMonster()
    {
        var roraz = new CRorazData(mCatchResult.Marker?.deploy_key ?? 0, 0);
        view.ShowRoraz(roraz.m_strModelPath);
        title.Text = roraz.m_strName;
        stars.Show(roraz);
        return roraz;
    }

    void ShowCatch()
    {
        var roraz = ShowMonster();
        UnseenMonsters.MarkSeen(mCatchResult.Value(3));
        // Owning one still counts as new here, since the monster just caught may already be in the
        // inventory.
        bool isNew = IsNew(roraz, owned: 1);
        objCatch.SetActive(true);
        card.SetData(roraz);
        card.ShowNewMark(isNew);
        summoner.Show(CommonUtil.GetModel(m_DataManager.GetAccount().ePlayerType));
        catchScore.Show("icon-ranking", $"+{mCatchResult.Value(0)}");
        mileage.Show("icon-footprints", $"+{mCatchResult.Value(1)}");
        hearts.Show(nameof(EGoodsType.Heart), $"+{mCatchResult.Value(2)}");
        Celebrate();
        StartRoutine(Introduce(roraz, isNew));
        Report(ReqAttackTodayMissionResult.MISSION_TYPE_CAPTURE_RORAZ);
    }

    /// <summary>Shows the creature's stars one by one, and a new kind's page in the book.</summary>
    IEnumerator<Wait> Introduce(CRorazData roraz, bool isNew)
    {
        view.Cheer();
        // Each round draws the stars reached so far, waits, then adds one. The first wait is three
        // intervals, so grade 3 takes 0.42 + 0.14 + 0.14 = 0.7 seconds, and the book of a new kind
        // follows 0.35 seconds later.
        for (int star = 1; star <= roraz.m_nGrade; star++)
        {
            stars.Show(star - 1, roraz.m_nMaxGrade);
            yield return Wait.Seconds(star == 1 ? 3 * StarInterval : StarInterval);
            stars.Show(star, roraz.m_nMaxGrade);
            stars.AnimateStar(star);
            m_SoundManager.PlaySFX(GameSound.ef_star);
        }
        if (!isNew) yield break;
        yield return Wait.Seconds(BookDelay);
        story.Text = roraz.m_strDesc;
        book.SetActive(true);
        m_SoundManager.PlaySFX(GameSound.ef_stamp);
        m_SoundManager.PlaySFX(roraz.m_strSoundRoraz, isAlone: true);
    }

    void ShowFailure(int reason)
    {
        ShowMonster();
        ribbon.Image = "ribbon-pale";
        title.Colour = Colour.Names["ink"];
        rays.Colour = Colour.White;
        rays.Alpha = 0.35f;
        ShowMessage(TableManager.GetString(reason));
        m_SoundManager.PlaySFX(GameSound.ef_capture_fail);
    }

    /// <summary>
    /// Finds report the gift box mission here; eggs and the tree call ShowReward directly and
    /// report nothing.
    /// </summary>
    void ShowFind(string image, int text, int count)
    {
        ShowReward(RewardTitle, image, CommonUtil.Format(text, count));
        amount.Text = $"+{count}";
        Report(ReqAttackTodayMissionResult.MISSION_TYPE_SELECT_GIFT_BOX);
    }

    void ShowReward(int nTitle, string image, string text)
    {
        title.Text = TableManager.GetString(nTitle);
        thing.Image = image;
        ShowMessage(text);
        Celebrate();
    }

    void ShowMessage(string text)
    {
        message.Text = text;
        objMessage.SetActive(text != "");
    }

    void Celebrate()
    {
        sparkles.SetActive(true);
        m_SoundManager.PlaySFX(GameSound.ef_capture_success);
    }

    void Report(int missionType)
    {
        if (!isTutorial && !GameManagerContainer.Instance.IsCheckTutorial(ETutorialType.NewBrakkaGo_2))
            m_NetManager.RequestAttackTodayMissionResult(missionType);
    }

    /// <summary>
    /// Opened at 0, with content at 1.5 and a tap at 1.9, goOn appears just after 2.3. If early
    /// taps keep coming less than 0.4 seconds apart, it still appears after 4.5, so hasty tapping
    /// cannot hold the popup open.
    /// </summary>
    protected override void OnUpdate() => goOn.SetActive(Clock.Time - ShowTime > MinSeconds
        && (Clock.Time - Math.Max(visibleSince, lastEarlyTap) > MinTapPause
            || Clock.Time - visibleSince > MaxTapWait));

    /// <summary>
    /// While goOn is hidden, a tap restarts the pause after a fight but has no effect after a box.
    /// </summary>
    public void Click_AutoClose()
    {
        if (goOn.Active) Show(false);
        else if (IsOfFight) lastEarlyTap = Clock.Time;
    }

    protected override void OnClosed() => mCallbackClose?.Invoke();
}
