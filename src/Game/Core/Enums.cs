namespace Game;

/// <summary>What the player counts: currencies, tickets and tokens.</summary>
public enum EGoodsType { None, Coin, Kolva, Banana, Heart, ManaPiece, AltarTicket, KingsToken, Cash, CroudCoin, NONE, Craft, MAX }

/// <summary>The shelves of the inventory.</summary>
public enum EItemCategory { Roraz, Egg, Card, Item, MAX }

/// <summary>How hard a maha clan fights.</summary>
public enum EDifficulty { Easy, Normal, High, Special, MAX }
