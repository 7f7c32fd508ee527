using Engine;

namespace Game;

/// <summary>
/// Shows or selects the monsters that other players offer. Their details are not in the lists of players, so they are
/// requested first.
/// </summary>
public static class Helpers
{
    public static void ShowDetails(CUserAccount user, Component sender) => WithDetails(user, sender,
        static roraz => UIPopupRorazInfo.Open(roraz, hideButton: true).SetDisplaySkillLabel(activeSkill: false));

    public static void Choose(CUserAccount user, Component sender, Action onChosen) =>
        WithDetails(user, sender, _ =>
        {
            DataManager.Instance.SetHelper(user);
            onChosen();
        });

    static void WithDetails(CUserAccount user, Component sender, Action<CRorazData> onReady)
    {
        if (user.cAgentRoraz is not { } listed) return;
        if (user.bAgentInfo) onReady(listed);
        else
            NetManager.Instance.RequestUserRorazDetail(user.nSid, listed.m_nSID)
                .Then(sender, reply => onReady(CommonUtil.GetRorazInfo(reply.data.roraz) ?? listed));
    }
}
