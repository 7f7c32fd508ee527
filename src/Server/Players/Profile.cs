using Game;

namespace Server;

/// <summary>A player's name, level and progress in the lessons.</summary>
[Stored("profile")]
sealed class Profile
{
    /// <summary>The <see cref="Digest"/> of the id with which the client logs in.</summary>
    public string Login = "";

    public string Name = "";
    public int Avatar, Level, Exp;
    public DateTime Created, LastLogin;

    /// <summary>The progress in each tutorial, by the types of <see cref="ReqTutorial"/>.</summary>
    public Dictionary<int, int> Tutorials = [];

    /// <summary>The lessons of <see cref="ReqEventTutorial"/> that are done.</summary>
    public List<int> EventTutorials = [];

    /// <summary>True if the player still has to get the hill that lessons of earlier versions gave away.</summary>
    public bool HasPackedHill;

    /// <summary>
    /// How often each list has changed, by <see cref="ERefreshType"/>: now, and at the last login. If the number is
    /// new, the client loads the list again.
    /// </summary>
    public Dictionary<int, long> Changes = [], KnownChanges = [];

    public long NewChanges(ERefreshType list) =>
        Changes.GetValueOrDefault((int)list) is var changes && changes != KnownChanges.GetValueOrDefault((int)list) ? changes : 0;

    public bool HasName => Name != "";
}

/// <summary>The figures of the player's record page.</summary>
[Stored("record")]
sealed class Record : KingMyInfoVO;
