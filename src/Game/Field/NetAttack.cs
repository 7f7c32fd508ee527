namespace Game;

/// <summary>Handles the replies to the field's requests. Other screens send some of them too, and hear those themselves.</summary>
public class NetAttack : NetBase
{
    protected override bool Hears(ReqBase? request) => request is { ByField: true };
}
