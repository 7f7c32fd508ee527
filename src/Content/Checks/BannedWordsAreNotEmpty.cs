namespace Content;

sealed class BannedWordsAreNotEmpty : ICheck
{
    public IEnumerable<string> Run(Design design) =>
        from word in design["Table_Ban"].Rows
        where word["van_name"] == ""
        select word.Problem("is an empty word, which would refuse every name");
}
