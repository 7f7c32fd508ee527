using Engine;
using Engine.Layouts;

namespace Workbench;

/// <summary>
/// Collects what does not fit on the screen, texts, cells of lists and titles, each once, with where it was first seen.
/// </summary>
sealed class Misfits
{
    const float LeastShare = 0.8f, Rounding = 0.5f;

    /// <summary>
    /// What stands in a line may stick out of it by a usual gap: around it there is always that much air.
    /// </summary>
    const float Air = 8;

    readonly UiList screen = new();
    readonly Dictionary<string, string> seenOn = [];

    public IReadOnlyList<string> Report => [.. seenOn.Select(static fault => $"{fault.Value}: {fault.Key}")];

    public void Look(string page)
    {
        screen.Fill(~0ul);
        foreach (var item in screen.Items)
        {
            var fault = item.What switch
            {
                Label label => Fault(label),
                ScrollView list => Fault(list),
                Sprite { Image: "ribbon" } title => Fault(title),
                _ => null,
            };
            if (fault != null) seenOn.TryAdd(fault, page);
        }
    }

    /// <summary>A card that is too high pushes its title out of the window.</summary>
    static string? Fault(Sprite title)
    {
        float above = title.Node.Position.Y + title.Height / 2 - Camera.ScreenHeight / 2;
        return above <= Rounding ? null : $"the title \"{title.Node.GetInChildren<Label>()?.Text}\" sticks {above:0} out of the window";
    }

    static string? Fault(ScrollView list)
    {
        float has = list.Horizontal ? list.Height : list.Width;
        float needed = 2 * Reach(list.Content!, list.Horizontal);
        return needed <= has + Rounding ? null : $"the cells of {list.Node.Name} need {needed:0} across and have {has:0}";
    }

    /// <summary>How far the outermost cells reach from the middle of a list, across the way in which it scrolls.</summary>
    static float Reach(Node node, bool down, float from = 0)
    {
        if (!node.Active) return 0;
        float at = from + (down ? node.LocalPosition.Y : node.LocalPosition.X);
        if (node.Get<Widget>() is { } cell && cell.Size != default)
            return Math.Abs(at) + (down ? cell.Height : cell.Width) / 2;
        return node.Children.Select(child => Reach(child, down, at)).DefaultIfEmpty().Max();
    }

    static string? Fault(Label label)
    {
        if (label.Node.Parent?.Get<Line>() is { Excess: > Air } line)
            return $"\"{label.Text.ReplaceLineEndings(" ")}\" and what stands beside it "
                + $"need {line.Excess:0} more than their line has";
        var fault = label.MayCut ? null
            : label.IsCut ? "is cut by"
            : label.BreaksWord ? "has a word wider than"
            : label.FittedSize < label.FontSize * LeastShare ? $"shrinks from {label.FontSize} to {label.FittedSize} in"
            : null;
        return fault == null
            ? null
            : $"\"{label.Text.ReplaceLineEndings(" ")}\" {fault} its box of {label.Width:0} x {label.Height:0}";
    }
}
