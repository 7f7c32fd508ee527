/*
 * Checks which capture replies a NetAttack subclass handles, which stored area ZoneArea reports,
 * and what a finished capture reply changes. The first test sends replies through the shared
 * EventManager and collects what the handlers note down. The last one calls finishDeserialize
 * itself and reads the effects from a NetRecorder.
 */
using GalderEvent;
using Game;
using Tests.Engine;

namespace Tests;

public sealed class FieldRequestTests : StageTest
{
    class Field(List<string> handled) : NetAttack
    {
        protected override void RegisterHandlers()
        {
            On<CResAttackCaptureItem>(_ => handled.Add("box"));
            On<CResAttackCaptureTrap>(_ => handled.Add("trap"));
        }
    }

    [Fact]
    public void The_field_handles_only_the_replies_to_its_own_requests()
    {
        var handled = new List<string>();
        var field = new Field(handled);
        field.InitAPIEvent();

        // Neither item reply counts: the first has no request set, the second has one without
        // IsFromField. Only the trap reply sets that flag.
        EventManager.Instance.ExcuteEvent(new CResAttackCaptureItem());
        EventManager.Instance.ExcuteEvent(new CResAttackCaptureItem { request = new() });
        EventManager.Instance.ExcuteEvent(new CResAttackCaptureTrap { request = new() { IsFromField = true } });

        Assert.Equal(["trap"], handled);
    }

    [Theory]
    [InlineData(EAreaType.Public, 3, 4)]
    [InlineData(EAreaType.Private, 5, 6)]
    public void The_area_is_that_of_the_players_zone(EAreaType condition, int x, int y)
    {
        var field = BrakkaAttackContainer.Instance;
        // Must be read before the two areas are assigned below.
        Assert.Equal((0, 0), field.ZoneArea);
        field.fieldZoneCondition = (int)condition;
        field.kingAreaJoin = new() { area_x = 3, area_y = 4 };
        field.kingFieldZoneInfo = new() { area_x = 5, area_y = 6 };
        // Public selects kingAreaJoin (3, 4), Private selects kingFieldZoneInfo (5, 6).
        Assert.Equal((x, y), BrakkaAttackContainer.Instance.ZoneArea);
    }

    [Fact]
    public void A_capture_adds_its_items_and_the_monster_whatever_its_result()
    {
        using var recorder = new NetRecorder();
        var reply = (ResData<ResAttackCaptureRoraz>)new CResAttackCaptureRoraz().Read(
            """{"data":{"result":502,"stamina":3,"add_roraz":{"sid":7},"add_item":{"update_list_item":[{"sid":8}]}}}""");
        reply.finishDeserialize();
        // Result 502 does not stop the additions, and the item comes before the monster.
        Assert.Equal(["item 8", "roraz 7"], recorder.Calls);
        Assert.Equal(3, reply.data.stamina);
    }
}
