using static Game.eFSM_Roraz_State;

namespace Game;

/// <summary>
/// Keeps the unit from attacking and, unless it is charmed, from using its skill. The state moves it meanwhile.
/// </summary>
public abstract class Control(eFSM_Roraz_State state, bool interrupts = true) : StatusEffect
{
    public sealed override ControlType controleType => ControlType.disable;

    protected sealed override void ApplyEffect() => owner.Fsm.ChangeState(state);

    protected sealed override void SetFlag(bool on)
    {
        if (interrupts) Interrupt(on);
    }
}

public sealed class buff_charmed() : Control(Charmed, interrupts: false);
public sealed class buff_stun() : Control(Stun);
public sealed class buff_freeze() : Control(Freeze);
public sealed class buff_petrificant() : Control(Petrificant);
public sealed class buff_cyclone() : Control(Tornado);
