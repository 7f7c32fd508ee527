namespace Game;

public enum EAbsRankingMsgTerms
{
    Rank_Minus_1, Rank_Enter_List, Rank_Entry_100, Rank_Entry_50, Rank_Entry_10, Rank_Entry_1,
    Rank_Battle_Lose, Rank_Battle_Win_Rank_Down,
}

/// <summary>
/// News about the absolute ranking for the altar's pages. Each is shown only once, except for the consolation, which
/// follows every defeat. A milestone becomes news again after the player has reached the one below it.
/// </summary>
public sealed class AbsoluteRankingNews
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

    readonly HashSet<EAbsRankingMsgTerms> pending = [], announced = [];

    public void AfterAltarBattle(int winsMissing)
    {
        if (winsMissing == 1) pending.Add(EAbsRankingMsgTerms.Rank_Minus_1);
        else if (winsMissing <= 0)
        {
            pending.Remove(EAbsRankingMsgTerms.Rank_Minus_1);
            pending.Add(EAbsRankingMsgTerms.Rank_Enter_List);
        }
    }

    /// <param name="oldRank">The rank before the battle; 0 if unranked.</param>
    public void AfterRankBattle(bool won, int oldRank, int newRank)
    {
        pending.Remove(EAbsRankingMsgTerms.Rank_Battle_Lose); // a win cancels the consolation for a defeat
        if (!won)
        {
            pending.Add(EAbsRankingMsgTerms.Rank_Battle_Lose);
            announced.Remove(EAbsRankingMsgTerms.Rank_Battle_Lose);
        }
        else if (oldRank != 0 && newRank > oldRank) pending.Add(EAbsRankingMsgTerms.Rank_Battle_Win_Rank_Down);
        else if (newRank is > 0 and <= AltarRules.AbsoluteRankingSize)
        {
            var reached = oldRank == 0 || newRank > 50 ? EAbsRankingMsgTerms.Rank_Entry_100
                : newRank > 10 ? EAbsRankingMsgTerms.Rank_Entry_50
                : newRank > 1 ? EAbsRankingMsgTerms.Rank_Entry_10
                : EAbsRankingMsgTerms.Rank_Entry_1;
            pending.Add(reached);
            if (reached != EAbsRankingMsgTerms.Rank_Entry_1)
            {
                // the next milestone is news again when it is reached
                announced.Remove(reached + 1);
                pending.Remove(reached + 1);
            }
        }
    }

    /// <summary>Returns the text of the first of these news that is due, and marks it as shown; or null.</summary>
    public int? Take(params ReadOnlySpan<EAbsRankingMsgTerms> terms)
    {
        foreach (var term in terms)
        {
            if (!pending.Contains(term) || announced.Contains(term)) continue;
            pending.Remove(term);
            announced.Add(term);
            return texts[term];
        }
        return null;
    }
}
