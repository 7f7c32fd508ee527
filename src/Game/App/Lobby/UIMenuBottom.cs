namespace Game;

/// <summary>The tabs at the bottom of the lobby.</summary>
public class UIMenuBottom : UIBase
{
    public void SetButtonTab(EUIPage eUIPage) { }
    public void CheckNewMark() { }
}
