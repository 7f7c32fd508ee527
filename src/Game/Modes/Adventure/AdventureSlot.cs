using Engine;

namespace Game;

/// <summary>
/// The card of the selected stage: its last enemies, stars, times and price, or why it is locked. A tap or a long
/// press shows its possible rewards.
/// </summary>
public class AdventureSlot : ListRow, IPointerTarget
{
    [Text] const int ClearFirst = 7010;
    const int MaxFaces = 4;

    [Linked] Label title = null!, limit = null!, record = null!, fee = null!, reason = null!;
    [Linked] Sprite attribute = null!, feeIcon = null!;
    [Linked] Layout enemies = null!;
    [Linked] Stars stars = null!;
    [Linked] Amount moreCoins = null!, moreExp = null!;
    [Linked] PrizeTile firstClear = null!;
    [Linked] UICustomButton enter = null!;
    [Linked] Node open = null!, locked = null!, chest = null!;

    CStageData stage = new();
    Action<CStageData> onEnter = null!;

    /// <param name="requiredStage">The name of the stage that must be cleared first, if this one is locked.</param>
    public void SetSlotData(CStageData stage, string requiredStage, Action<CStageData> onEnter)
    {
        this.stage = stage;
        this.onEnter = onEnter;
        bool isNext = stage is { IsEnable: true, IsClear: false };
        SetStyle(golden: isNext);
        title.Text = stage.strName;
        attribute.Image = CommonUtil.GetAttributeIcon(stage.eMapAttribute);
        enemies.Fill(stage.LastWave.Take(MaxFaces), static (FaceTile face, CRorazData enemy) => face.Show(enemy));
        stars.Show(stage.nStarCount, CStageData.MaxStars);
        limit.Text = FormatTime(stage.nLimitTime / 100);
        record.Text = FormatTime(stage.nRecordTime);
        record.Node.Parent!.SetActive(stage.IsClear);
        open.SetActive(stage.IsEnable);
        chest.SetActive(stage.IsEnable);
        locked.SetActive(!stage.IsEnable);
        reason.Text = CommonUtil.Format(ClearFirst, requiredStage);
        enter.SetColour(isNext ? "gold" : "paper");
        ShowPriceAndRewards();
    }

    void ShowPriceAndRewards()
    {
        var admission = new StageAdmission(stage);
        feeIcon.Image = admission.PriceIcon;
        fee.Text = $"{admission.Price}";
        firstClear.Node.SetActive(!stage.IsClear);
        firstClear.Show(EGoodsType.Kolva, stage.FirstClearKolva);
        int coins = 1, exp = 1;
        DataManager.Instance.GetGameEvent().GetAdventureReward(stage.nKey, ref coins, ref exp);
        ShowMultiplier(moreCoins, "IconEventGold", coins);
        ShowMultiplier(moreExp, "IconEventExp", exp);
    }

    /// <summary>Shows by how much the current event multiplies a reward; hides the label if it does not.</summary>
    static void ShowMultiplier(Amount label, string icon, int factor)
    {
        label.Show(icon, NumberFormat.Times(factor));
        label.Node.SetActive(factor > 1);
    }

    static string FormatTime(int seconds) => $"{seconds % 3600 / 60:00}:{seconds % 60:00}";

    void OnClickStageEnter() => onEnter(stage);

    void IPointerTarget.Click() => OnClickTooltip(1);

    /// <param name="state">1 when a press counts as long, 0 when any press ends.</param>
    void OnClickTooltip(int state)
    {
        if (state == 1) UIAdventureTooltip.ShowFor(stage, Node.Position.Y);
        else UIManager.Instance.HideUI(EUIPage.UIAdventureTooltip);
    }
}
