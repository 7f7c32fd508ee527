/*
 * Gives each page an identity, and with its number also a place in the drawing order. Names
 * without a number count on from the one before, so inserting, removing or reordering a name
 * shifts those after it up to the next explicit number. The explicit numbers keep gaps open and
 * stop such a shift.
 */
namespace Game;

/// <summary>
/// The pages, named after their templates; MAX stands for none. Within a layer, a higher number is on top. These
/// numbers are fixed: number new pages after MAX, from 167 on. They appear below toasts and questions.
/// </summary>
public enum EUIPage
{
    /// <summary>
    /// Counting starts at 0, so a default EUIPage value is UIMenuTop, not "no page"; use MAX for
    /// that.
    /// </summary>
    UIMenuTop, UIMenuBottom, UIMyInfo, UILobby, UIGoogleMapTop, UIGoogleMapBottom, UIGoogleMap, UIPopupBrakkaRanking,
    /// <summary>
    /// Number 8 is free. This line runs from 9 to UIShopItem at 18.
    /// </summary>
    UICommunity = 9, UICraft, UIShop, UIInven, UIInvenBatchSell, UIDeckViewAll, UIArchives, UIShopRoraz, UIShopGoods, UIShopItem,
    /// <summary>
    /// Restarts at 20 and leaves 19 free. Two names inserted before it would get 19 and 20, and the
    /// second would silently equal UICharacterSelect, since C# allows duplicate enum values.
    /// </summary>
    UICharacterSelect = 20, UICharSelectDetail, UIAdventure, UIAdventureReady, UIAdventureResult, UIAdventureTooltip, UIMahaClanMain,
    UIMahaClanDungeon, UIMahaClanResult, UIAltar, UIAltarReady, UIAltarResult, UIAbsoluteRanking, UICastellanOfCroud, UICroudMain,
    UICroudReady, UICroudResult, UICroudShop, UIPondOfMoonMain, UIPondMoonReady, UIPondMoonResult, UIBrakkaResult, UILobbyDim,
    /// <summary>
    /// UIAttackResult is 46 and 47 is free, so UIOption needs its explicit 48.
    /// </summary>
    UIAttackField, UIAttackDirectBattle, UIAttackInven, UIAttackResult, UIOption = 48, UIOptionIOS, UIMailBox, UIPopupMission,
    UIPopupNickname, UIPopupCharSetting, UIPopupCharSkillUp, UIPopupCraftItem, UIPopupItemBuy, UIPopupItemSell, UIPopupRanking,
    UIPopupNotice, UIPopupLevelUp, UIPopupBuff, UIPopupBreakEgg, UIPopupRorazEntry, UIPopupItemSort, UIPopupEggSort, UIPopupOptCardList,
    UIPopupSearchFriend, UIPopupRequestFriend, UIPopupMyRecord, UIPopupAttackDeckInfo, UIPopupAltarStartEff, UIPopupArchiveRoraz,
    UIPopupArchiveCard, UIPopupSkillOrder, UIPopupCroudRanking, UIPopupCroudSetting, UIPopupCroudContinue, UIPopupPondMatchList,
    UIPopupAbsReturnConfirm, UIPopupCommunityRorazEntry, UIPopupCBTNotice, UIPopupGoodsConfirm, UIPopupRavarudeGuide, UIPopupBrakkaObjectM,
    UIPopupBrakkaGallery, UIPopupBrakkaManagement, UIPopupBrakkaConfirm, UIPopupAreaName, UIPopupBrakkaOptCardList, UIPopupBrakkaItemInfo,
    UIPopupBrakkaSkillOrder, UIPopupBrakkaNotice, UIPopupBrakkaRorazInfo, UIPopupBrakkaRorazList, UIPopupBrakkaDeckList,
    UIPopupBrakkaDeckBuy, UIPopupBrakkaMiniItemInfo, UIPopupBrakkaFamily, UIPopupBrakkaRorazSort, UIPopupBrakkaAreaInfo,
    UIPopupBrakkaIntegratedManagement, UIPopupBrakkaMarket, UIPopupBrakkaAreaMove, UIPopupBrakkaObject, UIPopupBrakkaObjectDestroy,
    UIPopupBrakkaAreaIntro, UIPopupAttend, UIPopupKingAttend, UIPopupMarkerRorazInfo, UIPopupMarkerItemInfo, UIPopupCatchResult, UIPopupDim,
    UIPopupNoticing, UIPopupHiddenRorazAppear, UIPopupMarkerRorazDeckInfo, UIPopupBrakkaKingKolvaTree, UIPopupBrakkaKolvaTree,
    UIPopupCraftSlotBuy, UIPopupCraftItemImmediate, UIPopupCraftResult, UIPopupPurchase, UIPopupItemRecv, UIPopupDeckInfo,
    /// <summary>
    /// Skips 124, as UIPopupDeckInfo is 123.
    /// </summary>
    UIPopupCroudDeckInfo = 125, UIPopupRankReward, UIPopupBrakkaRankReward, UIPopupItemInfo, UIPopupRorazInfo, UIPopupAttackMenu,
    /// <summary>
    /// Skips 131, as UIPopupAttackMenu is 130.
    /// </summary>
    UIPopupRorazFilter = 132, UIPopupFieldEnter, UIPopupToast, UIPopupAttackDialog, UIPopupMisteryBox, UIPopupFieldWelcome,
    UIPopupFieldWarning, UIPopupFieldKolvaHarvest, UIPopupBrakkaSpecifiedRoraz, UIPopupBrakkaHelp, UIPopupGoogleHelp,
    UIPopupFieldDailyMission, UIPopupRorazUpgrade, UIPopupRorazSkillUp, UIPopupResetAwakening, UIPopupRorazNoticeStat, UIPopupConfirm,
    UIPopupOptCardSort, UIPopupBasicOptionCard, UIPopupResetAwakeningComplete, UIPopupInvenConfirm, UIPopupMessage, UIPopupGuide,
    /// <summary>
    /// Skips 155, as UIPopupGuide is 154.
    /// </summary>
    UIAlarm = 156, UILobbyTutorial, UIBrakkaGOTutorial, UIPopupBanner, UIPopupGPSLoading, UIConnectServer, UILoading, UIPopupARFadeScreen,
    /// <summary>
    /// UIPopupBrakkaMsg is 165. MAX is neither a count, because of the gaps, nor an upper bound
    /// once pages follow it: a loop that ends at MAX misses those from 167 on.
    /// </summary>
    UIPopup, UIPopupBrakkaMsg, MAX = 166,
}
