using QZO.TBL;

namespace Game;

/// <summary>The game's balance constants by name. Prices are in Kolva unless stated otherwise.</summary>
public static class SystemValues
{
    // Account and goods
    public static readonly SystemValue NicknamePrice = new(6, 2), SkillResetPrice = new(6, 3);
    /// <summary>The time in which one more is added, in 1/100 s.</summary>
    [AboveZero] public static readonly SystemValue BananaInterval = new(3, 1), AltarTicketInterval = new(110, 2);
    public static readonly SystemValue BananaRefillPrice = new(3, 2), BananaRefillDoublings = new(3, 3);
    public static readonly SystemValue AltarTicketPrice = new(110, 3);
    public static readonly SystemValue ShopRefreshPrice = new(3, 4), ShopRefreshDoublings = new(3, 5);
    /// <summary>The offers that the item shop has every day.</summary>
    [KeyOf<table_shop>] public static readonly SystemValue[] GuaranteedShopOffers = InRow(30, 1, 4);
    public static readonly SystemValue FriendHearts = new(130, 1), HelperHearts = new(130, 2);

    // Workshop: finishing immediately costs CraftHurryPrice for each started period of CraftHurrySeconds.
    public static readonly SystemValue CraftSlots = new(1, 5), CraftHurryPrice = new(4, 3);
    [AboveZero] public static readonly SystemValue CraftHurrySeconds = new(4, 2);
    public static readonly SystemValue CraftDoublePercent = new(4, 4), CraftTriplePercent = new(4, 5);

    // Monsters
    [AboveZero] public static readonly SystemValue PowerPerGrade = new(10000, 1);
    public static readonly SystemValue PowerPerAwakening = new(10000, 2), AwakeningBonusPercent = new(10000, 3);
    /// <summary>By maximum grade: up to 3, 4, 5, 6, and 6 for special or unique monsters.</summary>
    public static readonly SystemValue[] AwakeningResetPrices = InRow(17, 1, 5);
    /// <summary>The blocks and coins that the player gets for sending a monster away, by its grade - 1.</summary>
    public static readonly SystemValue[] ReleaseBlocks = InColumn(801, 1, 6);
    public static readonly SystemValue[] ReleaseCoins = InColumn(801, 2, 6);

    // Lessons
    [KeyOf<table_roraz>] public static readonly SystemValue LessonCreature = new(5, 1);
    [KeyOf<table_roraz>] public static readonly SystemValue[] LessonTeam = InRow(7, 1, 4);
    [KeyOf<table_roraz>] public static readonly SystemValue[] LessonOpponents = InRow(8, 1, 4);
    public static readonly SystemValue CatchLessonPoints = new(5, 2), CatchLessonHearts = new(5, 3);
    public static readonly SystemValue HarvestLessonKolva = new(5, 4), TerritoryLessonReward = new(5, 5);

    // Battle
    [AboveZero] public static readonly SystemValue MaxSP = new(10, 1), SPRegeneration = new(10, 3);
    [AboveZero] public static readonly SystemValue FastSpeedPercent = new(31, 1);
    /// <summary>The SP at the start of a battle, in 1/10000 of the maximum.</summary>
    public static readonly SystemValue StartSP = new(10, 2);
    public static readonly SystemValue AttributeBonusPercent = new(10, 4);
    /// <summary>The skill of a helper, by its class - 1.</summary>
    [KeyOf<table_roraz_skill>] public static readonly SystemValue[] HelperSkills = InRow(102, 1, 4);
    /// <summary>What is added to each stat of a helper when its skill is calculated, in %, by its class - 1.</summary>
    public static readonly SystemValue[] HelperHealthWeights = InColumn(131, 1, 4);
    public static readonly SystemValue[] HelperAttackWeights = InColumn(131, 2, 4);
    public static readonly SystemValue[] HelperDefenceWeights = InColumn(131, 3, 4);
    public static readonly SystemValue[] HelperSpeedWeights = InColumn(131, 4, 4);
    /// <summary>The strength of a helper's skill in %, by class - 1. A defender's duration is divided by it.</summary>
    [AboveZero] public static readonly SystemValue[] HelperFactors = InColumn(131, 5, 4);

    // Adventure
    public static readonly SystemValue StarsForReward = new(101, 1), FirstClearKolva = new(101, 3);
    /// <summary>Weekly events: their days as digits, 1 for Monday, and the percentage of the normal amount.</summary>
    [AboveZero] public static readonly SystemValue CoinEventDays = new(301, 1), CoinEventPercent = new(301, 2);
    [AboveZero] public static readonly SystemValue BananaEventDays = new(302, 1), BananaEventPercent = new(302, 2);
    [KeyOf<table_item>] public static readonly SystemValue StarReward = new(101, 2);

    /// <summary>The one-time reward for the last boss of a world, by world - 1.</summary>
    [KeyOf<table_reward>] public static readonly SystemValue[] WorldBossRewards = InRow(103, 1, 3);

    // Altar
    /// <summary>The price of a search in mana pieces, for the altar grades 1 to 4 and for all others.</summary>
    public static readonly SystemValue[] AltarSearchPrices = InRow(111, 1, 5);
    public static readonly SystemValue AltarReplayPrice = new(122, 1), WinsForRankingBattles = new(158, 1);

    // Croud castle
    /// <summary>The goods in which the entry is paid: 0 bananas, 1 Kolva, 2 hearts, 3 mana pieces, 4 coins.</summary>
    public static readonly SystemValue CroudEntryGoods = new(124, 1);
    public static readonly SystemValue CroudEntryPrice = new(124, 2), CroudPotions = new(125, 1);
    public static readonly SystemValue CroudRooms = new(126, 1), CroudBossRooms = new(126, 2);
    /// <summary>The castle coins for a normal room and a boss room. Each room pays once a day.</summary>
    public static readonly SystemValue CroudRoomCoins = new(811, 1), CroudBossCoins = new(811, 2);
    /// <summary>The strength of the first room's team in altar points, and how much each further room adds.</summary>
    public static readonly SystemValue CroudFirstRoomStrength = new(811, 3), CroudStrengthPerRoom = new(811, 4);
    /// <summary>The health and SP that are restored between rooms, in 1/10000 of the maximum.</summary>
    public static readonly SystemValue CroudHealing = new(127, 1), CroudSPRecovery = new(127, 2);
    /// <summary>
    /// How many seconds the shop between the rooms is open, and its chance to appear, in %. With miss number
    /// CroudShopMaxMisses it appears anyway. After it has appeared, it skips CroudShopSkippedHits - 1 hits.
    /// </summary>
    public static readonly SystemValue CroudShopSeconds = new(129, 1), CroudShopChance = new(129, 2);
    public static readonly SystemValue CroudShopMaxMisses = new(129, 3), CroudShopSkippedHits = new(129, 4);
    public static readonly SystemValue CroudContinueSeconds = new(137, 1), CroudContinueGrowth = new(137, 2);
    [KeyOf<table_roraz>] public static readonly SystemValue[] CroudBosses = InColumn(501, 1, 8);
    [KeyOf<table_boss_set>] public static readonly SystemValue[] CroudBossSets = InColumn(501, 2, 8);

    // Pond of moon
    public static readonly SystemValue PondChallenges = new(150, 1), PondCoins = new(150, 2);
    public static readonly SystemValue PondSaveInterval = new(150, 3);
    public static readonly SystemValue PondRechargePrice = new(151, 1), PondReplayPrice = new(151, 3);
    /// <summary>The attack bonus of both sides in the last seconds of a battle, in %, by deck number.</summary>
    public static readonly SystemValue[] PondAttackBonuses = InRow(157, 1, 4);
    public static readonly SystemValue PondBonusSeconds = new(157, 5), PondWonPercent = new(180, 1);
    public static readonly SystemValue PondLostPercent = new(180, 2);
    /// <summary>
    /// The rewards of the daily missions. A mission's number is the key of its row, which has the required wins in the
    /// column before the reward, and the amount in the column after it.
    /// </summary>
    [KeyOf<table_item>] public static readonly SystemValue[] PondMissionRewards = InColumn(701, 2, 5);

    // Summoning with cards
    public static readonly SystemValue SummonSeconds = new(159, 1), SummonMinCoins = new(159, 2);
    public static readonly SystemValue SummonMaxCoins = new(159, 3);
    public static readonly SystemValue SummonAddedEnemies = new(159, 5), SummonLevelInterval = new(161, 1);
    public static readonly SystemValue SummonClockChance = new(161, 2);
    public static readonly SystemValue SummonDailyCoins = new(159, 4);
    public static readonly SystemValue[] SummonClockSeconds = InRow(161, 3, 3);

    // Territory
    [AboveZero] public static readonly SystemValue HarvestMinutes = new(202, 2), MinutesPerWater = new(202, 5);
    public static readonly SystemValue HarvestKolva = new(202, 1), HarvestLossPerTree = new(204, 1);
    public static readonly SystemValue FarVisitPrice = new(202, 4);
    public static readonly SystemValue HideTreePrice = new(203, 1), TreeGuidePrice = new(203, 2);
    public static readonly SystemValue TowerGuidePrice = new(203, 3);
    public static readonly SystemValue AreaNamePrice = new(203, 4), ObjectNamePrice = new(204, 5);
    public static readonly SystemValue ChallengeCoins = new(204, 2), RecallGuardCoins = new(204, 3);
    /// <summary>The tax in coins per hour, for the area itself and for each family tree in it.</summary>
    public static readonly SystemValue HourlyTax = new(260, 1), FamilyTax = new(260, 2);
    public static readonly SystemValue TaxHours = new(260, 3), MaxFamilyTrees = new(260, 4);
    public static readonly SystemValue MaxBuildings = new(260, 5);
    public static readonly SystemValue GuardMinutes = new(261, 1), WarningHours = new(261, 2);
    public static readonly SystemValue HiddenHours = new(261, 3);
    /// <summary>How much amounts such as the tax grow with each level of the player, in %.</summary>
    public static readonly SystemValue GrowthPerLevel = new(261, 4);

    // The rivals' land. The strength of guards is measured in altar points.
    [AboveZero] public static readonly SystemValue LandRegenerationDays = new(262, 1);
    public static readonly SystemValue PublicPercent = new(262, 2), FamilyLandPercent = new(262, 3);
    public static readonly SystemValue HomeRadius = new(262, 4);
    /// <summary>The percentage of areas that rivals own, one tile from a player's home, two, and farther.</summary>
    public static readonly SystemValue[] OwnedPercents = InRow(263, 1, 3);
    public static readonly SystemValue HomeGuardStrength = new(264, 1), GuardStrengthPerTile = new(264, 2), GuardSpread = new(264, 3);
    public static readonly SystemValue FarGuardMinStrength = new(264, 4), MaxGuardStrength = new(264, 5);
    /// <summary>The strength above which a rival guards land with a hill deck or a royal deck.</summary>
    public static readonly SystemValue HillDeckMinStrength = new(265, 2), RoyalDeckMinStrength = new(265, 3);
    /// <summary>
    /// How much weaker than the player the team on land without an owner is, and how much more for the first land.
    /// </summary>
    public static readonly SystemValue KeeperHandicap = new(265, 1), FirstLandHandicap = new(265, 4);
    public static readonly SystemValue LandChallengePercent = new(266, 1), LandChallengesADay = new(266, 2);
    public static readonly SystemValue LandGraceDays = new(266, 3);
    public static readonly SystemValue MaxLandsLostWhileAway = new(266, 4), FamilyMovePercent = new(266, 5);
    /// <summary>
    /// The strength that challengers expect of new guards, its growth per day, and the number of days for which it
    /// grows.
    /// </summary>
    public static readonly SystemValue NewGuardStrength = new(267, 1), GuardGrowth = new(267, 2), GuardGrowthDays = new(267, 3);

    // Field
    [AboveZero] public static readonly SystemValue WalkingSpeed = new(205, 1), HintSeconds = new(235, 1);
    [AboveZero] public static readonly SystemValue FieldResetSeconds = new(10005, 1);
    public static readonly SystemValue HintChance = new(235, 2), FieldResetPrice = new(10005, 2);
    public static readonly SystemValue MaxMileage = new(10004, 1);
    public static readonly SystemValue DailyCaptures = new(234, 1), DailyBoxes = new(234, 2), DailyTrees = new(234, 3);
    /// <summary>Distances in metres.</summary>
    public static readonly SystemValue GpsRange = new(10001, 1), SightRange = new(10001, 2), TouchRange = new(10001, 3);
    public static readonly SystemValue SpiritDistance = new(10001, 5);
    public static readonly SystemValue CatchPoints = new(10006, 1), CatchHearts = new(10006, 2);
    public static readonly SystemValue WaterOfBottle = new(10006, 3);
    [KeyOf<table_item>] public static readonly SystemValue MileageReward = new(10004, 2);
    [KeyOf<table_reward>] public static readonly SystemValue TrapReward = new(10006, 4), DailyFieldReward = new(234, 4);
    /// <summary>How many of them a player can find per day.</summary>
    public static readonly SystemValue TrapsADay = new(10007, 1), HeartBoxesADay = new(10007, 2);
    public static readonly SystemValue WaterBoxesADay = new(10007, 3);
    /// <summary>
    /// The groups of rare monsters, one of which appears in every zone each day. It is from the first group until the
    /// player has caught one of those, and then from the second group for a week.
    /// </summary>
    public static readonly SystemValue UniqueMonsterGroup = new(10007, 4), OtherRareMonsterGroup = new(10007, 5);
    public static readonly SystemValue FieldBonusPercent = new(10000, 4);
    /// <summary>The mileage for catching a monster, by its maximum grade - 1.</summary>
    public static readonly SystemValue[] CatchMileage = InColumn(10010, 2, 6, step: 10);

    /// <summary>
    /// The rewards of a ranking, best places first. In each row, the first and last place are in the columns before
    /// the reward, and an amount of Kolva in the column after it.
    /// </summary>
    [KeyOf<table_reward>]
    public static readonly SystemValue[]
        AbsoluteRankRewards = InColumn(170, 4, 10), CroudRankRewards = InColumn(820, 4, 6),
        KingRankRewards = InColumn(206, 4, 5), DailyCoinRankRewards = InColumn(213, 4, 5),
        TotalCoinRankRewards = InColumn(220, 4, 5), TotalKolvaRankRewards = InColumn(227, 4, 5);

    static SystemValue[] InRow(int key, int column, int count) =>
        [.. Enumerable.Range(column, count).Select(current => new SystemValue(key, current))];

    static SystemValue[] InColumn(int key, int column, int count, int step = 1) =>
        [.. Enumerable.Range(0, count).Select(i => new SystemValue(key + i * step, column))];
}
