/*
 * Converts text and bytes for storage or transfer: Base64, an MD5 digest in lower-case hex, and
 * encrypted ZIP archives. UnzipData reads what ZipData made if it is given the same secret.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using ICSharpCode.SharpZipLib.Zip;

namespace QizoUtilities;

public static partial class GameUtils
{
    public static string Base64Encoding(string EncodingText, Encoding? encoding = null) =>
        Convert.ToBase64String((encoding ?? Encoding.UTF8).GetBytes(EncodingText));

    /// <summary>
    /// Needs the encoding that was used for encoding the text; input that isn't Base64 throws.
    /// </summary>
    public static string Base64Decoding(string DecodingText, Encoding? encoding = null) =>
        (encoding ?? Encoding.UTF8).GetString(Convert.FromBase64String(DecodingText));

    /// <summary>
    /// Surrounding spaces are ignored. "QUJD" passes, "QUJ" fails on its length, and an empty text
    /// passes.
    /// </summary>
    public static bool IsBase64String(string s) =>
        s.Trim() is var text && text.Length % 4 == 0 && Base64Pattern().IsMatch(text);

    [GeneratedRegex(@"^[a-zA-Z0-9\+/]*={0,3}$")]
    private static partial Regex Base64Pattern();

    public static string getMd5Hash(string input) =>
        Convert.ToHexStringLower(MD5.HashData(Encoding.Default.GetBytes(input)));

    /// <summary>Packs data into a ZIP archive that is encrypted with the archive secret.</summary>
    public static byte[] ZipData(byte[] data)
    {
        var archive = new MemoryStream();
        using (var zip = new ZipOutputStream(archive) { Password = CryptoKeys.Setting("RORAZ_ARCHIVE_SECRET") })
        {
            zip.SetLevel(9);
            zip.PutNextEntry(new ZipEntry("data") { DateTime = DateTime.Now });
            zip.Write(data);
        }
        // Read only after the using block, because disposing the ZIP stream writes the directory
        // at the archive's end. ToArray still works on the closed memory stream.
        return archive.ToArray();
    }

    /// <summary>Returns the contents of all entries, one after the other.</summary>
    public static byte[] UnzipData(byte[] archive, string secret)
    {
        using var zip = new ZipInputStream(new MemoryStream(archive)) { Password = secret == "" ? null : secret };
        // CopyTo stops at the end of the current entry, and GetNextEntry moves on to the next.
        var data = new MemoryStream();
        while (zip.GetNextEntry() is not null) zip.CopyTo(data);
        return data.ToArray();
    }
}
