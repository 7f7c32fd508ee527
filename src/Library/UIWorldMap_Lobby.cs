using Engine;
using EventSystem;
using Game;

namespace Library;

/// <summary>A map in the lobby that shakes when it is dragged beyond its edge. Its buttons open game modes.</summary>
public sealed class UIWorldMap_Lobby : Component
{
    protected override void OnStart() => Handler.RegListner(OnEvent, eType.EffectTouchDragLimit);
    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    void OnEvent(EventSystem.Msg.Base msg) => Node.GetOrAdd<CameraShake>().Shake(0.1f, 3, 1);

    public void Click_BrakkaAttack() => Stage.LoadScene("Scene_BrakkaAttack");
    public void Click_AltarGuardian() => UIManager.Instance.ShowUIPage(EUIPage.UIAltar, stack: true);
    public void Click_Adventure() => UIManager.Instance.ShowUIPage(EUIPage.UIAdventure, stack: true);
}
