using Engine;

namespace Game;

/// <summary>Units that are not on the field: reserves, and those that fell in the Croud Castle.</summary>
public sealed class RorazPool : Component
{
    public readonly List<Roraz> standbyRorazList = [];

    public void SetStandBy(Roraz roraz)
    {
        roraz.Node.SetActive(false);
        roraz.Node.SetParent(Node, keepWorld: true);
        if (!standbyRorazList.Contains(roraz)) standbyRorazList.Add(roraz);
    }

    /// <summary>Returns the first unit of that kind of monster.</summary>
    public Roraz? GetStandbyRoraz(CRorazData data) =>
        standbyRorazList.Find(roraz => roraz.RorazData.m_nKey == data.m_nKey);

    public void TransferStandbyRoraz(Roraz roraz, List<Roraz> target)
    {
        if (standbyRorazList.Remove(roraz)) target.Add(roraz);
    }
}
