using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The result page of an adventure stage. After a victory, it also offers the next one.</summary>
public class UIAdventureResult : StageResultPage
{
    /// <summary>The progress of the lobby's lesson once the player has left the result of the first stage.</summary>
    public const int LessonDone = 100;
    [Text(Count = 3)] const int FirstDifficultyEnd = 7033;
    [Text] const int BetterBonuses = 7014;

    [Linked] PriceButton m_BtnNextStage = null!;
    /// <summary>The button back to the stages, and the one to the lobby, which replaces it in a lesson.</summary>
    [Linked] Node m_BtnStages = null!, m_BtnHome = null!;

    CStageData? m_cNext;

    public override void SetResult(BattleResult result, CStageData stage)
    {
        bool isLesson = m_UIManager.m_bTutorial;
        m_cNext = result.IsWon ? m_DataManager.GetStageData(m_DataManager.GetNextStageKey()) : null;
        if (m_cNext is { IsEnable: false }) m_cNext.nUnlockEffect = 1;
        if (m_cNext is not null) new StageAdmission(m_cNext).ShowPrice(m_BtnNextStage);
        m_BtnNextStage.Node.SetActive(m_cNext is not null && !isLesson);
        m_BtnReplay.Node.SetActive(!isLesson);
        m_BtnReplay.SetColour(m_cNext is null ? "gold" : "paper");
        m_BtnStages.SetActive(!isLesson);
        m_BtnHome.SetActive(isLesson);
        base.SetResult(result, stage);
    }

    /// <summary>The text at the end of a difficulty, which also says what comes next.</summary>
    protected override string FinalText => Result.EndsDifficulty
        ? CommonUtil.Format(FirstDifficultyEnd + (int)(Stage.eType - EWorldType.Normal),
            WorldButton.NameOf(Stage.eType))
        : "";

    /// <summary>The text after a bonus in goods: the chance of a better one, and its rarest items.</summary>
    protected override string BonusText
    {
        get
        {
            const int MaxNames = 3;
            if (Result.Bonus is not [{ eIconType: EItemIconType.Goods }]) return "";
            int bonusKey = table_world.Data.GetItem(Stage.nKey)?._reward_key_1 ?? 0;
            var bonuses = TableManager.GetReward(bonusKey)?.Entries() ?? [];
            if (bonuses.Length < 2) return "";
            float totalChance = bonuses.Sum(static bonus => bonus.Chance);
            float betterChance = totalChance - bonuses.Max(static bonus => bonus.Chance); // coins are the most likely
            var rarest = bonuses
                .OrderBy(static bonus => bonus.Chance)
                .Select(CItemIcon.Of)
                .Where(static bonus => bonus.eIconType == EItemIconType.Item)
                .Take(MaxNames);
            string names = string.Join(", ", rarest.Select(static bonus => bonus.Name));
            return CommonUtil.Format(BetterBonuses, MathF.Round(100 * betterChance / totalChance), names);
        }
    }

    void OnClickNextStage() => StartBattle(m_cNext!);

    protected override void OnClickGoLobby()
    {
        if (m_UIManager.m_bTutorial) NetLogin.Report(ETutorialType.NewRenew, LessonDone);
        base.OnClickGoLobby();
    }
}
