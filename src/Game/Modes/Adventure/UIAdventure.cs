using Engine;

namespace Game;

/// <summary>The page for selecting a stage: a road for each chapter and difficulty, and a reward for stars.</summary>
public class UIAdventure : UIBase
{
    [Text] const int NormalNotFinished = 101, ClearFirst = 7010, RewardMailed = 319, AlreadyReceived = 320;
    [Text] const int CollectStars = 7011, StarsMissing = 7012, RewardReady = 7013;
    [Text(Count = 3)] const int FirstChapterName = 228;
    const string UnlockEffect = "ef_ui_013";

    [Linked] Label m_txtStageName = null!, m_txtMission = null!;
    [Linked] Picture m_Scenery = null!;
    /// <summary>What continues the scenery on both sides of it, in a wide window.</summary>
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

    /// <summary>The selected difficulty, which tables and messages call a world.</summary>
    EWorldType m_eSelectWorldType = EWorldType.Normal;
    int m_nSelectChapter = 1;
    List<CStageData> m_listStage = [];
    /// <summary>The stage that the card shows.</summary>
    CStageData m_Chosen = new();
    /// <summary>The stage that has just been unlocked. It looks locked until the party has arrived.</summary>
    CStageData? m_Unlocked;

    CPlayerAccount Account => m_DataManager.GetAccount();
    /// <summary>The last open stage. Those after it stay locked until it is cleared.</summary>
    CStageData? Furthest => m_DataManager.GetStageList().FindLast(static stage => stage.IsEnable);
    int StarsToGo => Math.Max(0, SystemValues.StarsForReward - m_DataManager.GetStageGainStarCount());

    /// <summary>Opens at the stage just unlocked, otherwise the last one played, otherwise the furthest.</summary>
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
        if (m_Unlocked is not null) m_Road.WalkForward(ShowUnlocked);
    }

    /// <summary>Shows the next stage as unlocked, once the party has arrived.</summary>
    void ShowUnlocked()
    {
        if (m_Unlocked is not { } stage) return;
        EndUnlocking();
        Refresh();
        if (!IsActivate || !m_listStage.Contains(stage)) return;
        m_EffManager.SetActiveUIPageEffect(UnlockEffect, m_Road.GetStone(m_listStage.IndexOf(stage)).Node);
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_lock);
    }

    /// <summary>Ends the unlocking: from now on the page opens at that stage, until another one is played.</summary>
    void EndUnlocking()
    {
        if (m_Unlocked is null) return;
        m_Unlocked.nUnlockEffect = 0;
        Account.nSelectStageKey = m_Unlocked.nKey;
        m_Unlocked = null;
    }

    /// <param name="stage">The stage for the card; null for the next one to clear.</param>
    public void OpenWorldList(EWorldType difficulty, int chapter, CStageData? stage = null)
    {
        if (stage is null) EndUnlocking(); // the player has moved on before the party arrived
        m_eSelectWorldType = difficulty;
        m_nSelectChapter = chapter;
        m_listStage = m_DataManager.GetStageList(difficulty, chapter);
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
        foreach (var side in m_Sides.GetAllInChildren<Picture>(inactive: true))
            side.Image = m_Scenery.Image + "-sides";
        m_Chapters.Chosen = m_nSelectChapter - 1;
        foreach (var (i, padlock) in m_goChapterLock.Index()) padlock.SetActive(!IsChapterOpen(i + 1));
        m_btnWorld.Show(m_eSelectWorldType, "paper");
        foreach (var (i, button) in m_btnWorlds.Index())
        {
            var difficulty = EWorldType.Normal + i;
            button.Show(difficulty,
                difficulty == m_eSelectWorldType ? "gold" : HasBegun(difficulty) ? "paper" : "dead");
        }
        m_Road.Show(m_listStage, m_Chosen, m_Unlocked, OnTapStone, OnHoldStone);
        m_Card.SetSlotData(m_Chosen, StageAdmission.TitleOf(Furthest), OnEventStageEnter);
        m_ChapterStars.Show("icon-star",
            NumberFormat.OutOf(m_listStage.Sum(static stage => stage.nStarCount),
                m_listStage.Count * CStageData.MaxStars));
        ShowStarMission();
    }

    bool HasBegun(EWorldType difficulty) => m_DataManager.GetStageList(difficulty, 1) is [{ IsEnable: true }, ..];

    /// <summary>True if a chapter can be viewed: all in finished difficulties, otherwise up to the furthest.</summary>
    bool IsChapterOpen(int chapter) => m_eSelectWorldType < Furthest?.eType || chapter <= (Furthest?.nChapter ?? 1);

    void ShowLockedNotice() =>
        UIPopupInvenConfirm.Notice(CommonUtil.Format(ClearFirst, StageAdmission.TitleOf(Furthest)));

    void OnClickDropdown() => m_goDropdown.SetActive(!m_goDropdown.Active);

    void OnClickSelectWorld(int index)
    {
        var difficulty = EWorldType.Normal + index;
        m_goDropdown.SetActive(false);
        // once Normal is finished, both other difficulties can be viewed
        if (difficulty > EWorldType.Normal && !HasBegun(EWorldType.Hard))
            UIPopupInvenConfirm.Notice(TableManager.GetString(NormalNotFinished));
        else if (difficulty != m_eSelectWorldType) OpenWorldList(difficulty, 1);
    }

    void OnClickSelectChapter(int tab)
    {
        if (IsChapterOpen(tab + 1)) OpenWorldList(m_eSelectWorldType, tab + 1);
        else
        {
            m_Chapters.Chosen = m_nSelectChapter - 1; // back to the tab of the chapter that is shown
            ShowLockedNotice();
        }
    }

    void OnHoldStone(CStageData stage) =>
        UIAdventureTooltip.ShowFor(stage, m_Road.GetStone(m_listStage.IndexOf(stage)).Node.Position.Y);

    /// <summary>Enters the next stage, or the one on the card. Any other is shown on the card first.</summary>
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
            ShowLockedNotice();
            return;
        }
        Account.nSelectStageKey = stage.nKey;
        m_UIManager.ShowUIPage(EUIPage.UIAdventureReady, stack: true);
    }

    // ---- the reward for stars

    /// <summary>Shows the reward for stars. It can be received once; after that, its gauge stays full.</summary>
    void ShowStarMission()
    {
        var reward = m_DataManager.GetBaseItem(SystemValues.StarReward) ?? new();
        bool isReceived = Account.bRecvMissionStar;
        m_StarGauge.Show(SystemValues.StarsForReward - (isReceived ? 0 : StarsToGo), SystemValues.StarsForReward);
        int text = isReceived ? AlreadyReceived : StarsToGo == 0 ? RewardReady : CollectStars;
        m_txtMission.Text = CommonUtil.Format(text, reward.strName);
        m_Reward.Show(reward.strIcon, received: isReceived);
        m_goRewardShine.SetActive(!isReceived && StarsToGo == 0);
    }

    void OnClickGetReward()
    {
        if (Account.bRecvMissionStar) UIPopupInvenConfirm.Notice(TableManager.GetString(AlreadyReceived));
        else if (StarsToGo > 0) UIPopupInvenConfirm.Notice(CommonUtil.Format(StarsMissing, StarsToGo));
        else
            m_NetManager.RequestStageReward().Then(this,
                _ => m_UIManager.ShowActionMessage(TableManager.GetString(RewardMailed)));
    }
}
