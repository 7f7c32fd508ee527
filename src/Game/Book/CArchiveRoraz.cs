using QZO.TBL;

namespace Game;

/// <summary>
/// A group of monsters in the collection book. It has three rewards: for owning one, for its highest grade, and for
/// its highest awakening.
/// </summary>
/// <param name="entry">The player's record of the group; null if they have never owned one of it.</param>
public class CArchiveRoraz(table_dictionary.Data.Values row, AccountDictionaryVO? entry)
{
    public readonly int nKey = row._key;
    public readonly int nClass = row._roraz_class;
    public readonly List<int> listRorazKey = [.. row.Members()];
    public readonly int[] arrReward = [row._reward_key_1, row._reward_key_2, row._reward_key_3];
    public readonly bool[] bRewardAble = [entry?.initial > 0, entry?.max_grade > 0, entry?.max_awakening > 0];
    public readonly bool[] bRecvReward =
        [entry?.initial_recv > 0, entry?.max_grade_recv > 0, entry?.max_awakening_recv > 0];

    public bool IsMet => bRewardAble[0];
    public bool IsFullyGrown => bRewardAble[1];

    public bool IsPending(int reward) => bRewardAble[reward] && !bRecvReward[reward];
    public bool IsPending() => IsPending(0) || IsPending(1) || IsPending(2);
}
