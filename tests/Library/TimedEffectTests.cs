/*
 * Follows timed effects on a unit and the icon rows that display effects. The effect tests add a
 * component to an ally, change its times with SetActionTime, let seconds pass and compare the
 * unit's state, its attack values or the recorded battle events. The icon test needs no time,
 * since a row places an icon as soon as it is added.
 */
using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using Game;
using Library;
using Tests.Battle;
using static Game.eFSM_Roraz_State;

namespace Tests.Library;

public class TimedEffectTests : BattlefieldTest
{
    [Theory]
    [InlineData(false, 20)]
    [InlineData(true, 15)]
    public void A_tornado_keeps_its_schedule_until_it_is_refreshed(bool refreshed, float endsAt)
    {
        var unit = AddAlly();
        var tornado = unit.Add<DebuffTornado>(); // for 20 s
        Seconds(10);
        // New times count only after ReFresh: 5 s from the 10th second end at 15 s instead of 20.
        // The waits check 0.1 s before and after the end.
        tornado.SetActionTime(0, 5);
        if (refreshed) tornado.ReFresh();
        Seconds(endsAt - 10.1f);
        Assert.Equal(Tornado, unit.State);
        Seconds(0.2f);
        Assert.Equal((Idle, true), (unit.State, tornado == null));
        Assert.Equal([BattleEventKind.BuffOn, BattleEventKind.BuffOff], Events.Select(static e => e.Kind));
    }

    [Theory]
    [InlineData(0, 0, 115)]
    [InlineData(1, 0, 145)] // three times
    [InlineData(0, 1, 100)] // with a count, it has no schedule
    public void A_passive_effect_follows_its_schedule_and_is_not_removed_with_the_others(
        float repeat, int countTime, int attack)
    {
        var unit = AddAlly();
        unit.Add<DebuffTornado>();
        // Starting after 0.5 s with a repeat of 1, the effect acts at 0.5, 1.5 and 2.5 s. It adds
        // 15 each time without compounding: 100 + 3 * 15 = 145.
        unit.Add<PassiveBuffAttackDmg>().SetActionTime(0.5f, 1, repeat).countTime = countTime;
        Seconds(3);
        Handler.Broadcast(new BuffRemove());
        Assert.Equal((Idle, attack, attack), (unit.State, unit._att_min, unit._att_max));
    }

    [Fact]
    public void An_icon_takes_the_first_free_slot_of_its_row()
    {
        var rows = new Node("overlay").Add<SkillMgr>();
        Assert.Equal([0, 45, 0, -45, -90],
            [Add(rows.SkillList, "a"), Add(rows.SkillList, "b"),
                .. "abc".Select(name => Add(rows.DebuffList, $"{name}"))]);
        rows.DebuffList.Remove("b");
        // Three icons remain but RefCount is 4, so Remove does not lower it; only clearing the
        // rows restarts the count.
        Assert.Equal((-45, 4), (Add(rows.DebuffList, "d"), rows.DebuffList.RefCount));
        rows.ClearAllIconList();
        Assert.Equal((0, 1), (Add(rows.SkillList, "e"), rows.SkillList.RefCount));

        static float Add(SkillMgr.IconRow row, string name)
        {
            var icon = new Node(name);
            row.Add(icon, Vector3.One);
            return icon.LocalPosition.X;
        }
    }
}
