using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>Stands for a text that only has to be known again.</summary>
static class Digest
{
    public static string Of(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
