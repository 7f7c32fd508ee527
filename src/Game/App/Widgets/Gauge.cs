using Engine;

namespace Game;

/// <summary>A bar with its numbers inside.</summary>
public class Gauge : ProgressBar
{
    float paleUpTo;
    string colour = "";

    /// <param name="freed">The part of the value that a change would set free: it is paler.</param>
    /// <param name="warn">The bar is red: red digits could not be read on it.</param>
    public void Show(long value, long most, long freed = 0, bool warn = false)
    {
        foreach (string part in (ReadOnlySpan<string>)["Fill", "Pale"])
        {
            var bar = Node.Child(part)!.Get<Sprite>()!;
            if (colour == "") colour = bar.Image;
            bar.Image = warn ? "gauge-red" : colour;
        }
        paleUpTo = freed > 0 && most > 0 ? Math.Min(1, (float)value / most) : 0;
        Value = most > 0 ? (float)(value - freed) / most : 0;
        Node.Child("Label")!.Get<Label>()!.Text = Numbers.Of(value, most);
    }

    protected override void Show()
    {
        base.Show();
        if (Node.Child("Pale")?.Get<Sprite>() is { } pale) Lengthen(pale, paleUpTo);
    }
}
