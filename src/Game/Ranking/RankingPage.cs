using Engine;

namespace Game;

/// <summary>The page of every ranking, on the template RankingFrame.</summary>
/// <remarks>Rivals move all day, so a list is asked for whenever it comes into view.</remarks>
public abstract class RankingPage : UIBase
{
    [Text] const int Unranked = 106001, NobodyYet = 106002, NotArrived = 106003;

    [Linked] UIScrollViewReuse m_Grid = null!;
    [Linked] FaceTile m_sprChar = null!;
    [Linked] Label m_txtLevel = null!, m_txtNickname = null!, m_txtRanking = null!, m_txtPoint = null!;
    [Linked] Label m_txtEmpty = null!, m_txtRule = null!;
    [Linked] Gauge m_sliExpGauge = null!;
    [Linked] Sprite m_sprGrade = null!;
    [Linked] Countdown m_TimeLeft = null!;
    [Linked] Node m_goRetry = null!;

    Standing? m_Mine;

    /// <summary>The text that tells what counts.</summary>
    protected abstract int Rule { get; }

    /// <summary>None for a ranking that is over.</summary>
    protected abstract ESeason? Season { get; }

    protected abstract IEnumerable<RankPrize> Prizes { get; }

    /// <summary>Calls <see cref="Load"/> for the list that is chosen.</summary>
    protected abstract void Ask();

    protected virtual string TitleOf(int place) => place == 0 ? TableManager.GetString(Unranked) : RankPrize.Places(place, place);

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) Ask();
    }

    protected override EData Shows => EData.Account;

    protected override void Refresh()
    {
        var account = m_DataManager.GetAccount();
        m_sprChar.Show(account.ePlayerType);
        m_txtLevel.Text = Numbers.Level(account.nLevel);
        m_txtNickname.Text = account.strNickname;
        m_sliExpGauge.Node.SetActive(!account.IsMaxLevel());
        m_sliExpGauge.Show(account.nCurrExp, account.nNextExp);
    }

    /// <summary>Until the list is there, the last one stays.</summary>
    protected void Load<T>(ReqBase<T> request, Func<T, Standings> read) where T : ResponseEvent, new()
    {
        StopRoutine(nameof(Await));
        StartRoutine(Await(request, () => request.Result == eResult.Success ? read(request.Reply) : null));
    }

    IEnumerator<Wait> Await(ReqBase request, Func<Standings?> read)
    {
        yield return Wait.For(request);
        Present(read());
    }

    /// <summary>Shows a list in place of whatever is awaited. Without one it offers to try again.</summary>
    public void Present(Standings? standings)
    {
        StopRoutine(nameof(Await));
        m_Mine = standings?.Mine;
        m_txtRule.Text = TableManager.GetString(Rule);
        m_txtRanking.Text = m_Mine is null ? "" : TitleOf(m_Mine.Place);
        m_txtPoint.Text = $"{m_Mine?.Figure:N0}";
        m_sprGrade.Node.SetActive(m_Mine is { Grade: not EAltarGrade.None });
        m_sprGrade.Image = (m_Mine?.Grade ?? EAltarGrade.None).Emblem();
        m_TimeLeft.Node.SetActive(Season is not null);
        m_TimeLeft.Show(Season?.SecondsLeft() ?? 0);

        m_goRetry.SetActive(standings is null);
        m_txtEmpty.Text = TableManager.GetString(standings is null ? NotArrived : NobodyYet);
        m_Grid.Fill(standings?.Best ?? [], (RankDailySlot row, (CUserAccount User, Standing Standing) one) =>
            row.Show(one.User, one.Standing, () => OpenDeck(one.User, one.Standing)));
        m_Grid.ResetPosition();
    }

    protected virtual void OpenDeck(CUserAccount user, Standing standing) => user.WithDeck(this, () =>
    {
        if (IsActivate)
            m_UIManager.GetUI<UIPopupDeckInfo>()!.OpenSingle(user,
                hideGrade: standing.Grade == EAltarGrade.None);
    }, DeckOf);

    /// <summary>The ranking by which the server is asked for a deck.</summary>
    protected virtual int DeckOf => ReqRankingList.RANKING_TYPE_ALTAR;

    /// <summary>Asks for the list again. The page also does so when the season ends while it is open.</summary>
    protected void OnClickRetry() => Ask();

    public void OnClickViewReward() => UIPopupRankReward.Open(Prizes, Season ?? ESeason.Day, m_Mine);
}
