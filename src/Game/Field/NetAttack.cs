using GalderEvent;

namespace Game;

/// <summary>Handles the replies to the field's requests.</summary>
public partial class NetAttack : NetBase
{
    /// <summary>The marker whose capture was last asked for.</summary>
    internal DeployVO? m_CaptureVO;

    /// <summary>Names the handler of a request that is about to be sent; it hears one reply.</summary>
    public void Expect<T>(EventManager.EventDelegate<T> handler) where T : CBaseEvent =>
        EventManager.Instance.AddListener(handler, once: true);

    public void OnResponseGettAttackList(CResAttackGetList cEvent)
    {
        if (cEvent.data.result != eResult.Success) SetErrorCode(cEvent.data.result);
    }

    public void OnResponseResetAttackList(CResAttackResetList cEvent) { }

    public void OnResponseUseItem(CResAttackUseItem cEvent) => Succeeded(cEvent.data);

    public void OnResponseCapture(CResAttackCaptureRoraz cEvent) => Succeeded(cEvent.data);

    public void OnResponseCaptureItemBox(CResAttackCaptureItem cEvent) => Succeeded(cEvent.data);

    public void OnResponseCaptureTrap(CResAttackCaptureItem cEvent) => Succeeded(cEvent.data);

    public void OnResponseAttackTodayMissionResult(CResAttackTodayMissionResult cEvent) => Succeeded(cEvent.data);
}
