using System.Globalization;
using Engine;

namespace Game;

/// <summary>
/// Finds monsters that the player owns but has not seen yet, because the game was closed before the reply came or
/// before the egg or the catch was shown. Sids rise, so the device only saves the highest one seen.
/// </summary>
public static class UnseenMonsters
{
    static string PrefsKey => DataManager.Instance.GetAccount().PrefsKeyFor("LATEST_RORAZ");

    /// <summary>The highest sid seen. Until it is first saved in the lobby, all monsters count as seen.</summary>
    static long LatestSeen
    {
        get => long.TryParse(Prefs.GetText(PrefsKey), CultureInfo.InvariantCulture, out long sid)
            ? sid
            : long.MaxValue;
        set => Prefs.Set(PrefsKey, $"{value}");
    }

    public static void MarkSeen(long sid)
    {
        if (sid > LatestSeen) LatestSeen = sid;
    }

    /// <summary>Marks a monster and all later ones as unseen, until its hatching or catch has been shown.</summary>
    public static void MarkUnseenFrom(long first) => LatestSeen = first - 1;

    /// <summary>Shows all unseen monsters; false if there are none.</summary>
    public static bool ShowAll()
    {
        var all = DataManager.Instance.GetInvenRorazList();
        var latestSeen = LatestSeen;
        var unseen = all.FindAll(roraz => roraz.m_nSID > latestSeen);
        LatestSeen = all.Select(static roraz => roraz.m_nSID).DefaultIfEmpty().Max();
        if (unseen.Count > 0)
            UIPopupItemRecv.Open(unseen.Select(static roraz =>
                new CItemIcon(EItemIconType.Roraz, roraz.m_strIconName, 1, roraz.m_nKey)));
        return unseen.Count > 0;
    }
}
