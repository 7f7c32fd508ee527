/*
 * Runs a summoner's entrance, the opening sequence of a summoned monster and a simple projectile
 * in simulated time. The constructor calls Play.Prepare with an empty option list before each test
 * case, as xUnit creates a new instance for each. Seconds advances the time, and checks on both
 * sides of a deadline pin down when something happens. The projectile test also begins a battle
 * and reads the damage from its recorded events.
 */
using System.Numerics;
using Desktop;
using Engine;
using Game;
using Library;
using QizoUtilities;
using Tests.Battle;

namespace Tests.Library;

public sealed class SummonerAndProjectileTests : BattleTest
{
    public SummonerAndProjectileTests() => Play.Prepare(Options.Read([])!);

    [Fact]
    public void A_summoner_runs_exactly_to_its_corner_and_cheers()
    {
        var avatar = new Node("avatar").Add<SummonerAvatar>();
        avatar.Init(EPlayerType.Ziro, ePlayerType._1);
        var animator = avatar.Node.GetInChildren<SummonerAnimator>()!;
        avatar.ChangeState(eFSM_Summoner_State.Move);
        Seconds(3);
        Assert.True(animator.IsCurrentPlay(SummonerAnimationType.Move));
        Seconds(0.5f);
        Assert.Equal((new Vector3(-9, 0, 4.5f), true),
            (avatar.Node.Position, animator.IsCurrentPlay(SummonerAnimationType.Cheer)));
    }

    [Fact]
    public void A_summoned_monster_lands_and_the_sequence_ends_after_its_last_effect()
    {
        var anchor = new Node("anchor") { Position = new(2, 3, 1) };
        bool finished = false;
        var opening = new OpenEffectCtrl
        {
            _summonerTableKey = 1, _rorazTableKey = Starters[0], _egrasPos = anchor, _egrasCreateTime = 1, _egrasMoveTime = 1,
            hideSummonerTime = 2, eventFinish = () => finished = true, Cues = { new("ef_autospirit", anchor, 0.5f) },
        };
        var parts = new Node("opening").Add(opening).Node.Children;
        // The first child is already inactive and the second stands at the anchor at 4.4 s, yet
        // eventFinish must come only between 4.4 and 4.6 s. The children are read by index, so
        // this test depends on the order in which they are created.
        Seconds(4.4f);
        Assert.Equal((false, false, anchor.Position), (finished, parts[0].Active, parts[1].Position));
        Assert.Equal((Vector3.Zero, Vector3.One), (parts[2].Position, parts[2].LocalScale));
        Seconds(0.2f);
        Assert.True(finished);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_simple_projectile_deals_its_owners_attack_power_once(bool homing)
    {
        Begin(BattleSetup.Versus(Team.Of(Starters[0]), Durable(1)));
        Battle.ResetIgrases();
        var owner = Battle.Mine.Igrases[0];
        var target = Battle.Opponent.Igrases[0];
        var missile = new Node("missile") { Position = owner.LaunchPoint }.Add<SimpleProjectile>();
        // Without a target to follow, the missile gets a sensor shape for its contact with the
        // opponent; the homing one must hit without it.
        if (!homing) missile.Node.Add(new SphereShape { Sensor = true });
        missile.SetDesc(owner.Node, homing ? target.Node : null, 0.1f, destroy: true,
            SimpleProjectile.eDirection.straight);
        Seconds(1.5f);
        Assert.True(missile == null);
        // Assert.Single fails on a second damage event as well as on none.
        Assert.InRange(Assert.Single(EventsOf(BattleEventKind.Damage)).Amount, owner.AttackPower / 2,
            owner.AttackPower);
    }
}
