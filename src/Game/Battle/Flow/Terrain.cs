using System.Numerics;

namespace Game;

/// <summary>The battlefield.</summary>
public sealed class Terrain
{
    public readonly float fLeft = -8, fRight = 8, fTop = -4.5f, fBottom = 4.5f;

    public Vector3 Clamp(Vector3 at) => new(Math.Clamp(at.X, fLeft, fRight), at.Y, Math.Clamp(at.Z, fTop, fBottom));
    public bool IsInBounds(Vector3 at) => Clamp(at) == at;
    public Vector3 GetRorazTerrainPos(Roraz roraz) => new((roraz.IsMyTeam ? -1 : 1) * (2.5f + roraz.orderByClass), 0, 0);
}
