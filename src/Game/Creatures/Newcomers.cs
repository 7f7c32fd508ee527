using System.Globalization;
using Engine;

namespace Game;

/// <summary>
/// Monsters that have come to the player unseen, because the game ended before their egg or their catch was shown. The device knows the
/// latest whom the player has met, since the first lobby: their numbers rise.
/// </summary>
public static class Newcomers
{
    static string Name => $"NEWEST_RORAZ_{DataManager.Instance.GetAccount().nSid}";

    static long Latest => long.TryParse(Prefs.GetText(Name), CultureInfo.InvariantCulture, out long sid) ? sid : long.MaxValue;

    public static void Meet(long sid)
    {
        if (sid > Latest) Prefs.Set(Name, $"{sid}");
    }

    /// <summary>They are about to be shown, which takes a while.</summary>
    public static void Hide(IEnumerable<CRorazData> unseen) => Prefs.Set(Name, $"{unseen.Min(static roraz => roraz.m_nSID) - 1}");

    /// <summary>Shows whoever is still unseen; false if there is nobody.</summary>
    public static bool Greet()
    {
        var all = DataManager.Instance.GetInvenRorazList();
        var unseen = all.FindAll(static roraz => roraz.m_nSID > Latest);
        if (all.Count > 0) Prefs.Set(Name, $"{all.Max(static roraz => roraz.m_nSID)}");
        if (unseen.Count > 0) UIPopupItemRecv.Open(unseen.Select(static roraz => new CItemIcon(EItemIconType.Roraz, roraz.m_strIconName, 1, roraz.m_nKey)));
        return unseen.Count > 0;
    }
}
