using Engine;

namespace Game;

/// <summary>Names a world, with one more mountain the harder it is.</summary>
public class WorldButton : Component
{
    [Text(Count = 3)] const int FirstName = 7001;

    [Linked] Node[] mountains = [];
    [Linked] Label name = null!;

    public static string NameOf(EWorldType eWorld) => TableManager.GetString(FirstName + (eWorld - EWorldType.Normal));

    public void Show(EWorldType eWorld, string strColour)
    {
        name.Text = NameOf(eWorld);
        foreach (var (i, mountain) in mountains.Index()) mountain.SetActive(i < (int)eWorld);
        Get<UICustomButton>()!.SetColour(strColour);
    }
}
