using Engine;
using Game;

namespace Library;

/// <summary>Replays motions during design: keys 1 to 9 and 0 those of one node each, + all below its own.</summary>
public sealed class TestTween : Component
{
    public Node?[] m_goTweenObject = [];

    protected override void OnUpdate()
    {
        foreach (char key in Keys.Typed)
        {
            if (key == '+') Play(Node);
            else if (char.IsAsciiDigit(key)) Play(m_goTweenObject.ElementAtOrDefault((key - '0' + 9) % 10));
        }
    }

    static void Play(Node? group)
    {
        if (group != null) group!.GetAllInChildren<Motion>(inactive: true).ForEach(static motion => motion.Play());
    }
}
