namespace Game;

/// <summary>One thing in a list of rewards.</summary>
public record CItemIcon(EItemIconType eIconType, string strIconName, int nValue, int nItemKey);

public enum EItemIconType { Goods, Item, Roraz }
