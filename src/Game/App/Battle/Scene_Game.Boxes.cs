/*
 * Opens the menu, save and defeat boxes of a battle and carries out the answers. Ask shows a box
 * and stops the clock and the battle; Answer undoes both and then runs the chosen effect, such as
 * Revive or GiveUp. The menu and save boxes lead to each other, and quitPopup holds the box that
 * blocks a second one.
 */
using Engine;

namespace Game;

// The boxes that pause a battle, one at a time.
public partial class Scene_Game
{
    [Text] const int AskLeave = 499, AskSave = 709, AskRevive = 167;
    const string Pause = "pause";
    [Text] const int Menu = 801, Yes = 821, No = 822, Revival = 165, Forgo = 166;

    /// <summary>
    /// Nothing here sets it back to null after an answer: IsShowMsgBox relies on a destroyed box
    /// comparing equal to null.
    /// </summary>
    Panel_MessageDialog? quitPopup;

    public bool IsShowMsgBox() => quitPopup != null;

    /// <summary>The menu of the battle: leave, or fight on.</summary>
    public void ShowMessageBox_Draw()
    {
        // No has no effect of its own, so it only resumes the battle. The save callback set below
        // bypasses Answer, and the pause holds until the save box is answered.
        var box = Ask("Panel_MenuMsgBox", AskLeave, Menu, Yes, No, GiveUp);
        // only a run through the castle can be taken up again
        if (m_UIMgr.m_eCurrBattleType == EBattleType.CroudCastle) box?.SetSave(ShowMessageBox_Save);
    }

    public void ShowMessageBox_Save() =>
        Ask("Panel_SaveMsgBox", AskSave, Menu, Yes, No, static () => GameManagerContainer.Instance.ProcessShutdown(0), ShowMessageBox_Draw);

    /// <summary>All have fallen: get up again for a price, or give up.</summary>
    public void ShowMessageBox_Lose()
    {
        if (Ask("Panel_ExterminatedMsgBox", AskRevive, Revival, Revival, Forgo, Revive, GiveUp) is not { } box) return;
        var eGoods = m_UIMgr.m_eCurrBattleType == EBattleType.CroudCastle ? EGoodsType.CroudCoin : EGoodsType.Kolva;
        box.SetGoodsSprite(eGoods.ToString());
        box.SetValueData(m_Battle.nAddedReviveCost);
        // Without enough goods only the yes button is disabled; the player can still give up.
        box.btnYes.Get<UICustomButton>()!.SetEnable(DataManager.Instance.IsCheckGoods(eGoods, m_Battle.nAddedReviveCost));
    }

    /// <summary>Opens a box unless there is one; each answer lets the battle go on before it takes effect.</summary>
    Panel_MessageDialog? Ask(string name, int nMessage, int nTitle, int nYes, int nNo, MessageDialogCallBack yes, MessageDialogCallBack? no = null)
    {
        if (IsShowMsgBox()) return null;
        quitPopup = ShowMessage(TableManager.GetString(nMessage), MessageType.YESNO, () => Answer(yes), () => Answer(no),
            TableManager.GetString(nYes), TableManager.GetString(nNo), name);
        quitPopup!.labelTitle.Text = TableManager.GetString(nTitle);
        Clock.Ask(Pause, 0);
        m_Battle.IsPaused = true;
        return quitPopup;
    }

    void Answer(MessageDialogCallBack? effect)
    {
        // The release comes before the effect because the effect may open the next box, as No in
        // the save box does; releasing afterwards would undo that box's pause.
        Clock.Release(Pause);
        m_Battle.IsPaused = false;
        effect?.Invoke();
    }

    void Revive()
    {
        // Set before the request goes out, so the battle already holds its decision while the
        // reply is due.
        m_Battle.IsWaitingForRevive = true;
        switch (m_UIMgr.m_eCurrBattleType)
        {
            case EBattleType.Adventure: m_NetMgr.RequestStageRevival(); break;
            case EBattleType.MahaClan: m_NetMgr.RequestMahaRevival(); break;
            case EBattleType.CroudCastle:
                m_NetMgr.RequestCroudBattleRevive();
                m_Battle.IsUsedCroudRevive = true;
                break;
        }
    }

    void GiveUp()
    {
        var eBattle = m_UIMgr.m_eCurrBattleType;
        if (eBattle is not (EBattleType.RankBattle or EBattleType.Friendly or EBattleType.BrakkaGo)) m_UIMgr.SetGuideOpened(EGuideType.Ravarude, true);
        switch (eBattle)
        {
            // Adventure and MahaClan leave for the lobby at once, without SurrenderBattle; the
            // other types go through it.
            case EBattleType.Adventure: ReturnToLobby(EUIPage.UIAdventure); break;
            case EBattleType.MahaClan: ReturnToLobby(EUIPage.UIMahaClanMain); break;
            case EBattleType.BrakkaGo: m_Battle.SurrenderBattle(bMenu: false); break;
            case EBattleType.Altar:
                m_UIMgr.SetReservePage(EUIPage.UIAltar);
                m_Battle.SurrenderBattle(bMenu: false);
                break;
            default: m_Battle.SurrenderBattle(bMenu: true); break;
        }
    }

    void ReturnToLobby(EUIPage eUIPage)
    {
        m_UIMgr.SetReservePage(eUIPage);
        m_UIMgr.ChangeScene(eSCENE_TYPE.LOBBY);
    }
}
