namespace Game;

public enum EAbsRankingMsgTerms
{
    Rank_Minus_1, Rank_Enter_List, Rank_Entry_100, Rank_Entry_50, Rank_Entry_10, Rank_Entry_1, Rank_Battle_Lose, Rank_Battle_Win_Rank_Down,
}

/// <summary>
/// What the altar's pages have to tell of the absolute ranking. A piece of news is told once, until the player has
/// moved on.
/// </summary>
public sealed class RankNews
{
    [Text]
    static readonly Dictionary<EAbsRankingMsgTerms, int> texts = new()
    {
        [EAbsRankingMsgTerms.Rank_Minus_1] = 9010,
        [EAbsRankingMsgTerms.Rank_Enter_List] = 9020,
        [EAbsRankingMsgTerms.Rank_Entry_100] = 9030,
        [EAbsRankingMsgTerms.Rank_Entry_50] = 9040,
        [EAbsRankingMsgTerms.Rank_Entry_10] = 9050,
        [EAbsRankingMsgTerms.Rank_Entry_1] = 9060,
        [EAbsRankingMsgTerms.Rank_Battle_Lose] = 9070,
        [EAbsRankingMsgTerms.Rank_Battle_Win_Rank_Down] = 9080,
    };

    readonly HashSet<EAbsRankingMsgTerms> pending = [], told = [];

    public void AfterAltarBattle(int winsMissing)
    {
        if (winsMissing == 1) pending.Add(EAbsRankingMsgTerms.Rank_Minus_1);
        else if (winsMissing <= 0)
        {
            pending.Remove(EAbsRankingMsgTerms.Rank_Minus_1);
            pending.Add(EAbsRankingMsgTerms.Rank_Enter_List);
        }
    }

    /// <param name="old">0 for no place.</param>
    public void AfterRankBattle(bool won, int old, int nNew)
    {
        pending.Remove(EAbsRankingMsgTerms.Rank_Battle_Lose); // a victory after it needs no consolation
        if (!won)
        {
            pending.Add(EAbsRankingMsgTerms.Rank_Battle_Lose);
            told.Remove(EAbsRankingMsgTerms.Rank_Battle_Lose);
        }
        else if (old != 0 && nNew > old) pending.Add(EAbsRankingMsgTerms.Rank_Battle_Win_Rank_Down);
        else if (nNew is > 0 and <= AltarRules.Places)
        {
            var reached = old == 0 || nNew > 50 ? EAbsRankingMsgTerms.Rank_Entry_100 : nNew > 10 ? EAbsRankingMsgTerms.Rank_Entry_50
                : nNew > 1 ? EAbsRankingMsgTerms.Rank_Entry_10 : EAbsRankingMsgTerms.Rank_Entry_1;
            pending.Add(reached);
            if (reached != EAbsRankingMsgTerms.Rank_Entry_1)
            {
                // the next height is news again, once it is reached anew
                told.Remove(reached + 1);
                pending.Remove(reached + 1);
            }
        }
    }

    /// <summary>The text of the first of these that waits; from now on it has been told.</summary>
    public int? Take(params ReadOnlySpan<EAbsRankingMsgTerms> terms)
    {
        foreach (var term in terms)
            if (pending.Contains(term) && told.Add(term) && pending.Remove(term)) return texts[term];
        return null;
    }
}
