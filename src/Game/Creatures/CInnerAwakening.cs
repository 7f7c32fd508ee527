using Engine;

namespace Game;

/// <summary>One awakening that may be ticked to be rolled again, unless it is perfect or not reached yet.</summary>
public class CInnerAwakening : ListRow
{
    [Linked] Label txtLevelName = null!;
    [Linked] AwakeningLine line = null!;
    [Linked] Sprite tick = null!;
    [Linked] Node goDim = null!;

    Action? tap;

    public void Show(int nLevel, AwakeningStep? step, bool bTicked, Action tap)
    {
        bool bPerfect = step?.nScore >= CRorazData.PerfectScore;
        this.tap = step is null || bPerfect ? null : tap;
        SetLook(golden: bTicked, faded: step is null);
        txtLevelName.Text = AwakeningLine.NameOf(nLevel);
        tick.Image = step is null ? "icon-lock" : bPerfect ? "icon-crown" : bTicked ? "check-on" : "check-off";
        goDim.SetActive(step is null);
        line.Node.SetActive(step is not null);
        if (step is not null) line.Show(step);
    }

    void OnClick() => tap?.Invoke();
}
