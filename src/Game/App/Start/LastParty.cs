using Engine;

namespace Game;

/// <summary>The models of those who last stood in the lobby: the title shows them before anybody is logged in.</summary>
static class LastParty
{
    const string SummonerKey = "LAST_SUMMONER";
    const string FriendsKey = "LAST_FRIENDS";

    /// <summary>Empty at the first start.</summary>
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
