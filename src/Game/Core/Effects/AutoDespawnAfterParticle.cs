using Engine;

namespace Game;

/// <summary>Returns an effect to its pool once its particles have ended, or after 20 seconds at the latest.</summary>
public sealed class AutoDespawnAfterParticle : Component
{
    const float MaxSeconds = 20;

    readonly List<Particles> particles = [];
    bool isWatching;

    public void DoAutoDespawn()
    {
        isWatching = true;
        StopRoutine(nameof(Watch));
        StartRoutine(Watch());
    }

    /// <summary>Continues watching when the node is enabled again, but not when the pool reuses the effect.</summary>
    protected override void OnEnabled()
    {
        if (isWatching && ObjectPools.Instance.IsSpawned(Node)) DoAutoDespawn();
        else isWatching = false;
    }

    IEnumerator<Wait> Watch()
    {
        double end = Clock.Time + MaxSeconds;
        particles.Clear();
        Node.GetAllInChildren(inactive: true, particles);
        do yield return Wait.Frame;
        while (Clock.Time <= end && particles.Exists(static one => one.IsActiveAndEnabled && one.Alive));
        ObjectPools.Instance.Despawn(Node);
    }
}
