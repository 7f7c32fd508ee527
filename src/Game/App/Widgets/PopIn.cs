using System.Numerics;
using Engine;

namespace Game;

/// <summary>Lets a popup hop a little when it comes.</summary>
public class PopIn : Component
{
    protected override void OnEnabled()
    {
        Tween.Stop(Node);
        Node.LocalScale = new Vector3(0.92f);
        Tween.Scale(Node, Vector3.One, 0.22f).With(Ease.OutBack).InRealTime();
    }
}
