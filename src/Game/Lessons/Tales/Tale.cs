using System.Numerics;
using Engine;
using Engine.Models;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// The toys that play a tale, a page at a time. All of it runs in real time, for the battle behind it may stand still, and every
/// page sets up whatever it needs, for a reader may turn it at any moment.
/// </summary>
public abstract class Tale : Component
{
    protected const float Night = 0, Dusk = 0.15f, Dawn = 0.45f, Day = 1;
    protected static readonly Vector3 Front = new(0, 1.25f, -7.6f);
    static readonly Vector3 down = new(2, 0, 0);

    [Linked] protected Daylight daylight = null!;
    /// <summary>Everybody who comes and goes.</summary>
    [Linked] protected Node cast = null!;
    [Linked] protected Figure guardian = null!;

    Particles[] sparks = [];
    Routine? script;
    float hour;

    public bool IsOver => script is null or { Done: true };

    /// <summary>What happens on a page, counted from 0.</summary>
    protected abstract IEnumerator<Wait> Page(int page);

    protected override void OnCreate()
    {
        sparks = [.. Node.GetAllInChildren<Particles>(inactive: true)];
        if (CommonUtil.GetModel(DataManager.Instance.GetAccount().ePlayerType) is { Length: > 0 } model) guardian.ModelName = model;
    }

    protected override void OnUpdate()
    {
        foreach (var one in sparks) one.Advance(Clock.RealDelta - Clock.Delta); // by itself it keeps to the game's time
    }

    public void ShowOn(Picture picture) => picture.Target = daylight.Get<Camera>()!.Target ??=
        new((int)picture.Width, (int)picture.Height) { FitsWindow = true };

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

    protected void Light(float hour) => daylight.Show(this.hour = hour);
    protected void Light(float hour, float seconds) => Tween.Value(Node, this.hour, hour, seconds, Light).InRealTime();

    protected void Look(Vector3 from)
    {
        daylight.Node.LocalPosition = from;
        daylight.Node.LocalEuler = down;
    }
    protected void Look(Vector3 from, float seconds) => Tween.Move(daylight.Node, from, seconds).With(Ease.InOutQuad).InRealTime();

    /// <summary>Stands there, seen from the front but for so many degrees.</summary>
    protected static void Stand(Component who, float x, float z = 0, float turn = 0, string clip = "idle")
    {
        who.Node.LocalPosition = new(x, 0, z);
        who.Node.LocalEuler = new(0, 180 + turn, 0);
        who.Node.LocalScale = Vector3.One;
        who.Node.SetActive(true);
        who.Get<Animator>()!.Play(clip);
    }

    /// <summary>Goes over into another clip.</summary>
    protected static void Act(Component who, string clip) => who.Get<Animator>()!.CrossFade(clip);

    /// <summary>Goes there from where it stands, looking ahead.</summary>
    protected static void Go(Component who, float x, float z, float seconds, string clip, float turn = 0)
    {
        var node = who.Node;
        node.LocalEuler = new(0, node.LocalPosition.X < x ? 90 : 270, 0);
        Act(who, clip);
        Tween.Move(node, new(x, 0, z), seconds).With(Ease.Linear).InRealTime().Then(() =>
        {
            Tween.Turn(node, new(0, 180 + turn, 0), 0.2f).InRealTime();
            Act(who, "idle");
        });
    }

    /// <summary>Jumps there in an arc.</summary>
    protected static void Leap(Node who, Vector3 to, float height, float seconds)
    {
        var from = who.LocalPosition;
        Tween.Value(who, 0, 1, seconds,
            at => who.LocalPosition = Vector3.Lerp(from, to, at) + new Vector3(0, 4 * height * at * (1 - at), 0))
            .With(Ease.Linear).InRealTime();
    }

    protected static void Grow(Node who, float seconds = 0.35f)
    {
        who.SetActive(true);
        Tween.Scale(who, Vector3.One, seconds).From(new(0.05f)).With(Ease.OutBack).InRealTime();
    }

    protected static void Throw(Particles sparks, Vector3? at = null)
    {
        if (at is { } place) sparks.Node.LocalPosition = place;
        sparks.Play();
    }

    protected static void Sound(GameSound sound) => GameSoundManager.Instance.PlaySFX(sound);
}
