using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>The tree of a territory: green when it is somebody's, dark while Diri keeps the land.</summary>
public class KolvaTree : GroundThing
{
    public const string Green = "pr_kolvatree";
    public const string Dark = "pr_kolvatree_dark";
    const string Fruit = "pr_kolva", DarkFruit = "pr_nevia", Branch = "fruit_";
    const float Scale = 5, FruitScale = 1.2f, Swelling = 0.4f, FruitAfterFruit = 0.08f;

    readonly List<Figure> fruit = [];
    Node? veil, glitter;
    bool isDark;

    protected override GameSoundManager.GameSound Arrival => GameSoundManager.GameSound.ef_zz1;

    public bool HasFruit => fruit.Count > 0;
    public bool IsHidden => veil != null;

    public static KolvaTree Create(Node? parent, Vector3 place, bool isDark = false)
    {
        var tree = Create<KolvaTree>(parent, place, isDark ? Dark : Green, Scale);
        tree.isDark = isDark;
        tree.Node.LocalEuler = new(0, 180, 0);
        tree.ShowFruit(isDark);
        return tree;
    }

    /// <summary>The Kolva that hang on it. Trees that share an area bear fewer each.</summary>
    public static int Yield(int others) => Math.Max(1, SystemValues.HarvestKolva - SystemValues.HarvestLossPerTree * others);

    public static int SecondsToRipen(AccountZoneObjVO tree) => SystemValues.HarvestMinutes * 60 - CommonUtil.GetLastTime(tree.harvest_time);

    /// <summary>Trunk and crown: what is seen beside the trunk can be tapped too.</summary>
    protected override void AddShapes(float across)
    {
        AddBox(across / 3, 0, Height / 2);
        AddBox(across, Height / 2, Height);
    }

    protected override void Arrived() => Show("ef_kolvatreeon").DestroyAfter(2);

    /// <summary>To its owner a hidden tree is a ghost in a haze.</summary>
    public void SetHidden(bool isHidden)
    {
        if (veil != null && !isHidden) veil.Destroy();
        else if (veil == null && isHidden) veil = Show("ef_kolvatreehide");
        foreach (var part in fruit.Append(figure)) part.SetTint(new(255, 255, 255, (byte)(isHidden ? 128 : 255)));
    }

    /// <summary>Fruit swell one after another, and shrink away when they are picked.</summary>
    public void ShowFruit(bool isShow)
    {
        if (isShow == HasFruit) return;
        foreach (var picked in fruit) Tween.Scale(picked.Node, default, Swelling).With(Ease.InCubic).Then(picked.Node.Destroy);
        fruit.Clear();
        if (glitter != null) glitter.Destroy();
        if (!isShow) return;
        if (!isDark) glitter = Show("ef_kolvatreeripe");
        foreach (var branch in figure.Parts.Where(static part => part.Name.StartsWith(Branch, StringComparison.Ordinal)))
        {
            var one = ResourceManager.LoadAttackOfBrakkaResources(isDark ? DarkFruit : Fruit, branch)!;
            one.LocalPosition = new(0, -0.2f, 0);
            Tween.Scale(one, new(FruitScale), Swelling).From(default).After(fruit.Count * FruitAfterFruit).With(Ease.OutBack);
            fruit.Add(one.Get<Figure>()!);
        }
        SetHidden(IsHidden);
    }

    /// <summary>Picks the fruit in a shower of leaves.</summary>
    public void Harvest()
    {
        if (HasFruit) Arrived();
        ShowFruit(false);
    }
}
