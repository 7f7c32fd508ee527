namespace Game;

/// <summary>The player's name, level and goods on top of the lobby.</summary>
public class UIMyInfo : UIBase
{
    public void Refresh() { }
}
