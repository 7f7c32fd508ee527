using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows effects in the 3D world by name, and reuses them through an object pool.</summary>
public sealed class ObjectPools : SingletonBehaviour<ObjectPools>
{
    static readonly List<Particles> particlesBuffer = [];

    Pool _spawnPool = null!;

    public override void Init() => _spawnPool = Pool.Create("ObjectPool", new Node("ObjectPool", Node));

    /// <summary>Creates instances in advance.</summary>
    public Template? PreLoadEffect(string prefabName, int preloadAmount)
    {
        var template = Find(prefabName);
        if (template is not null) _spawnPool.Preload(template, preloadAmount);
        return template;
    }

    /// <summary>Shows an effect under a parent, on its layer.</summary>
    /// <param name="position">In world coordinates, like the angle.</param>
    /// <param name="isAutoDespawn">Returns it to the pool once its particles end; otherwise the caller must.</param>
    public Node? SpawnEffect(string prefabName, Node? parent, Vector3 position, Vector3 angle = default, bool isAutoDespawn = true)
    {
        if (string.IsNullOrWhiteSpace(prefabName) || Find(prefabName) is not { } template) return null;
        var effect = _spawnPool.Spawn(template, position, Rotations.FromEuler(angle), parent);
        effect.LocalScale = Vector3.One;
        effect.SetLayer(parent != null ? parent.Layer : Layers.Default);
        if (isAutoDespawn) effect.GetOrAdd<AutoDespawnAfterParticle>().DoAutoDespawn();
        Replay(effect);
        return effect;
    }

    public void Despawn(Node? effect)
    {
        if (effect != null) _spawnPool.Despawn(effect);
    }

    public void DespawnAll() => _spawnPool.DespawnAll();
    public bool IsSpawned(Node effect) => _spawnPool.IsSpawned(effect);

    /// <summary>Restarts an effect at its current position.</summary>
    public static void Replay(Node effect)
    {
        particlesBuffer.Clear();
        foreach (var particles in effect.GetAllInChildren(inactive: false, particlesBuffer))
        {
            particles.Clear();
            particles.Play();
        }
    }

    static Template? Find(string prefabName)
    {
        var template = ResourceManager.LoadEffectPrefab(prefabName);
        if (template is null) Logger.WarnOnce($"no effect \"{prefabName}\"");
        return template;
    }
}
