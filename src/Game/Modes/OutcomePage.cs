using Engine;

namespace Game;

/// <summary>The first page after a battle, in every mode: won or lost, the player, and the team that fought.</summary>
public abstract class OutcomePage : UIBase
{
    [Text] const int Draw = 108019;
    const float FigureSize = 300, Patience = 10;

    [Linked] Cover cover = null!;
    [Linked] Node won = null!, lost = null!, meadow = null!;
    [Linked] Sprite ribbon = null!;
    [Linked] Label title = null!, nickname = null!, wonWord = null!, lostWord = null!, words = null!;
    [Linked] protected Label level = null!;
    [Linked] FaceTile face = null!;
    [Linked] Layout figures = null!;
    [Linked] protected Layout team = null!;

    protected CPlayerAccount Account => m_DataManager.GetAccount();

    /// <summary>Opens the page.</summary>
    /// <param name="members">By slot; null for an empty one.</param>
    protected void ShowOutcome(bool bWon, string strTitle, IReadOnlyList<CRorazData?> members)
    {
        m_UIManager.ShowUIPage(Number, false);
        if (Scene_Game.Instance is { } scene) scene.HideResultEffect();
        StopAllRoutines();
        Say(bWon || BattleManager.Existing is not { } battle ? "" : Advice.For(battle));
        ShowGround(bWon && BattleView.Existing is not null);
        won.SetActive(bWon);
        lost.SetActive(!bWon);
        wonWord.Node.SetActive(bWon);
        lostWord.Node.SetActive(!bWon);
        (ribbon.Image, title.Colour) = bWon ? ("ribbon", Colour.Names["brown"]) : ("ribbon-pale", Colour.Names["ink"]);
        title.Text = strTitle;
        level.Text = Numbers.Level(Account.nLevel);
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

    /// <summary>Whether the battle's ground is seen above the sheet, without those who fought.</summary>
    void ShowGround(bool shown)
    {
        cover.LeavesWorld = shown;
        meadow.SetActive(!shown);
        if (BattleView.Existing is { } view) view.Camera.ShowsGroundOnly = shown;
    }

    protected override void OnDisabled() => ShowGround(false);

    protected void SetTitle(string text) => title.Text = text;

    /// <summary>Under the title, in place of what was said before.</summary>
    protected void Say(string text)
    {
        words.Text = text;
        words.Node.Parent!.SetActive(false); // it hops in anew
        words.Node.Parent.SetActive(text != "");
    }

    protected void ShowDraw() => lostWord.Text = TableManager.GetString(Draw);

    /// <summary>
    /// Left alone, the page goes on by itself. The time stands still while the player looks at something else or waits
    /// for the server.
    /// </summary>
    protected IEnumerator<Wait> GoOnAlone(Sprite fuse, Action leave)
    {
        for (float left = Patience; left > 0;)
        {
            fuse.Amount = left / Patience;
            yield return Wait.Frame;
            if (!m_UIManager.IsOpen(EUIPage.UIPopup)
                && !m_UIManager.IsOpen(EUIPage.UIPopupRorazInfo)
                && !m_UIManager.IsOpen(EUIPage.UIConnectServer))
            {
                left -= Clock.RealDelta;
            }
        }
        leave();
    }

    /// <summary>The back key, when nothing lies above the page. One whose way on is no decision takes that way.</summary>
    public override void OnClickBackButton() { }

    /// <summary>Back to the page of the mode.</summary>
    protected void Leave()
    {
        Show(false);
        if (Scene_Game.Instance is { } scene) scene.Leave();
    }
}
