using Engine;

namespace QizoUtilities;

/// <summary>Keeps its node at its initial height, even if its parent moves up or down.</summary>
public sealed class Shadow : Component
{
    float y_;

    protected override void OnStart() => y_ = Node.Position.Y;

    protected override void OnUpdate()
    {
        var position = Node.Position;
        if (position.Y != y_) Node.Position = position with { Y = y_ };
    }
}
