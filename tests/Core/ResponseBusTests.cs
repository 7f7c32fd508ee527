/*
 * Checks an event bus that finds listeners by the exact class of the event. Two Listener objects
 * write their names into one shared list, and Raise clears it, sends an event and compares the
 * calls in order.
 */
using GalderEvent;
using Tests.Engine;

namespace Tests;

public sealed class ResponseBusTests : StageTest
{
    class Base : CBaseEvent;
    class Derived : Base;

    class Listener(string name, List<string> calls)
    {
        public void OnBase(Base e) => calls.Add(name);
        public void OnDerived(Derived e) => calls.Add(name + " derived");
        public void OnBaseOnce(Base e)
        {
            calls.Add(name + " once");
            // Unregisters during its own call. The listeners after it must still be called for
            // this event.
            EventManager.Instance.DelListener<Base>(OnBaseOnce);
        }
    }

    readonly List<string> calls = [];
    readonly Listener a, b;
    readonly EventManager bus;

    public ResponseBusTests()
    {
        a = new("a", calls);
        b = new("b", calls);
        bus = EventManager.Instance;
    }

    void Raise(CBaseEvent cEvent, params string[] expected)
    {
        calls.Clear();
        bus.ExcuteEvent(cEvent);
        Assert.Equal(expected, calls);
    }

    [Fact]
    public void Each_listener_receives_its_exact_class_once_in_order_of_registration()
    {
        bus.AddListener<Base>(a.OnBase);
        bus.AddListener<Derived>(a.OnDerived);
        bus.AddListener<Base>(b.OnBase);
        // Delegates are equal when target and method are, so this repeats the first registration:
        // "a" is called once and keeps its place before "b".
        bus.AddListener<Base>(a.OnBase);
        Raise(new Base(), "a", "b");
        Raise(new Derived(), "a derived");

        bus.DelListener<Base>(a.OnBase);
        // Removing a listener that is no longer there must do nothing.
        bus.DelListener<Base>(a.OnBase);
        Raise(new Base(), "b");

        bus.Clear();
        Raise(new Base());
        // Clear removes the listeners, but the bus can still be used.
        bus.AddListener<Base>(a.OnBase);
        Raise(new Base(), "a");
    }

    [Fact]
    public void A_listener_can_unregister_while_it_is_called()
    {
        bus.AddListener<Base>(a.OnBaseOnce);
        bus.AddListener<Base>(a.OnBase, once: true);
        bus.AddListener<Base>(b.OnBase);
        Raise(new Base(), "a once", "a", "b");
        Raise(new Base(), "b");
    }
}
