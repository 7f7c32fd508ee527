using Engine;

namespace Game;

/// <summary>
/// One awakening in the list. It can be ticked for a new roll, unless it is perfect or not reached yet.
/// </summary>
public class CInnerAwakening : ListRow
{
    [Linked] Label txtLevelName = null!;
    [Linked] AwakeningLine line = null!;
    [Linked] Sprite tick = null!;
    [Linked] Node goDim = null!;

    Action? onTap;

    public void Show(int level, AwakeningStep? step, bool ticked, Action onTap)
    {
        bool perfect = step?.nScore >= CRorazData.PerfectScore;
        this.onTap = step is null || perfect ? null : onTap;
        SetStyle(golden: ticked, faded: step is null);
        txtLevelName.Text = AwakeningLine.NameOf(level);
        tick.Image = step is null ? "icon-lock" : perfect ? "icon-crown" : ticked ? "check-on" : "check-off";
        goDim.SetActive(step is null);
        line.Node.SetActive(step is not null);
        if (step is not null) line.Show(step);
    }

    void OnClick() => onTap?.Invoke();
}
