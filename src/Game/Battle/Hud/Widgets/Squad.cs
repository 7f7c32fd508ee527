using System.Numerics;
using Engine;

namespace Game;

/// <summary>A widget for one unit. It exists while the unit is in its side's line-up.</summary>
public abstract class UnitWidget : Component
{
    public Roraz Owner_roraz => UnitView.Unit;
    protected UnitView UnitView { get; private set; } = null!;

    /// <summary>True if its skill only waits for its turn or for a tap.</summary>
    protected bool IsReady =>
        BattleManager.Instance.IsFighting
            && Owner_roraz is { IsAlive: true, IsUsedFriendSkill: false, activeSkill.IsReady: true };
    /// <summary>How much of its skill's cooldown is over, from 0 to 1.</summary>
    protected float Charge =>
        Owner_roraz.activeSkill is { fMaxCoolTime: > 0 } skill
            ? Math.Clamp(1 - skill.fCurrCoolTime / skill.fMaxCoolTime, 0, 1)
            : 1;

    public void SetOwner(UnitView unitView)
    {
        UnitView = unitView;
        SetDataPortait(unitView.Unit);
    }

    protected abstract void SetDataPortait(Roraz unit);

    /// <summary>Called late in every frame, when the units have their positions.</summary>
    /// <param name="seconds">View time since the last frame.</param>
    public abstract void Follow(float seconds);

    /// <summary>Moves x inward, so that a widget is fully visible as long as its centre would be.</summary>
    public static float KeepOnScreen(float x, float halfWidth)
    {
        float overhang = Math.Abs(x) + halfWidth - Camera.ScreenWidth / 2;
        return x - Math.Sign(x) * Math.Clamp(overhang, 0, halfWidth);
    }

    /// <param name="asksForTap">True for a mark that asks for a tap. It plays a sound when it appears.</param>
    protected static void Show(Node sign, bool isVisible, bool asksForTap = false)
    {
        if (asksForTap && isVisible && !sign.Active) BattleSounds.Play(GameSoundManager.GameSound.snd_ui_ready);
        sign.SetActive(isVisible);
    }
}

/// <summary>Has a child <see cref="UnitWidget"/> for each unit of a side, in the order of their portraits.</summary>
public sealed class Squad : Component
{
    /// <summary>The template of the widgets.</summary>
    public string Each = "";
    public bool Theirs;
    /// <summary>A row of more widgets than this is scaled down to keep its width; 0 for no limit.</summary>
    public int Room;

    readonly List<UnitWidget> widgets = [];

    protected override void OnLateUpdate()
    {
        if (BattleManager.Existing is not { } battle || BattleView.Existing is not { } view) return;
        var units = (Theirs ? battle.Opponent : battle.Mine).Lineup;
        if (!IsShowing(units)) LineUp(units, view);
        foreach (var widget in widgets) widget.Follow(view.Delta);
    }

    bool IsShowing(List<Roraz> units)
    {
        if (units.Count != widgets.Count) return false;
        for (int i = 0; i < units.Count; i++) if (!ReferenceEquals(units[i], widgets[i].Owner_roraz)) return false;
        return true;
    }

    void LineUp(List<Roraz> units, BattleView view)
    {
        var next = units.ConvertAll(unit =>
            widgets.Find(widget => ReferenceEquals(widget.Owner_roraz, unit)) ?? Create(view.Of(unit)));
        foreach (var removed in widgets.Except(next)) removed.Node.Destroy();
        widgets.Clear();
        widgets.AddRange(next);
        foreach (var (index, widget) in widgets.Index()) widget.Node.SiblingIndex = index;
        if (Room > 0) Node.LocalScale = new Vector3((float)Room / Math.Max(Room, widgets.Count));
    }

    UnitWidget Create(UnitView unitView)
    {
        var widget = PrefabLoader.GetPrefab(Each)!.Instantiate(Node).Get<UnitWidget>()!;
        widget.SetOwner(unitView);
        return widget;
    }
}
