namespace Game;

/// <summary>The parent node in a scene for temporary panels, such as message boxes and the bars above units.</summary>
public class UIInstantPanelWrapper : SingletonBehaviour<UIInstantPanelWrapper>;
