using QZO.TBL;

namespace Game;

/// <summary>How experience becomes levels: for the pages that show it, and for the server that books it.</summary>
public static class Experience
{
    /// <summary>The player's level and experience after a gain. Each level counts from 0, and the last one takes no more.</summary>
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

    /// <summary>What a monster needs for its next awakening; 0 after the last.</summary>
    public static int ToAwaken(int group, int awakening) => table_roraz_exp.Data.GetItem(group * 10 + awakening + 1)?._next_exp ?? 0;
}
