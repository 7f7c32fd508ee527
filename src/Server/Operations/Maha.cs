/*
 * Answers the request for the list of maha clans: each row of table_mahatribe becomes an entry
 * valid for the current day, sent together with the player's stored openings and daily visits.
 */
using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>The maha clans. All of them are there each day; the player opens some with hearts.</summary>
static class MahaOperations
{
    /// <summary>
    /// Added to the clan's key to find its title: clan 3 has string 8003. A missing string gives an
    /// empty title.
    /// </summary>
    const int FirstTitle = 8000;

    [Stored("maha")]
    sealed class Opened
    {
        public List<AccountMahaVO> List = [];
    }

    [Stored("maha-day")]
    sealed class Visits : Daily
    {
        public List<AccountMahaDailyVO> List = [];
    }

    /// <summary>
    /// Each entry runs from midnight to 23:59:59, one second before the next day.
    /// </summary>
    public static ResMahaList List(Player player, ReqMahaList request) => new()
    {
        list = [.. table_mahatribe.Data._list.Select(clan => new MahaVO
        {
            id = clan._key,
            maha_key = clan._key,
            date_begin = Player.Text(player.Now.Date),
            date_end = Player.Text(player.Now.Date.AddDays(1).AddSeconds(-1)),
            title = table_string.Data.GetItem(FirstTitle + clan._key)?._ko_KR ?? "",
            title_en = table_string.Data.GetItem(FirstTitle + clan._key)?._en_US ?? "",
        })],
        account_open_list = player.Own<Opened>().List,
        account_daily_list = player.Daily<Visits>().List,
    };
}
