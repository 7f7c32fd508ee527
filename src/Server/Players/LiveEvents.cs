using System.Globalization;
using Game;
using QZO.TBL;
using static Game.EventVO;

namespace Server;

/// <summary>The weekly events: on certain days, stages pay more coins or cost fewer bananas.</summary>
static class LiveEvents
{
    /// <summary>True if an event takes place on a day.</summary>
    /// <param name="days">The weekdays of the event as digits, from 1 for Monday to 7 for Sunday.</param>
    static bool IsOn(SystemValue days, DateTime day)
    {
        int sinceMonday = ((int)day.DayOfWeek + 6) % 7;
        return days.ToString().Contains((char)('1' + sinceMonday));
    }

    static bool HasCoinEvent(table_world.Data.Values stage) =>
        stage._type_1 is (int)EWorldType.Normal or (int)EWorldType.Hard;

    /// <param name="began">When the battle began: an event counts even if it has ended since.</param>
    public static int StageCoins(table_world.Data.Values stage, DateTime began) =>
        HasCoinEvent(stage) && IsOn(SystemValues.CoinEventDays, Player.DayOf(began))
            ? stage._clear_coin * SystemValues.CoinEventPercent / 100
            : stage._clear_coin;

    /// <summary>The price of a stage, in bananas or tickets. It is lower during an event.</summary>
    public static int StagePrice(table_world.Data.Values stage, DateTime now) =>
        IsOn(SystemValues.BananaEventDays, Player.DayOf(now))
            ? CGameEventList.Reduce(stage._cost_value, SystemValues.BananaEventPercent / 100f)
            : stage._cost_value;

    public static IEnumerable<EventVO> All(DateTime now) =>
    [
        .. table_world.Data._list
            .Where(HasCoinEvent)
            .Select(static stage => (World: stage._type_1, Chapter: stage._type_2))
            .Distinct()
            .Select(chapter =>
        {
            var live = CreateEvent(SystemValues.CoinEventDays, now,
                chapter.World == (int)EWorldType.Normal
                    ? EVENT_TYPE_ADVENTURE_CHAPTER_NORMAL
                    : EVENT_TYPE_ADVENTURE_CHAPTER_HARD);
            live.event_value_int = chapter.Chapter;
            // what is added to the factors for coins and experience
            live.event_value_string =
                string.Create(CultureInfo.InvariantCulture, $"{SystemValues.CoinEventPercent / 100f - 1}/0");
            return live;
        }),
        BananaEvent(now),
    ];

    static EventVO BananaEvent(DateTime now)
    {
        var live = CreateEvent(SystemValues.BananaEventDays, now, EVENT_TYPE_ADVENTURE_BANANA_CONSUME);
        live.event_value_double = SystemValues.BananaEventPercent / 100.0;
        return live;
    }

    /// <summary>Returns an event with its current period, or the next one.</summary>
    static EventVO CreateEvent(SystemValue days, DateTime now, int type)
    {
        var first = Player.DayOf(now);
        while (!IsOn(days, first)) first = first.AddDays(1);
        var end = first.AddDays(1);
        while (IsOn(days, end) && end < first.AddDays(7)) end = end.AddDays(1);
        return new()
        {
            event_type = type, date_begin = Player.FormatTime(Player.DayStart(first)),
            date_end = Player.FormatTime(Player.DayStart(end)),
        };
    }
}
