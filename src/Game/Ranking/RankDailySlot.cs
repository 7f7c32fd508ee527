using Engine;

namespace Game;

/// <summary>A row of a <see cref="RankingPage"/>. A tap shows the player's deck.</summary>
public class RankDailySlot : Component
{
    [Linked] PlayerRow row = null!;

    Action onTap = null!;

    public void Show(CUserAccount user, RankingEntry entry, Action onTap)
    {
        this.onTap = onTap;
        bool isMe = user.nSid == DataManager.Instance.GetAccount().nSid;
        row.Show(entry.Rank, entry.Grade.Emblem(), user.nLevel, user.strNickname, entry.Score, isMe);
        if (entry.Grade == EAltarGrade.None) row.ShowFace(user.ePlayerType);
    }

    void OnClickSlot() => onTap();
}
