using Engine;

namespace Game;

/// <summary>A piece of the overlay of one battle. It reads the rules, and hears what happens when the picture shows it.</summary>
public abstract class HudPart : Component
{
    protected BattleManager Battle { get; private set; } = null!;
    protected BattleView View { get; private set; } = null!;

    protected override void OnCreate()
    {
        Battle = BattleManager.Instance;
        View = BattleView.Instance;
        View.Shown += Hear;
    }

    protected override void OnDestroy() => View.Shown -= Hear;

    void Hear(BattleEvent e, UnitPicture? picture)
    {
        if (this != null) Show(e, picture);
    }

    protected virtual void Show(BattleEvent e, UnitPicture? picture) { }
}
