using Engine;

namespace Game;

/// <summary>A row of any ranking. A tap shows that player's deck.</summary>
public class RankDailySlot : Component
{
    [Linked] PlayerRow row = null!;

    Action tap = null!;

    public void Show(CUserAccount cUser, Standing standing, Action tap)
    {
        this.tap = tap;
        bool bIsMe = cUser.nSid == DataManager.Instance.GetAccount().nSid;
        row.Show(standing.Place, standing.Grade.Emblem(), cUser.nLevel, cUser.strNickname, standing.Figure, bIsMe);
        if (standing.Grade == EAltarGrade.None) row.ShowFace(cUser.ePlayerType);
    }

    void OnClickSlot() => tap();
}
