using Engine;

namespace Game;

/// <summary>Base of all result pages: whether the battle was won, the player, and the team that fought.</summary>
public abstract class ResultPageBase : UIBase
{
    [Text] const int Draw = 108019;
    const float FigureSize = 300, TimeoutSeconds = 10;

    [Linked] Cover cover = null!;
    [Linked] Node won = null!, lost = null!, meadow = null!;
    [Linked] Sprite ribbon = null!;
    [Linked] Label title = null!, nickname = null!, wonWord = null!, lostWord = null!, words = null!;
    [Linked] protected Label level = null!;
    [Linked] FaceTile face = null!;
    [Linked] Layout figures = null!;
    [Linked] protected Layout team = null!;

    protected CPlayerAccount Account => m_DataManager.GetAccount();

    /// <summary>Opens the page with the outcome of the battle.</summary>
    /// <param name="members">The team by slot; null for an empty slot.</param>
    protected void ShowOutcome(bool bWon, string strTitle, IReadOnlyList<CRorazData?> members)
    {
        m_UIManager.ShowUIPage(Number, stack: false);
        if (Scene_Game.Instance is { } scene) scene.HideResultEffect();
        StopAllRoutines();
        Say(bWon || BattleManager.Existing is not { } battle ? "" : Advice.For(battle));
        ShowBattlefield(bWon && BattleView.Existing is not null);
        won.SetActive(bWon);
        lost.SetActive(!bWon);
        wonWord.Node.SetActive(bWon);
        lostWord.Node.SetActive(!bWon);
        ribbon.Image = bWon ? "ribbon" : "ribbon-pale";
        title.Colour = Colour.Names[bWon ? "brown" : "ink"];
        title.Text = strTitle;
        level.Text = NumberFormat.Level(Account.nLevel);
        nickname.Text = Account.strNickname;
        face.Show(Account.ePlayerType);
        figures.Fill(members.OfType<CRorazData>(),
            static (Standee figure, CRorazData roraz) => figure.Show(roraz.m_strModelPath, FigureSize));
        team.Fill(members, static (RorazSlot tile, CRorazData? roraz) =>
        {
            if (roraz is null) tile.SetEmpty();
            else tile.SetData(roraz, () => UIPopupRorazInfo.Open(roraz, hideButton: true));
        });
    }

    /// <summary>Shows the battlefield without its units behind the page, or a painted meadow instead.</summary>
    void ShowBattlefield(bool visible)
    {
        cover.LeavesWorld = visible;
        meadow.SetActive(!visible);
        if (BattleView.Existing is { } view) view.Camera.ShowsGroundOnly = visible;
    }

    protected override void OnDisabled() => ShowBattlefield(false);

    protected void SetTitle(string text) => title.Text = text;

    /// <summary>Shows a text under the title, instead of the previous one.</summary>
    protected void Say(string text)
    {
        words.Text = text;
        words.Node.Parent!.SetActive(false); // restarts its entrance animation
        words.Node.Parent.SetActive(text != "");
    }

    protected void ShowDraw() => lostWord.Text = TableManager.GetString(Draw);

    /// <summary>
    /// Leaves the page after a timeout. The fuse, a shrinking bar, shows the remaining time. The time stops while a
    /// popup, a monster's details or the connecting overlay is open.
    /// </summary>
    protected IEnumerator<Wait> LeaveAfterTimeout(Sprite fuse, Action leave)
    {
        for (float remaining = TimeoutSeconds; remaining > 0;)
        {
            fuse.Amount = remaining / TimeoutSeconds;
            yield return Wait.Frame;
            if (!m_UIManager.IsOpen(EUIPage.UIPopup)
                && !m_UIManager.IsOpen(EUIPage.UIPopupRorazInfo)
                && !m_UIManager.IsOpen(EUIPage.UIConnectServer))
            {
                remaining -= Clock.RealDelta;
            }
        }
        leave();
    }

    /// <summary>
    /// Handles the back key while nothing is open above the page. Does nothing here: only pages that can be left
    /// without a decision override it.
    /// </summary>
    public override void OnClickBackButton() { }

    /// <summary>Closes the page and returns to the mode's own page.</summary>
    protected void Leave()
    {
        Show(false);
        if (Scene_Game.Instance is { } scene) scene.Leave();
    }
}
