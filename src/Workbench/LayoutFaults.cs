using Engine;
using Engine.Layouts;

namespace Workbench;

/// <summary>
/// Collects texts, list cells and titles that do not fit on the screen, each once, with the page on which it was first
/// found.
/// </summary>
sealed class LayoutFaults
{
    const float MinFontScale = 0.8f, Rounding = 0.5f;

    /// <summary>
    /// How far the children of a row may overflow it: the usual gap, because there is always that much space around
    /// it.
    /// </summary>
    const float AllowedOverflow = 8;

    readonly UiDrawList screen = new();
    readonly Dictionary<string, string> firstPages = [];

    public IReadOnlyList<string> Report => [.. firstPages.Select(static fault => $"{fault.Value}: {fault.Key}")];

    public void Check(string page)
    {
        screen.Fill(~0ul);
        foreach (var item in screen.Items)
        {
            var fault = item.Component switch
            {
                Label label => FindFault(label),
                ScrollView list => FindFault(list),
                Sprite { Image: "ribbon" } title => FindFault(title),
                _ => null,
            };
            if (fault != null) firstPages.TryAdd(fault, page);
        }
    }

    /// <summary>Reports a title that sticks out of the window, as happens when its card is too high.</summary>
    static string? FindFault(Sprite title)
    {
        float above = title.Node.Position.Y + title.Height / 2 - Camera.ScreenHeight / 2;
        return above <= Rounding
            ? null
            : $"the title \"{title.Node.GetInChildren<Label>()?.Text}\" sticks {above:0} out of the window";
    }

    static string? FindFault(ScrollView list)
    {
        float available = list.Horizontal ? list.Height : list.Width;
        float needed = 2 * GetExtent(list.Content!, list.Horizontal);
        return needed <= available + Rounding
            ? null
            : $"the cells of {list.Node.Name} need {needed:0} across and have {available:0}";
    }

    /// <summary>Returns how far the outer cells extend from a list's centre, across its scroll direction.</summary>
    static float GetExtent(Node node, bool down, float from = 0)
    {
        if (!node.Active) return 0;
        float position = from + (down ? node.LocalPosition.Y : node.LocalPosition.X);
        if (node.Get<Widget>() is { } cell && cell.Size != default)
            return Math.Abs(position) + (down ? cell.Height : cell.Width) / 2;
        return node.Children.Select(child => GetExtent(child, down, position)).DefaultIfEmpty().Max();
    }

    static string? FindFault(Label label)
    {
        if (label.Node.Parent?.Get<Line>() is { Overflow: > AllowedOverflow } line)
            return $"\"{label.Text.ReplaceLineEndings(" ")}\" and its neighbours "
                + $"need {line.Overflow:0} more than their row has";
        var fault = label.MayCut ? null
            : label.IsCut ? "is cut by"
            : label.BreaksWord ? "has a word wider than"
            : label.FittedSize < label.FontSize * MinFontScale
                ? $"shrinks from {label.FontSize} to {label.FittedSize} in"
            : null;
        return fault == null
            ? null
            : $"\"{label.Text.ReplaceLineEndings(" ")}\" {fault} its box of {label.Width:0} x {label.Height:0}";
    }
}
