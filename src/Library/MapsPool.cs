using Engine;
using Game;

namespace Library;

/// <summary>Spawns copies of map objects from the pool "Map" and returns them to it.</summary>
public sealed class MapsPool : Component
{
    const string PoolName = "Map", NoPool = "CAN NOT FOUND MAP POOL";

    public static Node Spawn(Template template)
    {
        if (Pool.Find(PoolName) is { } pool) return pool.Spawn(template, default, System.Numerics.Quaternion.Identity);
        Logger.Error(NoPool);
        return template.Instantiate();
    }

    public static void DeSpawn(Node copy)
    {
        if (Pool.Find(PoolName) is { } pool)
        {
            pool.Despawn(copy);
            return;
        }
        Logger.Error(NoPool);
        copy.Destroy();
    }
}

public static class MapObjects
{
    extension(ResourceManager)
    {
        /// <summary>
        /// Creates a copy of a template. With a parent, the copy comes from the pool and takes the parent's layer.
        /// </summary>
        public static Node? LoadMapObject(Template? template, Node? parent = null)
        {
            if (template is null || parent == null) return ResourceManager.LoadObject(template);
            var copy = MapsPool.Spawn(template);
            copy.SetParent(parent);
            copy.LocalPosition = default;
            copy.LocalRotation = System.Numerics.Quaternion.Identity;
            copy.SetLayer(parent.Layer);
            return copy;
        }
    }
}
