using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>Index entry from a login or name to its account, so that nobody has to search all profiles.</summary>
[Stored("signpost")]
sealed class AccountIndex
{
    public long Account;

    /// <summary>The owner number under which the entry for a text is stored. It ignores case.</summary>
    public static long KeyOf(string text) =>
        BitConverter.ToInt64(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToUpperInvariant()))) & long.MaxValue;

    /// <summary>Returns the sid of the account with this login or name; 0 if there is none.</summary>
    public static long AccountOf(World world, string text)
    {
        long account = world.Read<AccountIndex>(KeyOf(text)).Account;
        if (account != 0) world.Require<Profile>(account);
        return account;
    }
}
