using Engine;

namespace Game;

/// <summary>A row of a list, on the style "row". What shall fade with it stands in its child "Content".</summary>
public class ListRow : Component
{
    /// <param name="golden">It is me, the next one or the finished one.</param>
    /// <param name="faded">It is locked, or done with.</param>
    public void SetLook(bool golden, bool faded = false)
    {
        Get<Sprite>()!.Image = golden ? "row-on" : "row";
        Node.FindBelow("Content")?.Get<Widget>()!.Alpha = faded ? 0.5f : 1;
    }
}
