using Engine;

namespace Game;

/// <summary>
/// The models last shown in the lobby, stored on the device: the title shows them before the player has logged in.
/// </summary>
static class LastParty
{
    const string SummonerKey = "LAST_SUMMONER";
    const string FriendsKey = "LAST_FRIENDS";

    /// <summary>Model of the summoner; empty at the first start.</summary>
    public static string Summoner
    {
        get => Prefs.GetText(SummonerKey);
        set => Prefs.Set(SummonerKey, value);
    }

    public static string[] Friends
    {
        get => Prefs.GetText(FriendsKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        set => Prefs.Set(FriendsKey, string.Join(' ', value));
    }
}
