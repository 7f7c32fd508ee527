using System.Text.RegularExpressions;
using Content;
using Game;
using QZO.TBL;

namespace Tests.Data;

public sealed class DeckRulesTests : TempFolder
{
    /// <summary>Who of 1 to 4 may join, by the number of their class, attribute and grade.</summary>
    static string Admitted(table_deckshop.Data.Values kind) => string.Concat(Enumerable.Range(1, 4)
        .Where(n => kind.Admits(new() { m_eClass = (ERorazClass)n, m_eAttribute = (EAttribute)n, m_nGrade = n })));

    [Theory]
    //          terms, named, who is admitted of 1 to 4 by class or attribute, and by grade
    [InlineData(0, 0, "1234", "1234")]
    [InlineData(0, 3, "3", "3")]
    [InlineData(1, 3, "124", "34")]
    [InlineData(1, 0, "", "")]
    [InlineData(2, 3, "", "12")]
    [InlineData(2, 0, "", "")]
    [InlineData(3, 3, "", "")]
    public void Terms_name_who_may_join(byte terms, byte named, string others, string grades)
    {
        Assert.Equal(others, Admitted(new() { _class_ctrl = terms, _class_type = named }));
        Assert.Equal(others, Admitted(new() { _attribute_ctrl = terms, _attribute_type = named }));
        Assert.Equal(grades, Admitted(new() { _grade_ctrl = terms, _grade = named }));
    }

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
    public void Terms_are_authored_in_words(string terms, string admitted)
    {
        Write("design/deck_kinds.csv",
            $"key,cost,class,grade,attribute,what,amount,price,ko,en,text_ko,text_en\n1007,0,{terms},,,coin 5,,,,\n");
        var design = new Design(folder);
        new DeckKindRule().Apply(design);
        TablesStep.Write(design, folder);
        table_deckshop.Loader.ReadTbl(folder);
        Assert.Equal(admitted, Admitted(table_deckshop.Data.GetItem(1007)!));
    }

    [Theory]
    //          a digit each for attribute, class and grade; their terms: 1 only those, 2 all others; who may enter
    [InlineData("200", "100", "2..")]
    [InlineData("200", "200", "1..")]
    [InlineData("020", "010", ".2.")]
    [InlineData("020", "020", ".1.")]
    [InlineData("002", "001", "..2")]
    [InlineData("002", "002", "..1")]
    [InlineData("212", "121", "222")]
    [InlineData("222", "000", "...")]
    [InlineData("000", "121", "...")]
    public void A_fortress_admits_by_attribute_class_and_grade(string named, string terms, string admitted)
    {
        var limit = EntryLimit.Of(new table_mahatribe.Data.Values { _Ipjang_type = named, _Ipjang_type_value = terms });
        for (int attribute = 1; attribute <= 2; attribute++)
            for (int kind = 1; kind <= 2; kind++)
                for (int grade = 1; grade <= 2; grade++)
                    Assert.Equal(Regex.IsMatch($"{attribute}{kind}{grade}", admitted),
                        limit.Admits(new CBaseRoraz
                        {
                            m_eAttribute = (EAttribute)attribute, m_eClass = (ERorazClass)kind, m_nGrade = grade,
                        }));
    }
}
