using Engine;

namespace Game;

/// <summary>Returns an effect to its pool once its particles have ended, or after 20 seconds at the latest.</summary>
public sealed class AutoDespawnAfterParticle : Component
{
    const float MaxSeconds = 20;

    readonly List<Particles> all = [];
    bool watching;

    public void DoAutoDespawn()
    {
        watching = true;
        StopRoutine(nameof(Watch));
        StartRoutine(Watch());
    }

    /// <summary>Continues watching when the node is enabled again, but not when the pool reuses the effect.</summary>
    protected override void OnEnabled()
    {
        if (watching && ObjectPools.Instance.IsSpawned(Node)) DoAutoDespawn();
        else watching = false;
    }

    IEnumerator<Wait> Watch()
    {
        double end = Clock.Time + MaxSeconds;
        all.Clear();
        Node.GetAllInChildren(inactive: true, all);
        do yield return Wait.Frame;
        while (Clock.Time <= end && all.Exists(static particles => particles.IsActiveAndEnabled && particles.Alive));
        ObjectPools.Instance.Despawn(Node);
    }
}
