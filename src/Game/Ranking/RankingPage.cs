using Engine;

namespace Game;

/// <summary>The base class of the ranking pages, whose layout is the template RankingFrame.</summary>
/// <remarks>The ranks of rivals change all day, so a list is requested every time it is shown.</remarks>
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

    RankingEntry? m_Mine;

    /// <summary>The key of the text that explains what is ranked.</summary>
    protected abstract int Rule { get; }

    /// <summary>When the ranking pays; null for one that is over.</summary>
    protected abstract ESeason? Season { get; }

    protected abstract IEnumerable<RankReward> Rewards { get; }

    /// <summary>Requests the selected list with <see cref="Load"/>.</summary>
    protected abstract void RequestList();

    protected virtual string RankText(int rank) =>
        rank == 0 ? TableManager.GetString(Unranked) : RankReward.FormatRanks(rank, rank);

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) RequestList();
    }

    protected override EData Shows => EData.Account;

    protected override void Refresh()
    {
        var account = m_DataManager.GetAccount();
        m_sprChar.Show(account.ePlayerType);
        m_txtLevel.Text = NumberFormat.Level(account.nLevel);
        m_txtNickname.Text = account.strNickname;
        m_sliExpGauge.Node.SetActive(!account.IsMaxLevel());
        m_sliExpGauge.Show(account.nCurrExp, account.nNextExp);
    }

    /// <summary>Shows the requested list when it arrives. Until then the previous one stays visible.</summary>
    protected void Load<T>(ReqBase<T> request, Func<T, RankingList> read) where T : ResponseEvent, new()
    {
        StopRoutine(nameof(ShowWhenLoaded));
        StartRoutine(ShowWhenLoaded(request, () => request.Result == eResult.Success ? read(request.Reply) : null));
    }

    IEnumerator<Wait> ShowWhenLoaded(ReqBase request, Func<RankingList?> read)
    {
        yield return Wait.For(request);
        ShowList(read());
    }

    /// <summary>Shows a list instead of the one being loaded. If it is null, offers to try again.</summary>
    public void ShowList(RankingList? list)
    {
        StopRoutine(nameof(ShowWhenLoaded));
        m_Mine = list?.Mine;
        m_txtRule.Text = TableManager.GetString(Rule);
        m_txtRanking.Text = m_Mine is null ? "" : RankText(m_Mine.Rank);
        m_txtPoint.Text = $"{m_Mine?.Score:N0}";
        m_sprGrade.Node.SetActive(m_Mine is { Grade: not EAltarGrade.None });
        m_sprGrade.Image = (m_Mine?.Grade ?? EAltarGrade.None).Emblem();
        m_TimeLeft.Node.SetActive(Season is not null);
        m_TimeLeft.Show(Season?.SecondsLeft() ?? 0);

        m_goRetry.SetActive(list is null);
        m_txtEmpty.Text = TableManager.GetString(list is null ? NotArrived : NobodyYet);
        m_Grid.Fill(list?.Best ?? [], (RankDailySlot row, (CUserAccount User, RankingEntry Entry) one) =>
            row.Show(one.User, one.Entry, () => OpenDeck(one.User, one.Entry)));
        m_Grid.ResetPosition();
    }

    protected virtual void OpenDeck(CUserAccount user, RankingEntry entry) => user.LoadDeck(this, () =>
    {
        if (IsActivate)
            m_UIManager.GetUI<UIPopupDeckInfo>()!.OpenSingle(user,
                hideGrade: entry.Grade == EAltarGrade.None);
    }, DeckRankingType);

    /// <summary>The ranking type that is sent with a request for a player's deck.</summary>
    protected virtual int DeckRankingType => ReqRankingList.RANKING_TYPE_ALTAR;

    /// <summary>Requests the list again. Also called when the season ends while the page is open.</summary>
    protected void OnClickRetry() => RequestList();

    public void OnClickViewReward() => UIPopupRankReward.Open(Rewards, Season ?? ESeason.Day, m_Mine);
}
