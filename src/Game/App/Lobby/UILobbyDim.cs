namespace Game;

/// <summary>Darkens the lobby behind the hatching of new monsters.</summary>
public class UILobbyDim : UIBase;
