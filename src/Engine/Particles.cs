using System.Numerics;

namespace Engine;

/// <summary>A particle emitter, for sparks, dust or rings. It moves the particles; the program draws them.</summary>
public class Particles : Component
{
    static readonly List<Particles> all = [];
    public static IReadOnlyList<Particles> All => all;

    public struct Particle
    {
        public Vector3 Position, Velocity;
        public float Age, Life, Angle, Spin, Scale;
    }

    public string Sprite = "fx-spark";
    /// <summary>Particles emitted per second.</summary>
    public float Rate;
    /// <summary>Particles emitted together at the start, and again at the start of each loop.</summary>
    public int Burst;
    public float Duration = 1;
    public bool Loop;
    public float Life = 0.6f, LifeSpread = 0.3f;
    public float Speed = 1, SpeedSpread = 0.5f;
    /// <summary>
    /// Axis of the emission cone, and half its angle in degrees. This is exact for narrow cones only: above 45 some
    /// particles even fly backward. 180 emits evenly in all directions; values from 86 to 179 act as 85.
    /// </summary>
    public Vector3 Direction = Vector3.UnitY;
    public float Cone = 180;
    public float Gravity, Drag;
    /// <summary>Radius of the sphere in which particles start.</summary>
    public float Radius;
    /// <summary>
    /// Radius of a horizontal circle on which particles start, and the arc of it that they use, in degrees around its
    /// far side. A burst is spread evenly.
    /// </summary>
    public float Circle, Arc = 360;
    /// <summary>Speed away from the centre of that circle, and speed around it in degrees per second.</summary>
    public float Outward, Orbit;
    public float StartSize = 0.3f, EndSize;
    /// <summary>Sets both StartSize and EndSize.</summary>
    public float Across { get => StartSize; set => StartSize = EndSize = value; }
    /// <summary>Height of a particle, relative to its width.</summary>
    public float Tall = 1;
    /// <summary>Seconds in which a particle grows to its size, overshooting a little, and shrinks at its end.</summary>
    public float PopIn, PopOut;
    /// <summary>During PopOut a particle only gets narrower and keeps its height.</summary>
    public bool Thins;
    /// <summary>Random variation of the size, as a fraction.</summary>
    public float SizeSpread = 0.2f;
    /// <summary>Initial rotation in degrees, and the range of its random variation.</summary>
    public float Angle, AngleSpread = 360;
    /// <summary>Rotation speed in degrees per second, and by how much it varies at random, up or down.</summary>
    public float Turning, TurningSpread;
    /// <summary>Stands: its position is its bottom edge. Points: its top points in the direction of flight.</summary>
    public bool Stands, Points;
    /// <summary>
    /// How much nearer to the camera than its position a particle is drawn, so that it is not hidden by the creature
    /// that it surrounds. Emitters with a higher value are drawn on top; for flat ones, which stay on the ground, only
    /// this order counts.
    /// </summary>
    public float Near = 0.8f;
    /// <summary>Easing from StartSize to EndSize.</summary>
    public Ease Grows;
    public Colour StartColour = Colour.White;
    /// <summary>Colour at the end of a particle's life. If null, it fades out in StartColour.</summary>
    public Colour? EndColour;
    /// <summary>Fraction of a particle's life in which it fades in.</summary>
    public float FadeIn;
    /// <summary>Lies on the ground instead of facing the camera.</summary>
    public bool Flat;
    public int MaxParticles = 30;
    public float Delay;
    /// <summary>Drawn among the widgets, in interface units. Keeps running while the game is paused.</summary>
    public bool InInterface;
    public bool PlayAtStart = true;
    /// <summary>Freezes all particles where they are.</summary>
    public bool Paused;
    /// <summary>Particles move in world space: they stay where they are when the node moves.</summary>
    public bool WorldSpace;

    Particle[] particles = [];
    int count;
    float age, unemitted;
    bool playing;

    public ReadOnlySpan<Particle> LiveParticles => particles.AsSpan(0, count);
    public bool Alive => playing || count > 0;

    /// <summary>Half the width and height, and the colour that a particle has now.</summary>
    public (Vector2 Half, Colour Colour) AppearanceOf(in Particle particle)
    {
        float t = particle.Age / particle.Life;
        var colour = Colour.Lerp(StartColour, EndColour ?? StartColour with { A = 0 }, t * t);
        float half = (StartSize + (EndSize - StartSize) * Grows.At(t)) * particle.Scale / 2;
        if (PopIn > 0) half *= Ease.OutBack.At(particle.Age / PopIn);
        float shrink = PopOut > 0 ? Ease.OutQuad.At((particle.Life - particle.Age) / PopOut) : 1;
        if (t < FadeIn) colour = colour.MultiplyAlpha(t / FadeIn);
        return (new(half * shrink, half * Tall * (Thins ? 1 : shrink)), colour);
    }

    public void Play()
    {
        playing = true;
        age = -Delay;
        unemitted = 0;
        if (Delay <= 0) Emit(Burst, evenly: true);
    }

    public void Stop() => playing = false;

    /// <summary>Stops, and makes all remaining particles disappear within PopOut seconds.</summary>
    public void End()
    {
        Stop();
        foreach (ref var particle in particles.AsSpan(0, count))
            particle.Life = Math.Min(particle.Life, particle.Age + Math.Max(PopOut, 0.01f));
    }

    public void Clear()
    {
        playing = false;
        count = 0;
    }

    protected override void OnCreate() => all.Add(this);
    protected override void OnDestroy() => all.Remove(this);
    protected override void OnEnabled() { if (PlayAtStart) Play(); }
    protected override void OnDisabled() => Clear();
    protected override void OnUpdate() { if (!Paused) Advance(InInterface ? Clock.RealDelta : Clock.Delta); }

    /// <summary>Advances all particles. Every frame does so unless Paused; more calls make them run ahead.</summary>
    public void Advance(float seconds)
    {
        if (playing)
        {
            bool waiting = age < 0;
            age += seconds;
            if (waiting && age >= 0) Emit(Burst, evenly: true);
            if (age >= 0) unemitted += Rate * seconds;
            int due = (int)unemitted;
            unemitted -= due;
            Emit(due);
            if (age >= Duration)
            {
                if (Loop) { age = 0; Emit(Burst, evenly: true); } else playing = false;
            }
        }
        float keep = MathF.Max(0, 1 - Drag * seconds);
        var round = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Orbit * seconds * Rotations.ToRadians);
        for (int i = count - 1; i >= 0; i--)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life) { particle = particles[--count]; continue; }
            particle.Velocity = particle.Velocity * keep - new Vector3(0, Gravity * seconds, 0);
            particle.Position += particle.Velocity * seconds;
            if (Orbit != 0) particle.Position = Vector3.Transform(particle.Position, round);
            particle.Angle += particle.Spin * seconds;
        }
    }

    /// <summary>Scrolls all particles to the left and wraps them around at the edges.</summary>
    public void Shift(float distance)
    {
        float maxOffset = 1.5f * Radius;
        for (int i = 0; i < count; i++)
        {
            ref float x = ref particles[i].Position.X;
            x -= distance;
            if (Math.Abs(x) > maxOffset) x += 2 * maxOffset * -Math.Sign(x);
        }
    }

    void Emit(int number, bool evenly = false)
    {
        if (particles.Length < MaxParticles) Array.Resize(ref particles, MaxParticles);
        for (int i = 0; i < number && count < MaxParticles; i++)
        {
            var direction = RandomDirection();
            var outward = Circle <= 0 ? default : OnCircle(evenly ? FarthestFirst(i, number) : Dice.Roll(-0.5f, 0.5f));
            var position = outward * Circle + (Radius > 0 ? RandomInSphere() * Radius : default);
            if (InInterface) { direction.Z = 0; position.Z = 0; }
            particles[count++] = new()
            {
                Position = WorldSpace ? Node.ToWorld(position) : position,
                Velocity = direction * (Speed + SpeedSpread * Dice.Roll(-1f, 1f)) + outward * Outward,
                Life = MathF.Max(0.05f, Life + LifeSpread * Dice.Roll(-1f, 1f)),
                Angle = Angle + AngleSpread * Dice.Roll(-0.5f, 0.5f),
                Spin = Turning + TurningSpread * Dice.Roll(-1f, 1f),
                Scale = 1 + SizeSpread * Dice.Roll(-1f, 1f),
            };
        }
    }

    /// <summary>Even positions on the arc (-0.5 to 0.5), the far side (0) first: near ones are drawn last.</summary>
    static float FarthestFirst(int i, int number) =>
        (number % 2 == 0 ? i / 2 + 0.5f : (i + 1) / 2) * (i % 2 == 0 ? 1 : -1) / number;

    Vector3 OnCircle(float fraction)
    {
        var (sin, cos) = MathF.SinCos(fraction * Arc * Rotations.ToRadians);
        return new(sin, 0, cos);
    }

    Vector3 RandomDirection()
    {
        if (Cone >= 180) return RandomInSphere(normal: true);
        float spread = MathF.Tan(MathF.Min(Cone, 85) * Rotations.ToRadians);
        return Vector3.Normalize(Vector3.Normalize(Direction) + RandomInSphere() * spread);
    }

    static Vector3 RandomInSphere(bool normal = false)
    {
        Vector3 point;
        do point = new(Dice.Roll(-1f, 1f), Dice.Roll(-1f, 1f), Dice.Roll(-1f, 1f));
        while (point.LengthSquared() is > 1 or < 0.001f);
        return normal ? Vector3.Normalize(point) : point;
    }
}
