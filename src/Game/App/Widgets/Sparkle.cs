using Engine;

namespace Game;

/// <summary>An effect on a page, hidden until it is played. It does not replay when the page reopens.</summary>
public class Sparkle : Component
{
    protected override void OnCreate() => Node.SetActive(false);
    protected override void OnDisabled() => Node.SetActive(false);

    public void Play()
    {
        Node.SetActive(false);
        Node.SetActive(Node.Parent!.ActiveInTree);
    }
}
