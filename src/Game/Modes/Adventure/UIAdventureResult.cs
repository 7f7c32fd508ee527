using Engine;

namespace Game;

/// <summary>After an adventure stage; a victory also leads on to the next one.</summary>
public class UIAdventureResult : StageResultPage
{
    public const int LessonDone = 100;
    [Text(Count = 3)] const int FirstEnd = 7033;

    [Linked] PriceButton m_BtnNextStage = null!;
    /// <summary>The way back to the stages, and in a lesson the only one, which leads to the lobby.</summary>
    [Linked] Node m_BtnStages = null!, m_BtnHome = null!;

    CStageData? m_cNext;

    public override void SetResult(BattleResult result, CStageData stage)
    {
        bool lesson = m_UIManager.m_bTutorial;
        m_cNext = result.IsWon ? m_DataManager.GetStageData(m_DataManager.GetNextStageKey()) : null;
        if (m_cNext is { IsEnable: false }) m_cNext.nUnlockEffect = 1;
        if (m_cNext is not null) new Admission(m_cNext).ShowPrice(m_BtnNextStage);
        m_BtnNextStage.Node.SetActive(m_cNext is not null && !lesson);
        m_BtnReplay.Node.SetActive(!lesson);
        m_BtnReplay.SetColour(m_cNext is null ? "gold" : "paper");
        m_BtnStages.SetActive(!lesson);
        m_BtnHome.SetActive(lesson);
        base.SetResult(result, stage);
    }

    /// <summary>At the end of a difficulty, says so and tells what comes next.</summary>
    protected override string LastWords => Result.EndsRoad
        ? CommonUtil.Format(FirstEnd + (int)(Stage.eType - EWorldType.Normal), WorldButton.NameOf(Stage.eType)) : "";

    void OnClickNextStage() => SetOut(m_cNext!);

    protected override void OnClickGoLobby()
    {
        if (m_UIManager.m_bTutorial) NetLogin.Report(ETutorialType.NewRenew, LessonDone);
        base.OnClickGoLobby();
    }
}
