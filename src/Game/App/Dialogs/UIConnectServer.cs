namespace Game;

/// <summary>Shown while the server is asked; keeps the pointer from the screen.</summary>
public class UIConnectServer : UIBase;
