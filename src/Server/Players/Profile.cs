using Game;

namespace Server;

/// <summary>Who a player is and how far they have come.</summary>
sealed class Profile
{
    /// <summary>Digest of the id by which the account logs in; the computer's players have none.</summary>
    public string Login = "";

    /// <summary>Text key of a name that the computer's players bear.</summary>
    public int NameKey;

    public string Name = "";
    public int Avatar, Level, Exp;
    public DateTime Created, LastLogin;

    /// <summary>Progress by the tutorial's number in requests.</summary>
    public Dictionary<int, int> Tutorials = [];

    public List<int> EventTutorials = [];

    /// <summary>Changes of lists that the player has not asked for, by which the client knows to fetch them again.</summary>
    public long MailChanges, FriendChanges, DictionaryChanges;

    public bool IsComputer => NameKey != 0;
    public string CalledName => IsComputer ? TableManager.GetString(NameKey) : Name;
}
