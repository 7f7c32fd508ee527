using Game;
using Server;

namespace Tests.Month;

/// <summary>The client's data at one moment that the review of the economy needs.</summary>
/// <param name="OwnedGoods">Amounts of goods, and the sum of all blocks.</param>
/// <param name="LeaderAndCardLevels">Progress that the points do not show: the level of the leader skill and the
/// grades of all cards.</param>
/// <param name="GuardGrowth">The sum of grades and skill levels of all guards.</param>
/// <param name="Rank">The rank in the absolute ranking; 0 for none.</param>
/// <param name="BestCastleRooms">The highest number of castle rooms won in one run.</param>
/// <param name="LongestPondChain">The longest chain of victories at the pond.</param>
/// <param name="BookPages">The number of goals reached in the collection book: lines met, fully grown and fully
/// awakened.</param>
/// <param name="TeamBlocks">Keys of the blocks that raise the team members.</param>
/// <param name="Points">The team's strength on the altar's scale.</param>
sealed record ProgressSnapshot(Dictionary<string, int> OwnedGoods, int Stages, int Level, int Points, int[] Grades, int[] Skills,
    int Cards, int AltarPoints, int Areas, int GuardGrowth, int Rank, int BestCastleRooms, int LongestPondChain, int BookPages, int LeaderAndCardLevels,
    Dictionary<int, int> Bag, int[] TeamBlocks)
{
    public static readonly Dictionary<EGoodsType, string> GoodsNames = new()
    {
        [EGoodsType.Coin] = "coins", [EGoodsType.Kolva] = "Kolva", [EGoodsType.Heart] = "hearts", [EGoodsType.ManaPiece] = "mana",
        [EGoodsType.CroudCoin] = "castle coins",
    };

    public static ProgressSnapshot Now()
    {
        var data = DataManager.Instance;
        var team = data.GetCurrentDeck(ERorazDeckType.Stage)!.Members.ToList();
        var purse = GoodsNames.ToDictionary(static goods => goods.Value, goods => data.GetGoodsCount(goods.Key));
        purse["blocks"] = data
            .GetInvenItemList(EItemCategory.Item)
            .Where(static item => item.BlockMonsterIcon is not null)
            .Sum(static item => item.nVolume);
        var record = data.GetAccount().cRecord;
        return new(purse, data.GetStageList().Count(static stage => stage.IsClear), data.GetAccount().nLevel,
            Strength.Points(team.ConvertAll(Strength.Of)), [.. team.Select(static one => one.m_nGrade)],
            [.. team.Select(static one => one.m_nSkillLevel)],
            team.Sum(static one => one.m_OptCard!.Count(static card => card.nKey != 0)), data.GetAccount().nAltarPoint,
            data.GetBrakkaDeckList().Count(static deck => deck.bGuard),
            data.GetBrakkaDeckList()
                .Where(static deck => deck.bGuard)
                .Sum(static deck => deck.Members.Sum(static one => one.m_nGrade + one.m_nSkillLevel)),
            data.GetAccount().nAbsoluteRank, record.nCroudHighScore, record.nMoonpond_max_win_count,
            data.GetArchiveList().Sum(static line => line.bRewardAble.Count(static reached => reached)),
            team[0].m_nLeaderSkillLevel + team.Sum(one => one.m_OptCard!.Sum(card => data.GetBaseItem(card.nKey)?.nGrade ?? 0)),
            new[] { EItemCategory.Egg, EItemCategory.Card, EItemCategory.Item }.SelectMany(data.GetInvenItemList)
                .ToDictionary(static item => item.nKey, static item => item.nVolume),
            [.. team.Select(static one => Content.Monster.BlockKeyOf(one.m_nBase))]);
    }
}
