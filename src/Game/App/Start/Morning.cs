using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>The picture of the title: while the game loads the sun rises, friends arrive, and at last the gate wakes.</summary>
public sealed class Morning : Component
{
    public const float FlightSeconds = 0.8f;
    const float Pace = 0.45f, MoonGone = 0.9f, StarsGone = 0.6f, RaysCome = 0.35f;
    const float FriendWidth = 1.15f, FriendHeight = 1.4f;

    static readonly float[] arrivals = [0.15f, 0.33f, 0.5f, 0.68f];
    static readonly Colour sunlight = new(255, 236, 170, 150);

    [Linked] Daylight daylight = null!;
    [Linked] Node sun = null!, moon = null!;
    [Linked] Shine rays = null!;
    [Linked] Particles stars = null!, sparks = null!;
    [Linked] Animator gate = null!;
    [Linked] Figure summoner = null!;
    [Linked] Node[] friends = [];
    int arrived;

    /// <summary>How far the morning may go, from 0 (night) to 1 (day). It follows at its own pace and never turns back.</summary>
    public float Goal;
    public float Share { get; private set; }

    protected override void OnStart()
    {
        ShowSummoner(LastParty.Summoner);
        foreach (var (place, model) in friends.Zip(LastParty.Friends)) place.Children[0].Get<Figure>()!.ModelName = model;
        Show();
    }

    public void ShowSummoner(string model) { if (model != "") summoner.ModelName = model; }

    protected override void OnUpdate()
    {
        rays.Node.LocalEuler = new(0, 0, (float)(Clock.Time * 3 % 360));
        if (Share >= Goal) return;
        Share = Math.Min(Goal, Share + Pace * Clock.Delta);
        Show();
        while (arrived < friends.Length && Share >= arrivals[arrived]) DropIn(friends[arrived++].Children[0]);
        if (Share >= 1) StartRoutine(WakeGate());
    }

    void Show()
    {
        daylight.Show(Share);
        sun.LocalPosition = new(0, -2.6f + 4.2f * Ease.OutSine.At(Share), 16);
        rays.Colour = sunlight.Fade((Share - RaysCome) / (1 - RaysCome));
        float aside = 5 * Share * Share * Camera.ScreenAspect / Camera.ColumnAspect; // out of the widest window
        moon.LocalPosition = new(-3.3f - aside, 5.5f - 1.5f * Share, 9);
        moon.SetActive(Share < MoonGone);
        stars.StartColour = (stars.StartColour with { A = 255 }).Fade(1 - Share / StarsGone);
        stars.Node.SetActive(Share < StarsGone);
    }

    static void DropIn(Node friend)
    {
        friend.Get<Figure>()!.FitInto(FriendWidth, FriendHeight, onTheRight: friend.Position.X > 0);
        friend.SetActive(true);
        Tween.MoveY(friend, 0, 0.5f).From(new(7)).With(Ease.OutBounce);
    }

    IEnumerator<Wait> WakeGate()
    {
        gate.Play("wake");
        sparks.Play();
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_gate);
        yield return Wait.Seconds(gate.Length("wake"));
        gate.SetTrigger("idle");
    }

    /// <summary>The summoner steps aside, and the view flies through the arch.</summary>
    public void FlyThroughGate()
    {
        Tween.MoveX(summoner.Node, -0.95f, 0.3f);
        Tween.Move(daylight.Node, new Vector3(0, 1.3f, 5), FlightSeconds).With(Ease.InQuad);
    }
}
