using Engine;

namespace Game;

/// <summary>Where the player picks a stage: a road for each chapter of each world, with the present for stars at its foot.</summary>
public class UIAdventure : UIBase
{
    [Text] const int WorldIsLocked = 101, ClearFirst = 7010, PresentTaken = 319, AlreadyTaken = 320;
    [Text] const int CollectStars = 7011, StarsMissing = 7012, PresentWaits = 7013;
    [Text(Count = 3)] const int FirstChapterName = 228;
    const string UnlockEffect = "ef_ui_013";

    [Linked] Label m_txtStageName = null!, m_txtMission = null!;
    [Linked] Picture m_Scenery = null!;
    [Linked] Node m_Sides = null!;
    [Linked] StageRoad m_Road = null!;
    [Linked] AdventureSlot m_Card = null!;
    [Linked] Choice m_Chapters = null!;
    [Linked] Node[] m_goChapterLock = [];
    [Linked] WorldButton m_btnWorld = null!;
    [Linked] WorldButton[] m_btnWorlds = [];
    [Linked] Node m_goDropdown = null!, m_goRewardShine = null!;
    [Linked] Amount m_ChapterStars = null!;
    [Linked] Gauge m_StarGauge = null!;
    [Linked] PrizeTile m_Reward = null!;

    EWorldType m_eSelectWorldType = EWorldType.Normal;
    int m_nSelectChapter = 1;
    List<CStageData> m_listStage = [];
    /// <summary>The stage on the card.</summary>
    CStageData m_Chosen = new();
    /// <summary>A stage that has just been unlocked: it sleeps until the party has walked up to it.</summary>
    CStageData? m_Unlocked;

    CPlayerAccount Account => m_DataManager.GetAccount();
    /// <summary>The last stage that is open: the one to clear before all that is locked.</summary>
    CStageData? Furthest => m_DataManager.GetStageList().FindLast(static stage => stage.IsEnable);
    int StarsToGo => Math.Max(0, SystemValues.StarsForPresent - m_DataManager.GetStageGainStarCount());

    /// <summary>Opens at a stage that has just been unlocked, else at the one played last, else at the furthest.</summary>
    public override void Show(bool show)
    {
        base.Show(show);
        m_goDropdown.SetActive(false);
        m_UIManager.HideUI(EUIPage.UIAdventureTooltip);
        if (!show) return;
        m_UIManager.m_eCurrBattleType = EBattleType.Adventure;
        m_Unlocked = Furthest is { nUnlockEffect: 1 } ? Furthest : null;
        if ((m_Unlocked ?? m_DataManager.GetCurrStageData() ?? Furthest) is not { } stage) return;
        OpenWorldList(stage.eType, stage.nChapter, stage);
        if (m_Unlocked is not null) m_Road.WalkOn(Wake);
    }

    /// <summary>The party has arrived, and the next enemy opens its eyes.</summary>
    void Wake()
    {
        if (m_Unlocked is not { } stage) return;
        Forget();
        Refresh();
        if (!IsActivate || !m_listStage.Contains(stage)) return;
        m_EffManager.SetActiveUIPageEffect(UnlockEffect, m_Road.Stone(m_listStage.IndexOf(stage)).Node);
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_lock);
    }

    /// <summary>From now on the page opens at it, until another stage is played.</summary>
    void Forget()
    {
        if (m_Unlocked is null) return;
        m_Unlocked.nUnlockEffect = 0;
        Account.nSelectStageKey = m_Unlocked.nKey;
        m_Unlocked = null;
    }

    /// <param name="stage">On the card; without one it is the next.</param>
    public void OpenWorldList(EWorldType world, int chapter, CStageData? stage = null)
    {
        if (stage is null) Forget(); // the player does not wait for the party
        m_eSelectWorldType = world;
        m_nSelectChapter = chapter;
        m_listStage = m_DataManager.GetStageList(world, chapter);
        m_Chosen = stage
            ?? m_listStage.Find(static one => one is { IsEnable: true, IsClear: false })
            ?? m_listStage.FindLast(static one => one.IsEnable)
            ?? m_listStage.FirstOrDefault()
            ?? new();
        Refresh();
    }

    protected override EData Shows => EData.Stages | EData.Events;

    protected override void Refresh()
    {
        m_txtStageName.Text = TableManager.GetString(FirstChapterName + m_nSelectChapter - 1);
        m_Scenery.Image = $"roads/Road_{m_nSelectChapter}";
        foreach (var side in m_Sides.GetAllInChildren<Picture>(inactive: true)) side.Image = m_Scenery.Image + "-sides";
        m_Chapters.Chosen = m_nSelectChapter - 1;
        foreach (var (i, padlock) in m_goChapterLock.Index()) padlock.SetActive(!IsChapterOpen(i + 1));
        m_btnWorld.Show(m_eSelectWorldType, "paper");
        foreach (var (i, button) in m_btnWorlds.Index())
        {
            var world = EWorldType.Normal + i;
            button.Show(world, world == m_eSelectWorldType ? "gold" : HasBegun(world) ? "paper" : "dead");
        }
        m_Road.Show(m_listStage, m_Chosen, m_Unlocked, OnTapStone, OnHoldStone);
        m_Card.SetSlotData(m_Chosen, Admission.TitleOf(Furthest), OnEventStageEnter);
        m_ChapterStars.Show("icon-star",
            Numbers.Of(m_listStage.Sum(static stage => stage.nStarCount), m_listStage.Count * CStageData.MostStars));
        ShowStarMission();
    }

    bool HasBegun(EWorldType world) => m_DataManager.GetStageList(world, 1) is [{ IsEnable: true }, ..];

    /// <summary>In a world that lies ahead one may look as far as one has come in the latest.</summary>
    bool IsChapterOpen(int chapter) => m_eSelectWorldType < Furthest?.eType || chapter <= (Furthest?.nChapter ?? 1);

    void TellLocked() => UIPopupInvenConfirm.Notice(CommonUtil.Format(ClearFirst, Admission.TitleOf(Furthest)));

    void OnClickDropdown() => m_goDropdown.SetActive(!m_goDropdown.Active);

    void OnClickSelectWorld(int index)
    {
        var world = EWorldType.Normal + index;
        m_goDropdown.SetActive(false);
        // with all of Normal cleared both others can be looked at
        if (world > EWorldType.Normal && !HasBegun(EWorldType.Hard))
            UIPopupInvenConfirm.Notice(TableManager.GetString(WorldIsLocked));
        else if (world != m_eSelectWorldType) OpenWorldList(world, 1);
    }

    void OnClickSelectChapter(int tab)
    {
        m_Chapters.Chosen = m_nSelectChapter - 1;
        if (IsChapterOpen(tab + 1)) OpenWorldList(m_eSelectWorldType, tab + 1);
        else TellLocked();
    }

    void OnHoldStone(CStageData stage) => UIAdventureTooltip.Look(stage, m_Road.Stone(m_listStage.IndexOf(stage)).Node.Position.Y);

    /// <summary>The next stage is entered at once; any other comes on the card first.</summary>
    void OnTapStone(CStageData stage)
    {
        if (stage == m_Chosen || stage is { IsEnable: true, IsClear: false }) OnEventStageEnter(stage);
        else
        {
            m_Chosen = stage;
            Refresh();
        }
    }

    void OnEventStageEnter(CStageData stage)
    {
        if (!stage.IsEnable)
        {
            TellLocked();
            return;
        }
        Account.nSelectStageKey = stage.nKey;
        m_UIManager.ShowUIPage(EUIPage.UIAdventureReady, true);
    }

    // ---- the present for stars

    /// <summary>There is one, once. Its gauge stays full.</summary>
    void ShowStarMission()
    {
        var present = m_DataManager.GetBaseItem(SystemValues.StarPresent) ?? new();
        bool taken = Account.bRecvMissionStar;
        m_StarGauge.Show(SystemValues.StarsForPresent - (taken ? 0 : StarsToGo), SystemValues.StarsForPresent);
        m_txtMission.Text = CommonUtil.Format(taken ? AlreadyTaken : StarsToGo == 0 ? PresentWaits : CollectStars, present.strName);
        m_Reward.Show(present.strIcon, received: taken);
        m_goRewardShine.SetActive(!taken && StarsToGo == 0);
    }

    void OnClickGetReward()
    {
        if (Account.bRecvMissionStar) UIPopupInvenConfirm.Notice(TableManager.GetString(AlreadyTaken));
        else if (StarsToGo > 0) UIPopupInvenConfirm.Notice(CommonUtil.Format(StarsMissing, StarsToGo));
        else m_NetManager.RequestStageReward().Then(this, _ => m_UIManager.ShowActionMessage(TableManager.GetString(PresentTaken)));
    }
}
