using Game;
using Server;

namespace Tests.Month;

/// <summary>What the client holds at one moment, as far as the economy is judged by it.</summary>
/// <param name="Purse">Goods, and blocks of all lines together.</param>
/// <param name="Steps">What the team has gained beside its points: the levels of its leader's skill and the grades of its cards.</param>
/// <param name="Guards">The grades and skill levels of all who guard land, in sum.</param>
/// <param name="Place">In the absolute ranking; 0 for none.</param>
/// <param name="Rooms">The most that were passed in the castle in one go, ever.</param>
/// <param name="Chain">The longest at the pond, ever.</param>
/// <param name="Pages">Of the collection book: lines met, fully grown and fully awakened.</param>
/// <param name="OwnBlocks">The items that raise the team.</param>
/// <param name="Points">The team's strength on the altar's scale.</param>
sealed record Standing(Dictionary<string, int> Purse, int Stages, int Level, int Points, int[] Grades, int[] Skills,
    int Cards, int AltarPoints, int Areas, int Guards, int Place, int Rooms, int Chain, int Pages, int Steps,
    Dictionary<int, int> Bag, int[] OwnBlocks)
{
    public static readonly Dictionary<EGoodsType, string> Goods = new()
    {
        [EGoodsType.Coin] = "coins", [EGoodsType.Kolva] = "Kolva", [EGoodsType.Heart] = "hearts", [EGoodsType.ManaPiece] = "mana",
        [EGoodsType.CroudCoin] = "castle coins",
    };

    public static Standing Now()
    {
        var data = DataManager.Instance;
        var team = data.GetCurrentDeck(ERorazDeckType.Stage)!.Members.ToList();
        var purse = Goods.ToDictionary(static goods => goods.Value, goods => data.GetGoodsCount(goods.Key));
        purse["blocks"] = data
            .GetInvenItemList(EItemCategory.Item)
            .Where(static item => item.LineIcon is not null)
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
            [.. team.Select(static one => Content.Monster.BlockOf(one.m_nBase))]);
    }
}
