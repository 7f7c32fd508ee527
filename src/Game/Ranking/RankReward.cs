using QZO.TBL;

namespace Game;

/// <summary>The reward for a range of ranks, or for a grade.</summary>
public sealed record RankReward(int First, int Last, CItemIcon[] Goods, EAltarGrade Grade = EAltarGrade.None)
{
    [Text] const int Rank = 201, RankRange = 106004, RankAndBelow = 106005;

    /// <summary>A range whose last rank is this or higher is open-ended.</summary>
    const int OpenEndedRank = 99999;

    public static IEnumerable<RankReward> Daily => table_daily_rank.Data._list.Select(static row =>
        new RankReward(row._rank_min, row._rank_max,
            [CItemIcon.Of(new RewardEntry(row._reward_type, 0, row._reward_value, 0))]));

    /// <summary>The rewards of the altar. In its table, the key of a row without a grade is a rank.</summary>
    public static IEnumerable<RankReward> Altar => table_pvp_altar.Data._list.Select(static row => row._rank == 0
        ? new RankReward(row._key, row._key, [.. ContentsOf(row._raward_key)])
        : new RankReward(0, 0, [.. ContentsOf(row._raward_key)], (EAltarGrade)row._rank));

    public static IEnumerable<RankReward> Of(SystemValue[] list) =>
        from row in list.Select(static value => value.Row).OfType<table_system_value.Data.Values>()
        let kolva = new CItemIcon(EItemIconType.Goods, nameof(EGoodsType.Kolva), row._value_5, 0)
        let goods = ContentsOf(row._value_4)
        select new RankReward(row._value_2, row._value_3, [.. kolva.nValue > 0 ? goods.Append(kolva) : goods]);

    static IEnumerable<CItemIcon> ContentsOf(int rewardKey) =>
        TableManager.GetReward(rewardKey)?.Entries().Select(static entry => CItemIcon.Of(entry)) ?? [];

    public static string FormatRanks(int first, int last) =>
        CommonUtil.Format(first == last ? Rank : last >= OpenEndedRank ? RankAndBelow : RankRange, first, last);

    public string Title => Grade != EAltarGrade.None ? Grade.Title() : FormatRanks(First, Last);

    public bool IsFor(RankingEntry entry)
    {
        if (entry.Rank == 0) return false;
        return Grade != EAltarGrade.None ? Grade == entry.Grade : First <= entry.Rank && entry.Rank <= Last;
    }
}
