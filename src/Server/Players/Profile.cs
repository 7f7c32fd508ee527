using Game;

namespace Server;

/// <summary>Who a player is and how far they have come.</summary>
[Stored("profile")]
sealed class Profile
{
    /// <summary>Digest of the id by which the account logs in.</summary>
    public string Login = "";

    public string Name = "";
    public int Avatar, Level, Exp;
    public DateTime Created, LastLogin;

    /// <summary>Progress by the tutorial's number in requests.</summary>
    public Dictionary<int, int> Tutorials = [];

    public List<int> EventTutorials = [];

    /// <summary>Earlier versions gave the hill of the lessons away; here it still waits for free land.</summary>
    public bool HasPackedHill;

    /// <summary>How often lists changed that the client fetches again when it hears of it, and how often before the login.</summary>
    public Dictionary<int, long> Changes = [], KnownChanges = [];

    public long NewChanges(ERefreshType list) =>
        Changes.GetValueOrDefault((int)list) is var changes && changes != KnownChanges.GetValueOrDefault((int)list) ? changes : 0;

    public bool HasName => Name != "";
}

/// <summary>The figures of the player's record page.</summary>
[Stored("record")]
sealed class Record : KingMyInfoVO;
