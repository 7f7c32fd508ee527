using Engine;

namespace Game;

public enum EAltarResult { Lose, Win, Draw }

/// <param name="Rank">0 before the first battle, or if the server has not reported it yet.</param>
public readonly record struct AltarStanding(int Rank, int Points, EAltarGrade Grade)
{
    public static AltarStanding Of(CAccount account) =>
        new(account.nAltarRanking, account.nAltarPoint, account.eAltarGrade);
}

/// <summary>The result page of a battle at the altar or for the absolute ranking. It closes after a timeout.</summary>
public class UIAltarResult : ResultPageBase
{
    [Text] const int AltarBattle = 108014, RankingBattle = 108015;
    [Text] const int Rank = 296, Points = 297, NoTicket = 186, NewGrade = 108025;

    [Linked] Sprite m_sprGrade = null!, fuse = null!;
    [Linked] StandingWell m_Ranking = null!, m_AltarPoint = null!, m_AbsRanking = null!;
    [Linked] Amount m_Mana = null!, m_Gold = null!, m_Prize = null!;
    [Linked] Node m_goRankingRoot = null!, m_goAbsGroup = null!, m_goPrize = null!;
    [Linked] Node[] m_goGlory = [];
    [Linked] UICustomButton m_BtnOK = null!;
    [Linked] PriceButton m_BtnReplay = null!;

    /// <summary>Opens the page, and shows what has changed. The result must be booked already.</summary>
    public void SetResult(EAltarResult result, AltarStanding before, long mana, long gold)
    {
        Open(result, forPoints: true);
        var now = AltarStanding.Of(Account);
        m_sprGrade.Image = now.Grade.Emblem();
        m_Mana.ShowChange(nameof(EGoodsType.ManaPiece), mana);
        m_Gold.ShowChange(nameof(EGoodsType.Coin), gold);
        // a revenge starts from a mail, without the page that loads the rank: an unknown one counts as unchanged
        int rankBefore = before is { Rank: 0, Points: > 0 } ? now.Rank : before.Rank;
        m_Ranking.ShowRank(CommonUtil.Format(Rank, now.Rank), rankBefore, now.Rank);
        // the first battle adds the points with which every player starts: that is no gain
        int pointsBefore = before.Points == 0 ? Strength.StartPoints : before.Points;
        m_AltarPoint.ShowPoints(CommonUtil.Format(Points, now.Points), now.Points - pointsBefore);
        if (now.Grade != before.Grade) m_EffManager.SetActiveUIPageEffect("ef_ui_016", m_sprGrade.Node);
        if (before.Points > 0 && now.Grade < before.Grade) Celebrate(now.Grade);
        m_BtnReplay.Show(EGoodsType.Kolva, SystemValues.AltarReplayPrice);
    }

    /// <summary>Celebrates a new grade, and shows its monthly reward.</summary>
    void Celebrate(EAltarGrade grade)
    {
        SetTitle(CommonUtil.Format(NewGrade, grade.Title()));
        var reward = RankReward.Altar.First(one => one.Grade == grade).Goods[0];
        m_Prize.Show(reward.strIconName, $"{reward.nValue:N0}");
        m_goPrize.SetActive(true);
        m_goGlory[grade <= EAltarGrade.Diamond ? 0 : 1].SetActive(true);
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_gradeup);
    }

    public void SetAbsoluteResult(EAltarResult result, int oldAbsRanking)
    {
        Open(result, forPoints: false);
        int rank = Account.nAbsoluteRank;
        m_sprGrade.Image = rank == 1 ? "Crown" : "medal-ranking";
        m_AbsRanking.ShowRank(AltarRules.AbsoluteTitle(rank), oldAbsRanking, rank);
        if (rank != 0) m_goGlory[rank switch { 1 => 0, <= 10 => 1, _ => 2 }].SetActive(true);
    }

    void Open(EAltarResult result, bool forPoints)
    {
        bool won = result == EAltarResult.Win;
        ShowOutcome(won, TableManager.GetString(forPoints ? AltarBattle : RankingBattle),
            m_DataManager.GetCurrentDeck(ERorazDeckType.Altar)?.Slots ?? []);
        if (result == EAltarResult.Draw) ShowDraw();
        m_goRankingRoot.SetActive(forPoints);
        m_AbsRanking.Node.SetActive(!forPoints);
        foreach (var glory in m_goGlory) glory.SetActive(false);
        m_goPrize.SetActive(false);
        m_BtnReplay.Node.SetActive(forPoints && !won);
        m_goAbsGroup.SetActive(!forPoints || won && AltarRules.WinsMissing <= 0);
        bool canReplay = m_BtnReplay.Node.Active && AltarRules.Tickets > 0;
        m_BtnReplay.SetEnable(enableCollider: true, canReplay);
        m_BtnOK.SetColour(canReplay || m_goAbsGroup.Active ? "paper" : "gold");
        StartRoutine(LeaveAfterTimeout(fuse, Leave));
    }

    void OnClickOK() => Leave();
    public override void OnClickBackButton() => Leave();

    void OnClickGoAbsolute()
    {
        Leave();
        m_UIManager.SetReservePage(EUIPage.UIAbsoluteRanking);
    }

    void OnClickReplay()
    {
        if (AltarRules.Tickets < 1) m_UIManager.Notice(TableManager.GetString(NoTicket));
        else if (m_DataManager.GetMatchPlayer() is { } user)
            m_NetManager.RequestAltarReplay(user.nSid, user.bAIBot).Then(this, _ => Show(false));
    }
}
