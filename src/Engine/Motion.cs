using System.Numerics;

namespace Engine;

/// <summary>
/// A tween that a template describes. It plays whenever it is enabled; to start it from code instead, set
/// enabled="false" in the template and call Play.
/// </summary>
public sealed class Motion : Component
{
    public enum Kind { Position, Scale, Turn, Alpha }

    public Kind Of;
    /// <summary>For <see cref="Kind.Alpha"/> only X counts.</summary>
    public Vector3 From, To;
    public float Seconds = 0.3f, Delay;
    public Ease Ease = Ease.OutQuad;
    /// <summary>Moves the start of a slide outward in a wide window, so that it still begins off screen.</summary>
    public bool FromOutside;
    /// <summary>Runs back and forth until it is disabled.</summary>
    public bool PingPong;
    /// <summary>Ignores pauses and slow motion.</summary>
    public bool RealTime;
    public event Action? Finished;

    Tween? tween;

    /// <summary>Starts the motion over, even while it runs.</summary>
    public void Play()
    {
        Enabled = true; // may call Play, whose tween is replaced below
        tween?.Stop();
        tween = Of switch
        {
            Kind.Position => Tween.Move(Node, To, Seconds),
            Kind.Scale => Tween.Scale(Node, To, Seconds),
            Kind.Turn => Tween.Rotate(Node, To, Seconds),
            _ => Tween.Alpha(Node, To.X, Seconds),
        };
        float outward = FromOutside ? Math.Sign(From.X) * (Camera.ScreenWidth - Camera.ColumnWidth) / 2 : 0;
        tween.From(From + new Vector3(outward, 0, 0)).With(Ease).After(Delay).Then(() => Finished?.Invoke());
        if (PingPong) tween.PingPong();
        if (RealTime) tween.InRealTime();
    }

    protected override void OnEnabled() => Play();
    protected override void OnDisabled() => tween?.Stop();
}
