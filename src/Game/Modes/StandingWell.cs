using Engine;

namespace Game;

/// <summary>The player's rank or points after a battle, and how they have changed.</summary>
public class StandingWell : Component
{
    [Text] const int Up = 737, Down = 738;

    [Linked] Label standing = null!, change = null!;
    [Linked] Node up = null!, down = null!;

    public void ShowPoints(string text, long gain) => Show(text, $"{gain:+#,0;-#,0}", Math.Sign(gain));

    /// <param name="before">The previous rank. 0 if unranked: any rank is better than that.</param>
    /// <param name="now">The new rank. 0 if there is none yet in a new season, which shows no change.</param>
    public void ShowRank(string text, int before, int now)
    {
        int sign = now == before || now == 0 ? 0 : before == 0 || now < before ? 1 : -1;
        string difference = before == 0 ? "" : $" {Math.Abs(before - now):N0}";
        Show(text, TableManager.GetString(sign > 0 ? Up : Down) + difference, sign);
        if (sign > 0) GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_change);
    }

    void Show(string text, string difference, int sign)
    {
        standing.Text = text;
        change.Text = sign == 0 ? "" : TextTint.ByChange(difference, sign);
        up.SetActive(sign > 0);
        down.SetActive(sign < 0);
    }
}
