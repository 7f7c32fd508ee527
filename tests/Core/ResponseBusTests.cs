using GalderEvent;
using Tests.Engine;

namespace Tests;

public sealed class ResponseBusTests : StageTest
{
    class Base : CBaseEvent;
    class Derived : Base;

    class Listener(string name, List<string> heard)
    {
        public void OnBase(Base e) => heard.Add(name);
        public void OnDerived(Derived e) => heard.Add(name + " derived");
        public void OnBaseOnce(Base e)
        {
            heard.Add(name + " once");
            EventManager.Instance.DelListener<Base>(OnBaseOnce);
        }
    }

    readonly List<string> heard = [];
    readonly Listener a, b;
    readonly EventManager bus;

    public ResponseBusTests()
    {
        a = new("a", heard);
        b = new("b", heard);
        bus = EventManager.Instance;
    }

    void Raise(CBaseEvent cEvent, params string[] expected)
    {
        heard.Clear();
        bus.ExcuteEvent(cEvent);
        Assert.Equal(expected, heard);
    }

    [Fact]
    public void Each_listener_hears_its_exact_class_once_in_order_of_registration()
    {
        bus.AddListener<Base>(a.OnBase);
        bus.AddListener<Derived>(a.OnDerived);
        bus.AddListener<Base>(b.OnBase);
        bus.AddListener<Base>(a.OnBase);
        Raise(new Base(), "a", "b");
        Raise(new Derived(), "a derived");

        bus.DelListener<Base>(a.OnBase);
        bus.DelListener<Base>(a.OnBase);
        Raise(new Base(), "b");

        bus.Clear();
        Raise(new Base());
        bus.AddListener<Base>(a.OnBase);
        Raise(new Base(), "a");
    }

    [Fact]
    public void A_listener_may_leave_while_it_is_called()
    {
        bus.AddListener<Base>(a.OnBaseOnce);
        bus.AddListener<Base>(a.OnBase, once: true);
        bus.AddListener<Base>(b.OnBase);
        Raise(new Base(), "a once", "a", "b");
        Raise(new Base(), "b");
    }
}
