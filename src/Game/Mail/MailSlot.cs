using Engine;
using static Game.AccountMailboxVO;

namespace Game;

/// <summary>One mail of any kind: who or what it is about, how long it stays, and one answer or two.</summary>
public class MailSlot : ListRow
{
    [Text] const int FriendRequest = 43, HelpersGift = 360, OK = 128, Lost = 108017, Won = 108018, Receive = 108100;
    [Text] const int Accept = 108101, Decline = 108102, Revenge = 108103, LookAfter = 108104, TakeBack = 108024;
    [Text] const int Diri = 108032530;
    const float Apart = 50;

    [Linked] PrizeTile present = null!;
    [Linked] RorazSlot agent = null!;
    [Linked] FaceTile sender = null!;
    [Linked] Label title = null!, message = null!, outcome = null!;
    [Linked] Amount[] gains = [];
    [Linked] Countdown time = null!;
    [Linked] UICustomButton answer = null!, receive = null!;

    CMailData mail = new();

    bool IsRequest => mail.m_nMailType == MAILBOX_TYPE_FRIEND_REQUEST;

    public void SetData(CMailData cMail)
    {
        mail = cMail;
        present.Node.SetActive(mail.m_eCategory == EMailCategoty.Normal);
        agent.Node.SetActive(mail.m_eCategory == EMailCategoty.Friend);
        sender.Node.SetActive(mail.m_eCategory is EMailCategoty.Battle or EMailCategoty.Brakka);
        foreach (var gain in gains) gain.Node.SetActive(false);
        ShowMessage(mail.m_strMessage);
        time.Show(Math.Max(1, CommonUtil.GetRemainTime(mail.m_strExpireDate)));
        if (mail.m_eCategory == EMailCategoty.Normal) ShowPresent();
        else if (mail.m_eCategory == EMailCategoty.Friend) ShowFriend();
        else ShowBattle();

        var deed = Answer;
        answer.Node.SetActive(deed is not null);
        if (deed is var (words, _)) Dress(answer, words, "gold", Apart);
        Dress(receive, IsRequest ? Decline : mail.Gives ? Receive : OK, "paper", deed is null ? 0 : -Apart);
    }

    /// <summary>What can be done about it beside taking note.</summary>
    (int Words, Action Do)? Answer =>
        IsRequest ? (Accept, () => NetManager.Instance.RequestMailFriendAgree(mail.m_nSID))
        : mail.IsRevenge() ? (Revenge, () => NetManager.Instance.RequestMailRevenge(mail.m_nSID))
        : mail is { IsWarning: true, m_bTakenAtOnce: false } ? (LookAfter, GoToLands)
        : mail.m_nMailType == MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL && DataManager.Instance.GetAccount().nLostAbsoluteRank > 0
            ? (TakeBack, static () => UIManager.Instance.OpenPopup(EUIPage.UIPopupAbsReturnConfirm))
        : null;

    static void GoToLands()
    {
        UIManager.Instance.HideUI(EUIPage.UIMailBox);
        UIManager.Instance.GoToLands();
    }

    static void Dress(UICustomButton button, int text, string colour, float y)
    {
        button.SetBtnText(TableManager.GetString(text));
        button.SetColour(colour);
        button.Node.LocalPosition = button.Node.LocalPosition with { Y = y };
    }

    /// <summary>With the land that it is about.</summary>
    void ShowMessage(string words)
    {
        message.MayCut = mail.m_strKingAreaName != ""; // a player wrote it
        message.Text = mail.m_strKingAreaName == "" ? words : $"{mail.m_strKingAreaName}: {words}";
    }

    void ShowPresent()
    {
        present.Show(CItemIcon.Of(new QZO.TBL.Prize(mail.m_nItemType, mail.m_nItemKey, mail.m_nItemValue, Chance: 0)));
        if (mail.m_nItemType == 0) present.Show("icon-mail");
        title.Text = mail.m_strRewardName;
        ShowMessage(mail.m_strMessage.Split('\n')[0]); // what follows names the present again
    }

    void ShowFriend()
    {
        title.Text = TableManager.GetString(IsRequest ? FriendRequest : HelpersGift);
        if (mail.m_nRorazSID != 0 && new CRorazData(mail.m_nRorazKey, mail.m_nRorazSID) is { m_nKey: not 0 } roraz)
        {
            roraz.SetAwakeningLevel(mail.m_nAwakening);
            agent.SetData(roraz);
        }
        else agent.SetEmpty();
        if (!IsRequest) ShowGain(0, EGoodsType.Heart, mail.m_nItemKey);
    }

    void ShowBattle()
    {
        bool isDiri = mail.m_strAttackerName == ""; // land that nobody holds is hers
        sender.Show(isDiri ? EPlayerType.Diri : mail.m_ePlayer);
        title.Text = isDiri ? TableManager.GetString(Diri) : $"{Numbers.Level(mail.m_nAttackerLevel)} {mail.m_strAttackerName}";
        bool won = mail.IsBattleSuceess() || mail.m_nMailType == MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS;
        outcome.Text = mail.m_nMailType is MAILBOX_TYPE_KING_FAMILY_OUT_OWNER or MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY
            ? ""
            : TableManager.GetString(won ? Won : Lost);
        outcome.Colour = Colour.Names[won ? "gold" : "white"];
        if (mail is { IsPaidBack: true, m_eItemType: EMailItemType.Goods })
            ShowGain(0, CommonUtil.GetRewardGoods(mail.m_nItemType), mail.m_nItemValue);
        if (mail.m_nMailType >= MAILBOX_TYPE_BATTLE_DEFENSE_FAIL_ONLINE) return;
        // these tell coins and mana in place of a kind and a key
        ShowGain(0, EGoodsType.Coin, won ? mail.m_nItemType : -mail.m_nItemType);
        ShowGain(1, EGoodsType.ManaPiece, won ? mail.m_nItemKey : -mail.m_nItemKey);
    }

    void ShowGain(int place, EGoodsType goods, int change)
    {
        if (change == 0) return;
        gains[place].Node.SetActive(true);
        gains[place].ShowChange(goods.ToString(), change);
    }

    /// <summary>The mailbox puts away what has run out.</summary>
    void OnTimeIsUp() => DataManager.Instance.Changed(EData.Mail);

    void OnClickAnswer() => Answer?.Do();

    /// <summary>Also declines a request, and puts news away.</summary>
    void OnClickReceive() => NetManager.Instance.RequestMailRecv(mail.m_nSID);
}
