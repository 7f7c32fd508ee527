/*
 * Renders each model shown in the user interface through a camera of its own into the target of a
 * Picture. Show instantiates the camera prefab, loads the model into it, moves it to a free place
 * and records it as a Preview. Remove and Clear end previews through Close, which keeps the render
 * target for a later picture of the same size.
 */
using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows 3D models in the user interface. Each has its own camera, which renders it into a picture.</summary>
public sealed class UIModelCreator : SingletonBehaviour<UIModelCreator>
{
    /// <summary>Distance between models, so that no camera sees the model of another one.</summary>
    const float ModelSpacing = 100;

    /// <summary>
    /// Index is the place along the x axis. Model is what callers receive and hand to Remove, while
    /// Node is the whole prefab instance, which Close destroys.
    /// </summary>
    sealed record Preview(int Index, Node Node, Node Model, Camera Camera);

    readonly List<Preview> previews = [];
    readonly List<RenderTarget> unusedTargets = [];

    /// <summary>Shows a summoner with its weapon.</summary>
    public Node? CreateCharacterModel(int key, string name, Picture texture)
    {
        var model = Show(root => ResourceManager.LoadSummoner(key, root), name, texture);
        if (model != null && model.FindBelow("FXDummy_weapon_01") is { } hand)
            ResourceManager.LoadWeapon(GetWeaponName(key), hand);
        return model;
    }

    public Node? CreateRorazModel(string model, string name, Picture texture) =>
        Show(root => ResourceManager.LoadRoraz(model, root), name, texture);

    Node? Show(Func<Node, Node?> load, string name, Picture texture)
    {
        var node = PrefabLoader.GetPrefab("ModelCam")!.Instantiate(Node);
        if (load(node.FindBelow("Models")!) is not { } model)
        {
            // Nothing has been recorded yet, so a failed load takes up neither a place nor a
            // target.
            node.Destroy();
            return null;
        }
        // Takes the lowest free place: with 0 and 2 in use, the new model gets 1 and moves by 100.
        int index = 0;
        while (previews.Exists(one => one.Index == index)) index++;
        node.LocalPosition += new Vector3(index * ModelSpacing, 0, 0);
        model.Name = name;
        var camera = node.GetInChildren<Camera>()!;
        camera.Target = texture.Target = TargetFor(texture);
        previews.Add(new(index, node, model, camera));
        return model;
    }

    RenderTarget TargetFor(Picture texture)
    {
        var width = (int)texture.Width;
        var height = (int)texture.Height;
        // Only a target of exactly the same whole size is reused; otherwise a new one is made, for
        // which the Remove below does nothing.
        var target = unusedTargets.Find(one => one.Width == width && one.Height == height) ?? new(width, height);
        unusedTargets.Remove(target);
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

    /// <summary>
    /// A model without a preview here is ignored.
    /// </summary>
    public void Remove(Node? model)
    {
        if (previews.Find(one => one.Model == model) is { } preview) Close(preview);
    }

    public void Clear()
    {
        while (previews is [var preview, ..]) Close(preview);
    }

    void Close(Preview preview)
    {
        previews.Remove(preview);
        unusedTargets.Add(preview.Camera.Target!);
        preview.Node.Destroy();
    }
}
