/*
 * Checks the order in which the message bus calls its listeners, and that a state machine
 * registers and unregisters its states at the right moments. Listeners A, B and C write their
 * letters into a list, which Send clears and joins to a string such as "ACB". The states Calm and
 * Busy count their messages instead, and Calm passes control to Busy from inside a broadcast.
 */
using Engine;
using EventSystem;
using EventSystem.Msg;
using Game;
using Tests.Engine;

namespace Tests.Core;

public class MessageBusTests : StageTest
{
    readonly List<string> calls = [];
    void A(Base msg) => calls.Add("A");
    void B(Base msg) => calls.Add("B");
    void C(Base msg) => calls.Add("C");

    string Send(Action send)
    {
        calls.Clear();
        send();
        return string.Concat(calls);
    }

    [Fact]
    public void Listeners_are_called_in_order_and_an_ignored_one_becomes_the_last()
    {
        var all = new Handler.OnEvent[] { A, B, C };
        foreach (var listener in all) Handler.RegListner(listener, eType.RoundEnded);
        try
        {
            // Ignoring B also moves it behind C, so the order is A, C, B from here on.
            Assert.Equal("AC", Send(() => Handler.BroadcastIgnore(B, new RoundEnded())));
            Assert.Equal("ACB", Send(() => Handler.Broadcast(new RoundEnded())));
            // A second registration followed by one removal leaves A registered, and still in
            // first place.
            Handler.RegListner(A, eType.RoundEnded);
            Handler.RemoveListner(A);
            Assert.Equal("ACB", Send(() => Handler.Broadcast(new RoundEnded())));
            Assert.Equal("", Send(() => Handler.Broadcast(new RoundStarted())));
        }
        finally { foreach (var listener in all) Handler.RemoveListner(listener); }
    }

    enum Mood { Calm, Busy, Unknown }

    class Calm : GameBattle.FSMState<Mood>
    {
        public int ReceivedCount;
        public override void Enter(object? a, object? b, object? c) => Handler.RegListner(OnEvent, eType.RoundStarted);
        /// <summary>
        /// Counts before it changes the state, so Busy receives 1 as its parameter.
        /// </summary>
        protected override void RoundStarted(Base msg) { ReceivedCount++; Fsm.ChangeState(Mood.Busy, ReceivedCount); }
    }

    class Busy : GameBattle.FSMState<Mood>
    {
        public int ReceivedCount;
        public object? Parameter;
        public override void Enter(object? a, object? b, object? c)
        {
            Parameter = a;
            Handler.RegListner(OnEvent, eType.RoundStarted);
        }
        protected override void RoundStarted(Base msg) => ReceivedCount++;
    }

    [Fact]
    public void A_state_receives_neither_the_message_that_led_to_it_nor_any_after_it_was_left()
    {
        var node = new Node("unit");
        var machine = new GameBattle.FSMSystem<Mood>();
        var calm = machine.AddState<Calm>(node, Mood.Calm)!;
        var busy = machine.AddState<Busy>(node, Mood.Busy)!;
        // A second state for the same id is refused with null.
        Assert.Null(machine.AddState<Calm>(node, Mood.Calm));
        machine.ChangeState(Mood.Calm);
        // There is no state for Unknown, so Calm stays current and receives the broadcast.
        machine.ChangeState(Mood.Unknown);
        Handler.Broadcast(new RoundStarted());
        // Busy registered during this broadcast and must not receive it, hence its count of 0.
        Assert.Equal((1, 0, Mood.Busy, (object)1),
            (calm.ReceivedCount, busy.ReceivedCount, machine.GetCurrentStateID(), busy.Parameter!));
        Handler.Broadcast(new RoundStarted());
        machine.RemoveState(Mood.Calm);
        // A removed state can't be entered any more; Busy stays current.
        machine.ChangeState(Mood.Calm);
        Assert.Same(busy, machine.GetCurrentState());
        node.DestroyNow();
        // The node of the states is gone, so Busy keeps the count of 1 from the second broadcast.
        Handler.Broadcast(new RoundStarted());
        Assert.Equal((1, 1), (calm.ReceivedCount, busy.ReceivedCount));
    }
}
