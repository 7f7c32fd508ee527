using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows models inside the interface: each has a camera of its own, which draws it into its picture.</summary>
public sealed class UIModelCreator : SingletonBehaviour<UIModelCreator>
{
    /// <summary>So far apart that no camera sees the model of another.</summary>
    const float Apart = 100;

    sealed record Booth(int Place, Node Node, Node Model, Camera Camera);

    readonly List<Booth> booths = [];
    readonly List<RenderTarget> spares = [];

    /// <summary>Shows a summoner with the weapon that belongs to him.</summary>
    public Node? CreateCharacterModel(int key, string name, Picture texture)
    {
        var model = Show(root => ResourceManager.LoadSummoner(key, root), name, texture);
        if (model != null && model.FindBelow("FXDummy_weapon_01") is { } hand) ResourceManager.LoadWeapon(GetWeaponName(key), hand);
        return model;
    }

    public Node? CreateRorazModel(string model, string name, Picture texture) =>
        Show(root => ResourceManager.LoadRoraz(model, root), name, texture);

    Node? Show(Func<Node, Node?> load, string name, Picture texture)
    {
        var node = PrefabLoader.GetPrefab("ModelCam")!.Instantiate(Node);
        if (load(node.FindBelow("Models")!) is not { } model)
        {
            node.Destroy();
            return null;
        }
        int place = 0;
        while (booths.Exists(booth => booth.Place == place)) place++;
        node.LocalPosition += new Vector3(place * Apart, 0, 0);
        model.Name = name;
        var camera = node.GetInChildren<Camera>()!;
        camera.Target = texture.Target = TargetFor(texture);
        booths.Add(new(place, node, model, camera));
        return model;
    }

    RenderTarget TargetFor(Picture texture)
    {
        var width = (int)texture.Width;
        var height = (int)texture.Height;
        var target = spares.Find(spare => spare.Width == width && spare.Height == height) ?? new(width, height);
        spares.Remove(target);
        return target;
    }

    public static string GetWeaponName(int charKey) => charKey switch
    {
        1 => "weapon_ziro",
        2 => "weapon_kai",
        3 => "wapon_ravarudes",
        4 => "weapon_gabi",
        5 => "weapon_aras",
        _ => "",
    };

    public void Remove(Node? model)
    {
        if (booths.Find(booth => booth.Model == model) is { } shown) Close(shown);
    }

    public void Clear()
    {
        while (booths is [var shown, ..]) Close(shown);
    }

    void Close(Booth booth)
    {
        booths.Remove(booth);
        spares.Add(booth.Camera.Target!);
        booth.Node.Destroy();
    }
}
