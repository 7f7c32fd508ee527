using Engine;

namespace Game;

/// <summary>Returns a pooled effect once none of its particles is left.</summary>
public sealed class AutoDespawnAfterParticle : Component
{
    const float Longest = 20;

    readonly List<Particles> all = [];
    bool watching;

    public void DoAutoDespawn()
    {
        watching = true;
        StopRoutine(nameof(Watch));
        StartRoutine(Watch());
    }

    /// <summary>
    /// Goes on watching after it was switched off for a while, but not when its pool hands it out anew.
    /// </summary>
    protected override void OnEnabled()
    {
        if (watching && ObjectPools.Instance.IsSpawned(Node)) DoAutoDespawn();
        else watching = false;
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
