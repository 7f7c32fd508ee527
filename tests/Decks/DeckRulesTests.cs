/*
 * Checks which monsters may join under rules about class, attribute and grade. The first two tests
 * use Admitted, which offers a deck kind four monsters and joins the numbers of those it accepts,
 * as in "124". One sets the rule fields directly, while the other writes them as words in a CSV
 * file and takes them through the content tools into the loaded table. The last test tries a
 * fortress's limits on all combinations of two attributes, classes and grades.
 */
using System.Text.RegularExpressions;
using Content;
using Game;
using QZO.TBL;

namespace Tests.Data;

public sealed class DeckRulesTests : TempFolder
{
    /// <summary>Returns which monsters may join. The numbers 1 to 4 are their class, attribute and grade.</summary>
    static string Admitted(table_deckshop.Data.Values kind) => string.Concat(Enumerable.Range(1, 4)
        .Where(n => kind.Admits(new() { m_eClass = (ERorazClass)n, m_eAttribute = (EAttribute)n, m_nGrade = n })));

    /// <summary>
    /// Rule 0 admits only the required value, or everyone if that is 0. Rule 1 with 3 excludes
    /// class 3, but for grades it means 3 and above. Rule 2 with 3 admits no class, and for grades
    /// those below 3. Rules 1 and 2 without a value admit nobody.
    /// </summary>
    [Theory]
    //          rule, required value, admitted classes or attributes, admitted grades
    [InlineData(0, 0, "1234", "1234")]
    [InlineData(0, 3, "3", "3")]
    [InlineData(1, 3, "124", "34")]
    [InlineData(1, 0, "", "")]
    [InlineData(2, 3, "", "12")]
    [InlineData(2, 0, "", "")]
    [InlineData(3, 3, "", "")]
    public void A_rule_decides_which_monsters_may_join(
        byte rule, byte required, string admitted, string admittedGrades)
    {
        // Only one rule is set at a time; the other two stay 0 and admit everyone.
        Assert.Equal(admitted, Admitted(new() { _class_ctrl = rule, _class_type = required }));
        Assert.Equal(admitted, Admitted(new() { _attribute_ctrl = rule, _attribute_type = required }));
        Assert.Equal(admittedGrades, Admitted(new() { _grade_ctrl = rule, _grade = required }));
    }

    /// <summary>
    /// "3-" means below 3 and leaves out 3 itself, while "3+" includes it. In the last case
    /// !supporter leaves 1, 2 and 3, 2+ leaves 2 and 3, and !wood leaves 2.
    /// </summary>
    [Theory]
    //          class, grade, attribute
    [InlineData("supporter,,", "4")]
    [InlineData("!supporter,,", "123")]
    [InlineData(",3,", "3")]
    [InlineData(",3+,", "34")]
    [InlineData(",3-,", "12")]
    [InlineData(",,fire", "1")]
    [InlineData(",,!fire", "234")]
    [InlineData("!supporter,2+,!wood", "2")]
    public void Rules_are_written_as_words_in_the_content(string rules, string admitted)
    {
        // The rules contain two commas of their own and so fill the three columns class, grade and
        // attribute.
        Write("design/deck_kinds.csv",
            $"key,cost,class,grade,attribute,what,amount,price,ko,en,text_ko,text_en\n1007,0,{rules},,,coin 5,,,,\n");
        var design = new Design(folder);
        new DeckKindRule().Apply(design);
        TablesStep.Write(design, folder);
        table_deckshop.Loader.ReadTbl(folder);
        Assert.Equal(admitted, Admitted(table_deckshop.Data.GetItem(1007)!));
    }

    /// <summary>
    /// The result is a pattern in which a dot accepts either value. For 212 with rules 121,
    /// attribute must be 2, class anything but 1, and grade 2, which leaves only 222. A 0 in either
    /// text lifts the limit at that position.
    /// </summary>
    [Theory]
    //          a digit each for attribute, class and grade; their rules: 1 only these, 2 all others; admitted monsters
    [InlineData("200", "100", "2..")]
    [InlineData("200", "200", "1..")]
    [InlineData("020", "010", ".2.")]
    [InlineData("020", "020", ".1.")]
    [InlineData("002", "001", "..2")]
    [InlineData("002", "002", "..1")]
    [InlineData("212", "121", "222")]
    [InlineData("222", "000", "...")]
    [InlineData("000", "121", "...")]
    public void A_fortress_admits_by_attribute_class_and_grade(string required, string rules, string admitted)
    {
        var clan = new table_mahatribe.Data.Values { _Ipjang_type = required, _Ipjang_type_value = rules };
        var limit = EntryLimit.Of(clan);
        for (int attribute = 1; attribute <= 2; attribute++)
            for (int rorazClass = 1; rorazClass <= 2; rorazClass++)
                for (int grade = 1; grade <= 2; grade++)
                    Assert.Equal(Regex.IsMatch($"{attribute}{rorazClass}{grade}", admitted),
                        limit.Admits(new CBaseRoraz
                        {
                            m_eAttribute = (EAttribute)attribute, m_eClass = (ERorazClass)rorazClass, m_nGrade = grade,
                        }));
    }
}
