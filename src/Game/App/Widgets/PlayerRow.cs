using Engine;

namespace Game;

/// <summary>A player in a ranking; the first three wear medals.</summary>
public class PlayerRow : ListRow
{
    static readonly string[] medals = ["MedalGold", "MedalSilver", "MedalBronze"];

    [Linked] Sprite medal = null!, emblem = null!;
    [Linked] Label rank = null!, level = null!, nickname = null!, score = null!;

    public static string MedalOf(int place) => medals.ElementAtOrDefault(place - 1) ?? "";

    /// <param name="place">0 for one who has none yet.</param>
    public void Show(int place, string emblemImage, int playerLevel, string name, long points, bool isMe = false)
    {
        medal.Image = MedalOf(place);
        rank.Text = medal.Image != "" ? "" : place > 0 ? $"{place:N0}" : "-";
        (emblem.Image, level.Text, nickname.Text, score.Text) = (emblemImage, $"LV.{playerLevel}", name, $"{points:N0}");
        SetLook(golden: isMe);
    }
}
