using System.Numerics;
using Engine;
using Engine.Models;
using Game.Country;
using Row = QZO.TBL.table_roraz.Data.Values;

namespace Game;

/// <summary>The view of a catch: the wild monster in the middle, on a painted meadow or in the landscape.</summary>
public partial class FightStage : Component
{
    /// <summary>A monster on the stage: the wild one in the middle, or a friend facing it.</summary>
    public sealed record Fighter(Row Row, Node Body)
    {
        public Animator Animator { get; } = Body.GetOrAdd<Animator>();
        readonly float start = Body.Parent!.LocalPosition.Length();

        /// <summary>Distance from the middle of the stage.</summary>
        public float Distance { get; private set; } = Body.Parent!.LocalPosition.Length();

        public void Advance(float distance)
        {
            Distance -= distance;
            Body.LocalPosition = Vector3.UnitZ * (start - Distance);
        }

        /// <summary>Steps back this far from the point that it has reached; 0 steps forward again to attack.</summary>
        public void Step(float back, float seconds) =>
            Tween.Move(Body, Vector3.UnitZ * (start - Distance - back), seconds);
    }

    /// <summary>Fraction of an attack animation after which the hit lands.</summary>
    const float HitFraction = 0.45f;
    const float RestSeconds = 0.5f, ArrivalSeconds = 0.3f;
    /// <summary>How far friends step back between attacks.</summary>
    const float RestingDistance = 0.4f;
    /// <summary>How far a hit pushes the wild monster.</summary>
    const float PushDistance = 0.28f;
    /// <summary>Seconds until the wild monster is back in the middle after a hit.</summary>
    const float PushSeconds = 0.35f;
    /// <summary>Metres per unit of the stage in the outdoor view.</summary>
    const float Metres = 2.4f;
    /// <summary>Aspect ratio of the painted meadow in a wide window.</summary>
    const float MeadowAspectRatio = 1.9f;
    static readonly Vector2 wildSize = new(1.9f, 2.2f);
    static readonly Vector2 friendSize = new(1.3f, 1.45f);

    [Linked] Node objEnemyRorazBox = null!, blows = null!;
    [Linked] Node[] objUnitRorazBox = [];

    CameraShake shake = null!;
    Node[] hiddenNodes = [];
    List<Fighter> friends = [];
    Fighter? wild;
    Node? stars;
    Vector3 wildScale;
    Tween? squash;

    /// <summary>True if stars circle the wild monster's head.</summary>
    public bool IsDazed { set { if (stars != null) stars.SetActive(value); } }

    public void SetUpOnMeadow()
    {
        var camera = SetUp("FightMeadow");
        camera.BackdropCamera = Node.FindBelow("BackdropCamera")!.Get<Camera>()!;
        if (Camera.IsWide) camera.BackdropCamera!.OwnAspect = MeadowAspectRatio;
        closeUp = (new(0, 0.8f, 0), Tilt: 32, Size: 3.2f);
    }

    /// <summary>
    /// Sets up the stage at a position in the field, seen from the same side as by the field's camera. Hides the given
    /// nodes, and the trees and buildings that would cover the stage.
    /// </summary>
    public void SetUpOutside(Vector3 position, Camera fieldCamera, params Node[] hidden)
    {
        Node.Position = position with { Y = 0 };
        Node.Euler = new(0, fieldCamera.Node.Euler.Y, 0);
        Node.LocalScale = new(Metres);
        var camera = SetUp("FightOutside");
        closeUp = (new(0, -2, 1.8f), Tilt: 11, Size: 1);
        camera.SkyTop = fieldCamera.SkyTop;
        camera.SkyBottom = fieldCamera.SkyBottom;
        camera.Light = fieldCamera.Light;
        var clearing = Node.GetInChildren<Clearing>()!;
        var near = Stage.FindAll<ZoneObject>()
            .FindAll(zoneObject => clearing.Reaches(zoneObject.Node.Position.ToGround(), zoneObject.Width / 2));
        hiddenNodes = [.. hidden, .. near.Select(static zoneObject => zoneObject.Node)];
        foreach (var node in hiddenNodes) node.SetLayer(Layers.Of("Backstage"));
    }

    Camera SetUp(string scenery)
    {
        shake = PrefabLoader.GetPrefab(scenery)!.Instantiate(Node).GetInChildren<CameraShake>()!;
        return shake.Get<Camera>()!;
    }

    protected override void OnDisabled() { foreach (var node in hiddenNodes) node.SetLayer(Layers.Default); }

    /// <summary>Places the monsters on the stage. Returns the friends, who stay invisible until they run.</summary>
    public List<Fighter> PlaceFighters(Row? enemy, IEnumerable<Row?> team)
    {
        wildScale = objEnemyRorazBox.LocalScale;
        wild = CreateFighter(enemy, objEnemyRorazBox, wildSize);
        wild?.Animator.Play("find");
        CallAfter(wild?.Animator.Length("find") ?? 0, PlayIdle);
        if (wild?.Body.Get<Figure>()?.Model is { } model)
        {
            stars = new("Stars", objEnemyRorazBox)
            {
                LocalPosition = new(0, model.Bounds.High.Y * wild.Body.LocalScale.Y + 0.1f, 0),
            };
            ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab("Catch#dazed"), stars);
            stars.SetActive(false);
        }
        friends = [];
        foreach (var (row, box) in team.Zip(objUnitRorazBox))
        {
            box.LookAt(objEnemyRorazBox.Position);
            if (CreateFighter(row, box, friendSize) is not { } friend) continue;
            friend.Body.SetActive(false);
            friends.Add(friend);
        }
        return friends;
    }

    static Fighter? CreateFighter(Row? row, Node box, Vector2 size)
    {
        if (row is null || ResourceManager.LoadRoraz(row._model, box, shadow: true) is not { } body) return null;
        body.Get<Figure>()?.FitInto(size.X, size.Y, onTheRight: false);
        return new(row, body);
    }

    /// <summary>Shows a friend, who starts running towards the wild monster.</summary>
    public void StartRunning(Fighter friend)
    {
        friend.Body.SetActive(true);
        // in a wide window their starting point is visible, so they grow into view
        Tween.Scale(friend.Body, friend.Body.LocalScale, ArrivalSeconds).From(default).With(Ease.OutBack);
        friend.Animator.Play("move");
        ShowEffect("ef_runsmoke", friend.Body, 5);
    }

    /// <summary>Lets a friend attack again and again, until the routine is stopped.</summary>
    public IEnumerator<Wait> Attack(Fighter friend)
    {
        float length = friend.Animator.Length("atk");
        while (true)
        {
            friend.Animator.SetTrigger("atk");
            friend.Step(back: 0, length * HitFraction);
            PlaySound(friend.Row._roraz_sound);
            PlaySound(friend.Row._skill_sound);
            yield return Wait.Seconds(length * HitFraction);
            PlaySound(friend.Row._hit_sound);
            Hit(friend);
            friend.Step(RestingDistance, length * (1 - HitFraction));
            yield return Wait.Seconds(length * (1 - HitFraction));
            friend.Animator.SetTrigger("idle");
            yield return Wait.Seconds(RestSeconds);
        }
    }

    void Hit(Fighter attacker)
    {
        var side = Node.ToLocal(attacker.Body.Position);
        blows.LocalPosition = side * 0.4f + new Vector3(0, 0.4f, -0.6f);
        Tween.Stop(objEnemyRorazBox);
        Tween.Move(objEnemyRorazBox, default, PushSeconds).From(-PushDistance * Vector3.Normalize(side with { Y = 0 }))
            .With(Ease.OutBack);
        ShowEffect("ef_Allhithit_002", blows, 1);
        ShowEffect("ef_attackzoom_001", blows, 0.25f);
        shake.Shake(0.05f, 0.8f, 0.5f);
        wild?.Animator.Play("dam");
        CancelCalls();
        CallAfter(wild?.Animator.Length("dam") ?? 0, PlayIdle);
    }

    void PlayIdle() => wild?.Animator.SetTrigger("idle");

    /// <summary>Squashes the wild monster a little, in response to a tap.</summary>
    public void Squash()
    {
        squash?.Stop();
        squash = Tween.Scale(objEnemyRorazBox, wildScale, 0.25f).From(wildScale * new Vector3(1.12f, 0.86f, 1.12f))
            .With(Ease.OutBack);
    }

    static void ShowEffect(string effect, Node parent, float seconds) =>
        ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab(effect), parent)?.DestroyAfter(seconds);

    static void PlaySound(string name, bool isAlone = false) =>
        GameSoundManager.Instance.PlaySFX(name, isAlone: isAlone);
}
