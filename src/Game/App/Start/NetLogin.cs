/*
 * Registers the handlers for replies about start-up, account and tutorials, and copies their
 * results into the shared state of the data, UI and container objects. A login reply fills that
 * state before the loading scene is told to continue, because its next step reads it. Most other
 * handlers give up when Succeeded returns false, which leaves the state as it was. The tutorials
 * table translates between the server's numbers and ETutorialType in both directions: Report uses
 * it for sending, OnRecvTutorial for receiving, and both record progress through SetProgress.
 */
using Engine;

namespace Game;

/// <summary>Handles the replies of the start-up and of the account.</summary>
public class NetLogin() : NetBase(ENetAPI_ID.LOGIN)
{
    // The server has its own tutorial numbers, and a field for each tutorial in the login reply.
    static readonly (int Number, ETutorialType Type, Func<ResAccountLogin, int> Progress)[] tutorials =
    [
        (ReqTutorial.TUTORIAL_TYPE_NORMAL, ETutorialType.Normal, login => login.tutorial_normal),
        (ReqTutorial.TUTORIAL_TYPE_ALTAR, ETutorialType.Altar, login => login.tutorial_altar),
        (ReqTutorial.TUTORIAL_TYPE_MAKING, ETutorialType.Craft, login => login.tutorial_making),
        (ReqTutorial.TUTORIAL_TYPE_ATTACK, ETutorialType.BrakkaGo, login => login.tutorial_attack),
        (ReqTutorial.TUTORIAL_TYPE_RENEW, ETutorialType.Renew, login => login.tutorial_renew),
        (ReqTutorial.TUTORIAL_TYPE_NEW_RENEW, ETutorialType.NewRenew, login => login.tutorial_new_renew),
        (ReqTutorial.TUTORIAL_TYPE_KING_1, ETutorialType.BrakkaKing_1, login => login.tutorial_king_1),
        (ReqTutorial.TUTORIAL_TYPE_KING_2, ETutorialType.BrakkaKing_2, login => login.tutorial_king_2),
        (ReqTutorial.TUTORIAL_TYPE_KING_3, ETutorialType.BrakkaKing_3, login => login.tutorial_king_3),
        (ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_1, ETutorialType.NewBrakkaGo_1, login => login.tutorial_new_brakka_go_1),
        (ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_2, ETutorialType.NewBrakkaGo_2, login => login.tutorial_new_brakka_go_2),
        (ReqTutorial.TUTORIAL_TYPE_HOW_TO_BRAKKA, ETutorialType.HomeToBrakka, login => login.tutorial_how_to_brakka),
        (ReqTutorial.TUTORIAL_PREVIEW_1, ETutorialType.Preview_1, login => login.tutorial_preview_1),
        (ReqTutorial.TUTORIAL_PREVIEW_2, ETutorialType.Preview_2, login => login.tutorial_preview_2),
        (ReqTutorial.TUTORIAL_PREVIEW_3, ETutorialType.Preview_3, login => login.tutorial_preview_3),
        (ReqTutorial.TUTORIAL_PREVIEW_4, ETutorialType.Preview_4, login => login.tutorial_preview_4),
    ];

    static GameManagerContainer Container => GameManagerContainer.Instance;

    protected override void RegisterHandlers()
    {
        On<CResSystemCheckVersion>(OnRecvCheckVersion);
        // the loading scene evaluates these replies itself
        On<CResSystemCheckMaintenance>(static _ => { });
        On<CResSystemBundleUrl>(static _ => { });
        On<CResAccountLogin>(OnRecvLogin);
        On<CResConnectAccount>(OnConnectAccount);
        On<CResAccountUpdateCharacterInfo>(OnRecvCreateCharacter);
        On<CResAccountCheckNickName>(OnRecvCheckNickname);
        On<CResEventList>(OnRecvEventList);
        On<CResAttend>(OnRecvAttend);
        On<CResKingMyInfo>(OnRecvMyRecord);
        On<CResAccountLogout>(OnRecvLogout);
        On<CResSessionCheck>(OnRecvSessionCheck);
        On<CResKingDeckList>(OnRecvBrakkaDeckList);
        On<CResTutorial>(OnRecvTutorial);
        On<CResEventTutorial>(OnRecvEventTutorial);
    }

    // ---- start-up

    void OnRecvCheckVersion(CResSystemCheckVersion reply)
    {
        // Success needs no action here, since the loading scene watches the result itself. With
        // another result it keeps waiting, so this popup is the player's only way on.
        if (reply.data.result == eResult.Success) return;
        var info = CommonUtil.GetPopupInfo(EPopupID.System, EPopupType.OK);
        info.bHideClose = true;
        info.bNoPopupHide = true;
        info.cbButtons[0] = OnCallbackOpenUpdateURL;
        info.strMessage =
            CommonUtil.ByLanguage("추가 다운로드\r\n데이터를 발견하여,\r\n업데이트를 진행합니다.", "Downloading additional data updates.");
        info.strButton1 = CommonUtil.ByLanguage("업데이트", "update");
        Screens.LoadPopup(info);
    }

    /// <summary>Opens the download page of the new version. If there is none, the player can only quit.</summary>
    static void OnCallbackOpenUpdateURL(int index)
    {
        if (!Device.OpenWebPage(GameOption.appURL)) Container.ProcessShutdown(0);
    }

    /// <summary>
    /// Accepts two results: Success, and AccountNeedToCreateCharacter for an account that has no
    /// character yet. Others leave the stored account and tutorial data untouched and only inform
    /// the loading scene, if it is open.
    /// </summary>
    void OnRecvLogin(CResAccountLogin reply)
    {
        var login = reply.data;
        if (login.result is not (eResult.Success or eResult.AccountNeedToCreateCharacter))
        {
            Stage.Find<Scene_Loading>()?.LoginRefused(ErrorText(login.result, ""));
            return;
        }
        // Must be set before NextStep is called: the loading scene waits until this flag is false,
        // and OnRecvCreateCharacter clears it.
        Screens.bNoNickname = login.result == eResult.AccountNeedToCreateCharacter;
        Net.bInitialized = false;
        Net.InitDayRefreshList(); // none of this player's lists is loaded yet
        Screens.m_bTutorial = false;
        Data.InitAccount(login);
        Data.ClearStageList();
        // Assigns directly, unlike SetProgress, which keeps the higher value. After a change of
        // account, a step of 5 left by the previous player must be able to drop to 0.
        foreach (var (_, type, progress) in tutorials) Container.m_nTutorialStep[(int)type] = progress(login);
        // Emptied before filling, or a second login would add to the entries of the first.
        Container.m_listEventTutorial.Clear();
        Container.m_listEventTutorial.AddRange(login.evt_tutorial_complete.Select(done => done.tutorial_type));
        // a new player completes the previews first; this is the last one
        bool mustChooseSummoner = Screens.bNoNickname && login.tutorial_preview_4 != 0;
        // In the loading scene, NextStep shows the summoner page itself once the title animation
        // is over. Elsewhere nothing would open it, so it is opened here.
        if (Stage.Find<Scene_Loading>() is { } loading) loading.NextStep(mustChooseSummoner);
        else if (mustChooseSummoner) Screens.ShowUIPage(EUIPage.UICharacterSelect, stack: false);
        if (FirstScene.ChoosePreview(Container) is { } previewScene) FirstScene.Open(previewScene);
    }

    // ---- a new account

    void OnRecvCheckNickname(CResAccountCheckNickName reply)
    {
        // IsRefused comes first, so that a duplicate or banned name is explained on the nickname
        // page and does not reach Succeeded.
        if (IsRefused(reply.data) || !Succeeded(reply.data)) return;
        Screens.GetUI<UIPopupNickname>()?.SetNicknameError(false, eResult.Success);
    }

    /// <summary>Returns true if the server rejects the name. The page then shows the reason.</summary>
    static bool IsRefused(ResBase reply)
    {
        if (reply.result is not (eResult.NicknameDuplication or eResult.NicknameBan)) return false;
        Screens.GetUI<UIPopupNickname>()?.SetNicknameError(true, reply.result);
        return true;
    }

    /// <summary>Handles the reply to a new character. The name may have been taken since it was checked.</summary>
    void OnRecvCreateCharacter(CResAccountUpdateCharacterInfo reply)
    {
        if (IsRefused(reply.data) || !Succeeded(reply.data)) return;
        // Releases the loading scene, whose CoStartNextStep waits for this flag before it offers
        // the tap to play.
        Screens.bNoNickname = false;
        Screens.GetUI<UIPopupNickname>()?.SetComplete();
    }

    // ---- the account

    void OnConnectAccount(CResConnectAccount reply) => OnLoggedOut(reply.data);

    void OnRecvLogout(CResAccountLogout reply) => OnLoggedOut(reply.data);

    /// <summary>
    /// Shared by connecting an account and logging out, as both end the current login. The login
    /// type is reset, then ReturnToLoading ends the session and starts again from the loading
    /// scene.
    /// </summary>
    void OnLoggedOut(ResBase data)
    {
        if (!Succeeded(data)) return;
        GamePlayer.LoginType = ELoginType.None;
        GamePlayer.Instance.ReturnToLoading();
    }

    void OnRecvSessionCheck(CResSessionCheck reply)
    {
        // Keeps the stored login type, unlike OnLoggedOut, because the player did not ask to
        // leave.
        if (reply.data.result != eResult.Success) GamePlayer.Instance.ReturnToLoading();
    }

    void OnRecvEventList(CResEventList reply)
    {
        if (!Succeeded(reply.data)) return;
        Data.InitGameEvent(reply.data.event_list);
        // Set only after the events are stored; a failed reply leaves it unchanged.
        Net.InitEventList = true;
    }

    void OnRecvAttend(CResAttend reply)
    {
        if (!Succeeded(reply.data)) return;
        Data.ATTEND_TABLE_KEY = reply.data.attend_key;
        Data.ATTEND_RECV_INDEX = reply.data.attend_recv_index;
        // The key and index are stored even without a reward, but the calendar opens only when
        // this reply brings one.
        if (!reply.data.recv_reward) return;
        // The ATTACK scene has its own calendar page. Both pages are handled as CalendarPopup and
        // get the same values.
        bool isInField = Screens.m_eCurScene == eSCENE_TYPE.ATTACK;
        Screens.GetUI<CalendarPopup>(isInField ? EUIPage.UIPopupKingAttend : EUIPage.UIPopupAttend)
            ?.Open(Data.ATTEND_TABLE_KEY, Data.ATTEND_RECV_INDEX);
    }

    // ---- territories

    void OnRecvMyRecord(CResKingMyInfo reply)
    {
        if (!Succeeded(reply.data)) return;
        Data.GetAccount().SetRecord(reply.data.kingmyInfo);
        // Comes after SetRecord, so that whoever reacts to the change finds the new record.
        Data.Changed(EData.Account);
    }

    void OnRecvBrakkaDeckList(CResKingDeckList reply)
    {
        if (Succeeded(reply.data)) Data.InitBrakkaDeck(reply.data.deck_list);
    }

    // ---- tutorials

    /// <summary>
    /// Reports progress in a tutorial. It counts immediately, so that the next scene need not wait for the server.
    /// </summary>
    public static ReqTutorial Report(ETutorialType type, int progress)
    {
        SetProgress(type, progress);
        // The type needs a row in the table: without one, Find returns a default tuple and the
        // number sent would be 0.
        return Net.RequestTutorialClear(Array.Find(tutorials, tutorial => tutorial.Type == type).Number, progress);
    }

    /// <summary>
    /// Records progress for both directions: Report calls it before the server answers,
    /// OnRecvTutorial when the answer arrives.
    /// </summary>
    static void SetProgress(ETutorialType type, int progress)
    {
        // A reference into the array, so the assignment below changes the stored step and not a
        // copy.
        ref int reached = ref Container.m_nTutorialStep[(int)type];
        // Progress never falls here. If step 5 was already reported and a late reply confirms step
        // 3, the value stays 5.
        reached = Math.Max(reached, progress);
        // the last lesson completes all main ones, even those that were skipped
        if (type == ETutorialType.NewBrakkaGo_2 && !Container.IsCheckTutorial(type))
            Container.CompulsionTutorialComplete();
    }

    void OnRecvTutorial(CResTutorial reply)
    {
        if (!Succeeded(reply.data)) return;
        var data = reply.data;
        // Find returns a default tuple with Number 0 for an unknown tutorial, and the pattern
        // rejects it. Only the progress is skipped then; the rewards below are still added.
        if (Array.Find(tutorials, tutorial => tutorial.Number == data.tutorial_type) is { Number: > 0 } found)
        {
            SetProgress(found.Type, data.complete_tutorial);
            // The flag stays set while a lobby tutorial is running, even if the tutorial in this
            // reply needs no more checking.
            if (!Container.IsCheckTutorial(found.Type) && UILobbyTutorial.Running is null) Screens.m_bTutorial = false;
        }
        if (data.recv_reward && data.recv_mailBoxVo is { } mail) Data.AddMailbox(new(mail));
        AddItems(data.update_item_list);
        // A sid of 0 means that the reply carries no roraz, even though the object is there.
        if (data.update_rorazVo is { sid: not 0 } roraz) Data.AddInvenRoraz(roraz);
    }

    void OnRecvEventTutorial(CResEventTutorial reply)
    {
        if (!Succeeded(reply.data)) return;
        var data = reply.data;
        // An empty reward stands in for a missing one, so the code below handles both cases alike.
        var reward = data.resReward ?? new();
        foreach (var mail in reward.mailbox_list) Data.AddMailbox(new(mail));
        // This mail is separate from those in the reward's list, so a reply can add mail from both
        // places.
        if (data.recv_reward && data.recv_mailBoxVo is { } rewardMail) Data.AddMailbox(new(rewardMail));
        UIPopupBreakEgg.Open(Data.AddReward(reward));
        // OnRecvLogin fills the same list from the server, so this entry only has to bridge the
        // time until the next login.
        Container.m_listEventTutorial.Add(data.tutorial_type);
        Data.Changed(EData.Shop);
    }

    /// <summary>
    /// Flattens two levels: two items with two stacks and one stack lead to three calls of
    /// AddInvenItem.
    /// </summary>
    static void AddItems(List<AccountInventoryAddItemVO> items)
    {
        foreach (var stack in items.SelectMany(item => item.update_list_item)) Data.AddInvenItem(stack);
    }
}
