/*
 * Checks text encryption, byte encryption and password-protected archives by round trips, damaged
 * input and missing keys. The keys come from environment variables that CipherSettings sets when
 * the test object is built and clears in Dispose. Because xunit builds a new object for each test
 * case, one test's change to a key doesn't reach the next.
 */
using System.Text;
using Library;
using QizoUtilities;

namespace Tests.Library;

public class CipherTests : IDisposable
{
    readonly CipherSettings settings = new();

    public void Dispose() => settings.Dispose();

    [Fact]
    public void Texts_are_encrypted_in_blocks_of_256_bits()
    {
        // The text fills exactly 32 bytes, so padding adds a second block: 64 bytes, of which the
        // first 32 are the known cipher block.
        var cipher = Convert.FromBase64String(AES.EncryptString(CipherSettings.Text));
        Assert.Equal((64, CipherSettings.Cipher), (cipher.Length, Convert.ToHexStringLower(cipher[..32])));
        Assert.Equal(CipherSettings.Text, AES.DecryptString(Convert.ToBase64String(cipher)));
        // Byte 40 lies in the second block, so the change spoils the padding, and decryption
        // yields an empty text instead of an exception.
        cipher[40] ^= 1;
        Assert.Equal("", AES.DecryptString(Convert.ToBase64String(cipher)));
        Assert.Equal("", AES.DecryptString("no base64"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(100_000)]
    public void Encrypted_bytes_can_be_decrypted_although_the_padding_is_random(int count)
    {
        var bytes = new byte[count];
        Random.Shared.NextBytes(bytes);
        // Smallest size: 8 bytes of lengths + 2 × 2400 = 4808 more. Largest: 8 + 2 × 3599 + 16 for
        // filling = 7222.
        var cipher = new AES().AESEncrypt256(bytes);
        // two lengths and two paddings of 2400 to 3599 bytes, filled up to whole blocks
        Assert.InRange(cipher.Length, count + 4808, count + 7222);
        AES.GenerateGarbageDatas();
        Assert.Equal(bytes, new AES().AESDecrypt256(cipher));
    }

    [Fact]
    public void An_archive_can_only_be_opened_with_its_password()
    {
        var data = Encoding.UTF8.GetBytes(new string('x', 10_000));
        var archive = GameUtils.ZipData(data);
        Assert.InRange(archive.Length, 1, 500);
        Assert.Equal(data, GameUtils.UnzipData(archive, "secret"));
        Assert.ThrowsAny<Exception>(() => GameUtils.UnzipData(archive, "guess"));
        Assert.ThrowsAny<Exception>(() => GameUtils.UnzipData(archive, ""));
    }

    [Fact]
    public void Encryption_fails_without_a_complete_key()
    {
        Environment.SetEnvironmentVariable("RORAZ_CIPHER_KEY", Convert.ToBase64String(new byte[16]));
        Assert.Throws<InvalidOperationException>(() => AES.EncryptString(CipherSettings.Text));
        // Clears the variables early; the second call after the test only clears them again.
        settings.Dispose();
        Assert.Throws<InvalidOperationException>(() => AES.EncryptString(CipherSettings.Text));
        Assert.Throws<InvalidOperationException>(() => new AES());
        Assert.Throws<InvalidOperationException>(() => GameUtils.ZipData([1]));
    }
}
