using Engine;
using static Game.AccountMailboxVO;

namespace Game;

/// <summary>A row with a mail of any type, the time until it expires, and one or two buttons.</summary>
public class MailSlot : ListRow
{
    [Text] const int FriendRequest = 43, GiftForHelping = 360, OK = 128, Lost = 108017, Won = 108018, Receive = 108100;
    [Text] const int Accept = 108101, Decline = 108102, Revenge = 108103, ManageLand = 108104, TakeBack = 108024;
    [Text] const int Diri = 108032530;
    const float ButtonOffset = 50;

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
        // at least 1 second, as a countdown from 0 never reports its end
        time.Show(Math.Max(1, CommonUtil.GetRemainTime(mail.m_strExpireDate)));
        if (mail.m_eCategory == EMailCategoty.Normal) ShowAttachment();
        else if (mail.m_eCategory == EMailCategoty.Friend) ShowFriend();
        else ShowBattle();

        var upperAction = UpperAction;
        answer.Node.SetActive(upperAction is not null);
        if (upperAction is var (text, _)) SetUpButton(answer, text, "gold", ButtonOffset);
        SetUpButton(receive, IsRequest ? Decline : mail.HasAttachment ? Receive : OK, "paper",
            upperAction is null ? 0 : -ButtonOffset);
    }

    /// <summary>The text and action of the upper button; null if the mail has only one.</summary>
    (int Text, Action Run)? UpperAction =>
        IsRequest ? (Accept, () => NetManager.Instance.RequestMailFriendAgree(mail.m_nSID))
        : mail.IsRevenge() ? (Revenge, () => NetManager.Instance.RequestMailRevenge(mail.m_nSID))
        : mail is { IsWarning: true, m_bTakenAtOnce: false } ? (ManageLand, GoToLands)
        : mail.m_nMailType == MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL && DataManager.Instance.GetAccount().nLostAbsoluteRank > 0
            ? (TakeBack, static () => UIManager.Instance.OpenPopup(EUIPage.UIPopupAbsReturnConfirm))
        : null;

    static void GoToLands()
    {
        UIManager.Instance.HideUI(EUIPage.UIMailBox);
        UIManager.Instance.GoToLands();
    }

    static void SetUpButton(UICustomButton button, int text, string colour, float y)
    {
        button.SetBtnText(TableManager.GetString(text));
        button.SetColour(colour);
        button.Node.LocalPosition = button.Node.LocalPosition with { Y = y };
    }

    /// <summary>Shows a text. If the mail is about land, the name of the land comes first.</summary>
    void ShowMessage(string text)
    {
        message.MayCut = mail.m_strKingAreaName != ""; // players choose the names of land, so it may be too long
        message.Text = mail.m_strKingAreaName == "" ? text : $"{mail.m_strKingAreaName}: {text}";
    }

    void ShowAttachment()
    {
        present.Show(CItemIcon.Of(
            new QZO.TBL.RewardEntry(mail.m_nItemType, mail.m_nItemKey, mail.m_nItemValue, Chance: 0)));
        if (mail.m_nItemType == 0) present.Show("icon-mail");
        title.Text = mail.m_strRewardName;
        ShowMessage(mail.m_strMessage.Split('\n')[0]); // the second line repeats the name of the reward
    }

    void ShowFriend()
    {
        title.Text = TableManager.GetString(IsRequest ? FriendRequest : GiftForHelping);
        if (mail.m_nRorazSID != 0 && new CRorazData(mail.m_nRorazKey, mail.m_nRorazSID) is { m_nKey: not 0 } roraz)
        {
            roraz.SetAwakeningLevel(mail.m_nAwakening);
            agent.SetData(roraz);
        }
        else agent.SetEmpty();
        if (!IsRequest) ShowGain(0, EGoodsType.Heart, mail.m_nItemKey); // the key is the number of hearts
    }

    void ShowBattle()
    {
        bool isDiri = mail.m_strAttackerName == ""; // land without an owner belongs to Diri
        sender.Show(isDiri ? EPlayerType.Diri : mail.m_ePlayer);
        title.Text = isDiri
            ? TableManager.GetString(Diri)
            : $"{NumberFormat.Level(mail.m_nAttackerLevel)} {mail.m_strAttackerName}";
        bool won = mail.IsBattleSuceess() || mail.m_nMailType == MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS;
        outcome.Text = mail.m_nMailType is MAILBOX_TYPE_KING_FAMILY_OUT_OWNER or MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY
            ? ""
            : TableManager.GetString(won ? Won : Lost);
        outcome.Colour = Colour.Names[won ? "gold" : "white"];
        if (mail is { IsPaidBack: true, m_eItemType: EMailItemType.Goods })
            ShowGain(0, CommonUtil.GetRewardGoods(mail.m_nItemType), mail.m_nItemValue);
        if (mail.m_nMailType >= MAILBOX_TYPE_BATTLE_DEFENSE_FAIL_ONLINE) return;
        // the remaining mails have the numbers of coins and mana pieces instead of a type and a key
        ShowGain(0, EGoodsType.Coin, won ? mail.m_nItemType : -mail.m_nItemType);
        ShowGain(1, EGoodsType.ManaPiece, won ? mail.m_nItemKey : -mail.m_nItemKey);
    }

    void ShowGain(int index, EGoodsType goods, int change)
    {
        if (change == 0) return;
        gains[index].Node.SetActive(true);
        gains[index].ShowChange(goods.ToString(), change);
    }

    /// <summary>Refreshes the mailbox, which removes expired mails.</summary>
    void OnTimeIsUp() => DataManager.Instance.Changed(EData.Mail);

    void OnClickAnswer() => UpperAction?.Run();

    /// <summary>Receives the attachment, declines a friend request, or dismisses a message.</summary>
    void OnClickReceive() => NetManager.Instance.RequestMailRecv(mail.m_nSID);
}
