namespace Game;

/// <summary>One group of the collection book. Its rewards are for owning it, for its highest grade and for its highest awakening.</summary>
public class CArchiveRoraz
{
    public int nKey, nClass;
    public readonly List<int> listRorazKey = [];
    public readonly bool[] bRewardAble = new bool[3], bRecvReward = new bool[3];
    public readonly int[] arrReward = new int[3];
}
