/*
 * Covers the life of singleton managers, the order in which the message bus calls its listeners,
 * and state machines whose states listen on that bus. The nested manager and state classes only
 * count or record what happens to them, and the tests compare those records. Bus registrations are
 * static, so a test that registers plain listeners has to remove them itself, while those of the
 * states end with their state or node.
 */
using Engine;
using EventSystem;
using EventSystem.Msg;
using Game;
using Tests.Engine;

namespace Tests.Core;

public class ManagerTests : StageTest
{
    class Manager : SingletonBehaviour<Manager>
    {
        public int Inits;
        public string NameAtInit = "";
        /// <summary>
        /// Instance must already return this object while Init runs, so that code called from Init
        /// can use the manager.
        /// </summary>
        public override void Init() { Inits++; NameAtInit = Node.Name; Assert.Same(this, Instance); }
    }

    [Fact]
    public void A_manager_is_made_once_and_survives_scenes_but_a_placed_one_does_not()
    {
        var made = Manager.Instance;
        // The empty NameAtInit shows that Init runs before the new node gets the name of its
        // class.
        Assert.Equal((1, "", "Manager"), (made.Inits, made.NameAtInit, made.Node.Name));
        Stage.LoadScene("other");
        Frames();
        Assert.Same(made, Manager.Instance);

        made.Node.DestroyNow();
        // Existing only looks, whereas Instance would create a new manager here.
        Assert.Null(Manager.Existing);
        var placed = new Node("placed").Add<Manager>();
        var second = new Node("second").Add<Manager>();
        Assert.Same(placed, Manager.Instance);
        // The first placed manager holds the instance, so a second one is left without its Init.
        Assert.Equal(0, second.Inits);
        Stage.LoadScene("third");
        Frames();
        Assert.NotSame(placed, Manager.Instance);
    }
}

public class MessageBusTests : StageTest
{
    readonly List<string> heard = [];
    void A(Base msg) => heard.Add("A");
    void B(Base msg) => heard.Add("B");
    void C(Base msg) => heard.Add("C");

    string Send(Action send)
    {
        heard.Clear();
        send();
        return string.Concat(heard);
    }

    [Fact]
    public void Listeners_hear_in_order_and_the_ignored_one_goes_last()
    {
        var all = new Handler.OnEvent[] { A, B, C };
        foreach (var listener in all) Handler.RegListner(listener, eType.RoundEnded);
        try
        {
            // B is skipped and moved to the end: A, B, C becomes A, C, B, which the next broadcast
            // shows.
            Assert.Equal("AC", Send(() => Handler.BroadcastIgnore(B, new RoundEnded())));
            Assert.Equal("ACB", Send(() => Handler.Broadcast(new RoundEnded())));
            // One removal undoes this second registration, and A keeps its place at the front.
            Handler.RegListner(A, eType.RoundEnded);
            Handler.RemoveListner(A);
            Assert.Equal("ACB", Send(() => Handler.Broadcast(new RoundEnded())));
            Assert.Equal("", Send(() => Handler.Broadcast(new RoundStarted())));
        }
        finally { foreach (var listener in all) { Handler.RemoveListner(listener); Handler.RemoveListner(listener); } }
    }

    enum Mood { Calm, Busy, Unknown }

    class Calm : GameBattle.FSMState<Mood>
    {
        public int Heard;
        public override void Enter(object? a, object? b, object? c) => Handler.RegListner(OnEvent, eType.RoundStarted);
        /// <summary>
        /// The count is raised first, so Busy is told 1. The change happens during the broadcast,
        /// which must not reach the newly registered Busy.
        /// </summary>
        protected override void RoundStarted(Base msg) { Heard++; Fsm.ChangeState(Mood.Busy, Heard); }
    }

    class Busy : GameBattle.FSMState<Mood>
    {
        public int Heard;
        public object? Told;
        public override void Enter(object? a, object? b, object? c) { Told = a; Handler.RegListner(OnEvent, eType.RoundStarted); }
        protected override void RoundStarted(Base msg) => Heard++;
    }

    [Fact]
    public void A_state_entered_by_a_message_does_not_hear_that_message_and_a_left_one_hears_nothing()
    {
        var node = new Node("unit");
        var machine = new GameBattle.FSMSystem<Mood>();
        var calm = machine.AddState<Calm>(node, Mood.Calm)!;
        var busy = machine.AddState<Busy>(node, Mood.Busy)!;
        // An id that is already taken gives null and leaves the first state in place.
        Assert.Null(machine.AddState<Calm>(node, Mood.Calm));
        machine.ChangeState(Mood.Calm);
        // Unknown has no state, so the machine stays in Calm, which hears the next message.
        machine.ChangeState(Mood.Unknown);
        Handler.Broadcast(new RoundStarted());
        Assert.Equal((1, 0, Mood.Busy, (object)1), (calm.Heard, busy.Heard, machine.GetCurrentStateID(), busy.Told!));
        // Only Busy hears this one: Calm has no code to unregister itself, yet its count stays at
        // 1.
        Handler.Broadcast(new RoundStarted());
        machine.RemoveState(Mood.Calm);
        machine.ChangeState(Mood.Calm);
        Assert.Same(busy, machine.GetCurrentState());
        // Destroying the node ends the listening of the current state too, so the last broadcast
        // changes no count.
        node.DestroyNow();
        Handler.Broadcast(new RoundStarted());
        Assert.Equal((1, 1), (calm.Heard, busy.Heard));
    }
}
