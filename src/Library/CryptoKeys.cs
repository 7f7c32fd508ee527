namespace QizoUtilities;

/// <summary>Keys and secrets come from environment variables. None stands in the code, and nothing is enciphered without.</summary>
public static class CryptoKeys
{
    /// <summary>Key and initialisation vector of the string cipher, 32 bytes each, in base64.</summary>
    public static string Key() => Setting("RORAZ_CIPHER_KEY");
    public static string IV() => Setting("RORAZ_CIPHER_IV");

    internal static string Setting(string name) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } value
            ? value
            : throw new InvalidOperationException(name + " is not set");

    internal static byte[] Bytes(string base64, int length)
    {
        var bytes = new byte[length];
        return Convert.TryFromBase64String(base64, bytes, out int written) && written == length
            ? bytes : throw new InvalidOperationException($"A key of the cipher is not {length} bytes in base64");
    }
}
