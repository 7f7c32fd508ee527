using Engine;

namespace Game;

/// <summary>
/// Delays the start of a battle, and the entrance of the team before each later round. At the start the screen lights
/// up, and a banner announces the stage.
/// </summary>
public sealed class UI_StageLoading : Component
{
    /// <summary>Real seconds until the battle may continue.</summary>
    public const float Duration = 1.68f;
    /// <summary>Real seconds in which the screen lights up, and in which the banner fades out.</summary>
    const float FadeTime = 0.3f;

    [Linked] Sprite dimObj = null!;
    [Linked] Label titleLabel = null!;
    [Linked] Node enterStage = null!, enterAltar = null!, enterAltarRank = null!, enterMoon = null!, enterMaha = null!;
    [Linked] Node enterBrakkaGo = null!, enterCastle = null!;

    /// <summary>True once the battle may continue.</summary>
    public bool bCompleteLoadingAction { get; private set; }

    protected override void OnEnabled()
    {
        bCompleteLoadingAction = false;
        Get<Panel>()!.Raise();
        ShowBanner(null);
    }

    /// <summary>Shows the banner of a stage from its beginning, and waits until the battle may continue.</summary>
    public Wait Cover(CStageData? stage)
    {
        Node.SetActive(false);
        Node.SetActive(true);
        SetLoadingLabel(stage);
        return Wait.Until(() => bCompleteLoadingAction);
    }

    /// <param name="stage">The stage to announce; null to leave the field visible.</param>
    public void SetLoadingLabel(CStageData? stage)
    {
        ShowBanner(stage is null ? null : FindBanner(stage));
        if (stage is not null)
        {
            string chapter = stage.eType == EWorldType.Friendly ? "" : $"{stage.nChapter}-";
            titleLabel.Text = $"{chapter}{stage.nStage}";
        }
        StartRoutine(GoLoading(startsDark: stage is not null));
    }

    void ShowBanner(Node? selected)
    {
        dimObj.Alpha = Get<Panel>()!.Alpha = 1;
        foreach (var banner in (ReadOnlySpan<Node>)[
            enterStage, enterAltar, enterAltarRank, enterMoon, enterMaha, enterBrakkaGo, enterCastle])
        {
            banner.SetActive(banner == selected);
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

    /// <summary>Fades in real time, so that it takes equally long at any game speed.</summary>
    IEnumerator<Wait> GoLoading(bool startsDark)
    {
        for (float elapsed = 0; elapsed < Duration; elapsed += Clock.RealDelta)
        {
            dimObj.Alpha = startsDark ? Math.Max(0, 1 - elapsed / FadeTime) : 0;
            Get<Panel>()!.Alpha = Math.Min(1, (Duration - elapsed) / FadeTime);
            yield return Wait.Frame;
        }
        bCompleteLoadingAction = true;
        Node.SetActive(false);
    }
}
