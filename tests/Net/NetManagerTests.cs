/*
 * Tests the registration of reply handlers, the text shown for a refused result, and the daily
 * refresh flags and tutorial check of NetManager. A small module stands for a real one: its
 * handler adds "done" to the recorder's list on success, so that successes and shown errors end up
 * in the same ordered list.
 */
using GalderEvent;
using Game;
using Tests.Engine;

namespace Tests;

public sealed class NetManagerTests : StageTest
{
    class Module(List<string> calls) : NetBase
    {
        protected override void RegisterHandlers() => On<CResMissionAcquire>(OnRecvMissionAcquired);

        void OnRecvMissionAcquired(CResMissionAcquire cEvent)
        {
            if (Succeeded(cEvent.data, "5")) calls.Add("done");
        }
    }

    readonly NetRecorder recorder;

    /// <summary>
    /// Created here and not in a field initializer, because initializers run before the base
    /// constructor.
    /// </summary>
    public NetManagerTests() => recorder = new();

    public override void Dispose()
    {
        recorder.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_module_registered_twice_handles_a_reply_once()
    {
        var module = new Module(recorder.Calls);
        var reply = new CResMissionAcquire { data = { result = eResult.Success } };
        module.InitAPIEvent();
        module.InitAPIEvent();
        EventManager.Instance.ExcuteEvent(reply);
        // A single removal is enough, although the module was registered twice.
        module.RemoveAPIEvent();
        EventManager.Instance.ExcuteEvent(reply);
        Assert.Equal(["done"], recorder.Calls);
    }

    [Theory]
    [InlineData(-6, "NotEnoughCoin")]
    [InlineData(9000, "9000")]
    public void A_result_without_a_text_is_shown_by_its_name(int result, string text)
    {
        var module = new Module(recorder.Calls);
        module.InitAPIEvent();
        EventManager.Instance.ExcuteEvent(new CResMissionAcquire { data = { result = (eResult)result } });
        // -6 has a name in eResult; 9000 has none, so its number is shown.
        Assert.Equal(["error " + text], recorder.Calls);
    }

    [Fact]
    public void Lists_are_out_of_date_after_a_day_until_they_are_loaded()
    {
        var net = NetManager.Instance;
        // Nothing is out of date before InitDayRefreshList marks the lists; resetting MAIL then
        // clears that one and leaves SHOP_ITEM marked.
        Assert.False(net.IsDayRefresh(EDayRefreshType.MAIL));
        net.InitDayRefreshList();
        net.ResetDayRefreshType(EDayRefreshType.MAIL);
        Assert.False(net.IsDayRefresh(EDayRefreshType.MAIL));
        Assert.True(net.IsDayRefresh(EDayRefreshType.SHOP_ITEM));
    }

    [Fact]
    public void Attendance_is_not_requested_during_a_tutorial()
    {
        recorder.Tutorial = true;
        // Null means that no request was made.
        Assert.Null(NetManager.Instance.RequestAttend());
    }
}
