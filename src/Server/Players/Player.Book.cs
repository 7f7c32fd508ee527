using Game;
using QZO.TBL;

namespace Server;

/// <summary>The collection book: an entry for each kind of monster that the player has ever had.</summary>
[Stored("book")]
sealed class Book
{
    public List<AccountDictionaryVO> List = [];
}

sealed partial class Player
{
    /// <summary>
    /// Adds a monster to the collection book, and marks its highest grade and awakening when they are reached. There
    /// are as many awakenings as grades.
    /// </summary>
    public void AddToBook(int monster, int awakening = 0)
    {
        if (table_dictionary.Data._list.Find(page => page._key / 10 == monster / 10) is not { } page) return;
        var book = Edit<Book>();
        var entry = book.List.Find(entry => entry.dic_key == page._key);
        if (entry == null)
            book.List.Add(entry = new() { account_sid = Sid, dic_key = page._key, reg_date = FormatTime(now) });
        var kind = TableManager.GetRoraz(monster)!;
        int grade = kind._grade == kind._max_grade ? 1 : entry.max_grade;
        int awake = awakening >= kind._max_grade ? 1 : entry.max_awakening;
        if ((entry.initial, entry.max_grade, entry.max_awakening) == (1, grade, awake)) return;
        entry.initial = 1;
        entry.max_grade = grade;
        entry.max_awakening = awake;
        MarkChanged(ERefreshType.DIC_RORAZ);
    }
}
