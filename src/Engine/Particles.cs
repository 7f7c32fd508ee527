using System.Numerics;

namespace Engine;

/// <summary>Small pictures thrown out and fading: sparks, dust, rings. Moves them; the program draws them.</summary>
public class Particles : Component
{
    static readonly List<Particles> all = [];
    public static IReadOnlyList<Particles> All => all;

    public struct Grain
    {
        public Vector3 Position, Speed;
        public float Age, Life, Turn, Spin, Scale;
    }

    public string Sprite = "fx-spark";
    /// <summary>Grains thrown out each second.</summary>
    public float Rate;
    /// <summary>Grains thrown out at once at every start.</summary>
    public int Burst;
    public float Duration = 1;
    public bool Loop;
    public float Life = 0.6f, LifeSpread = 0.3f;
    public float Speed = 1, SpeedSpread = 0.5f;
    /// <summary>Middle of the cone of flight, and half its angle; 180 flies everywhere.</summary>
    public Vector3 Direction = Vector3.UnitY;
    public float Cone = 180;
    public float Gravity, Drag, Spin;
    /// <summary>Radius in which grains begin.</summary>
    public float Radius;
    /// <summary>
    /// Radius of a level circle on which they begin, a burst evenly; and the degrees of it that they take, about its
    /// far side.
    /// </summary>
    public float Circle, Arc = 360;
    /// <summary>Speed away from the middle of that circle, and degrees a second at which they go round it.</summary>
    public float Outward, Orbit;
    public float StartSize = 0.3f, EndSize;
    /// <summary>Sets the first size and the last.</summary>
    public float Across { get => StartSize; set => StartSize = EndSize = value; }
    /// <summary>Height for a width of 1.</summary>
    public float Tall = 1;
    /// <summary>Seconds in which a grain swells from nothing to a little too much, and in which it shrinks away at its end.</summary>
    public float PopIn, PopOut;
    /// <summary>At its end a grain gets narrower but keeps its height.</summary>
    public bool Thins;
    /// <summary>Share by which sizes differ, and degrees by which grains begin turned.</summary>
    public float SizeSpread = 0.2f, TurnSpread = 360;
    /// <summary>Degrees by which all grains begin turned.</summary>
    public float Angle;
    /// <summary>Degrees a second at which all grains turn; each adds its share of <see cref="Spin"/>.</summary>
    public float Turning;
    /// <summary>A grain stands on its foot, or points along its flight with its top.</summary>
    public bool Stands, Points;
    /// <summary>
    /// Drawn so much nearer to the camera than it is: clear of the creature that it surrounds, or in front of all. Of
    /// flat ones, which stay on the ground, the one with more lies on top.
    /// </summary>
    public float Near = 0.8f;
    /// <summary>How a grain gets from its first size to its last.</summary>
    public Ease Grows;
    public Colour StartColour = Colour.White;
    /// <summary>The colour at a grain's end. Without one it fades out in its first colour.</summary>
    public Colour? EndColour;
    /// <summary>Share of a grain's life in which it appears.</summary>
    public float FadeIn;
    /// <summary>Lies on the ground instead of facing the camera.</summary>
    public bool Flat;
    public int MaxParticles = 30;
    public float Delay;
    /// <summary>Drawn among the widgets, in interface units; goes on while the game stands still.</summary>
    public bool InInterface;
    public bool PlayAtStart = true;
    /// <summary>Freezes all grains where they are.</summary>
    public bool Paused;
    /// <summary>Grains keep their place in the world when the node moves.</summary>
    public bool Free;

    Grain[] grains = [];
    int count;
    float age, owed;
    bool playing;

    public ReadOnlySpan<Grain> Grains => grains.AsSpan(0, count);
    public bool Alive => playing || count > 0;

    /// <summary>Half the width and height, and the colour that a grain has now.</summary>
    public (Vector2 Half, Colour Colour) Look(in Grain grain)
    {
        float t = grain.Age / grain.Life;
        var colour = Colour.Lerp(StartColour, EndColour ?? StartColour with { A = 0 }, t * t);
        float half = (StartSize + (EndSize - StartSize) * Grows.At(t)) * grain.Scale / 2;
        if (PopIn > 0) half *= Ease.OutBack.At(grain.Age / PopIn);
        float left = PopOut > 0 ? Ease.OutQuad.At((grain.Life - grain.Age) / PopOut) : 1;
        return (new(half * left, half * Tall * (Thins ? 1 : left)), t < FadeIn ? colour.Fade(t / FadeIn) : colour);
    }

    public void Play()
    {
        playing = true;
        age = -Delay;
        owed = 0;
        if (Delay <= 0) Emit(Burst, evenly: true);
    }

    public void Stop() => playing = false;

    /// <summary>Stops, and has all grains that are left shrink away now.</summary>
    public void End()
    {
        Stop();
        foreach (ref var grain in grains.AsSpan(0, count)) grain.Life = Math.Min(grain.Life, grain.Age + Math.Max(PopOut, 0.01f));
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

    /// <summary>Moves everything on by hand, for effects that run while the game stands still.</summary>
    public void Advance(float seconds)
    {
        if (playing)
        {
            bool waiting = age < 0;
            age += seconds;
            if (waiting && age >= 0) Emit(Burst, evenly: true);
            if (age >= 0) owed += Rate * seconds;
            int due = (int)owed;
            owed -= due;
            Emit(due);
            if (age >= Duration)
            {
                if (Loop) { age = 0; Emit(Burst, evenly: true); } else playing = false;
            }
        }
        float keep = MathF.Max(0, 1 - Drag * seconds);
        var round = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Orbit * seconds * Turns.ToRadians);
        for (int i = count - 1; i >= 0; i--)
        {
            ref var grain = ref grains[i];
            grain.Age += seconds;
            if (grain.Age >= grain.Life) { grain = grains[--count]; continue; }
            grain.Speed = grain.Speed * keep - new Vector3(0, Gravity * seconds, 0);
            grain.Position += grain.Speed * seconds;
            if (Orbit != 0) grain.Position = Vector3.Transform(grain.Position, round);
            grain.Turn += grain.Spin * seconds;
        }
    }

    /// <summary>All grains pass to the left, and those that get lost there come in again at the right.</summary>
    public void Shift(float way)
    {
        float reach = 1.5f * Radius;
        for (int i = 0; i < count; i++)
        {
            ref float x = ref grains[i].Position.X;
            x -= way;
            if (Math.Abs(x) > reach) x += 2 * reach * -Math.Sign(x);
        }
    }

    void Emit(int number, bool evenly = false)
    {
        if (grains.Length < MaxParticles) Array.Resize(ref grains, MaxParticles);
        for (int i = 0; i < number && count < MaxParticles; i++)
        {
            var way = Way();
            var outward = Circle <= 0 ? default : OnCircle(evenly ? FarthestFirst(i, number) : Dice.Roll(-0.5f, 0.5f));
            var place = outward * Circle + (Radius > 0 ? Sphere() * Radius : default);
            if (InInterface) { way.Z = 0; place.Z = 0; }
            grains[count++] = new()
            {
                Position = Free ? Node.ToWorld(place) : place,
                Speed = way * (Speed + SpeedSpread * Dice.Roll(-1f, 1f)) + outward * Outward,
                Life = MathF.Max(0.05f, Life + LifeSpread * Dice.Roll(-1f, 1f)),
                Turn = Angle + TurnSpread * Dice.Roll(-0.5f, 0.5f), Spin = Turning + Spin * Dice.Roll(-1f, 1f),
                Scale = 1 + SizeSpread * Dice.Roll(-1f, 1f),
            };
        }
    }

    /// <summary>Even places from -0.5 to 0.5, from the middle outward: what is nearer is drawn later.</summary>
    static float FarthestFirst(int i, int number) => (number % 2 == 0 ? i / 2 + 0.5f : (i + 1) / 2) * (i % 2 == 0 ? 1 : -1) / number;

    Vector3 OnCircle(float share)
    {
        var (sin, cos) = MathF.SinCos(share * Arc * Turns.ToRadians);
        return new(sin, 0, cos);
    }

    Vector3 Way()
    {
        if (Cone >= 180) return Sphere(normal: true);
        var way = Vector3.Normalize(Direction) + Sphere() * MathF.Tan(MathF.Min(Cone, 85) * Turns.ToRadians);
        return Vector3.Normalize(way);
    }

    static Vector3 Sphere(bool normal = false)
    {
        Vector3 point;
        do point = new(Dice.Roll(-1f, 1f), Dice.Roll(-1f, 1f), Dice.Roll(-1f, 1f));
        while (point.LengthSquared() is > 1 or < 0.001f);
        return normal ? Vector3.Normalize(point) : point;
    }
}
