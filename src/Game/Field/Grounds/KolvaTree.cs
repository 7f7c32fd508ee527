using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>The tree of a territory: green if the land has an owner, dark if it is Diri's.</summary>
public class KolvaTree : ZoneObject
{
    public const string Green = "pr_kolvatree";
    public const string Dark = "pr_kolvatree_dark";
    const string Fruit = "pr_kolva", DarkFruit = "pr_nevia", BranchPrefix = "fruit_";
    const float Scale = 5, FruitScale = 1.2f, GrowSeconds = 0.4f, FruitInterval = 0.08f;

    readonly List<Figure> fruit = [];
    Node? haze, glitter;
    bool isDark;

    protected override GameSoundManager.GameSound RisenSound => GameSoundManager.GameSound.ef_zz1;

    public bool HasFruit => fruit.Count > 0;
    public bool IsHidden => haze != null;

    public static KolvaTree Create(Node? parent, Vector3 position, bool isDark = false)
    {
        var tree = Create<KolvaTree>(parent, position, isDark ? Dark : Green, Scale);
        tree.isDark = isDark;
        tree.Node.LocalEuler = new(0, 180, 0);
        tree.ShowFruit(isDark);
        return tree;
    }

    /// <summary>Returns how much Kolva a tree bears. Each other tree in the area reduces it.</summary>
    public static int Yield(int otherTrees) =>
        Math.Max(1, SystemValues.HarvestKolva - SystemValues.HarvestLossPerTree * otherTrees);

    /// <summary>Returns the seconds until a tree has ripe fruit; 0 or less if it has some already.</summary>
    public static int SecondsToRipen(AccountZoneObjVO tree) =>
        SystemValues.HarvestMinutes * 60 - CommonUtil.GetLastTime(tree.harvest_time);

    /// <summary>Adds colliders for trunk and crown, so that things beside the trunk can be tapped as well.</summary>
    protected override void AddShapes(float width)
    {
        AddBox(width / 3, 0, Height / 2);
        AddBox(width, Height / 2, Height);
    }

    protected override void OnRisen() => ShowFallingLeaves();

    void ShowFallingLeaves() => ShowEffect("ef_kolvatreeon").DestroyAfter(2);

    /// <summary>Shows a hidden tree as its owner sees it: half transparent, in a haze.</summary>
    public void SetHidden(bool isHidden)
    {
        if (haze != null && !isHidden) haze.Destroy();
        else if (haze == null && isHidden) haze = ShowEffect("ef_kolvatreehide");
        foreach (var part in fruit.Append(figure)) part.SetTint(new(255, 255, 255, (byte)(isHidden ? 128 : 255)));
    }

    /// <summary>Lets fruit grow one after another, or shrink away when they are picked.</summary>
    public void ShowFruit(bool isShow)
    {
        if (isShow == HasFruit) return;
        foreach (var picked in fruit)
            Tween.Scale(picked.Node, default, GrowSeconds).With(Ease.InCubic).Then(picked.Node.Destroy);
        fruit.Clear();
        if (glitter != null) glitter.Destroy();
        if (!isShow) return;
        if (!isDark) glitter = ShowEffect("ef_kolvatreeripe");
        foreach (var branch in figure.Parts
            .Where(static part => part.Name.StartsWith(BranchPrefix, StringComparison.Ordinal)))
        {
            var node = ResourceManager.LoadAttackOfBrakkaResources(isDark ? DarkFruit : Fruit, branch)!;
            node.LocalPosition = new(0, -0.2f, 0);
            Tween.Scale(node, new(FruitScale), GrowSeconds).From(default).After(fruit.Count * FruitInterval)
                .With(Ease.OutBack);
            fruit.Add(node.Get<Figure>()!);
        }
        SetHidden(IsHidden); // tints the new fruit like the tree
    }

    /// <summary>Removes the fruit, with an effect of falling leaves.</summary>
    public void Harvest()
    {
        if (HasFruit) ShowFallingLeaves();
        ShowFruit(false);
    }
}
