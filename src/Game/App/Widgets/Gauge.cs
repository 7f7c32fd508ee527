using Engine;

namespace Game;

/// <summary>A progress bar that also shows its value and maximum as text.</summary>
public class Gauge : ProgressBar
{
    float paleFraction;
    string colour = "";

    /// <param name="freed">The part of the value that a planned change would free. It is shown paler.</param>
    /// <param name="warn">Makes the bar red. Red digits would be hard to read on it.</param>
    public void Show(long value, long max, long freed = 0, bool warn = false)
    {
        foreach (string part in (ReadOnlySpan<string>)["Fill", "Pale"])
        {
            var bar = Node.Child(part)!.Get<Sprite>()!;
            if (colour == "") colour = bar.Image;
            bar.Image = warn ? "gauge-red" : colour;
        }
        paleFraction = freed > 0 && max > 0 ? Math.Min(1, (float)value / max) : 0;
        Value = max > 0 ? (float)(value - freed) / max : 0;
        Node.Child("Label")!.Get<Label>()!.Text = NumberFormat.OutOf(value, max);
    }

    protected override void Show()
    {
        base.Show();
        if (Node.Child("Pale")?.Get<Sprite>() is { } pale) Lengthen(pale, paleFraction);
    }
}
