/*
 * Identifies the template of a list entry; the numbers simply count up from 0, so a default value
 * is CraftSlot, not "none".
 */
namespace Game;

/// <summary>The rows and slots of lists, named after their templates; MAX stands for none.</summary>
public enum EUIScrollSlot
{
    CraftSlot, ItemSlot, InvenCardSlot, InvenItemSlot, ShopPageSlot, ShopItemSlot, ShopGoodsSlot, AdventureSlot, AdventurePreviewItem,
    RankDailySlot, RankAltarSlot, RankAbsoluteSlot, DeckInfoSlot, DeckGroup, AwakeningScoreSlot, CardGradeSlot, RecvGoodsSlot,
    AchievementSlot, MahaClanMainSlot, MahaClanDifficultySlot, BrakkaDeckInfo, BrakkaUserDeckInfo, BrakkaDeckBuySlot, BrakkaKnightDeck,
    BrakkaAreaSlot, BrakkaMarketSlot, PondMatchSlot, AbsoluteMySlot, CastellanSlot, CroudShopItem, ShopItemGroup, RorazSmall_Fire,
    RorazSmall_Water, RorazSmall_Wood, RorazSmall_Light, RorazSmall_Dark, CardSlot_Group, ItemSlot_Group, RorazSlot_Group, RorazSlot,
    /// <summary>
    /// The five attributes stand in the order of EAttribute, here and in RorazSmall: RorazSlot is
    /// 39 and Fire is 1, which gives RorazSlot_Fire, 40. Combine, 6, would land on RorazSlot_Empty.
    /// </summary>
    RorazSlot_Fire, RorazSlot_Water, RorazSlot_Wood, RorazSlot_Light, RorazSlot_Dark, RorazSlot_Empty, RorazSlot_Add, RorazSlot_Choice,
    RorazStarSlot, StageRewardSlot, LevelUpMessage, MailNormalSlot, MailFriendSlot, MailBattleSlot, MailBrakkaSlot, DailyMissionSlot,
    /// <summary>
    /// MAX has to stay last: without gaps it equals the number of slots before it, 64.
    /// </summary>
    BuffSlot, GradeSlot, AlarmSlot, AttendSlot, CharSkillUpSlot, FriendRorazSlot, CommonObject, RankBrakkaKingSlot, MAX,
}
