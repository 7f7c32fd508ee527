using Engine;

namespace Game;

/// <summary>Lands the normal attacks of a frame. Of several the first may fell the next attacker, so luck draws their order.</summary>
public sealed class BlowOrder : Component
{
    readonly List<(Roraz Unit, int Index)> due = new(2 * (int)eRorazType.Max);

    public void Add(Roraz unit, int index) => due.Add((unit, index));

    protected override void OnCreate() => StartRoutine(Land());

    IEnumerator<Wait> Land()
    {
        while (true)
        {
            yield return Wait.FrameEnd;
            while (due.Count > 0)
            {
                int next = due.Count > 1 ? Luck.Roll(0, due.Count) : 0;
                var (unit, index) = due[next];
                due.RemoveAt(next);
                if (unit != null) unit.Strike(index);
            }
        }
    }
}
