using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>
/// The hill behind the lobby, with the player's summoner and first deck. Its node carries the camera and turns it
/// around the hill.
/// </summary>
public class LobbyHill : Component
{
    const float TurnRange = 24, SwayAngle = 1.2f, MaxModelWidth = 1.4f, MaxModelHeight = 1.9f,
        MaxOuterEdge = 2.2f;

    static readonly Vector3[] monsterPositions =
        [new(0, 0, -1.2f), new(-1.5f, 0, -0.1f), new(1.52f, 0, -0.2f), new(-0.85f, 0, 1.7f)];
    static readonly Vector3 summonerPosition = new(1.1f, 0, 2.6f);
    // "win" is twice as likely as each of the others
    static readonly string[] animations = ["win", "find", "skilla", "win"];

    readonly List<(Node Node, string Voice)> monsters = [];
    readonly List<string> shownModels = [];
    Node monstersRoot = null!;
    Node? summoner;
    float viewpoint = 0.5f;

    /// <summary>The side from which the hill is seen, 0 to 1; 0.5 is the front.</summary>
    public float Viewpoint { get => viewpoint; set => viewpoint = Math.Clamp(value, 0, 1); }

    protected override void OnCreate() => monstersRoot = new("Creatures", Node.Parent);
    protected override void OnStart() => StartRoutine(PlayRandomAnimations());

    protected override void OnUpdate() =>
        Node.LocalEuler = new(0, (0.5f - viewpoint) * TurnRange + SwayAngle * MathF.Sin((float)Clock.Time * 0.4f), 0);

    public void ShowSummoner(string model)
    {
        if (model == "" || summoner != null && summoner.Name == model) return;
        if (summoner != null) summoner.Destroy();
        LastParty.Summoner = model;
        summoner = ResourceManager.LoadRoraz(model, Node.Parent, shadow: true)!;
        PlaceModel(summoner, summonerPosition);
        if (summoner.Get<Animator>() is { } animator) animator.First = "anim_lobby";
    }

    static void PlaceModel(Node model, Vector3 position)
    {
        // keeps them from hiding each other
        var figure = model.Get<Figure>()!;
        figure.FitInto(MaxModelWidth, MaxModelHeight, onTheRight: position.X > 0);
        // an upright window would cut off what sticks out farther, such as a tail
        float maxDistance = MaxOuterEdge - (figure.Model?.Bounds.High.X ?? 0) * model.LocalScale.Y;
        position.X = Math.Clamp(position.X, -maxDistance, maxDistance);
        model.LocalPosition = position;
        model.LookAt(new(position.X * 0.4f, 0, -12));
    }

    /// <summary>Shows the monsters of the first deck, or the three strongest ones while it is empty.</summary>
    public void ShowDeck()
    {
        var data = DataManager.Instance;
        var deck = data.GetDeck(ERorazDeckType.Stage, 0)?.Members.ToList() ?? [];
        if (deck.Count == 0)
            deck = [.. data.GetInvenRorazList().OrderByDescending(static one => one.m_nCombatPoint).Take(3)];
        if (deck.Count == 0) return; // the session has ended: keep the stored party, which the title shows
        if (deck.Select(static one => one.m_strModelPath).SequenceEqual(shownModels)) return;

        monstersRoot.DestroyChildren();
        monsters.Clear();
        shownModels.Clear();
        foreach (var (one, position) in deck.Zip(monsterPositions))
        {
            shownModels.Add(one.m_strModelPath);
            var monster = ResourceManager.LoadRoraz(one.m_strModelPath, monstersRoot, shadow: true);
            if (monster is null) continue;
            PlaceModel(monster, position);
            monsters.Add((monster, one.m_strSoundRoraz));
        }
        LastParty.Friends = [.. shownModels];
    }

    /// <summary>Lets a random monster play an animation every few seconds.</summary>
    IEnumerator<Wait> PlayRandomAnimations()
    {
        while (true)
        {
            yield return Wait.Seconds(Dice.Roll(2.5f, 6f));
            if (monsters.Count == 0) continue;
            var monster = monsters[Dice.Roll(0, monsters.Count)].Node;
            PlayAnimation(monster, animations[Dice.Roll(0, animations.Length)]);
        }
    }

    void PlayAnimation(Node monster, string clip)
    {
        if (monster.Get<Animator>() is { } animator && animator.IsPlaying("idle"))
            StartRoutine(ShortAnimations.PlayOnce(animator, clip));
    }

    /// <summary>Lets the monster at a screen position cheer.</summary>
    public void Touch(Vector2 position)
    {
        if (Camera.Main is not { } camera) return;
        foreach (var (monster, voice) in monsters)
        {
            var size = monster.Get<Figure>()!.Size;
            var viewportPosition = camera.WorldToViewport(monster.Position + new Vector3(0, size.Y / 2, 0));
            float viewHeight = 2 * viewportPosition.Z * MathF.Tan(camera.FieldOfView * Rotations.ToRadians / 2);
            float scale = Camera.ScreenHeight / viewHeight;
            var offset = position - new Vector2(
                (viewportPosition.X - 0.5f) * Camera.ScreenWidth, (viewportPosition.Y - 0.5f) * Camera.ScreenHeight);
            if (MathF.Abs(offset.X) > size.X / 2 * scale || MathF.Abs(offset.Y) > size.Y / 2 * scale) continue;
            PlayAnimation(monster, "win");
            GameSoundManager.Instance.PlaySFX(voice, isAlone: true);
            return;
        }
    }
}
