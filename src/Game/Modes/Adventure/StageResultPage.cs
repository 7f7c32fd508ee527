using Engine;

namespace Game;

/// <summary>The result page of an adventure stage or a clan's fortress, with buttons to retry or leave.</summary>
public abstract class StageResultPage : ResultPage
{
    [Linked] protected PriceButton m_BtnReplay = null!;

    protected CStageData Stage { get; private set; } = new();

    public virtual void SetResult(BattleResult result, CStageData stage)
    {
        Stage = stage;
        new StageAdmission(stage).ShowPrice(m_BtnReplay);
        SetResult(result, new StageAdmission(stage).Title);
    }

    void OnClickRetry() => StartBattle(Stage);

    protected virtual void OnClickGoLobby() => FinishHelper(Leave);

    public override void OnClickBackButton()
    {
        if (IsAnimating) OnClickSkip();
        else OnClickGoLobby();
    }

    /// <summary>Starts another battle. A helper is only reported to the server before the first one.</summary>
    protected void StartBattle(CStageData stage)
    {
        var admission = new StageAdmission(stage);
        if (admission.CanEnter()) FinishHelper(() => admission.Start(0));
    }

    /// <summary>
    /// Continues, and keeps a friend as the helper. A stranger only helps once: before they leave, the player can send
    /// them a friend request.
    /// </summary>
    void FinishHelper(Action next)
    {
        if (m_DataManager.GetHelper() is { bHelper: true } stranger)
        {
            m_DataManager.SetHelper(null);
            m_UIManager.GetUI<UIPopupRequestFriend>()!.Open(stranger, next);
        }
        else next();
    }
}
