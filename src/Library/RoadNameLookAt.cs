using Engine;
using Game;

namespace Library;

/// <summary>Keeps a text that stands in the world turned to the camera, so that it can be read from every side.</summary>
public sealed class RoadNameLookAt : Component
{
    protected override void OnUpdate()
    {
        // a text is read from behind its node, looking along its +z
        if (Camera.Main is { } camera) Node.LookAt(2 * Node.Position - camera.Node.Position);
    }
}
