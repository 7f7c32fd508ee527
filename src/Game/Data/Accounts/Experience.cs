using QZO.TBL;

namespace Game;

/// <summary>Converts experience into levels, both for the pages and for the server.</summary>
public static class Experience
{
    /// <summary>
    /// Returns the player's level and experience after a gain. Experience starts at 0 in each level, and the last
    /// level takes none.
    /// </summary>
    public static (int Level, int Exp) Gain(int level, int exp, long gained)
    {
        if (TableManager.GetAccountLevel(level) is null) return (level, exp);
        gained += exp;
        for (; TableManager.GetAccountLevel(level + 1) is not null; level++)
        {
            int needed = TableManager.GetAccountLevel(level)!._next_exp;
            if (gained < needed) return (level, (int)gained);
            gained -= needed;
        }
        return (level, 0);
    }

    /// <summary>Returns the experience that a monster needs for its next awakening; 0 after the last one.</summary>
    public static int ToAwaken(int group, int awakening) =>
        table_roraz_exp.Data.GetItem(group * 10 + awakening + 1)?._next_exp ?? 0;
}
