/*
 * Reports each row with an empty word, since every string contains the empty one.
 */
namespace Content;

sealed class BannedWordsAreNotEmpty : ICheck
{
    public IEnumerable<string> Run(Design design) =>
        from word in design["Table_Ban"].Rows
        where word["van_name"] == ""
        select word.Problem("is empty, so every nickname would be refused");
}
