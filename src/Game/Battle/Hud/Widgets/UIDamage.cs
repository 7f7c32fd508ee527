using System.Numerics;
using Engine;

namespace Game;

/// <summary>A floating number, or the word for a dodge. It pops up, rises and fades.</summary>
public sealed class UIDamage : Widget
{
    /// <summary>In the order of the template's children.</summary>
    public enum Kind { Normal, Critical, Dot, Heal, Bonus, Dodge }

    const float PopTime = 0.2f, RiseTime = 0.8f, Rise = 84, FadeStart = 0.65f, Life = 0.9f;
    const float Margin = 8, ClimbSpeed = 1400;
    /// <summary>Seconds for which a number adds up further ticks of damage.</summary>
    const float TickMergeTime = 0.5f;

    Kind kind;
    UnitView? target;
    Vector2 position;
    float age;
    int damage;

    /// <summary>True for ticks and heals, which stay low on their unit and leave the space above it to hits.</summary>
    bool IsLow => kind is Kind.Dot or Kind.Heal;

    /// <param name="position">Position on the screen, or the offset from the target, if there is one.</param>
    public void SetDamage(Kind kind, int damage, UnitView? target, Vector2 position)
    {
        this.kind = kind;
        this.target = target;
        this.position = position;
        age = 0;
        for (int i = 0; i < Node.Children.Count; i++) Node.Children[i].SetActive(i == (int)kind);
        Write(damage);
        Step(0);
    }

    /// <summary>
    /// Adds a tick, if this is a recent number for ticks on the same unit, and returns false otherwise. A number for
    /// each tick would hide the unit.
    /// </summary>
    public bool TryAdd(Kind kind, int damage, UnitView target)
    {
        bool isSame = Node.Active && kind == Kind.Dot && this.kind == kind && this.target == target
            && age < TickMergeTime;
        if (isSame) Write(this.damage + damage);
        return isSame;
    }

    void Write(int damage)
    {
        this.damage = damage;
        var widget = Node.Children[(int)kind].Get<Widget>()!;
        Size = widget.Size;
        if (widget is Label label)
        {
            label.Text = kind switch
            {
                Kind.Dot => $"-{damage:N0}",
                Kind.Heal or Kind.Bonus => $"+{damage:N0}",
                _ => $"{damage:N0}",
            };
            Size = new(label.TextSize.X + 2 * Margin, label.FontSize);
        }
    }

    /// <summary>Moves up while it overlaps a number below it, until both can be read.</summary>
    public void ClimbAbove(UIDamage other, float seconds)
    {
        var offset = Node.LocalPosition - other.Node.LocalPosition;
        var minOffset = (Size + other.Size) / 2;
        if (Math.Abs(offset.X) < minOffset.X && offset.Y >= 0 && offset.Y < minOffset.Y)
            position.Y += Math.Min(minOffset.Y - offset.Y, ClimbSpeed * seconds);
    }

    public void Step(float seconds)
    {
        age += seconds;
        Node.SetActive(age < Life && target is not { IsVisible: false });
        var screenPosition = position + (target is null ? default : IsLow ? target.FeetOnScreen : target.HeadOnScreen);
        float rise = IsLow ? 0 : Rise * Ease.OutQuad.At(age / RiseTime);
        Node.LocalPosition =
            new(UnitWidget.KeepOnScreen(screenPosition.X, Width / 2), screenPosition.Y + rise, 0);
        Node.LocalScale = new(IsLow ? 1 : float.Lerp(0.3f, 1, Ease.OutBack.At(age / PopTime)));
        Alpha = Math.Min(1, (Life - age) / (Life - FadeStart));
        // do not cover the face of the unit in a close-up
        if (target is not null && BattleView.Instance is var view && view.CloseUp == target)
            Alpha *= 1 - view.CloseUpDim;
    }
}
