using System.Globalization;
using Engine;
using Game;

namespace Library;

/// <summary>Helpers for the nodes of a scene. The instance is destroyed with its scene.</summary>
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
    /// Returns the first node with the given name in the tree of root, including root and inactive nodes. If root is
    /// null, searches the tree of <see cref="Inst"/>.
    /// </summary>
    public static Node? GetChildObj(string name, Node? root) => (root == null ? Inst.Node : root).FindBelow(name);

    /// <summary>Returns the first node with that name, or with a name that includes it if contained is true.</summary>
    public static Node? GetChildObj(Node? root, string name, bool contained) => contained
        ? Tree(root == null ? Inst.Node : root).FirstOrDefault(node => node.Name.Contains(name))
        : GetChildObj(name, root);

    /// <summary>Returns a node and all nodes below it, parents before children.</summary>
    static IEnumerable<Node> Tree(Node root) => root.Children.SelectMany(Tree).Prepend(root);

    /// <summary>Destroys all nodes of a tree except those named parentNm, which may be the parent itself.</summary>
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

    /// <summary>Formats a number with thousands separators, such as -1,234,567.</summary>
    public static string maskMoney(long field) => field.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Returns the remainder, with the sign of src. If the divisor is 0, returns src.</summary>
    public static int CalcRemainder(int src, int divideUnit) =>
        divideUnit switch { 0 => src, -1 => 0, _ => src % divideUnit }; // int.MinValue % -1 would overflow

    /// <summary>Returns the text unchanged: a string has no encoding to convert.</summary>
    public static string getEucKrString(string text) => text;

    /// <summary>Adds a name. Returns false if it is already in the list.</summary>
    public bool AddSpawnList(string name) => spawnList.Add(name);
    public bool IsExistSpawnList(string name) => spawnList.Contains(name);
    public void ClearSpawnList() => spawnList.Clear();
}
