namespace Game;

/// <summary>The lobby itself: the way to every mode.</summary>
public class UILobby : UIBase
{
    public void SetEffectToggle(bool bOn) { }
}
