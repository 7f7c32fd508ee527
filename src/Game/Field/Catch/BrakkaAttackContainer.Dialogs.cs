namespace Game;

public enum CatchResultType
{
    SUCCESS, FAIL, FAIL_DEFEAT_BATTLE, ESCAPE, POINT_SCORE, MILLEAGE, GET_HEART, GET_TRAP_EGG, GET_BRAKKA_WATER, USE_ITEM_FAIL_DISCOUNT,
}

// Until the field has dialogs of its own, the system's serve.
public partial class BrakkaAttackContainer
{
    public void Tell(int nText) => UIManager.Instance.Notice(TableManager.GetString(nText));
    public void Ask(int nText, Action yes) => UIManager.Instance.Confirm(nText, yes);
    public void ShowGPSLoading(bool show) => UIManager.Instance.ShowLoading(show);
    public void AddResultPopup(CatchResultType resultType, params long[] value_list) => Log.Info($"{resultType} {string.Join(' ', value_list)}");
}
