using Engine;

namespace Game;

/// <summary>One stage: its last enemies, stars, times and price. Tapped or held, it shows what may be found there.</summary>
public class AdventureSlot : ListRow, IPointerTarget
{
    const int MostStars = 3, MostFaces = 4;

    [Linked] Label title = null!, limit = null!, record = null!;
    [Linked] Sprite attribute = null!;
    [Linked] Layout enemies = null!;
    [Linked] Stars stars = null!;
    [Linked] Amount fee = null!;
    [Linked] PrizeTile firstClear = null!;
    [Linked] UICustomButton enter = null!;
    [Linked] Node times = null!, padlock = null!, newMark = null!, moreCoins = null!, moreExp = null!;

    CStageData stage = new();
    Action<CStageData> onEnter = null!;

    public Node EnterButton => enter.Node;

    public void SetSlotData(CStageData stage, Action<CStageData> onEnter)
    {
        (this.stage, this.onEnter) = (stage, onEnter);
        bool next = stage is { IsEnable: true, IsClear: false };
        SetLook(golden: next, faded: !stage.IsEnable);
        (title.Text, attribute.Image) = (stage.strName, CommonUtil.GetAttributeIcon(stage.eMapAttribute));
        enemies.Fill(stage.LastWave.Take(MostFaces), static (FaceTile face, CRorazData enemy) => face.Show(enemy));
        stars.Show(stage.nStarCount, MostStars);
        (limit.Text, record.Text) = (Time(stage.nLimitTime / 100), Time(stage.nRecordTime));
        record.Node.Parent!.SetActive(stage.IsClear);
        times.SetActive(stage.IsEnable);
        padlock.SetActive(!stage.IsEnable);
        newMark.SetActive(next);
        enter.SetColour(next ? "gold" : stage.IsEnable ? "blue" : "grey");
        ShowRewards();
    }

    void ShowRewards()
    {
        var admission = new Admission(stage);
        fee.Show(admission.Icon, $"{admission.Fee}");
        firstClear.Node.SetActive(!stage.IsClear);
        firstClear.Show(EGoodsType.Kolva, SystemValues.FirstClearKolva);
        int coin = 1, exp = 1;
        DataManager.Instance.GetGameEvent().GetAdventureReward(stage.nKey, ref coin, ref exp);
        moreCoins.SetActive(coin > 1);
        moreExp.SetActive(exp > 1);
    }

    static string Time(int seconds) => $"{seconds % 3600 / 60:00}:{seconds % 60:00}";

    void OnClickStageEnter() => onEnter(stage);

    void IPointerTarget.Click() { if (stage.IsEnable) OnClickTooltip(1); else onEnter(stage); }

    void OnClickTooltip(int state)
    {
        var screens = UIManager.Instance;
        if (state == 1 && stage.IsEnable) screens.GetUI<UIAdventureTooltip>(EUIPage.UIAdventureTooltip)!.Open(stage, Node.Position.Y);
        else screens.HideUI(EUIPage.UIAdventureTooltip);
    }
}
