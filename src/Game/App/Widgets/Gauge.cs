using Engine;

namespace Game;

/// <summary>A bar with its numbers inside.</summary>
public class Gauge : ProgressBar
{
    float paleUpTo;

    /// <param name="freed">The part of the value that a change would set free: it is paler.</param>
    /// <param name="warn">The value is red.</param>
    public void Show(long value, long most, long freed = 0, bool warn = false)
    {
        paleUpTo = freed > 0 && most > 0 ? Math.Min(1, (float)value / most) : 0;
        Value = most > 0 ? (float)(value - freed) / most : 0;
        Node.Child("Label")!.Get<Label>()!.Text = Numbers.Of(value, most, warn, onNavy: true);
    }

    protected override void Show()
    {
        base.Show();
        if (Node.Child("Pale")?.Get<Sprite>() is { } pale) Lengthen(pale, paleUpTo);
    }
}
