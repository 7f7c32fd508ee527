using Engine;

namespace Game;

/// <summary>
/// The rules' pause while the units take their places. Before the first round the dark lifts, and a sign tells what is
/// fought.
/// </summary>
public sealed class UI_StageLoading : Component
{
    /// <summary>Real seconds until the battle may go on, and in which the dark lifts and the sign fades.</summary>
    public const float Shown = 1.68f;
    const float Lifting = 0.3f;

    [Linked] Sprite dimObj = null!;
    [Linked] Label titleLabel = null!;
    [Linked] Node enterStage = null!, enterAltar = null!, enterAltarRank = null!, enterMoon = null!, enterMaha = null!;
    [Linked] Node enterBrakkaGo = null!, enterCastle = null!;

    /// <summary>The battle may begin.</summary>
    public bool bCompleteLoadingAction { get; private set; }

    protected override void OnEnabled()
    {
        bCompleteLoadingAction = false;
        Get<Panel>()!.Raise();
        ShowBanner(null);
    }

    /// <summary>Shows the banner of a stage from its beginning, and waits until the battle may go on.</summary>
    public Wait Cover(CStageData? stage)
    {
        Node.SetActive(false);
        Node.SetActive(true);
        SetLoadingLabel(stage);
        return Wait.Until(() => bCompleteLoadingAction);
    }

    /// <param name="stage">What is fought; without it the field stays in sight.</param>
    public void SetLoadingLabel(CStageData? stage)
    {
        ShowBanner(stage is null ? null : FindBanner(stage));
        if (stage is not null)
        {
            string chapter = stage.eType == EWorldType.Friendly ? "" : $"{stage.nChapter}-";
            titleLabel.Text = $"{chapter}{stage.nStage}";
        }
        StartRoutine(GoLoading(isDark: stage is not null));
    }

    void ShowBanner(Node? shown)
    {
        dimObj.Alpha = Get<Panel>()!.Alpha = 1;
        foreach (var banner in (ReadOnlySpan<Node>)[
            enterStage, enterAltar, enterAltarRank, enterMoon, enterMaha, enterBrakkaGo, enterCastle])
        {
            banner.SetActive(banner == shown);
        }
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

    /// <summary>Fades in real time, since the battle's own stands still meanwhile.</summary>
    IEnumerator<Wait> GoLoading(bool isDark)
    {
        for (float elapsed = 0; elapsed < Shown; elapsed += Clock.RealDelta)
        {
            dimObj.Alpha = isDark ? Math.Max(0, 1 - elapsed / Lifting) : 0;
            Get<Panel>()!.Alpha = Math.Min(1, (Shown - elapsed) / Lifting);
            yield return Wait.Frame;
        }
        bCompleteLoadingAction = true;
        Node.SetActive(false);
    }
}
