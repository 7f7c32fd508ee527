using System.Numerics;
using Engine;
using Engine.Models;
using Game.Country;
using Row = QZO.TBL.table_roraz.Data.Values;

namespace Game;

/// <summary>The picture of a catch: the wild monster in the middle, on a painted meadow or out in the country.</summary>
public partial class FightStage : Component
{
    /// <summary>A monster on the stage. It looks at the middle.</summary>
    public sealed record Fighter(Row Row, Node Body)
    {
        public Animator Animator { get; } = Body.GetOrAdd<Animator>();
        readonly float start = Body.Parent!.LocalPosition.Length();

        /// <summary>From the middle.</summary>
        public float Distance { get; private set; } = Body.Parent!.LocalPosition.Length();

        public void Advance(float way)
        {
            Distance -= way;
            Body.LocalPosition = Vector3.UnitZ * (start - Distance);
        }

        /// <summary>Steps back from where it has arrived, or in for a blow.</summary>
        public void Step(float back, float seconds) => Tween.Move(Body, Vector3.UnitZ * (start - Distance - back), seconds);
    }

    const float BlowAt = 0.45f, Rest = 0.5f, Arrival = 0.3f;
    /// <summary>Between blows the friends rest so far out, and a blow pushes the wild one so far away.</summary>
    const float RestingPlace = 0.4f, Push = 0.28f, SpringsBack = 0.35f;
    /// <summary>A unit of the stage, out in the country.</summary>
    const float Metres = 2.4f;
    /// <summary>The painted meadow's width by its height in a wide window.</summary>
    const float WholeMeadow = 1.9f;
    static readonly Vector2 wildRoom = new(1.9f, 2.2f);
    static readonly Vector2 friendRoom = new(1.3f, 1.45f);

    [Linked] Node objEnemyRorazBox = null!, blows = null!;
    [Linked] Node[] objUnitRorazBox = [];

    CameraShake shake = null!;
    Node[] backstage = [];
    List<Fighter> friends = [];
    Fighter? wild;
    Node? stars;
    Vector3 wildScale;
    Tween? squash;

    /// <summary>Stars circle its head.</summary>
    public bool IsDazed { set { if (stars != null) stars.SetActive(value); } }

    public void SetUpOnMeadow()
    {
        var camera = SetUp("FightMeadow");
        camera.Painter = Node.FindBelow("Painter")!.Get<Camera>()!;
        if (Camera.IsWide) camera.Painter!.OwnAspect = WholeMeadow;
        closer = (new(0, 0.8f, 0), Tilt: 32, Size: 3.2f);
    }

    /// <summary>
    /// Sets the stage at a place in the country, seen the way the field's camera looks. What else stands about there
    /// leaves the picture, and so do the trees and buildings that would hide it.
    /// </summary>
    public void SetUpOutside(Vector3 place, Camera view, params Node[] inTheWay)
    {
        Node.Position = place with { Y = 0 };
        Node.Euler = new(0, view.Node.Euler.Y, 0);
        Node.LocalScale = new(Metres);
        var camera = SetUp("FightOutside");
        closer = (new(0, -2, 1.8f), Tilt: 11, Size: 1);
        camera.SkyTop = view.SkyTop;
        camera.SkyBottom = view.SkyBottom;
        camera.Light = view.Light;
        var clearing = Node.GetInChildren<Clearing>()!;
        var near = Stage.FindAll<GroundThing>().FindAll(thing => clearing.Reaches(thing.Node.Position.Down(), thing.Across / 2));
        backstage = [.. inTheWay, .. near.Select(static thing => thing.Node)];
        foreach (var node in backstage) node.SetLayer(Layers.Of("Backstage"));
    }

    Camera SetUp(string scenery)
    {
        shake = PrefabLoader.GetPrefab(scenery)!.Instantiate(Node).GetInChildren<CameraShake>()!;
        return shake.Get<Camera>()!;
    }

    protected override void OnDisabled() { foreach (var node in backstage) node.SetLayer(Layers.Default); }

    /// <summary>Puts the creatures on the stage, and returns the friends, who wait unseen.</summary>
    public List<Fighter> Fill(Row? enemy, IEnumerable<Row?> team)
    {
        wildScale = objEnemyRorazBox.LocalScale;
        wild = Place(enemy, objEnemyRorazBox, wildRoom);
        wild?.Animator.Play("find");
        CallAfter(wild?.Animator.Length("find") ?? 0, Calm);
        if (wild?.Body.Get<Figure>()?.Model is { } model)
        {
            stars = new("Stars", objEnemyRorazBox) { LocalPosition = new(0, model.Bounds.High.Y * wild.Body.LocalScale.Y + 0.1f, 0) };
            ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab("Catch#dazed"), stars);
            stars.SetActive(false);
        }
        friends = [];
        foreach (var (row, box) in team.Zip(objUnitRorazBox))
        {
            box.LookAt(objEnemyRorazBox.Position);
            if (Place(row, box, friendRoom) is not { } friend) continue;
            friend.Body.SetActive(false);
            friends.Add(friend);
        }
        return friends;
    }

    static Fighter? Place(Row? row, Node box, Vector2 room)
    {
        if (row is null || ResourceManager.LoadRoraz(row._model, box, shadow: true) is not { } body) return null;
        body.Get<Figure>()?.FitInto(room.X, room.Y, onTheRight: false);
        return new(row, body);
    }

    public void SetOff(Fighter friend)
    {
        friend.Body.SetActive(true);
        // in a wide window they set off in sight
        Tween.Scale(friend.Body, friend.Body.LocalScale, Arrival).From(default).With(Ease.OutBack);
        friend.Animator.Play("move");
        Show("ef_runsmoke", friend.Body, 5);
    }

    /// <summary>Strikes again and again.</summary>
    public IEnumerator<Wait> Attack(Fighter friend)
    {
        float length = friend.Animator.Length("atk");
        while (true)
        {
            friend.Animator.SetTrigger("atk");
            friend.Step(back: 0, length * BlowAt);
            Sound(friend.Row._roraz_sound);
            Sound(friend.Row._skill_sound);
            yield return Wait.Seconds(length * BlowAt);
            Sound(friend.Row._hit_sound);
            Hit(friend);
            friend.Step(RestingPlace, length * (1 - BlowAt));
            yield return Wait.Seconds(length * (1 - BlowAt));
            friend.Animator.SetTrigger("idle");
            yield return Wait.Seconds(Rest);
        }
    }

    void Hit(Fighter from)
    {
        var side = Node.ToLocal(from.Body.Position);
        blows.LocalPosition = side * 0.4f + new Vector3(0, 0.4f, -0.6f);
        Tween.Stop(objEnemyRorazBox);
        Tween.Move(objEnemyRorazBox, default, SpringsBack).From(-Push * Vector3.Normalize(side with { Y = 0 })).With(Ease.OutBack);
        Show("ef_Allhithit_002", blows, 1);
        Show("ef_attackzoom_001", blows, 0.25f);
        shake.Shake(0.05f, 0.8f, 0.5f);
        wild?.Animator.Play("dam");
        CancelCalls();
        CallAfter(wild?.Animator.Length("dam") ?? 0, Calm);
    }

    void Calm() => wild?.Animator.SetTrigger("idle");

    /// <summary>The wild one gives way under a tap.</summary>
    public void Poke()
    {
        squash?.Stop();
        squash = Tween.Scale(objEnemyRorazBox, wildScale, 0.25f).From(wildScale * new Vector3(1.12f, 0.86f, 1.12f)).With(Ease.OutBack);
    }

    static void Show(string effect, Node place, float seconds) =>
        ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab(effect), place)?.DestroyAfter(seconds);

    static void Sound(string name, bool isAlone = false) => GameSoundManager.Instance.PlaySFX(name, isAlone: isAlone);
}
