using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>Hashes a text that only has to be recognised later, such as a login id or a request.</summary>
static class Digest
{
    public static string Of(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
