namespace Game;

public class ReqAttend() : ReqBase<CResAttend>("account/attend.do", "g");

public class ResAttend : ResBase
{
    public bool recv_reward;
    public int attend_recv_index, attend_key;
    public ResReward? resReward;
}

public class CResAttend : ResponseEvent<ReqAttend, ResAttend>;

public partial class NetManager
{
    /// <summary>Requests the calendar and today's reward. Returns null, without a request, during a lesson.</summary>
    public ReqAttend? RequestAttend() => Tutorial ? null : Send(new ReqAttend());
}
