namespace QizoUtilities;

/// <summary>Reads keys and secrets from environment variables, never from code. A missing one throws.</summary>
public static class CryptoKeys
{
    /// <summary>Key and initialisation vector of the text encryption, 32 bytes each, in base64.</summary>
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
            ? bytes : throw new InvalidOperationException($"An encryption key is not {length} bytes in base64");
    }
}
