using Engine;
using Game;

namespace Library;

public static class FindChildRecursion
{
    /// <summary>Finds a child by name or slash-separated path, otherwise searches below each child in turn.</summary>
    public static Node? Find(Node parent, string name)
    {
        if (parent.Child(name) is { } own) return own;
        foreach (var child in parent.Children)
            if (Find(child, name) is { } found) return found;
        return null;
    }
}
