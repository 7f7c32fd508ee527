using Engine;

namespace Game;

/// <summary>Returns a pooled effect once none of its particles is left.</summary>
public sealed class AutoDespawnAfterParticle : Component
{
    const float Longest = 20;

    readonly List<Particles> all = [];

    public void DoAutoDespawn()
    {
        StopRoutine(nameof(Watch));
        StartRoutine(Watch());
    }

    IEnumerator<Wait> Watch()
    {
        double end = Clock.Time + Longest;
        all.Clear();
        Node.GetAllInChildren(inactive: true, all);
        do yield return Wait.Frame;
        while (Clock.Time <= end && all.Exists(static particles => particles.IsActiveAndEnabled && particles.Alive));
        ObjectPools.Instance.Despawn(Node);
    }
}
