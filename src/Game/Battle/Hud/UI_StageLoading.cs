using Engine;

namespace Game;

/// <summary>Covers the battlefield with the name of what is fought, while the units take their places.</summary>
public sealed class UI_StageLoading : Component
{
    const float Shown = 2, FadeSpeed = 0.2f, Lifting = 0.3f;

    [Linked] Sprite dimObj = null!;
    [Linked] Label titleLabel = null!;
    [Linked] Node enterStage = null!, enterAltar = null!, enterAltarRank = null!, enterMoon = null!, enterMaha = null!, enterBrakkaGo = null!;
    [Linked] Node enterCastle = null!;

    /// <summary>The battle may begin.</summary>
    public bool bCompleteLoadingAction { get; private set; }

    protected override void OnEnabled()
    {
        bCompleteLoadingAction = false;
        Get<Panel>()!.Raise();
        ShowBanner(null);
    }

    /// <summary>Comes up, and is waited for until it has gone.</summary>
    public Wait Cover(CStageData? stage)
    {
        Node.SetActive(false);
        Node.SetActive(true);
        SetLoadingLabel(stage);
        return Wait.Until(() => bCompleteLoadingAction);
    }

    /// <param name="stage">What is fought; without it the field is only covered.</param>
    public void SetLoadingLabel(CStageData? stage)
    {
        ShowBanner(stage is null ? null : FindBanner(stage));
        if (stage is not null) titleLabel.Text = stage.eType == EWorldType.Friendly ? $"{stage.nStage}" : $"{stage.nChapter}-{stage.nStage}";
        StartRoutine(GoLoading(fadesIn: stage is null));
    }

    void ShowBanner(Node? shown)
    {
        dimObj.Alpha = Get<Panel>()!.Alpha = 1;
        foreach (var banner in (ReadOnlySpan<Node>)[enterStage, enterAltar, enterAltarRank, enterMoon, enterMaha, enterBrakkaGo, enterCastle])
            banner.SetActive(banner == shown);
    }

    Node? FindBanner(CStageData stage) => (stage.eType, stage.eDataType) switch
    {
        (EWorldType.None, EStageDataType.MahaClan) => enterMaha,
        (EWorldType.Altar, _) => UIManager.Instance.m_eCurrBattleType switch
        {
            EBattleType.BrakkaGo => enterBrakkaGo,
            EBattleType.Altar => enterAltar,
            EBattleType.RankBattle => enterAltarRank,
            _ => null,
        },
        (EWorldType.None or EWorldType.Friendly, _) or (_, EStageDataType.MahaClan) => null,
        (EWorldType.BrakkaGo, _) => enterBrakkaGo,
        (EWorldType.PondMoon, _) => enterMoon,
        (EWorldType.RankBattle, _) => enterAltarRank,
        (EWorldType.Croud, _) => enterCastle,
        _ => enterStage,
    };

    /// <summary>Counts frames, so that it takes its time even while the battle's own stands still.</summary>
    /// <param name="fadesIn">Between two waves the field was in sight a moment ago.</param>
    IEnumerator<Wait> GoLoading(bool fadesIn)
    {
        for (float elapsed = 0; elapsed <= Shown; elapsed += Clock.FixedStep)
        {
            dimObj.Alpha = Math.Max(0, 1 - FadeSpeed * elapsed);
            Get<Panel>()!.Alpha = Math.Min(1, Math.Min(fadesIn ? elapsed : Shown, Shown - elapsed) / Lifting);
            yield return Wait.Frame;
        }
        bCompleteLoadingAction = true;
        Node.SetActive(false);
    }
}
