using Engine;

namespace Game;

/// <summary>
/// Applies the normal attacks that land in a frame, in random order, as the first hit may defeat the next attacker.
/// </summary>
public sealed class HitOrder : Component
{
    readonly List<(Roraz Unit, int Index)> pendingHits = new(2 * (int)eRorazType.Max);

    public void Add(Roraz unit, int index) => pendingHits.Add((unit, index));

    protected override void OnCreate() => StartRoutine(ApplyHits());

    IEnumerator<Wait> ApplyHits()
    {
        while (true)
        {
            yield return Wait.FrameEnd;
            while (pendingHits.Count > 0)
            {
                int next = pendingHits.Count > 1 ? BattleRandom.Roll(0, pendingHits.Count) : 0;
                var (unit, index) = pendingHits[next];
                pendingHits.RemoveAt(next);
                if (unit != null) unit.Strike(index);
            }
        }
    }
}
