using Engine;

namespace Desktop;

/// <summary>Collects the texts on the screen that do not fit their boxes, each once, with where it was first seen.</summary>
sealed class TextFit
{
    const float LeastShare = 0.8f;

    readonly UiList screen = new();
    readonly Dictionary<string, string> seenOn = [];

    public IReadOnlyList<string> Report => [.. seenOn.Select(static fault => $"{fault.Value}: {fault.Key}")];

    public void Look(string page)
    {
        screen.Fill(~0ul);
        foreach (var label in screen.Items.Select(static item => item.What).OfType<Label>())
            if (Fault(label) is { } fault)
                seenOn.TryAdd($"\"{label.Text.ReplaceLineEndings(" ")}\" {fault} its box of {label.Width:0} x {label.Height:0}", page);
    }

    static string? Fault(Label label) =>
        label.MayCut ? null
        : label.IsCut ? "is cut by"
        : label.BreaksWord ? "has a word wider than"
        : label.FittedSize < label.FontSize * LeastShare ? $"shrinks from {label.FontSize} to {label.FittedSize} in"
        : null;
}
