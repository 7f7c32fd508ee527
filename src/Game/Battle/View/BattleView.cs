using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>
/// The picture of whichever battle is being fought. It only looks: the rules know nothing of it, and run the same without it.
/// The rules strike before the picture does, so all that shows a battle listens to <see cref="Shown"/>, not to the rules.
/// Late in each frame it tells the news, then places units, camera and effects: move a picture in an update, follow it in a late one.
/// </summary>
public sealed class BattleView : SingletonBehaviour<BattleView>
{
    internal const float DuskTime = 0.15f;

    readonly List<UnitPicture> pictures = [];
    readonly Queue<BattleEvent> news = [];
    BattleManager? battle;

    [Linked] CameraControl rig = null!;
    [Linked] Scenery scenery = null!;

    /// <summary>Another battle has been set up, and nothing is left of the one before.</summary>
    public event Action? Begins;
    /// <summary>Everything that the rules have told, in the frame in which the picture shows it. The picture is that of its unit.</summary>
    public event Action<BattleEvent, UnitPicture?>? Shown;
    /// <summary>
    /// A skill's clip has reached its hit. A listener may say anew when each target is struck:
    /// <see cref="UnitPicture.LandIn"/>.
    /// </summary>
    public event Action<SkillCast>? BreaksOut;

    public CameraControl Camera => rig;
    public Scenery Ground => scenery;
    public BattleEffects Effects => field ??= new(Node);
    /// <summary>Of every unit that has been on the field and still belongs to a side, seen or not.</summary>
    public IReadOnlyList<UnitPicture> Pictures => pictures;
    /// <summary>The skill that was begun last.</summary>
    public SkillCast? Cast { get; private set; }

    /// <summary>A round is being fought. Who comes onto the field at any other time is not seen before he is called.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>The unit on which camera and light close in.</summary>
    public UnitPicture? CloseUp { get; private set; }
    /// <summary>How far the light has left all others, from 0 to 1.</summary>
    public float Dusk { get; private set; }
    /// <summary>How dark a skill has made the field, from 0 to 1.</summary>
    public float Night { get; set; }

    /// <summary>The picture's seconds of this frame: the game's, but it goes on through a skill's wind-up.</summary>
    public float Delta =>
        battle != null && battle.TimeScaler.IsWindingUp
            ? Math.Max(Clock.Delta, battle.TimeScaler.RealDelta)
            : Clock.Delta;

    /// <summary>Something of the picture or of the overlay runs now, by itself and not because the player has pressed it.</summary>
    public static bool IsActing => Existing is not null && Acting?.Node is { } node
        && (node.GetInParents<BattleView>() is not null || node.GetInParents<Panel_battle_Hud>() is not null);

    /// <summary>Some picture has yet to show what has happened to its unit.</summary>
    public bool IsBehind => pictures.Exists(static picture => picture.KeepsBack);

    public UnitPicture? Find(Roraz? unit)
    {
        foreach (var picture in pictures) if (ReferenceEquals(picture.Unit, unit)) return picture;
        return null;
    }

    /// <summary>Made when it is first asked for.</summary>
    public UnitPicture Of(Roraz unit)
    {
        FollowBattle();
        if (Find(unit) is not { } picture) pictures.Add(picture = new(this, unit));
        return picture;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        BattleEvents.Heard += Hear;
        BattleSounds.On = true;
    }

    protected override void OnDestroy()
    {
        BattleEvents.Heard -= Hear;
        BattleSounds.On = false;
    }

    internal void FollowBattle()
    {
        if (BattleManager.Existing is not { } present || ReferenceEquals(battle, present)) return;
        foreach (var picture in pictures) picture.Node.Destroy();
        pictures.Clear();
        news.Clear();
        Effects.Clear();
        battle = present;
        Cast = null;
        CloseUp = null;
        Dusk = 0;
        Night = 0;
        IsOpen = false;
        scenery.Show(present.stageData.strMapPath);
        rig.Cut();
        Begins?.Invoke();
    }

    void Hear(BattleEvent e)
    {
        FollowBattle();
        if (e.Kind is RoundBegins or RoundEnds) IsOpen = e.Kind == RoundBegins;
        if (e.Unit is { } unit)
        {
            var picture = Of(unit);
            if (e.Kind == SkillBegins) Open(picture);
            if (e.Kind == SkillHits && Cast is { HasBrokenOut: false } && ReferenceEquals(e.Source, Cast.Caster.Unit)) Cast.Reach(picture);
            if (picture.Takes(e)) return;
        }
        news.Enqueue(e);
    }

    void Open(UnitPicture caster)
    {
        if (Cast is { HasBrokenOut: false }) Cast.BreakOut();
        Cast = new(caster);
    }

    internal void Show(in BattleEvent e, UnitPicture? picture) => Shown?.Invoke(e, picture);

    protected override void OnLateUpdate()
    {
        FollowBattle();
        if (battle == null) return;
        float seconds = Delta;
        foreach (var unit in battle.Mine.Igrases) Of(unit);
        foreach (var unit in battle.Opponent.Igrases) Of(unit);

        // a round is not over before its last blow has been seen
        while (news.TryPeek(out var e) && !(e.Kind == RoundEnds && IsBehind)) Show(news.Dequeue(), Find(e.Unit));
        if (Cast != null && Cast.Step(seconds)) BreaksOut?.Invoke(Cast);
        for (int i = 0; i < pictures.Count; i++) pictures[i].TellNews(seconds);

        // who aims and is thrown meanwhile has lost the rules' close-up, but the ring is still open
        CloseUp = Cast is { IsCloseUp: true } ? Cast.Caster
            : Find(battle.SkillUse.Circle.IsOpen ? battle.SkillUse.Caster : battle.SkillTarget);
        Dusk = Math.Clamp(Dusk + (CloseUp is null ? -1 : 1) * battle.TimeScaler.RealDelta / DuskTime, 0, 1);
        foreach (var picture in pictures) picture.Step(seconds);
        pictures.RemoveAll(static picture => picture.Node == null);
        rig.Step(this, battle);
        Effects.Step(seconds);
    }
}
