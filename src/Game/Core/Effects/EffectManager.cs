using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows effects over pages and over popups, each seen by a camera of its own.</summary>
public sealed class EffectManager : SingletonBehaviour<EffectManager>
{
    readonly Dictionary<string, Node> m_dicgoEffect = [];
    Camera? m_EffCamUIPage, m_EffCamUIPopup;

    public override void Init()
    {
        if (PrefabLoader.GetPrefab("UIEffectCam") is not { } template) return;
        var cameras = template.Instantiate(Node);
        m_EffCamUIPage = cameras.FindBelow("UIPageCam")?.Get<Camera>();
        m_EffCamUIPopup = cameras.FindBelow("UIPopupCam")?.Get<Camera>();
    }

    /// <summary>Reads a template before it is needed.</summary>
    public void LoadEffect(string effName) => ResourceManager.LoadEffectPrefab(effName);

    /// <summary>Shows an effect over the page at the place of a widget.</summary>
    /// <param name="addDictionary">Keeps one of that name, which later calls move. Any other belongs to the caller.</param>
    public Node? SetActiveUIPageEffect(string effName, Vector3 targetPos, bool addDictionary = false) =>
        Show(effName, targetPos, addDictionary, m_EffCamUIPage, "EffectDepthUI");

    /// <summary>The same over popups.</summary>
    public Node? SetActiveUIPopupEffect(string effName, Vector3 targetPos, bool addDictionary = false) =>
        Show(effName, targetPos, addDictionary, m_EffCamUIPopup, "EffectDepthHigh");

    Node? Show(string name, Vector3 target, bool keep, Camera? camera, string layer)
    {
        var effect = keep ? m_dicgoEffect.GetValueOrDefault(name) : null;
        if (effect == null)
        {
            effect = ResourceManager.LoadEffectPrefab(name)?.Instantiate();
            if (effect == null) return null;
            if (keep) m_dicgoEffect[name] = effect;
        }
        effect.Position = Through(camera, target);
        effect.SetLayer(Layers.Of(layer));
        return effect;
    }

    static Vector3 Through(Camera? camera, Vector3 target) =>
        camera != null && Camera.Ui is { } ui ? camera.ViewportToWorld(ui.WorldToViewport(target)) : target;

    /// <summary>Ends the effect that was kept under that name.</summary>
    public void SetInactiveEffect(string effName)
    {
        if (m_dicgoEffect.Remove(effName, out var effect)) effect.Destroy();
    }

    public void ClearEffectObject()
    {
        foreach (var effect in m_dicgoEffect.Values) effect.Destroy();
        m_dicgoEffect.Clear();
    }

    protected override void OnDestroy() => ClearEffectObject();
}
