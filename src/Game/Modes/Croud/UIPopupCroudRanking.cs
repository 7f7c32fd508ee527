/*
 * Feeds the shared ranking page with the castle's rule, rewards and entries. RequestList turns
 * each row of the reply into a user and a ranking entry, and OpenDeck later uses the season and id
 * stored in that user to request the deck.
 */
namespace Game;

/// <summary>The ranking by cleared rooms in this season. A tap on a player shows their castle deck.</summary>
public class UIPopupCroudRanking : RankingPage
{
    [Text] const int MostRooms = 106017;

    protected override int Rule => MostRooms;

    protected override ESeason? Season => ESeason.Week;

    protected override IEnumerable<RankReward> Rewards => RankReward.Of(SystemValues.CroudRankRewards);

    protected override void RequestList() => Load(m_NetManager.RequestCroudRankingList(), reply =>
    {
        var account = m_DataManager.GetAccount();
        var mine = reply.data.rank_list.Find(vo => vo.account_sid == account.nSid);
        // The player's rank comes from the list if they are in it, otherwise from the account; the
        // score is the account's in both cases.
        return new(new(mine?.ranking ?? account.nCroudRanking, account.nCroudMaxPoint), reply.data.rank_list.Select(static vo =>
        {
            var user = new CUserAccount { nCroudCurSeason = vo.season_id };
            user.SetOpponent(vo.account_sid, vo.avatar_key, vo.account_level, vo.account_name);
            return (user, new RankingEntry(vo.ranking, vo.crowd_gamepoint));
        }));
    });

    protected override void OpenDeck(CUserAccount user, RankingEntry entry) =>
        m_NetManager.RequestFindCroudRanker(user.nCroudCurSeason, user.nSid).Then(this, reply =>
        {
            // The reply may arrive after the ranking was closed, and the deck must not pop up
            // then.
            if (IsActivate)
                m_UIManager.GetUI<UIPopupCroudDeckInfo>()!.Open(user,
                    CCastellanCroud.SlotsOf(reply.data.roraz_list));
        });
}
