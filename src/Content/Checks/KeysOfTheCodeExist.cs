/*
 * Holds a list of row keys by table and reports those that are missing. A deleted or renumbered
 * row shows up here, before the game looks for it in vain.
 */
namespace Content;

/// <summary>Rows that the game's code asks for by number.</summary>
sealed class KeysOfTheCodeExist : ICheck
{
    /// <summary>
    /// The list is kept by hand: when the game starts or stops using a fixed key, change it here
    /// too. The second number of Enumerable.Range is a count and not the last key, so Range(170,
    /// 11) covers 170 to 180 and Range(202, 9) covers 202 to 210.
    /// </summary>
    static readonly (string Table, int[] Keys)[] wanted =
    [
        ("table_world", [10010101, 10020110, 12000000, 15000000, 16000000]),
        ("table_pvp_altar", [10000, 20000, 30000, 40000, 50000, 60000, 70000]),
        ("table_shop", [2001, 2101, 2201, 2301]),
        ("table_item",
        [
            2200023, 5100001, 6600101, 6600201, 6600202, 6600203, 6600301, 6600302, 7000005, 7100001, 7300001, 7400001,
            7600001, 9100001, 9200001, 9300001, 9400001,
        ]),
        ("table_system_value",
        [
            1, 3, 4, 5, 6, 7, 8, 10, 17, 31, 101, 102, 110, 111, 122, 124, 125, 126, 127, 129, 130, 131, 132, 133, 134, 137,
            150, 151, 157, 158, 159, 161, .. Enumerable.Range(170, 11), .. Enumerable.Range(202, 9), .. Enumerable.Range(213, 5),
            .. Enumerable.Range(220, 5), .. Enumerable.Range(227, 5), 234, 235, 501, 10000, 10001, 10004, 10005, 10010, 10020,
            10030, 10040, 10050, 10060,
        ]),
        ("table_string",
        [
            4, 7, 8, 9, 32, 53, 106, 111, 116, 117, 118, 119, 128, 148, 149, 150, 176, 185, 186, 190, 201, 206, 207, 208, 209,
            210, 211, 246, 334, 352, 514, 575, 578, 594, 595, 631, 632, 646, 697, 699, 825, 3002, 3004, 8000,
            8001, 8002, 8003, 8004, 8005, 8006, 8007, 8010, 8735, 81100, 81111,
            81258, 81259, 81272, 81298, 81299, 81300, 81301, 81329, 81330, 81333, 81353, 81354, 108032530,
        ]),
    ];

    /// <summary>
    /// A missing row has no source to point to, so the message names only table and key.
    /// </summary>
    public IEnumerable<string> Run(Design design) =>
        from table in wanted
        from key in table.Keys
        where design[table.Table].Find(key) == null
        select $"{table.Table}: the game needs a row {key}";
}
