namespace Game;

/// <summary>The place in a scene for panels that come and go: message boxes, the bars above units.</summary>
public class UIInstantPanelWrapper : SingletonBehaviour<UIInstantPanelWrapper>;
