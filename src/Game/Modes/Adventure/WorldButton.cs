using Engine;

namespace Game;

/// <summary>A button with the name of a difficulty, and more mountains the harder it is.</summary>
public class WorldButton : Component
{
    [Text(Count = 3)] const int FirstName = 7001;

    [Linked] Node[] mountains = [];
    [Linked] Label name = null!;

    public static string NameOf(EWorldType world) => TableManager.GetString(FirstName + (world - EWorldType.Normal));

    public void Show(EWorldType world, string colour)
    {
        name.Text = NameOf(world);
        foreach (var (i, mountain) in mountains.Index()) mountain.SetActive(i < (int)world);
        Get<UICustomButton>()!.SetColour(colour);
    }
}
