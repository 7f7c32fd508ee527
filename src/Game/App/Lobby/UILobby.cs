using System.Numerics;
using Engine;

namespace Game;

/// <summary>The lobby page: buttons for all game modes, above the hill with the player's monsters.</summary>
public class UILobby : ModeMenu, IPointerTarget
{
    const string IconEffect = "ef_lobby_icons";
    const int MaxShownCount = 99;
    /// <summary>How far to drag, in interface units, from one end of the hill's view to the other.</summary>
    const float DragRange = 1600;

    [Linked] Node m_goTopRanker = null!, m_goDanger = null!, m_tfButtonGroup = null!;
    [Linked] Label m_txtTopRanker = null!, m_txtStage = null!;
    /// <summary>The number of things left to do in each mode, indexed by <see cref="ELobbyContents"/>.</summary>
    [Linked] Label[] m_txtLeft = [];

    LobbyHill? m_Hill;
    Node? m_goEffGroup;

    public override void Init()
    {
        base.Init();
        m_Hill = Stage.Find<LobbyHill>();
        if (Device.Language == Language.Korean) return;
        foreach (var name in (string[])["Prepare", "AR_Icon"])
            if (Node.FindBelow(name)?.Get<Sprite>() is { } sprite) sprite.Image += "_En";
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show)
        {
            if (m_goEffGroup != null) m_goEffGroup.Destroy();
            m_goEffGroup = null;
            return;
        }
        if (m_goEffGroup == null) m_goEffGroup = m_EffManager.SetActiveUIPageEffect(IconEffect, m_tfButtonGroup);
    }

    protected override EData Shows =>
        base.Shows | EData.Account | EData.Creatures | EData.Decks | EData.Stages | EData.Rankings | EData.Goods | EData.Items;

    protected override void Refresh()
    {
        if (m_Hill != null)
        {
            m_Hill.ShowSummoner(CommonUtil.GetModel(m_DataManager.GetAccount().ePlayerType));
            m_Hill.ShowDeck();
        }
        base.Refresh();
        ShowName(m_goTopRanker, m_txtTopRanker, m_DataManager.GetAbsoluteRankingList().FirstOrDefault()?.strNickname);
        ShowCount(ELobbyContents.Altar, AltarRules.Tickets);
        ShowCount(ELobbyContents.KingOfBrakka, m_DataManager.GetAccount().cRecord.nRipeLandCount);
        m_goDanger.SetActive(m_DataManager.GetAccount().cRecord.nEndangeredLandCount > 0);
        // 1 while there is a run through the castle that the player can continue
        ShowCount(ELobbyContents.CastleOfCrowd, m_DataManager.GetAccount().nCroudPoint > 0 ? 1 : 0);
        ShowCount(ELobbyContents.ManaClanBase,
            m_DataManager.GetMahaClanList().FindAll(CanEnter).Sum(static clan => clan.m_nCount));
        ShowCount(ELobbyContents.PondOfTheMoon, m_DataManager.GetPondInfo().nCurChallengeCount);
        m_txtStage.Text = m_DataManager.GetStageList().FindLast(static stage => stage.IsEnable) switch
        {
            { eType: > EWorldType.Normal } next => $"{WorldButton.NameOf(next.eType)} {next.nChapter}-{next.nStage}",
            var next => next?.strName ?? "",
        };
    }

    protected override void OnEnabled() => StartRoutine(PollTickets());

    /// <summary>
    /// Polls the altar tickets every second. Reading them adds those that have accumulated, which refreshes the page;
    /// nothing else does so while the bananas are full.
    /// </summary>
    static IEnumerator<Wait> PollTickets()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            _ = AltarRules.Tickets;
        }
    }

    /// <summary>
    /// True if a clan's dungeon is open and the player has the entry items and a suitable monster for one of its
    /// difficulties.
    /// </summary>
    bool CanEnter(CMahaClan clan) =>
        clan is { m_bCountdown: true, m_bOpen: true, ClosedReason: 0 }
        && UIMahaClanMain.StagesOf(clan).Exists(stage =>
            new StageAdmission(stage).CanBePaid && m_DataManager.GetInvenRorazList().Exists(EntryLimit.Of(stage).Admits));

    void ShowCount(ELobbyContents contents, int count)
    {
        var label = m_txtLeft[(int)contents];
        label.Text = $"{Math.Min(count, MaxShownCount)}";
        label.Node.Parent!.SetActive(count > 0);
    }

    public void SetEffectToggle(bool on) { if (m_goEffGroup != null) m_goEffGroup.SetActive(on); }

    // ---- the hill

    bool IPointerTarget.TakesDrag => true;
    void IPointerTarget.Drag(Vector2 delta) { if (m_Hill != null) m_Hill.Viewpoint -= delta.X / DragRange; }
    void IPointerTarget.Click() { if (m_Hill != null) m_Hill.Touch(Pointer.Position); }
}
