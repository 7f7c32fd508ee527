using System.Globalization;
using Engine;
using Game;

namespace Library;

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

    /// <summary>
    /// The first node of that name in the tree of root, root and inactive ones included; without a root, in the
    /// helper's own tree.
    /// </summary>
    public static Node? GetChildObj(string name, Node? root) => (root == null ? Inst.Node : root).FindBelow(name);

    /// <summary>The same; with bContained a part of the name is enough.</summary>
    public static Node? GetChildObj(Node? root, string name, bool contained) => contained
        ? Tree(root == null ? Inst.Node : root).FirstOrDefault(node => node.Name.Contains(name))
        : GetChildObj(name, root);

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
    public bool AddSpawnList(string name) => spawnList.Add(name);
    public bool IsExistSpawnList(string name) => spawnList.Contains(name);
    public void ClearSpawnList() => spawnList.Clear();
}
