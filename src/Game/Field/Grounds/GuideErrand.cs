using Engine;

namespace Game;

/// <summary>
/// Who was sent to show the way, and in which zone. The device keeps it until the player walks into another one: what a
/// guide costs is paid also when the server's answer is lost, or the game ends on the way.
/// </summary>
public static class GuideErrand
{
    static string Name => DataManager.Instance.GetAccount().NameFor("GUIDE_ERRAND");
    static string Zone => $"{BrakkaAttackContainer.Instance.ZoneArea}";

    /// <summary>The guide was sent in this zone, and has left the player.</summary>
    public static bool WasHere => Prefs.GetText(Name).Split(' ', 2) is [var guide, var zone]
        && zone == Zone
        && long.TryParse(guide, out long sid)
        && DataManager.Instance.GetInvenRoraz(sid) is null;

    public static void Keep(long guide) => Prefs.Set(Name, $"{guide} {Zone}");

    public static void Forget() => Prefs.Remove(Name);
}
