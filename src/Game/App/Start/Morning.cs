/*
 * Draws the title's dawn from one number, Progress. Outside code raises TargetProgress; OnUpdate
 * moves Progress towards it, and Show derives the sun, moon, rays, stars and daylight from it.
 * Thresholds crossed on the way drop the friends in one by one, and reaching 1 wakes the gate.
 * FlyThroughGate is separate from Progress and runs when the caller asks for it.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>The title's background: while the game loads, the sun rises, monsters arrive, the gate wakes up.</summary>
public sealed class Morning : Component
{
    public const float FlightSeconds = 0.8f;
    /// <summary>
    /// MaxSpeed is progress per second, so a full sunrise takes at least 1 / 0.45, about 2.2
    /// seconds, however fast the loading is.
    /// </summary>
    const float MaxSpeed = 0.45f, MoonEnd = 0.9f, StarsEnd = 0.6f, RaysStart = 0.35f;
    const float FriendWidth = 1.15f, FriendHeight = 1.4f;

    /// <summary>The progress at which each monster arrives.</summary>
    static readonly float[] arrivals = [0.15f, 0.33f, 0.5f, 0.68f];
    static readonly Colour sunlight = new(255, 236, 170, 150);

    [Linked] Daylight daylight = null!;
    [Linked] Node sun = null!, moon = null!;
    [Linked] GlowDisc rays = null!;
    [Linked] Particles stars = null!, sparks = null!;
    [Linked] Animator gate = null!;
    [Linked] Figure summoner = null!;
    [Linked] Node[] friends = [];
    int arrivedCount;

    /// <summary>
    /// Target of <see cref="Progress"/>, from 0 (night) to 1 (day). Progress follows at limited speed and never goes
    /// back.
    /// </summary>
    public float TargetProgress;
    public float Progress { get; private set; }

    protected override void OnStart()
    {
        ShowSummoner(LastParty.Summoner);
        // Zip stops at the shorter list: friends without a stored model keep the one they have.
        foreach (var (node, model) in friends.Zip(LastParty.Friends))
            node.Children[0].Get<Figure>()!.ModelName = model;
        Show();
    }

    public void ShowSummoner(string model) { if (model != "") summoner.ModelName = model; }

    protected override void OnUpdate()
    {
        rays.Node.LocalEuler = new(0, 0, (float)(Clock.Time * 3 % 360));
        if (Progress >= TargetProgress) return;
        Progress = Math.Min(TargetProgress, Progress + MaxSpeed * Clock.Delta);
        Show();
        // A loop, because one long frame can pass several thresholds: a step from 0 to 0.45 brings
        // the first two friends. There may be at most four friends, one for each arrival.
        while (arrivedCount < friends.Length && Progress >= arrivals[arrivedCount])
        {
            var friend = friends[arrivedCount].Children[0];
            arrivedCount++;
            DropIn(friend);
        }
        // Happens once while the target stays within 1: the next update returns early.
        if (Progress >= 1) StartRoutine(WakeGate());
    }

    void Show()
    {
        daylight.Show(Progress);
        sun.LocalPosition = new(0, -2.6f + 4.2f * Ease.OutSine.At(Progress), 16);
        rays.Colour = sunlight.MultiplyAlpha((Progress - RaysStart) / (1 - RaysStart));
        // out of view even in the widest window
        float offset = 5 * Progress * Progress * Camera.ScreenAspect / Camera.ColumnAspect;
        moon.LocalPosition = new(-3.3f - offset, 5.5f - 1.5f * Progress, 9);
        moon.SetActive(Progress < MoonEnd);
        // Alpha is reset to 255 first, or the fade would multiply with itself at each call.
        stars.StartColour = (stars.StartColour with { A = 255 }).MultiplyAlpha(1 - Progress / StarsEnd);
        stars.Node.SetActive(Progress < StarsEnd);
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

    /// <summary>Moves the summoner aside and flies the camera through the gate.</summary>
    public void FlyThroughGate()
    {
        Tween.MoveX(summoner.Node, -0.95f, 0.3f);
        Tween.Move(daylight.Node, new Vector3(0, 1.3f, 5), FlightSeconds).With(Ease.InQuad);
    }
}
