using Engine;

namespace Game;

/// <summary>
/// Remembers which guide was sent to show the way, and in which zone. It is saved on the device until the player
/// enters another zone: the guide is gone even if the server's reply is lost or the game is closed, so its arrow is
/// shown again.
/// </summary>
public static class SentGuide
{
    static string PrefsKey => DataManager.Instance.GetAccount().PrefsKeyFor("GUIDE_ERRAND");
    static string Zone => $"{BrakkaAttackContainer.Instance.ZoneArea}";

    /// <summary>True if a guide was sent in this zone and has left the player.</summary>
    public static bool IsForThisZone => Prefs.GetText(PrefsKey).Split(' ', 2) is [var guide, var zone]
        && zone == Zone
        && long.TryParse(guide, out long sid)
        && DataManager.Instance.GetInvenRoraz(sid) is null;

    public static void Save(long guide) => Prefs.Set(PrefsKey, $"{guide} {Zone}");

    public static void Clear() => Prefs.Remove(PrefsKey);
}
