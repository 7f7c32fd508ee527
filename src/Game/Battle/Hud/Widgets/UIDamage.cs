using System.Numerics;
using Engine;

namespace Game;

/// <summary>One floating number, or the word for a dodge: it jumps out, rises and fades.</summary>
public sealed class UIDamage : Widget
{
    /// <summary>In the order of the template's children.</summary>
    public enum Kind { Normal, Critical, Dot, Heal, Bonus, Dodge }

    const float Jump = 0.2f, RiseTime = 0.8f, Rise = 84, FadesFrom = 0.65f, Life = 0.9f, Margin = 8, Dodging = 1400;
    /// <summary>Seconds in which a number counts further ticks.</summary>
    const float Counting = 0.5f;

    Kind kind;
    UnitPicture? target;
    Vector2 place;
    float age;
    int damage;

    /// <summary>Ticks and heals stand still, low on their unit: they leave the room above it to the blows.</summary>
    bool IsLow => kind is Kind.Dot or Kind.Heal;

    /// <param name="place">On the screen, or measured from the unit that it follows.</param>
    public void SetDamage(Kind kind, int damage, UnitPicture? target, Vector2 place)
    {
        this.kind = kind;
        this.target = target;
        this.place = place;
        age = 0;
        for (int i = 0; i < Node.Children.Count; i++) Node.Children[i].SetActive(i == (int)kind);
        Write(damage);
        Step(0);
    }

    /// <summary>Adds a tick, if this is a fresh number of ticks on the same unit: one of its own for each would hide it.</summary>
    public bool TakesIn(Kind kind, int damage, UnitPicture target)
    {
        bool isSame = Node.Active && kind == Kind.Dot && this.kind == kind && this.target == target && age < Counting;
        if (isSame) Write(this.damage + damage);
        return isSame;
    }

    void Write(int damage)
    {
        this.damage = damage;
        var shown = Node.Children[(int)kind].Get<Widget>()!;
        Size = shown.Size;
        if (shown is Label label)
        {
            label.Text = kind switch { Kind.Dot => $"-{damage:N0}", Kind.Heal or Kind.Bonus => $"+{damage:N0}", _ => $"{damage:N0}" };
            Size = new(label.TextSize.X + 2 * Margin, label.FontSize);
        }
    }

    /// <summary>Of two that lie on each other the upper one climbs, until both can be read.</summary>
    public void MakeWay(UIDamage other, float seconds)
    {
        var apart = Node.LocalPosition - other.Node.LocalPosition;
        var room = (Size + other.Size) / 2;
        if (Math.Abs(apart.X) < room.X && apart.Y >= 0 && apart.Y < room.Y) place.Y += Math.Min(room.Y - apart.Y, Dodging * seconds);
    }

    public void Step(float seconds)
    {
        Node.SetActive((age += seconds) < Life && target is not { IsSeen: false });
        var at = place + (target is null ? default : IsLow ? target.FeetOnScreen : target.HeadOnScreen);
        Node.LocalPosition = new(UnitWidget.KeepOnScreen(at.X, Width / 2), at.Y + (IsLow ? 0 : Rise * Ease.OutQuad.At(age / RiseTime)), 0);
        Node.LocalScale = new(IsLow ? 1 : float.Lerp(0.3f, 1, Ease.OutBack.At(age / Jump)));
        Alpha = Math.Min(1, (Life - age) / (Life - FadesFrom));
        // nothing stands in the face of the star of a close-up
        if (target is not null && BattleView.Instance is var view && view.CloseUp == target) Alpha *= 1 - view.Dusk;
    }
}
