using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows effects on top of pages or popups, with a separate camera for each.</summary>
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

    /// <summary>Loads an effect's template in advance.</summary>
    public void LoadEffect(string effName) => ResourceManager.LoadEffectPrefab(effName);

    /// <summary>Shows an effect on top of the pages, at a position in the user interface.</summary>
    /// <param name="addDictionary">Keeps one effect per name for later calls. Otherwise the caller owns it.</param>
    public Node? SetActiveUIPageEffect(string effName, Vector3 targetPos, bool addDictionary = false) =>
        Show(effName, targetPos, addDictionary, m_EffCamUIPage, "EffectDepthUI");

    /// <summary>Shows an effect on a widget of a page, and moves it with the widget.</summary>
    public Node? SetActiveUIPageEffect(string effName, Node target, bool addDictionary = false) =>
        Follow(SetActiveUIPageEffect(effName, target.Position, addDictionary), target, m_EffCamUIPage);

    /// <summary>Highlights a slot of a page whose monster has changed.</summary>
    public void HighlightSlot(Node slot) => SetActiveUIPageEffect("ef_ui_003_2", slot);

    /// <summary>Shows an effect on a widget of a popup, and moves it with the widget.</summary>
    public Node? SetActiveUIPopupEffect(string effName, Node target, bool addDictionary = false) =>
        Follow(Show(effName, target.Position, addDictionary, m_EffCamUIPopup, "EffectDepthHigh"), target, m_EffCamUIPopup);

    Node? Show(string name, Vector3 target, bool keep, Camera? camera, string layer)
    {
        var effect = keep ? m_dicgoEffect.GetValueOrDefault(name) : null;
        if (effect == null)
        {
            effect = ResourceManager.LoadEffectPrefab(name)?.Instantiate();
            if (effect == null) return null;
            if (keep) m_dicgoEffect[name] = effect;
        }
        effect.Position = ToEffectSpace(camera, target);
        effect.SetLayer(Layers.Of(layer));
        return effect;
    }

    static Node? Follow(Node? effect, Node target, Camera? camera)
    {
        if (effect == null) return null;
        var follower = effect.GetOrAdd<WidgetFollower>();
        follower.Target = target;
        follower.EffectCamera = camera;
        return effect;
    }

    internal static Vector3 ToEffectSpace(Camera? camera, Vector3 target) =>
        camera != null && Camera.Ui is { } ui ? camera.ViewportToWorld(ui.WorldToViewport(target)) : target;

    /// <summary>Destroys the effect that was kept under this name.</summary>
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

/// <summary>Keeps an effect on top of a widget that may move, while the widget is visible.</summary>
sealed class WidgetFollower : Component
{
    internal Node Target = null!;
    internal Camera? EffectCamera;

    protected override void OnLateUpdate()
    {
        if (Target.ActiveInTree) Node.Position = EffectManager.ToEffectSpace(EffectCamera, Target.Position);
    }
}
