using System.Globalization;
using Engine;

namespace Game;

/// <summary>
/// Monsters whom the player has not seen yet, because the game ended before their news came, their egg was opened or
/// their catch was decided for the eye. Numbers rise, so the device need only know the latest whom the player has met.
/// </summary>
public static class Newcomers
{
    static string Name => DataManager.Instance.GetAccount().NameFor("LATEST_RORAZ");

    /// <summary>Until the first lobby nobody counts as unseen.</summary>
    static long Latest
    {
        get => long.TryParse(Prefs.GetText(Name), CultureInfo.InvariantCulture, out long sid) ? sid : long.MaxValue;
        set => Prefs.Set(Name, $"{value}");
    }

    public static void Meet(long sid)
    {
        if (sid > Latest) Latest = sid;
    }

    /// <summary>This one and all later ones are in the bag already, but the player has yet to see them hatched or caught.</summary>
    public static void Hide(long first) => Latest = first - 1;

    /// <summary>Shows whoever is still unseen; false if there is nobody.</summary>
    public static bool Greet()
    {
        var all = DataManager.Instance.GetInvenRorazList();
        var latest = Latest;
        var unseen = all.FindAll(roraz => roraz.m_nSID > latest);
        Latest = all.Select(static roraz => roraz.m_nSID).DefaultIfEmpty().Max();
        if (unseen.Count > 0)
            UIPopupItemRecv.Open(unseen.Select(static roraz =>
                new CItemIcon(EItemIconType.Roraz, roraz.m_strIconName, 1, roraz.m_nKey)));
        return unseen.Count > 0;
    }
}
