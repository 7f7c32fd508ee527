using Engine;
using Game;

namespace Library;

/// <summary>Keeps a text in the world turned towards the camera, so that it can be read from every side.</summary>
public sealed class RoadNameLookAt : Component
{
    protected override void OnUpdate()
    {
        // a text is readable from behind its node, looking along its +z axis
        if (Camera.Main is { } camera) Node.LookAt(2 * Node.Position - camera.Node.Position);
    }
}
