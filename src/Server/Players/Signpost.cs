using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>Leads from a login or a name to the account that has it, so that nobody has to look through all of them.</summary>
[Stored("signpost")]
sealed class Signpost
{
    public long Account;

    /// <summary>The number under which the one for a text is stored.</summary>
    public static long Of(string text) =>
        BitConverter.ToInt64(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToUpperInvariant()))) & long.MaxValue;

    /// <summary>The account that has this login or name; 0 when nobody has it.</summary>
    public static long AccountOf(World world, string text)
    {
        long account = world.Read<Signpost>(Of(text)).Account;
        if (account != 0) world.Expect<Profile>(account);
        return account;
    }
}
