/*
 * Checks where a burst places its particles and how they vanish after End. CreateStill removes
 * speed and random spread, and gives a life so long that no particle ends by age during a test, so
 * the results are exact.
 */
using Engine;

namespace Tests.Engine;

public class ParticleTests : StageTest
{
    static Particles CreateStill(Action<Particles> configure)
    {
        var particles = new Particles { Speed = 0, SpeedSpread = 0, SizeSpread = 0, Life = 1000, Across = 2 };
        // The settings must be complete before Add, because the burst is already there when Add
        // returns.
        configure(particles);
        new Node("effect").Add(particles);
        return particles;
    }

    [Theory]
    [InlineData(3, 360, new[] { 0, -120, 120 })]
    [InlineData(4, 240, new[] { 30, -30, 90, -90 })]
    public void A_burst_is_spread_evenly_on_its_arc_with_the_farthest_particle_first(int count, float arc, int[] degrees)
    {
        var particles = CreateStill(p =>
        {
            p.Burst = count;
            p.Circle = 1;
            p.Arc = arc;
        });
        Assert.Equal(degrees,
            particles.LiveParticles
                .ToArray()
                .Select(static particle =>
                    (int)MathF.Round(MathF.Atan2(particle.Position.X, particle.Position.Z) * Rotations.ToDegrees)));
    }

    [Fact]
    public void Ended_particles_shrink_away_within_their_PopOut_time()
    {
        var particles = CreateStill(static p =>
        {
            p.Burst = 1;
            p.Tall = 3;
            p.PopOut = 0.2f;
        });
        particles.Advance(5);
        particles.End();
        // Half the height is Across times Tall, divided by 2: 2 * 3 / 2.
        Assert.Equal(3, particles.AppearanceOf(particles.LiveParticles[0]).Half.Y, 0.001f);
        particles.Advance(0.15f);
        Assert.InRange(particles.AppearanceOf(particles.LiveParticles[0]).Half.X, 0.1f, 0.6f);
        particles.Advance(0.06f);
        Assert.False(particles.Alive);
    }
}
