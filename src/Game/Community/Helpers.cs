using Engine;

namespace Game;

/// <summary>The monsters that other players offer. Lists tell too little of them to show them or to fight with them.</summary>
public static class Helpers
{
    public static void LookAt(CUserAccount user, Component asker) => WithDetails(user, asker,
        static roraz => UIPopupRorazInfo.Open(roraz, hideButton: true).SetDisplaySkillLabel(activeSkill: false));

    public static void Choose(CUserAccount user, Component asker, Action chosen) =>
        WithDetails(user, asker, _ =>
        {
            DataManager.Instance.SetHelper(user);
            chosen();
        });

    static void WithDetails(CUserAccount user, Component asker, Action<CRorazData> use)
    {
        if (user.cAgentRoraz is not { } listed) return;
        if (user.bAgentInfo) use(listed);
        else
            NetManager.Instance.RequestUserRorazDetail(user.nSid, listed.m_nSID)
                .Then(asker, reply => use(CommonUtil.GetRorazInfo(reply.data.roraz) ?? listed));
    }
}
