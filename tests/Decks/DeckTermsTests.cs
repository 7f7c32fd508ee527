/*
 * Checks which classes, attributes and grades the terms of a deck kind admit, by offering it
 * monsters 1 to 4 and joining the accepted numbers into a text.
 */
using Game;
using QZO.TBL;

namespace Tests.Data;

public sealed class DeckTermsTests
{
    /// <summary>
    /// Classes and attributes are compared for equality but grades by order, so the same terms give
    /// different results: 1 with 3 admits "124" by class and "34" by grade.
    /// </summary>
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

        static string Admitted(table_deckshop.Data.Values kind) => string.Concat(Enumerable.Range(1, 4)
            .Where(n => kind.Admits(new() { m_eClass = (ERorazClass)n, m_eAttribute = (EAttribute)n, m_nGrade = n })));
    }
}
