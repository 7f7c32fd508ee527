using Engine;

namespace Game;

/// <summary>After an adventure stage or a clan's fortress: once more, or back to the lobby.</summary>
public abstract class StageResultPage : ResultPage
{
    [Linked] protected PriceButton m_BtnReplay = null!;

    protected CStageData Stage { get; private set; } = new();

    public virtual void SetResult(BattleResult result, CStageData stage)
    {
        Stage = stage;
        new Admission(stage).ShowPrice(m_BtnReplay);
        SetResult(result, new Admission(stage).Title);
    }

    void OnClickRetry() => SetOut(Stage);

    protected virtual void OnClickGoLobby() => AfterHelper(Leave);

    public override void OnClickBackButton()
    {
        if (IsTelling) OnClickSkip();
        else OnClickGoLobby();
    }

    /// <summary>The server is told of no helper: one is chosen before the first battle.</summary>
    protected void SetOut(CStageData stage)
    {
        var admission = new Admission(stage);
        if (admission.Check()) AfterHelper(() => admission.Start(0));
    }

    /// <summary>A friend comes along again. A stranger helps once, and may be asked for friendship before leaving.</summary>
    void AfterHelper(Action goOn)
    {
        var stranger = m_DataManager.GetHelper() is { bHelper: true } helper ? helper : null;
        if (stranger is null) goOn();
        else
        {
            m_DataManager.SetHelper(null);
            m_UIManager.GetUI<UIPopupRequestFriend>()!.Open(stranger, goOn);
        }
    }
}
