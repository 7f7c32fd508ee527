namespace Game;

/// <summary>Darkens the lobby while new monsters hatch.</summary>
public class UILobbyDim : UIBase;
