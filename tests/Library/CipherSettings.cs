using System.Text;
using Library;

namespace Tests.Library;

/// <summary>Sets the encryption keys as environment variables while a test runs.</summary>
public sealed class CipherSettings : IDisposable
{
    // a published test vector for Rijndael with a 256-bit key and block
    const string Key = "2b7e151628aed2a6abf7158809cf4f3c762e7160f38b4da56a784d9045190cfe";
    const string Plain = "3243f6a8885a308d313198a2e03707344a4093822299f31d0082efa98ec4e6c8";
    public const string Cipher = "a49406115dfb30a40418aafa4869b7c6a886ff31602a7dd19c889dc64f7e4e7a";

    /// <summary>One block. The initialisation vector is chosen so that the cipher gets the published block.</summary>
    public const string Text = "exactly one block of letters 한";

    readonly Dictionary<string, string> settings = new()
    {
        ["RORAZ_CIPHER_KEY"] = Convert.ToBase64String(Convert.FromHexString(Key)),
        ["RORAZ_CIPHER_IV"] = Convert.ToBase64String([.. Convert.FromHexString(Plain).Zip(Encoding.UTF8.GetBytes(Text),
            (plain, letter) => (byte)(plain ^ letter))]),
        ["RORAZ_BYTES_KEY"] = Convert.ToBase64String(new byte[32]),
        ["RORAZ_BYTES_IV"] = Convert.ToBase64String(new byte[16]),
        ["RORAZ_ARCHIVE_SECRET"] = "secret",
    };

    public CipherSettings()
    {
        foreach (var (name, value) in settings) Environment.SetEnvironmentVariable(name, value);
    }

    public void Dispose()
    {
        foreach (var name in settings.Keys) Environment.SetEnvironmentVariable(name, null);
    }
}
