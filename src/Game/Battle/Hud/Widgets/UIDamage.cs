using System.Numerics;
using Engine;

namespace Game;

/// <summary>One floating number, or the word for a dodge: it jumps out, rises and fades.</summary>
public sealed class UIDamage : Widget
{
    /// <summary>In the order of the template's children.</summary>
    public enum Kind { Normal, Critical, Dot, Heal, Bonus, Dodge }

    const float Jump = 0.2f, RiseTime = 0.8f, Rise = 84, FadesFrom = 0.65f, Life = 0.9f, Margin = 16;

    Kind kind;
    Vector2 place;
    float age, halfWidth;

    /// <summary>The unit that it follows.</summary>
    public UnitPicture? Target { get; private set; }
    /// <summary>Ticks and heals stand still, low on their unit: they leave the room above it to the blows.</summary>
    public bool IsLow => kind is Kind.Dot or Kind.Heal;

    /// <param name="place">On the screen, or from where it stands on its target.</param>
    public void SetDamage(Kind kind, int damage, UnitPicture? target, Vector2 place)
    {
        (this.kind, Target, age) = (kind, target, 0);
        MoveTo(place);
        for (int i = 0; i < Node.Children.Count; i++) Node.Children[i].SetActive(i == (int)kind);
        var label = Node.Children[(int)kind].Get<Label>();
        label?.Text = kind switch
        {
            Kind.Dot => $"-{damage:N0}",
            Kind.Heal or Kind.Bonus => $"+{damage:N0}",
            _ => $"{damage:N0}",
        };
        halfWidth = Margin + (label?.TextSize ?? Node.Children[(int)kind].Get<Widget>()!.Size).X / 2;
        Step(0);
    }

    public void MoveTo(Vector2 place) => this.place = place;

    public void Step(float seconds)
    {
        Node.SetActive((age += seconds) < Life);
        var at = place + (Target is null ? default : IsLow ? Target.FeetOnScreen : Target.HeadOnScreen);
        Node.LocalPosition = new(UnitWidget.KeepOnScreen(at.X, halfWidth), at.Y + (IsLow ? 0 : Rise * Ease.OutQuad.At(age / RiseTime)), 0);
        Node.LocalScale = new(IsLow ? 1 : float.Lerp(0.3f, 1, Ease.OutBack.At(age / Jump)));
        Alpha = Math.Min(1, (Life - age) / (Life - FadesFrom));
    }
}
