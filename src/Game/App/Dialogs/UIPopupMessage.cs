namespace Game;

/// <summary>A text of one or more pages, with the player's name in it.</summary>
public class UIPopupMessage : UIBase
{
    public void Open(int nStrID, EGuideType eType) { }
}
