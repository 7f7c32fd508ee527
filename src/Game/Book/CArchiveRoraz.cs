using QZO.TBL;

namespace Game;

/// <summary>
/// An entry of the collection book: one kind of monster in all its grades. It has three rewards: for owning one, for
/// its highest grade, and for its highest awakening.
/// </summary>
/// <param name="entry">The player's record of this kind; null if they have never owned one.</param>
public class CArchiveRoraz(table_dictionary.Data.Values row, AccountDictionaryVO? entry)
{
    public readonly int nKey = row._key;
    public readonly int nClass = row._roraz_class;
    public readonly List<int> listRorazKey = [.. row.Members()];
    public readonly int[] arrReward = [row._reward_key_1, row._reward_key_2, row._reward_key_3];
    /// <summary>Which of the three rewards the player has earned.</summary>
    public readonly bool[] bRewardAble = [entry?.initial > 0, entry?.max_grade > 0, entry?.max_awakening > 0];
    /// <summary>Which of the three rewards the player has received.</summary>
    public readonly bool[] bRecvReward =
        [entry?.initial_recv > 0, entry?.max_grade_recv > 0, entry?.max_awakening_recv > 0];

    /// <summary>True if the player has ever owned one.</summary>
    public bool IsMet => bRewardAble[0];
    public bool IsFullyGrown => bRewardAble[1];

    /// <summary>True if a reward, from 0 to 2, is earned but not received yet.</summary>
    public bool CanCollect(int reward) => bRewardAble[reward] && !bRecvReward[reward];
    public bool CanCollect() => CanCollect(0) || CanCollect(1) || CanCollect(2);
}
