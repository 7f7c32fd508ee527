namespace Game;

public static partial class CommonUtil
{
    /// <summary>A monster as the server tells it, or null when its key is unknown.</summary>
    public static CRorazData? GetRorazInfo(AccountInventoryRorazVO cDataVO) => throw new NotImplementedException();
    public static CRorazData? GetRorazInfo(AiRorazVO cDataVO) => throw new NotImplementedException();

    public static string GetRorazSkillDesc(int nSkillKey, int nLevel) => throw new NotImplementedException();
    public static string GetRorazBuffDesc(int nBuffKey, int nLevel) => throw new NotImplementedException();
}
