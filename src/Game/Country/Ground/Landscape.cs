using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>The country around a node. So far it knows the water, and draws nothing.</summary>
public sealed class Landscape : Component
{
    public Node? Follows;
    public Camera? Viewer;

    WorldOrigin origin = new(Geo.Start);

    public bool IsReady { get; private set; }

    public void SetOrigin(Geo place) => (origin, IsReady) = (new(place), true);
    public bool IsDry(Vector3 at) => Terrain.IsDry(origin.ToGeo(at));
    public bool IsFree(Vector3 at, float radius) => new Terrain(Cloth.Under(origin.ToGeo(at))).Dry > radius;

    public Vector3 NearestFree(Vector3 at, float radius)
    {
        for (int i = 0; i < 400; i++)
            if (at + new Vector3(MathF.Cos(i * 2.4f), 0, MathF.Sin(i * 2.4f)) * i is var tried && IsFree(tried, radius)) return tried;
        return at;
    }
}

public sealed class Clearing : Component { public float Radius = 6; }

public sealed class GivesWay : Component { public float Radius = 3; }
