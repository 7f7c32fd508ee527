using System.Text.RegularExpressions;

namespace Game;

/// <summary>The grammar that Korean texts need where a word is filled in.</summary>
public static partial class Hangul
{
    const int Finals = 28, None = 0, Rieul = 8;

    // How each digit ends when it is read out: 영 일 이 삼 사 오 육 칠 팔 구.
    static readonly int[] digitFinals = [21, Rieul, None, 16, None, None, 1, Rieul, Rieul, None];

    /// <summary>Keeps the right form of particles that are written in both, as in 을(를). After foreign letters both stay.</summary>
    public static string ChooseParticles(string text) => BothForms().Replace(text, static match =>
    {
        var word = match.Groups[1].Value;
        var particle = match.Groups[2].Value;
        int final = char.IsAsciiDigit(word[0]) ? digitFinals[word[0] - '0'] : Final(word[0]);
        return word + (particle == "(으)로" ? final is None or Rieul ? "로" : "으로" : particle[final == None ? 2 : 0].ToString());
    });

    /// <summary>A syllable without its final consonant.</summary>
    public static char WithoutFinal(char syllable) => (char)(syllable - Final(syllable));

    static int Final(char syllable) => (syllable - '가') % Finals;

    // Colour tags may stand between the word and its particle.
    [GeneratedRegex(@"([가-힣0-9](?:\[(?:-|[0-9A-Fa-f]{6})\])*)(을\(를\)|이\(가\)|은\(는\)|과\(와\)|\(으\)로)")]
    private static partial Regex BothForms();
}
