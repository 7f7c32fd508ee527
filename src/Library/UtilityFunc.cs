using System.Globalization;
using Engine;

namespace Game;

/// <summary>Helpers around the nodes of a scene. Its instance lives and ends with the scene.</summary>
public sealed partial class UtilityFunc : Component
{
    static UtilityFunc? UtilityInst;

    readonly HashSet<string> spawnList = [];

    public static UtilityFunc Inst
    {
        get
        {
            if (UtilityInst == null) UtilityInst = Stage.Find<UtilityFunc>();
            if (UtilityInst == null) UtilityInst = new Node(nameof(UtilityFunc)).Add<UtilityFunc>();
            return UtilityInst;
        }
    }

    /// <summary>The first node of that name in the tree of root, root and inactive ones included; without a root, in the helper's own tree.</summary>
    public static Node? GetChildObj(string strName, Node? root) => (root == null ? Inst.Node : root).FindBelow(strName);

    /// <summary>The same; with bContained a part of the name is enough.</summary>
    public static Node? GetChildObj(Node? root, string strName, bool bContained) => bContained
        ? Tree(root == null ? Inst.Node : root).FirstOrDefault(node => node.Name.Contains(strName))
        : GetChildObj(strName, root);

    /// <summary>A node and all below it, parents before children.</summary>
    static IEnumerable<Node> Tree(Node root) => root.Children.SelectMany(Tree).Prepend(root);

    /// <summary>Destroys the whole tree, save what is named parentNm: give the parent's own name to keep it.</summary>
    public static void DestroyAllChild(string parentNm, Node parentObj)
    {
        foreach (var node in Tree(parentObj).Where(node => node.Name != parentNm).ToList()) node.Destroy();
    }

    public static void DeActivateChildren(string parentNm, Node parentObj)
    {
        foreach (var node in Tree(parentObj).Where(node => node.Name != parentNm).ToList()) node.SetActive(false);
    }

    public static void ActivateAll(Node parentObj)
    {
        foreach (var node in Tree(parentObj).ToList()) node.SetActive(true);
    }

    /// <summary>The number with its thousands apart: -1,234,567.</summary>
    public static string maskMoney(long field) => field.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>The remainder with the sign of src; dividing by nothing leaves it whole.</summary>
    public static int CalcRemainder(int src, int divideUnit) => divideUnit switch { 0 => src, -1 => 0, _ => src % divideUnit };

    public static string getEucKrString(string text) => text;

    /// <summary>False when the name is there already.</summary>
    public bool AddSpawnList(string strName) => spawnList.Add(strName);
    public bool IsExistSpawnList(string strName) => spawnList.Contains(strName);
    public void ClearSpawnList() => spawnList.Clear();
}
