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
        foreach (var list in screen.Items.Select(static item => item.What).OfType<ScrollView>())
        {
            float window = list.Horizontal ? list.Height : list.Width;
            float wanted = 2 * Reach(list.Content!, list.Horizontal);
            if (wanted > window + 0.5f) seenOn.TryAdd($"the cells of {list.Node.Name} need {wanted:0} across and have {window:0}", page);
        }
    }

    /// <summary>How far the outermost active widgets are from the middle of a list, across the way in which it scrolls.</summary>
    static float Reach(Node node, bool down, float from = 0)
    {
        if (!node.Active) return 0;
        float at = from + (down ? node.LocalPosition.Y : node.LocalPosition.X);
        if (node.Get<Widget>() is { } widget && widget.Size != default) return Math.Abs(at) + (down ? widget.Height : widget.Width) / 2;
        return node.Children.Select(child => Reach(child, down, at)).DefaultIfEmpty().Max();
    }

    static string? Fault(Label label) =>
        label.MayCut ? null
        : label.IsCut ? "is cut by"
        : label.BreaksWord ? "has a word wider than"
        : label.FittedSize < label.FontSize * LeastShare ? $"shrinks from {label.FontSize} to {label.FittedSize} in"
        : null;
}
