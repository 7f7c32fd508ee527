using System.Numerics;
using Engine;

namespace Game;

/// <summary>What the overlay shows of one unit, for as long as that is in its side's line-up.</summary>
public abstract class UnitWidget : Component
{
    public Roraz Owner_roraz => Picture.Unit;
    protected UnitPicture Picture { get; private set; } = null!;

    /// <summary>Its skill only waits for its turn or for a tap.</summary>
    protected bool IsReady =>
        BattleManager.Instance.IsFighting
            && Owner_roraz is { IsAlive: true, IsUsedFriendSkill: false, activeSkill.IsReady: true };
    /// <summary>How much of its cool time is over, from 0 to 1.</summary>
    protected float Charge =>
        Owner_roraz.activeSkill is { fMaxCoolTime: > 0 } skill
            ? Math.Clamp(1 - skill.fCurrCoolTime / skill.fMaxCoolTime, 0, 1)
            : 1;

    public void SetOwner(UnitPicture picture)
    {
        Picture = picture;
        SetDataPortait(picture.Unit);
    }

    protected abstract void SetDataPortait(Roraz unit);

    /// <summary>Late in every frame, when the pictures have their places.</summary>
    /// <param name="seconds">The picture's.</param>
    public abstract void Follow(float seconds);

    /// <summary>Moves x inward, so that all of a widget is seen for as long as its middle would be.</summary>
    public static float KeepOnScreen(float x, float half)
    {
        float beyond = Math.Abs(x) + half - Camera.ScreenWidth / 2;
        return x - Math.Sign(x) * Math.Clamp(beyond, 0, half);
    }

    /// <summary>Shows a sign.</summary>
    /// <param name="rings">It asks for a tap, and can be heard as it comes.</param>
    protected static void Show(Node sign, bool isThere, bool rings = false)
    {
        if (rings && isThere && !sign.Active) BattleSounds.Play(GameSoundManager.GameSound.snd_ui_ready);
        sign.SetActive(isThere);
    }
}

/// <summary>Keeps one <see cref="UnitWidget"/> below it for each unit of a side, in the order of their portraits.</summary>
public sealed class Squad : Component
{
    /// <summary>The widgets' template.</summary>
    public string Each = "";
    public bool Theirs;
    /// <summary>A row of more than so many is drawn smaller, and keeps its width.</summary>
    public int Room;

    readonly List<UnitWidget> widgets = [];

    protected override void OnLateUpdate()
    {
        if (BattleManager.Existing is not { } battle || BattleView.Existing is not { } view) return;
        var units = (Theirs ? battle.Opponent : battle.Mine).Lineup;
        if (!Shows(units)) LineUp(units, view);
        foreach (var widget in widgets) widget.Follow(view.Delta);
    }

    bool Shows(List<Roraz> units)
    {
        if (units.Count != widgets.Count) return false;
        for (int i = 0; i < units.Count; i++) if (!ReferenceEquals(units[i], widgets[i].Owner_roraz)) return false;
        return true;
    }

    void LineUp(List<Roraz> units, BattleView view)
    {
        var next = units.ConvertAll(unit => widgets.Find(widget => ReferenceEquals(widget.Owner_roraz, unit)) ?? Create(view.Of(unit)));
        foreach (var gone in widgets.Except(next)) gone.Node.Destroy();
        widgets.Clear();
        widgets.AddRange(next);
        foreach (var (place, widget) in widgets.Index()) widget.Node.SiblingIndex = place;
        if (Room > 0) Node.LocalScale = new Vector3((float)Room / Math.Max(Room, widgets.Count));
    }

    UnitWidget Create(UnitPicture picture)
    {
        var widget = PrefabLoader.GetPrefab(Each)!.Instantiate(Node).Get<UnitWidget>()!;
        widget.SetOwner(picture);
        return widget;
    }
}
