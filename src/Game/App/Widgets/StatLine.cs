using Engine;

namespace Game;

/// <summary>A stat of a monster: its current value with a bar, or the values before and after a change.</summary>
public class StatLine : Component
{
    [Linked] ProgressBar bar = null!;
    [Linked] Label before = null!, number = null!;
    [Linked] Sprite arrow = null!;

    /// <param name="max">The value at which the bar is full.</param>
    public void Show(int value, int bonus, int max)
    {
        ShowParts(change: false);
        bar.Value = (float)(value + bonus) / max;
        number.Text = bonus == 0
            ? $"{value:N0}"
            : $"{value:N0} {(bonus > 0 ? '+' : '-')} {TextTint.ByChange($"{Math.Abs(bonus):N0}", bonus)}";
    }

    public void ShowChange(int from, int to)
    {
        ShowParts(change: true);
        arrow.Image = to > from ? "Arrow_Up" : to < from ? "Arrow_Down" : "";
        before.Text = $"{from:N0}";
        number.Text = TextTint.ByChange(to == from ? $"{to:N0}" : $"{to:N0} ({to - from:+#,0;-#,0})", to - from);
    }

    void ShowParts(bool change)
    {
        bar.Node.SetActive(!change);
        before.Node.SetActive(change);
        arrow.Node.SetActive(change);
    }
}
