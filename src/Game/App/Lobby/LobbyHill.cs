using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>
/// The hill behind the lobby, where the player's summoner and first deck stand about. Its node turns with the camera on it.
/// </summary>
public class LobbyHill : Component
{
    const float Reach = 24, Sway = 1.2f, Widest = 1.4f, Tallest = 1.9f;

    static readonly Vector3[] places = [new(0, 0, -1.2f), new(-1.5f, 0, -0.1f), new(1.52f, 0, -0.2f), new(-0.85f, 0, 1.7f)];
    static readonly Vector3 summonerPlace = new(1.1f, 0, 2.6f);
    static readonly string[] antics = ["win", "find", "skilla", "win"];

    readonly List<(Node Node, string Voice)> creatures = [];
    readonly List<string> shown = [];
    Node meadow = null!;
    Node? summoner;
    float value = 0.5f;

    /// <summary>From which side the hill is seen, 0 to 1.</summary>
    public float Value { get => value; set => this.value = Math.Clamp(value, 0, 1); }

    protected override void OnCreate() => meadow = new("Creatures", Node.Parent);
    protected override void OnStart() => StartRoutine(Play());

    protected override void OnUpdate() =>
        Node.LocalEuler = new(0, (0.5f - value) * Reach + Sway * MathF.Sin((float)Clock.Time * 0.4f), 0);

    public void ShowSummoner(string model)
    {
        if (model == "" || summoner != null && summoner.Name == model) return;
        if (summoner != null) summoner.Destroy();
        LastParty.Summoner = model;
        summoner = ResourceManager.LoadRoraz(model, Node.Parent, shadow: true)!;
        Place(summoner, summonerPlace);
        if (summoner.Get<Animator>() is { } animator) animator.First = "anim_lobby";
    }

    static void Place(Node who, Vector3 place)
    {
        who.Get<Figure>()!.FitInto(Widest, Tallest, onTheRight: place.X > 0); // so that nobody hides the others
        who.LocalPosition = place;
        who.LookAt(new(place.X * 0.4f, 0, -12));
    }

    /// <summary>Lets the first deck come out; the strongest of the others while it is empty.</summary>
    public void ShowDeck()
    {
        var data = DataManager.Instance;
        var deck = data.GetDeck(ERorazDeckType.Stage, 0)?.Members.ToList() ?? [];
        if (deck.Count == 0) deck = [.. data.GetInvenRorazList().OrderByDescending(static one => one.m_nCombatPoint).Take(3)];
        if (deck.Count == 0) return; // the session has ended, and the next title still shows them
        if (deck.Select(static one => one.m_strModelPath).SequenceEqual(shown)) return;

        meadow.DestroyChildren();
        creatures.Clear();
        shown.Clear();
        foreach (var (one, place) in deck.Zip(places))
        {
            shown.Add(one.m_strModelPath);
            if (ResourceManager.LoadRoraz(one.m_strModelPath, meadow, shadow: true) is not { } creature) continue;
            Place(creature, place);
            creatures.Add((creature, one.m_strSoundRoraz));
        }
        LastParty.Friends = [.. shown];
    }

    /// <summary>Now and then one of them does something.</summary>
    IEnumerator<Wait> Play()
    {
        while (true)
        {
            yield return Wait.Seconds(Dice.Roll(2.5f, 6f));
            if (creatures.Count > 0) Act(creatures[Dice.Roll(0, creatures.Count)].Node, antics[Dice.Roll(0, antics.Length)]);
        }
    }

    void Act(Node creature, string clip)
    {
        if (creature.Get<Animator>() is { } animator && animator.IsPlaying("idle")) StartRoutine(Antics.Act(animator, clip));
    }

    /// <summary>A creature that is touched jumps for joy.</summary>
    public void Touch(Vector2 at)
    {
        if (Camera.Main is not { } eye) return;
        foreach (var (creature, voice) in creatures)
        {
            var size = creature.Get<Figure>()!.Size;
            var seen = eye.WorldToViewport(creature.Position + new Vector3(0, size.Y / 2, 0));
            float unit = Camera.ScreenHeight / (2 * seen.Z * MathF.Tan(eye.FieldOfView * Turns.ToRadians / 2));
            var off = at - new Vector2((seen.X - 0.5f) * Camera.ScreenWidth, (seen.Y - 0.5f) * Camera.ScreenHeight);
            if (MathF.Abs(off.X) > size.X / 2 * unit || MathF.Abs(off.Y) > size.Y / 2 * unit) continue;
            Act(creature, "win");
            GameSoundManager.Instance.PlaySFX(voice, isAlone: true);
            return;
        }
    }
}
