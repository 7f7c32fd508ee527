/*
 * Checks the wording of texts in Korean and English. Hangul.ChooseParticles and
 * CommonUtil.ChoosePlurals are given literal sentences and must resolve the alternatives in them,
 * while descriptions and the guide are looked up with Text in the table_string of the shared
 * Design.
 */
using Content;
using Game;

namespace Tests;

public sealed class WordingTests
{
    static readonly Design design = RealTables.Design;

    /// <summary>
    /// The sound before the particle decides: 망치 ends in a vowel and takes 를, 물약 in a consonant and
    /// takes 과. A final ㄹ takes 로 like a vowel, as in 샘물로. Digits go by their Korean reading, so 30
    /// (삼십) takes 을. The closing colour tag is passed over, and after Latin letters both forms
    /// stay.
    /// </summary>
    [Theory]
    [InlineData("망치을(를) 받았어요.", "망치를 받았어요.")]
    [InlineData("황금알이(가) 없으면 샘물은(는) 물약과(와)", "황금알이 없으면 샘물은 물약과")]
    [InlineData("콜바(으)로 샘물(으)로 확장권(으)로", "콜바로 샘물로 확장권으로")]
    [InlineData("[FFD34E]카드[-]은(는) 2을(를) 30을(를) 7(으)로", "[FFD34E]카드[-]는 2를 30을 7로")]
    [InlineData("Mara을(를)", "Mara을(를)")]
    public void A_Korean_particle_fits_the_word_before_it(string text, string expected) =>
        Assert.Equal(expected, Hangul.ChooseParticles(text));

    /// <summary>
    /// A key is the start of a block in SheetTexts plus a number within it. Some texts keep
    /// placeholders such as {0}, others already contain their numbers.
    /// </summary>
    [Theory]
    [InlineData(SheetTexts.LeaderText + 26, "아군 모두 기절하지 않고 매혹되지 않는다.", "The whole team is immune to stuns and charms.")]
    [InlineData(SheetTexts.LeaderText + 17, "체력이 절반 아래면 피해를 {0}% 더 주고 추가 방어력을 {1}% 얻는다.",
        "Below half health, it deals {0}% more damage and has {1}% extra defence.")]
    [InlineData(SheetTexts.LeaderText + 20, "일반 공격으로 치명타를 입히면 상대가 침묵한다. 리더는 치명타 확률이 {0}% 오른다.",
        "On a critical hit with a normal attack, the enemy is silenced. The leader has {0}% more critical chance.")]
    [InlineData(SheetTexts.LeaderText + 18, "맞았을 때 가끔 상대가 {0}초 동안 느려진다.",
        "Now and then when the leader is struck, the enemy is slowed for {0} s.")]
    [InlineData(SheetTexts.LeaderText + CommonUtil.HelperBonusTextOffset + 21,
        "스킬을 쓰면 아군 모두 도우미 최대 체력의 {0}%만큼 회복한다.",
        "After its skill, the whole team regains {0}% of the helper's full health.")]
    [InlineData(SheetTexts.DeckSetText + 101, "아군 모두 16% 더 빨리 공격한다. 제단, 친선전, 절대 순위전에서는 효과가 없다.",
        "The whole team attacks 16% faster. No effect at the altar or in friendly and ranking battles.")]
    [InlineData(SheetTexts.ItemText + 1160022, "공격력 +12%, 치명타 확률 +6%", "Attack +12%, critical chance +6%")]
    public void Descriptions_of_effects_are_composed_from_the_sheets(int key, string ko, string en) =>
        Assert.Equal((ko, en), Text(key));

    [Fact]
    public void The_guide_names_the_goods_that_open_a_dungeon()
    {
        // all are opened with hearts
        Assert.All(design["table_mahatribe"].Rows, dungeon => Assert.Equal(2, dungeon.Int("dungeon_opne_type")));
        // The guide must spell the hearts just as text 209 does in both languages, so renaming
        // them there means changing the guide too.
        var guide = Text(9161);
        var hearts = Text(209);
        Assert.Contains(hearts.Ko, guide.Ko);
        Assert.Contains(hearts.En, guide.En);
    }

    static (string Ko, string En) Text(int key)
    {
        var row = design["table_string"].Find(key)!;
        return (row["ko_KR"], row["en_US"]);
    }

    /// <summary>
    /// The whole number decides, not its last digit, so 21 and 1,001 take the plural. Each (s) goes
    /// by the nearest number before it, even with words between them.
    /// </summary>
    [Theory]
    [InlineData("1 day(s) left", "1 day left")]
    [InlineData("21 day(s) left", "21 days left")]
    [InlineData("1,001 block(s), 1 more altar battle(s)", "1,001 blocks, 1 more altar battle")]
    [InlineData("You found 1 Heart(s)! You collected 1,001 Coin(s)!", "You found 1 Heart! You collected 1,001 Coins!")]
    public void A_plural_fits_the_number_before_it(string text, string expected) =>
        Assert.Equal(expected, CommonUtil.ChoosePlurals(text));
}
