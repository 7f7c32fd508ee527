using System.Text.RegularExpressions;

namespace Game;

/// <summary>Korean grammar for texts into which words are filled.</summary>
public static partial class Hangul
{
    // Unicode orders syllables so that the final consonant changes first. It has 28 values; 0 stands for none.
    const int FinalCount = 28, None = 0, Rieul = 8;

    // Final consonant of each digit when it is read out: 영 일 이 삼 사 오 육 칠 팔 구.
    static readonly int[] digitFinals = [21, Rieul, None, 16, None, None, 1, Rieul, Rieul, None];

    /// <summary>
    /// Chooses the right form of particles that are written in both forms, as in 을(를). After foreign letters both
    /// remain.
    /// </summary>
    public static string ChooseParticles(string text) => BothForms().Replace(text, static match =>
    {
        var word = match.Groups[1].Value;
        var particle = match.Groups[2].Value;
        int final = char.IsAsciiDigit(word[0]) ? digitFinals[word[0] - '0'] : Final(word[0]);
        if (particle == "(으)로") return word + (final is None or Rieul ? "로" : "으로");
        return word + particle[final == None ? 2 : 0]; // 을(를): 를 after a vowel, otherwise 을
    });

    /// <summary>Returns a syllable without its final consonant.</summary>
    public static char RemoveFinalConsonant(char syllable) => (char)(syllable - Final(syllable));

    static int Final(char syllable) => (syllable - '가') % FinalCount;

    // Colour tags may be between the word and its particle.
    [GeneratedRegex(@"([가-힣0-9](?:\[(?:-|[0-9A-Fa-f]{6})\])*)(을\(를\)|이\(가\)|은\(는\)|과\(와\)|\(으\)로)")]
    private static partial Regex BothForms();
}
