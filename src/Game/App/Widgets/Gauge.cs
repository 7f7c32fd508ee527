using Engine;

namespace Game;

/// <summary>A progress bar that also shows its value and maximum as text.</summary>
public class Gauge : ProgressBar
{
    /// <summary>Where the pale bar behind the normal one ends, as a fraction of the gauge; 0 hides it.</summary>
    float paleEnd;
    /// <summary>The image that the template gives the bar; empty until it is first needed.</summary>
    string normalImage = "";

    /// <param name="freed">The part of the value that a planned change would free. It is shown paler.</param>
    /// <param name="warn">Makes the bar red. The text keeps its colour, as red on red would be hard to read.</param>
    public void Show(long value, long max, long freed = 0, bool warn = false)
    {
        foreach (string part in (ReadOnlySpan<string>)["Fill", "Pale"])
        {
            var bar = Node.Child(part)!.Get<Sprite>()!;
            if (normalImage == "") normalImage = bar.Image;
            bar.Image = warn ? "gauge-red" : normalImage;
        }
        paleEnd = freed > 0 && max > 0 ? Math.Min(1, (float)value / max) : 0;
        Value = max > 0 ? (float)(value - freed) / max : 0;
        Node.Child("Label")!.Get<Label>()!.Text = NumberFormat.OutOf(value, max);
    }

    protected override void UpdateBar()
    {
        base.UpdateBar();
        if (Node.Child("Pale")?.Get<Sprite>() is { } pale) Lengthen(pale, paleEnd);
    }
}
