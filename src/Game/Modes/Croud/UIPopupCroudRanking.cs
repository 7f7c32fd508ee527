namespace Game;

/// <summary>Who has cleared the most rooms this season. A tap shows the ten with whom they did it.</summary>
public class UIPopupCroudRanking : RankingPage
{
    protected override ESeason? Season => ESeason.Week;

    protected override IEnumerable<RankPrize> Prizes => RankPrize.Of(SystemValues.CroudRankRewards);

    protected override void Ask() => Load(m_NetManager.RequestCroudRankingList(), reply =>
    {
        var account = m_DataManager.GetAccount();
        var mine = reply.data.rank_list.Find(vo => vo.account_sid == account.nSid);
        return new(new(mine?.ranking ?? account.nCroudRanking, account.nCroudMaxPoint), reply.data.rank_list.Select(static vo =>
        {
            var cUser = new CUserAccount { nCroudCurSeason = vo.season_id };
            cUser.SetOpponent(vo.account_sid, vo.avatar_key, vo.account_level, vo.account_name);
            return (cUser, new Standing(vo.ranking, vo.crowd_gamepoint));
        }));
    });

    protected override void OpenDeck(CUserAccount cUser, Standing standing) =>
        m_NetManager.RequestFindCroudRanker(cUser.nCroudCurSeason, cUser.nSid).Then(this, reply =>
        {
            if (IsActivate) m_UIManager.GetUI<UIPopupCroudDeckInfo>(EUIPage.UIPopupCroudDeckInfo)!.Open(cUser, CCastellanCroud.SlotsOf(reply.data.roraz_list));
        });
}
