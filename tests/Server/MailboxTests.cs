/*
 * Checks which mails survive when a mailbox overflows, attachments expire or the clock jumps.
 * Arrange sends mails on the server, and Mails or ReqMailboxGetMailboxList then shows what is
 * left. Plain mails make room at Player.MaxMails, mails with attachments stay even beyond it, and
 * friend requests have a limit of their own.
 */
using Game;
using Server;
using static Game.AccountMailboxVO;

namespace Tests.Server;

public sealed class MailboxTests : ServerTest
{
    [Fact]
    public void A_full_mailbox_drops_only_mails_without_attachment_and_of_the_most_frequent_type()
    {
        Join("Mara");
        Arrange(static player =>
        {
            player.SendReward(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, 1);
            player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL);
            for (int i = 0; i < 1000; i++) player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);
        });
        Assert.Equal(Player.MaxMails, Ask(new ReqMailboxGetMailboxList()).data.mailboxList.Count);
        Assert.NotEmpty(Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND));
        Assert.Single(Mails(MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL));

        int rewards = Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count;
        Arrange(static player =>
        {
            // These mails all carry coins, so none may be dropped: the mailbox ends up above
            // MaxMails, and the plain mails of the frequent type have made way.
            for (int i = 0; i < Player.MaxMails; i++)
                player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_COIN, amount: 5);
        });
        Assert.Equal(rewards + Player.MaxMails, Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count);
        Assert.Empty(Mails(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS));
    }

    [Fact]
    public void Attachments_that_expire_while_the_player_is_away_can_still_be_received()
    {
        Join("Mara");
        Arrange(static player => player.SendReward(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, 1));
        // The order matters: the reward ages first, then the full mailbox gives a reason to drop
        // it, and only then does the player log in.
        clock.Time = clock.Time.AddDays(40);
        Arrange(static player =>
        {
            for (int i = 0; i < Player.MaxMails; i++) player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);
        });
        Login("id of Mara");
        Assert.NotEmpty(Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND));

        // land with Mara's tree was lost 35 days ago, but is only processed now that its owner returns
        Arrange(static player => player.At(player.Now.AddDays(-35))
            .SendMail(MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY, MAILBOX_ITEM_TYPE_ITEM, Attack_Item.Seed, 1));
        Assert.Single(Mails(MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY));
    }

    [Fact]
    public void Friend_requests_replace_only_other_friend_requests()
    {
        Join("Mara");
        Arrange(static player =>
        {
            for (int i = 0; i < Player.MaxMails; i++) player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);
            // Amounts 0 to 319 number the requests, so the expected 300 to 319 show that the 20
            // newest stay and the 300 oldest are dropped.
            for (int i = 0; i < 320; i++) player.SendMail(MAILBOX_TYPE_FRIEND_REQUEST, amount: i);
        });
        Assert.Equal(Player.MaxMails, Mails(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS).Count);
        Assert.Equal(Enumerable.Range(300, 20).Select(static i => (long)i),
            Mails(MAILBOX_TYPE_FRIEND_REQUEST).Select(static mail => mail.mailbox_item_value).Order());
    }

    [Fact]
    public void Attachments_survive_a_clock_that_was_years_ahead_or_behind()
    {
        Join("Mara");
        var now = clock.Time;
        // Each offset counts from the first time, not from the previous pass, so the clock jumps
        // ahead, back, far behind and back again.
        foreach (int years in new[] { 0, 5, 0, -26, 0 })
        {
            Ask(new ReqAttend());
            int rewards = Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count;
            clock.Time = now.AddYears(years);
            Login("id of Mara");
            Arrange(static player => player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS));
            Assert.Equal(rewards, Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count);
        }
        // Without this, the loop would also pass if no reward had ever been mailed, comparing 0
        // with 0.
        Assert.True(Mails(MAILBOX_TYPE_NORMAL_REWARD_ATTEND).Count > 2);
    }
}
