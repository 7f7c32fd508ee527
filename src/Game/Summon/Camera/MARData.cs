using QZO.TBL;

namespace Game;

public enum ECardType { Defence, Melee, Ranged, Healing }

/// <summary>A printed card.</summary>
/// <param name="Number">From 1 to 60. It determines the pattern of the card's broken glass.</param>
/// <param name="MarkerId">The key of its creature.</param>
public sealed record MARMarker(int Number, int MarkerId, ECardType CardType)
{
    /// <summary>The image with which the camera's images are compared.</summary>
    public string MarkerResource => $"Marker/Roraz/{Number:00}_scaled.png";
    /// <summary>The card as it is printed.</summary>
    public string Print => $"cards/print/{Number:00}.jpg";
    /// <summary>The card lying on a table, for players without a camera.</summary>
    public string OnTable => $"cards/table/{Number:00}.jpg";
}

/// <summary>
/// The creature of every card, by the card's number. Neither may change, as players have printed the cards. Some
/// creatures are on two cards, and one of them on cards of two types (7 and 40).
/// </summary>
public static class MARData
{
    [KeyOf<table_roraz>]
    static readonly Dictionary<int, int> defence = new()
    {
        [1] = 1021211, [3] = 8022312, [8] = 1351212, [9] = 1391311, [21] = 1091111, [22] = 1151111, [23] = 1051111,
        [24] = 1231212, [40] = 1441112, [41] = 1381111, [42] = 1351212, [43] = 1391311,
    }, melee = new()
    {
        [2] = 1011122, [4] = 8012526, [10] = 1331121, [11] = 1251221, [12] = 1421521, [25] = 1191221, [26] = 1101222,
        [27] = 1111121, [28] = 1181121, [44] = 1201121, [45] = 1141221, [46] = 1061121, [47] = 1401121, [48] = 1431121,
        [49] = 1291121, [50] = 1361121, [51] = 1331121, [52] = 1251221, [53] = 1421521,
    }, ranged = new()
    {
        [13] = 1321131, [14] = 1341231, [15] = 1371231, [29] = 1411131, [31] = 1031132, [32] = 1211131, [33] = 1041132,
        [34] = 1241132, [35] = 1131232, [54] = 1071231, [55] = 1121331, [56] = 1281131, [57] = 1411131, [58] = 1321131,
        [59] = 1341231, [60] = 1371231,
    }, healing = new()
    {
        [5] = 1261141, [6] = 1271142, [7] = 1441112, [16] = 1301142, [17] = 1221141, [18] = 1081241, [19] = 1171142,
        [20] = 1161141, [30] = 1311241, [36] = 1301142, [37] = 1311241, [38] = 1261141, [39] = 1271142,
    };

    /// <summary>All cards by their number.</summary>
    public static IReadOnlyList<MARMarker> All { get; } = [.. new[] { defence, melee, ranged, healing }
        // the index of each dictionary is its ECardType
        .SelectMany(static (cards, type) => cards.Select(card => new MARMarker(card.Key, card.Value, (ECardType)type)))
        .OrderBy(static card => card.Number)];

    public static List<MARMarker> GetRorazMarkerData(ECardType type) => [.. All.Where(card => card.CardType == type)];
}
