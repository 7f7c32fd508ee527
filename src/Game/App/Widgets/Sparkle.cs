using Engine;

namespace Game;

/// <summary>An effect that is part of a page. It waits until it is asked for, and does not come again with the page.</summary>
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
