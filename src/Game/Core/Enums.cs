namespace Game;

/// <summary>Everything that the player collects as a number: currencies, tickets and tokens.</summary>
public enum EGoodsType { None, Coin, Kolva, Banana, Heart, ManaPiece, AltarTicket, KingsToken, Cash, CroudCoin, NONE, Craft, MAX }

/// <summary>The categories of the inventory.</summary>
public enum EItemCategory { Roraz, Egg, Card, Item, MAX }

/// <summary>The difficulties of a maha clan's dungeon.</summary>
public enum EDifficulty { Easy, Normal, High, Special, MAX }

public enum EAttribute { None, Fire, Water, Wood, Light, Dark, Combine }

public enum ERorazRarity { None, Normal, Special, Unique }

public enum ERorazClass { None, Defender, Attacker, LongRange, Supporter }

/// <summary>
/// The purpose of a deck. Attack is the field deck, which players know as the attack deck. MAX is any other deck, such
/// as that of a territory, or none.
/// </summary>
public enum ERorazDeckType { Stage, MahaClan, Attack, Altar, Croud, PondMoon, MAX }

/// <summary>The kind of a stage in the world table.</summary>
public enum EWorldType { None, Normal, Hard, Maniac, Altar = 11, BrakkaGo = 13, Croud, Friendly, PondMoon, RankBattle }

public enum EBattleType { Adventure, Altar, RankBattle, MahaClan, Friendly, CroudCastle, BrakkaGo, PondMoon }

public enum eSCENE_TYPE
{
    SPLASH, LOBBY, ATTACK, GAME, INVENTORY, SELECTCHARACTER, SCANCARD, SCANCARD2, SUMMON_CARD, TUTORIALBRAKKAGO, LOADING, GOOGLEMAP,
}

/// <summary>The summoners; MAX stands for none.</summary>
public enum EPlayerType { Ziro = 1, Kai, Ravarude, Gabi, Vez, Diri, Henchman, Dorud, MAX }

/// <summary>The best grade has the lowest number.</summary>
public enum EAltarGrade { None, Grandmaster, Master, Diamond, Platinum, Gold, Silver, Bronze, MAX }

/// <summary>What an account boost speeds up or doubles.</summary>
public enum EBoostType { Exp, Making, Banana, Altar, Battle, MAX }
