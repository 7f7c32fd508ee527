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
    /// <summary>Grains a second, and at every start.</summary>
    public float Rate;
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
    public float StartSize = 0.3f, EndSize;
    /// <summary>Share by which sizes differ, and degrees by which grains begin turned.</summary>
    public float SizeSpread = 0.2f, TurnSpread = 360;
    /// <summary>Degrees by which all grains begin turned.</summary>
    public float Angle;
    /// <summary>How a grain gets from its first size to its last.</summary>
    public Ease Grows;
    public Colour StartColour = Colour.White;
    /// <summary>None fades out.</summary>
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
    /// <summary>Stands still as it is.</summary>
    public bool Paused;
    /// <summary>Grains keep their place in the world when the node moves.</summary>
    public bool Free;

    Grain[] grains = [];
    int count;
    float age, owed;
    bool playing;

    public ReadOnlySpan<Grain> Grains => grains.AsSpan(0, count);
    public bool Alive => playing || count > 0;

    /// <summary>Half the size and the colour that a grain has now.</summary>
    public (float Half, Colour Colour) Look(in Grain grain)
    {
        float t = grain.Age / grain.Life;
        var colour = Colour.Lerp(StartColour, EndColour ?? StartColour with { A = 0 }, t * t);
        return ((StartSize + (EndSize - StartSize) * Grows.At(t)) * grain.Scale / 2, t < FadeIn ? colour.Fade(t / FadeIn) : colour);
    }

    public void Play()
    {
        (playing, age, owed) = (true, -Delay, 0);
        if (Delay <= 0) Emit(Burst);
    }

    public void Stop() => playing = false;
    public void Clear() => (playing, count) = (false, 0);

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
            if (waiting && age >= 0) Emit(Burst);
            if (age >= 0) owed += Rate * seconds;
            int due = (int)owed;
            owed -= due;
            Emit(due);
            if (age >= Duration)
            {
                if (Loop) { age = 0; Emit(Burst); } else playing = false;
            }
        }
        float keep = MathF.Max(0, 1 - Drag * seconds);
        for (int i = count - 1; i >= 0; i--)
        {
            ref var grain = ref grains[i];
            grain.Age += seconds;
            if (grain.Age >= grain.Life) { grain = grains[--count]; continue; }
            grain.Speed = grain.Speed * keep - new Vector3(0, Gravity * seconds, 0);
            grain.Position += grain.Speed * seconds;
            grain.Turn += grain.Spin * seconds;
        }
    }

    void Emit(int number)
    {
        if (grains.Length < MaxParticles) Array.Resize(ref grains, MaxParticles);
        for (; number > 0 && count < MaxParticles; number--)
        {
            var way = Way();
            var place = Radius > 0 ? Sphere() * Radius : Vector3.Zero;
            if (InInterface) { way.Z = 0; place.Z = 0; }
            grains[count++] = new()
            {
                Position = Free ? Node.ToWorld(place) : place,
                Speed = way * (Speed + SpeedSpread * Dice.Roll(-1f, 1f)),
                Life = MathF.Max(0.05f, Life + LifeSpread * Dice.Roll(-1f, 1f)),
                Turn = Angle + TurnSpread * Dice.Roll(-0.5f, 0.5f), Spin = Spin * Dice.Roll(-1f, 1f), Scale = 1 + SizeSpread * Dice.Roll(-1f, 1f),
            };
        }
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
