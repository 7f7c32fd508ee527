using Engine;

namespace Game;

/// <summary>A row of any ranking. A tap shows that player's deck.</summary>
public class RankDailySlot : Component
{
    [Linked] PlayerRow row = null!;

    Action tap = null!;

    public void Show(CUserAccount user, Standing standing, Action tap)
    {
        this.tap = tap;
        bool isMe = user.nSid == DataManager.Instance.GetAccount().nSid;
        row.Show(standing.Place, standing.Grade.Emblem(), user.nLevel, user.strNickname, standing.Figure, isMe);
        if (standing.Grade == EAltarGrade.None) row.ShowFace(user.ePlayerType);
    }

    void OnClickSlot() => tap();
}
