using Engine;

namespace Game;

/// <summary>A player's row in a ranking. The first three have medals.</summary>
public class PlayerRow : ListRow
{
    static readonly string[] medals = ["MedalGold", "MedalSilver", "MedalBronze"];

    [Linked] Sprite medal = null!, emblem = null!;
    [Linked] FaceTile face = null!;
    [Linked] Node crown = null!;
    [Linked] Label rank = null!, level = null!, nickname = null!, score = null!;

    public static string MedalOf(int rank) => medals.ElementAtOrDefault(rank - 1) ?? "";

    /// <param name="playerRank">0 if the player is not ranked yet.</param>
    public void Show(int playerRank, string emblemImage, int playerLevel, string name, long? points, bool isMe = false)
    {
        medal.Image = MedalOf(playerRank);
        rank.Text = medal.Image != "" ? "" : playerRank > 0 ? $"{playerRank:N0}" : "-";
        emblem.Image = emblemImage;
        level.Text = NumberFormat.Level(playerLevel);
        nickname.Text = name;
        score.Text = $"{points:N0}";
        SetStyle(golden: isMe);
        if (playerRank == 1 && !isMe) Get<Sprite>()!.Image = "Rank_1st_Bg";
        crown.SetActive(playerRank == 1);
        face.Node.SetActive(false);
    }

    /// <summary>Shows the summoner's face instead of the emblem.</summary>
    public void ShowFace(EPlayerType summoner)
    {
        emblem.Image = "";
        face.Node.SetActive(true);
        face.Show(summoner);
    }
}
