using System.Numerics;
using Engine;
using Engine.Models;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// The 3D scene that acts out a story, one page at a time. Everything runs in real time, because the battle behind it
/// may be paused. Every page sets up all it needs, because the player may turn to it at any moment.
/// </summary>
public abstract class Tale : Component
{
    protected const float Night = 0, Dusk = 0.15f, Dawn = 0.45f, Day = 1;
    protected static readonly Vector3 Front = new(0, 1.25f, -7.6f);
    static readonly Vector3 down = new(2, 0, 0);

    [Linked] protected Daylight daylight = null!;
    /// <summary>The parent of everything that is only shown on some pages.</summary>
    [Linked] protected Node cast = null!;
    [Linked] protected Figure guardian = null!;

    Particles[] allParticles = [];
    Routine? script;
    float hour;

    public bool IsOver => script is null or { Done: true };

    /// <summary>Acts out a page, counted from 0.</summary>
    protected abstract IEnumerator<Wait> Page(int page);

    protected override void OnCreate()
    {
        allParticles = [.. Node.GetAllInChildren<Particles>(inactive: true)];
        if (CommonUtil.GetModel(DataManager.Instance.GetAccount().ePlayerType) is { Length: > 0 } model)
            guardian.ModelName = model;
    }

    protected override void OnUpdate()
    {
        // they advance in game time by themselves; this adds the difference to real time
        foreach (var one in allParticles) one.Advance(Clock.RealDelta - Clock.Delta);
    }

    public void ShowOn(Picture picture)
    {
        var camera = daylight.Get<Camera>()!;
        camera.Target ??= new((int)picture.Width, (int)picture.Height) { FitsWindow = true };
        picture.Target = camera.Target;
    }

    public void Turn(int page)
    {
        StopRoutine(script);
        Tween.Stop(Node);
        Tween.Stop(daylight.Node);
        foreach (var one in cast.Children)
        {
            Tween.Stop(one);
            one.SetActive(false);
        }
        Look(Front);
        script = StartRoutine(Page(page));
    }

    // ---- directions

    protected static Wait Pause(float seconds) => Wait.RealSeconds(seconds);

    protected void Light(float hour)
    {
        this.hour = hour;
        daylight.Show(hour);
    }

    protected void Light(float hour, float seconds) => Tween.Value(Node, this.hour, hour, seconds, Light).InRealTime();

    protected void Look(Vector3 from)
    {
        daylight.Node.LocalPosition = from;
        daylight.Node.LocalEuler = down;
    }
    protected void Look(Vector3 from, float seconds) =>
        Tween.Move(daylight.Node, from, seconds).With(Ease.InOutQuad).InRealTime();

    /// <summary>Places a character, facing the viewer or turned by some degrees.</summary>
    protected static void Stand(Component character, float x, float z = 0, float turn = 0, string clip = "idle")
    {
        character.Node.LocalPosition = new(x, 0, z);
        character.Node.LocalEuler = new(0, 180 + turn, 0);
        character.Node.LocalScale = Vector3.One;
        character.Node.SetActive(true);
        character.Get<Animator>()!.Play(clip);
    }

    /// <summary>Cross-fades to another clip.</summary>
    protected static void Act(Component character, string clip) => character.Get<Animator>()!.CrossFade(clip);

    /// <summary>Moves a character to a position, looking ahead. Then it turns back to the viewer.</summary>
    protected static void Go(Component character, float x, float z, float seconds, string clip, float turn = 0)
    {
        var node = character.Node;
        node.LocalEuler = new(0, node.LocalPosition.X < x ? 90 : 270, 0);
        Act(character, clip);
        Tween.Move(node, new(x, 0, z), seconds).With(Ease.Linear).InRealTime().Then(() =>
        {
            Tween.Rotate(node, new(0, 180 + turn, 0), 0.2f).InRealTime();
            Act(character, "idle");
        });
    }

    /// <summary>Moves a character to a position in an arc.</summary>
    protected static void Leap(Node node, Vector3 to, float height, float seconds)
    {
        var from = node.LocalPosition;
        Tween.Value(node, 0, 1, seconds,
            t => node.LocalPosition = Vector3.Lerp(from, to, t) + new Vector3(0, 4 * height * t * (1 - t), 0))
            .With(Ease.Linear).InRealTime();
    }

    protected static void Grow(Node node, float seconds = 0.35f)
    {
        node.SetActive(true);
        Tween.Scale(node, Vector3.One, seconds).From(new(0.05f)).With(Ease.OutBack).InRealTime();
    }

    protected static void Emit(Particles particles, Vector3? position = null)
    {
        if (position is { } newPosition) particles.Node.LocalPosition = newPosition;
        particles.Play();
    }

    protected static void Sound(GameSound sound) => GameSoundManager.Instance.PlaySFX(sound);
}
