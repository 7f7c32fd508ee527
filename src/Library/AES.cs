using System.Security.Cryptography;
using System.Text;
using Engine;
using Org.BouncyCastle.Crypto;
using Org.BouncyCastle.Crypto.Engines;
using Org.BouncyCastle.Crypto.Modes;
using Org.BouncyCastle.Crypto.Paddings;
using Org.BouncyCastle.Crypto.Parameters;

namespace QizoUtilities;

/// <summary>Encrypts texts with 256-bit Rijndael, and byte arrays with AES between random paddings.</summary>
public sealed class AES
{
    static byte[] _garbageData_1 = [], _garbageData_2 = [];

    readonly byte[] _key = CryptoKeys.Bytes(CryptoKeys.Setting("RORAZ_BYTES_KEY"), 32);
    readonly byte[] _IV = CryptoKeys.Bytes(CryptoKeys.Setting("RORAZ_BYTES_IV"), 16);

    static AES() => GenerateGarbageDatas();

    public static string EncryptString(string InputText) =>
        InputText == "" ? "" : Convert.ToBase64String(StringCipher(true).DoFinal(Encoding.UTF8.GetBytes(InputText)));

    /// <summary>Returns an empty text if the input cannot be decrypted with our key.</summary>
    public static string DecryptString(string InputText)
    {
        if (InputText == "") return "";
        var cipher = StringCipher(false);
        try { return Encoding.UTF8.GetString(cipher.DoFinal(Convert.FromBase64String(InputText))); }
        catch (Exception error) when (error is FormatException or CryptoException)
        {
            Logger.Error(error.Message);
            return "";
        }
    }

    static PaddedBufferedBlockCipher StringCipher(bool encipher)
    {
        var cipher = new PaddedBufferedBlockCipher(new CbcBlockCipher(new RijndaelEngine(256)), new Pkcs7Padding());
        cipher.Init(encipher,
            new ParametersWithIV(new KeyParameter(CryptoKeys.Bytes(CryptoKeys.Key(), 32)),
                CryptoKeys.Bytes(CryptoKeys.IV(), 32)));
        return cipher;
    }

    /// <summary>Encrypts a frame: length and bytes of a padding, length and bytes of the input, a padding.</summary>
    public byte[] AESEncrypt256(byte[] input)
    {
        using var aes = Aes.Create();
        aes.Key = _key;
        byte[] frame = [.. Length(_garbageData_1), .. _garbageData_1, .. Length(input), .. input, .. _garbageData_2];
        return aes.EncryptCbc(frame, _IV);
    }

    public byte[] AESDecrypt256(byte[] Input)
    {
        using var aes = Aes.Create();
        aes.Key = _key;
        var frame = aes.DecryptCbc(Input, _IV);
        int offset = 4 + ~BitConverter.ToInt32(frame);
        return frame.AsSpan(offset + 4, ~BitConverter.ToInt32(frame, offset)).ToArray();
    }

    /// <summary>Encodes a length as the frame stores it, with all bits inverted.</summary>
    static byte[] Length(byte[] bytes) => BitConverter.GetBytes(~bytes.Length);

    public static void GenerateGarbageDatas()
    {
        _garbageData_1 = RandomNumberGenerator.GetBytes(RandomNumberGenerator.GetInt32(2400, 3600));
        _garbageData_2 = RandomNumberGenerator.GetBytes(RandomNumberGenerator.GetInt32(2400, 3600));
    }
}
