/*
 * Numbers the outcomes that a reply can carry. Failures of a general kind are negative, Success is
 * 1, and codes from 101 up belong mostly to one feature each, in blocks such as 401 to 406 for the
 * altar. RankingPage reads a list only when the result equals Success, so a positive code is not a
 * success by its sign.
 */
namespace Game;

/// <summary>Outcome of an operation, in the payload's <c>result</c>.</summary>
public enum eResult
{
    UnknownError = -900,
    NicknameDuplication = -13,
    NicknameBan = -12,
    TableError = -11,
    NotExist = -10,
    NotExistTicket = -9,
    NotExistItem = -8,
    NotExistRoraz = -7,
    NotEnoughCoin = -6,
    NotEnoughKolva = -5,
    NotEnoughBanana = -4,
    NotEnoughHeart = -3,
    NotEnoughManabit = -2,
    Failed = -1,
    /// <summary>
    /// The default value of the enum, so a result that was never set reads as Null and not as
    /// Success.
    /// </summary>
    Null = 0,
    Success = 1,

    /// <summary>
    /// The numbers come from the payload, so a new member needs its explicit value and an existing
    /// one must keep its own.
    /// </summary>
    AccountNeedToCreateCharacter = 101,

    CommunityFriendMaxOverRequest = 111,
    CommunityFriendMaxOverResponse = 112,

    AdventureDuplicateStarReward = 301,
    MahaNoEntryLeft = 351,
    MahaClosed = 352,

    AltarExceptOpponent = 401,
    AltarNoneOpponent = 402,
    AltarMonthReward = 403,
    AltarAbsRankReturnNoneRecode = 404,
    AltarAbsRankReturnAlreadyReceive = 405,
    AltarAbsRankOutOfReach = 406,

    CrowdExceptOpponent = 451,
    CrowdNoneOpponent = 452,
    CrowdNotContinueCount = 453,
    CrowdNotCoin = 454,
    CrowdNotEnoughCoin = 455,
    CrowdSeasonError = 456,

    AttackMaxStamina = 501,
    AttackFailCaptureRoraz = 502,
    AttackDuplicateRatingUp = 503,
    AttackUseFailDiscount = 504,
    AttackNoStamina = 505,
    AttackNoRoom = 506,

    MoonPondNotEnoughCoin = 550,
    MoonPondGameCountOver = 551,
    MoonPondDayOver = 552,

    MakingMaximumBox = 601,

    ShopAlreadyBuy = 708,

    MailbboxMaximumAltarTicket = 801,

    KingRorazDuplicate = 1001,
    KingAlreadyZoneObject = 1002,
    KingNotPermission = 1003,
    KingNotZoneTree = 1004,
    KingNotEqualTree = 1005,
    KingNotBattleStatusNormal = 1006,
    KingBattleGuardTime = 1007,
    KingNotEqualNextAccountsid = 1008,
    KingExceedTreetime = 1009,
    KingNotinventoryTree = 1010,
    NotLocationObjectOrTree = 1011,
    KingNotUseFamily = 1012,
    KingZoneAreaFullFamilayTree = 1013,
    UnServiceNameing = 1014,
    KingInUseDeck = 1015,
    KingAreaAlreadyFamily = 1016,
}
