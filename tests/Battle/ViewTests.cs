using Engine;
using Game;
using static Game.BattleEventKind;

namespace Tests.Battle;

public sealed class ViewTests : InBattle
{
    readonly List<BattleEvent> shown = [];

    static BattleView View => BattleView.Instance;

    public ViewTests() => Desktop.Play.Prepare(Desktop.Options.Read([])!);

    Bout Watch(BattleOrder order)
    {
        var bout = new Bout(order, watched: true, []);
        View.Shown += (e, _) => shown.Add(e);
        return bout;
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_same_order_gives_the_same_battle_watched_or_not_and_all_of_it_is_shown_once(bool fast)
    {
        var order = BattleOrder.Adventure(ThreeWaves, Team.Of(Starters)) with { Auto = true, SpeedUp = fast, Seed = 3 };
        var unseen = Record(new Bout(order));
        Assert.Equal(unseen, Record(Watch(order)));

        Assert.Contains(Events, static e => e.Kind == SkillHits);
        foreach (var unit in Events.Select(static e => e.Unit).Distinct())
            Assert.Equal(Of(Events, unit), Of(shown, unit));
        Assert.Empty(Logged);

        static IEnumerable<BattleEvent> Of(List<BattleEvent> events, Roraz? unit) =>
            events.Where(e => ReferenceEquals(e.Unit, unit) && e.Kind is Blow or BattleEventKind.Heal or Dodge or BuffOn or BuffOff or Fall);
    }

    [Fact]
    public void The_camera_keeps_all_who_stand_in_view_and_closes_in_while_time_stands_still()
    {
        Fighting(Watch(BattleOrder.Versus(Lasting(), Lasting(2))));
        Assert.All(View.Pictures, static picture => Assert.InRange(picture.FeetOnScreen.X, -500, 500));
        float far = View.Camera.Zoom;

        var star = View.Of(Battle.Mine.Lineup[0]);
        Battle.TimeScaler.IsWindingUp = true;
        Battle.FocusOnSkillTarget(star.Unit);
        Seconds(1.5f);
        Assert.Equal((star, 1), (View.CloseUp, View.Dusk));
        Assert.Equal(0, star.FeetOnScreen.X, 5f);
        Assert.True(View.Camera.Zoom > 1.5f * far);
    }

    List<string> Record(Bout bout)
    {
        List<string> lines = [];
        Events.Clear();
        bout.Run(() =>
        {
            while (lines.Count < Events.Count) lines.Add($"{Clock.Frame} {Events[lines.Count]} {Events[lines.Count].Unit?.Position.X}");
            return false;
        });
        return lines;
    }
}
