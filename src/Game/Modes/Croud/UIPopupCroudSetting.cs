using Engine;

namespace Game;

/// <summary>Which scrolls are taken along, in which order, and how hurt a monster is before it drinks a potion.</summary>
public class UIPopupCroudSetting : UIBase
{
    internal const int MAX_MAGIC_SCROLL = 3;

    [Linked] Slider m_Slider = null!;
    [Linked] Label m_txtSliderValue = null!;
    [Linked] Layout m_Scrolls = null!;

    readonly List<int> m_listMagicScroll = [];

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    int Percent => (int)MathF.Round(m_Slider.Value * 100);

    public override void Show(bool show)
    {
        if (show)
        {
            m_Slider.Value = Settings.PotionHPRate;
            m_listMagicScroll.Clear();
            m_listMagicScroll.AddRange(HandOver.ScrollKinds);
        }
        else if (m_bShow)
        {
            Settings.SetPotionHPRate(Percent / 100f);
            Settings.SetAutoMagicScroll(m_listMagicScroll);
            CommonUtil.SaveSettingFile();
            m_DataManager.Changed(EData.Modes);
        }
        base.Show(show);
    }

    protected override void Refresh()
    {
        m_txtSliderValue.Text = $"{Percent}%";
        m_Scrolls.Fill(HandOver.Scrolls.Index(), (CroudScrollSlot row, (int Kind, int Key) scroll) =>
            row.Show(scroll.Key, m_listMagicScroll.IndexOf(scroll.Kind) + 1, () => OnClickSetting(scroll.Kind)));
    }

    void OnEventSlider(float _) => Refresh();

    void OnClickSlider(int index)
    {
        m_Slider.Value = Math.Clamp(Percent + (index == 0 ? 1 : -1), 0, 100) / 100f;
        Refresh();
    }

    void OnClickSetting(int kind)
    {
        if (!m_listMagicScroll.Remove(kind) && m_listMagicScroll.Count < MAX_MAGIC_SCROLL) m_listMagicScroll.Add(kind);
        Refresh();
    }
}

/// <summary>A kind of scroll, how many the player holds, and its turn if it is taken along.</summary>
public class CroudScrollSlot : ListRow
{
    [Linked] Sprite icon = null!, turn = null!;
    [Linked] Label title = null!, held = null!;

    Action tap = null!;

    /// <param name="nTurn">From 1; 0 when it stays behind.</param>
    public void Show(int itemKey, int nTurn, Action tap)
    {
        var item = DataManager.Instance.GetBaseItem(itemKey)!;
        this.tap = tap;
        icon.Image = item.strIcon;
        title.Text = item.strName;
        held.Text = Numbers.Times(HandOver.Stock(itemKey));
        turn.Image = nTurn > 0 ? $"Icon_{nTurn}" : "check-off";
        SetLook(golden: nTurn > 0);
    }

    void OnClick() => tap();
}
