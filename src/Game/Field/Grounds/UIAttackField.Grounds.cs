namespace Game;

// Where trees and buildings are still to come.
public partial class UIAttackField
{
    public enum ZoneObjectType { eTree = 1, eBuilding, eRotation }

    public bool isGuardTreeFlantTime;
    public Engine.Node? m_goNavi;

    public void RequestBuilding() { }
    public void ObjectPlantFinish() { }
    public void BuildKingObject(int flag, long sid) { }
    public void GuardTreeFlantTime(DateTime start, DateTime end) { }
    void BeginBuild(ZoneObjectType type, int key) { }
    void TurnBuilding(int state) { }
    void TapGrounds(FieldTap tap) { }
    void LeaveGrounds() { }
    void ShowLabels(bool show) { }
    void ReturnToPages() => m_UIManager.m_cSceneReturn = null;
}
