using Engine;

namespace Game;

/// <summary>A button with the name of a difficulty, and more mountains the harder it is.</summary>
public class WorldButton : Component
{
    [Text(Count = 3)] const int FirstName = 7001;

    [Linked] Node[] mountains = [];
    [Linked] Label name = null!;

    public static string NameOf(EWorldType difficulty) =>
        TableManager.GetString(FirstName + (difficulty - EWorldType.Normal));

    public void Show(EWorldType difficulty, string colour)
    {
        name.Text = NameOf(difficulty);
        foreach (var (i, mountain) in mountains.Index()) mountain.SetActive(i < (int)difficulty);
        Get<UICustomButton>()!.SetColour(colour);
    }
}
