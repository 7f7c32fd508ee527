using Engine;

namespace Game;

/// <summary>A list row with the style "row". Its child "Content" holds everything that fades with the row.</summary>
public class ListRow : Component
{
    /// <param name="golden">Highlights the row, for example that of the player or of a finished entry.</param>
    /// <param name="faded">Fades the content of an entry that is locked or done.</param>
    public void SetStyle(bool golden, bool faded = false)
    {
        Get<Sprite>()!.Image = golden ? "row-on" : "row";
        Node.FindBelow("Content")?.Get<Widget>()!.Alpha = faded ? 0.5f : 1;
    }
}
