using QZO.TBL;

namespace Game;

/// <summary>What the places from one to another earn, or all who have a grade.</summary>
public sealed record RankPrize(int First, int Last, CItemIcon[] Goods, EAltarGrade Grade = EAltarGrade.None)
{
    [Text] const int Place = 201, Range = 106004, AndBelow = 106005;

    /// <summary>A range that reaches so far has no end.</summary>
    const int Everybody = 99999;

    public static IEnumerable<RankPrize> Daily => table_daily_rank.Data._list.Select(static row =>
        new RankPrize(row._rank_min, row._rank_max, [CItemIcon.Of(new Prize(row._reward_type, 0, row._reward_value, 0))]));

    /// <summary>The best places go by their own numbers in the table of grades.</summary>
    public static IEnumerable<RankPrize> Altar => table_pvp_altar.Data._list.Select(static row => row._rank == 0
        ? new RankPrize(row._key, row._key, [.. Reward(row._raward_key)])
        : new RankPrize(0, 0, [.. Reward(row._raward_key)], (EAltarGrade)row._rank));

    public static IEnumerable<RankPrize> Of(SystemValue[] list) =>
        from row in list.Select(static value => value.Row).OfType<table_system_value.Data.Values>()
        let kolva = row._value_5 > 0 ? new CItemIcon[] { new(EItemIconType.Goods, nameof(EGoodsType.Kolva), row._value_5, 0) } : []
        select new RankPrize(row._value_2, row._value_3, [.. Reward(row._value_4), .. kolva]);

    static IEnumerable<CItemIcon> Reward(int key) =>
        TableManager.GetReward(key)?.Prizes().Select(static prize => CItemIcon.Of(prize)) ?? [];

    public static string Places(int first, int last) =>
        CommonUtil.Format(first == last ? Place : last >= Everybody ? AndBelow : Range, first, last);

    public string Title => Grade != EAltarGrade.None ? Grade.Title() : Places(First, Last);

    public bool IsFor(Standing standing) =>
        standing.Place > 0 && (Grade != EAltarGrade.None ? Grade == standing.Grade : First <= standing.Place && standing.Place <= Last);
}
