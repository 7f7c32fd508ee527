using Engine;

namespace Game;

/// <summary>
/// Shows models inside the interface: a camera of its own draws the latest into its picture. Once that goes, the one
/// before is back.
/// </summary>
public sealed class UIModelCreator : SingletonBehaviour<UIModelCreator>
{
    readonly List<(Node Model, Picture View)> m_listGoModel = [];
    readonly Dictionary<(int, int), RenderTarget> targets = [];
    Node m_goCam = null!, m_tfModelRoot = null!;
    Camera m_ModelCam = null!;

    public override void Init()
    {
        m_goCam = PrefabLoader.GetPrefab("ModelCam")!.Instantiate(Node);
        m_ModelCam = m_goCam.GetInChildren<Camera>()!;
        m_tfModelRoot = m_goCam.FindBelow("Models")!;
        m_goCam.SetActive(false);
    }

    /// <summary>Shows a summoner with the weapon that belongs to him.</summary>
    public Node? CreateCharacterModel(int key, string name, Picture texture)
    {
        var model = Show(ResourceManager.LoadSummoner(key, m_tfModelRoot), name, texture);
        if (model != null && model.FindBelow("FXDummy_weapon_01") is { } hand) ResourceManager.LoadWeapon(GetWeaponName(key), hand);
        return model;
    }

    public Node? CreateRorazModel(string model, string name, Picture texture) =>
        Show(ResourceManager.LoadRoraz(model, m_tfModelRoot), name, texture);

    Node? Show(Node? model, string name, Picture texture)
    {
        if (model == null) return null;
        model.Name = name;
        m_listGoModel.Add((model, texture));
        DrawLatest();
        return model;
    }

    void DrawLatest()
    {
        m_goCam.SetActive(m_listGoModel.Count > 0);
        foreach (var (model, view) in m_listGoModel)
        {
            bool isLatest = model == m_listGoModel[^1].Model;
            model.SetActive(isLatest);
            if (isLatest) m_ModelCam.Target = view.Target = TargetFor(view);
        }
    }

    /// <summary>Pictures of equal size share one.</summary>
    RenderTarget TargetFor(Picture texture)
    {
        var width = (int)texture.Width;
        var height = (int)texture.Height;
        return targets.TryGetValue((width, height), out var target) ? target : targets[(width, height)] = new(width, height);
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
        if (model == null) return;
        m_listGoModel.RemoveAll(one => one.Model == model);
        model.Destroy();
        DrawLatest();
    }

    public void Clear()
    {
        foreach (var (model, _) in m_listGoModel) model.Destroy();
        m_listGoModel.Clear();
    }
}
