using Engine;

namespace Game;

/// <summary>Settings for a run: the scrolls to take, in order, and the health at which potions are drunk.</summary>
public class UIPopupCroudSetting : UIBase
{
    internal const int MAX_MAGIC_SCROLL = 3;

    [Linked] Slider m_Slider = null!;
    [Linked] Label m_txtSliderValue = null!;
    [Linked] Layout m_Scrolls = null!;

    /// <summary>The scrolls to take, in order, as indices in <see cref="BattleSetupBuilder.Scrolls"/>.</summary>
    readonly List<int> m_listMagicScroll = [];

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    int Percent => (int)MathF.Round(m_Slider.Value * 100);

    public override void Show(bool show)
    {
        if (show)
        {
            m_Slider.Value = Settings.PotionHPRate;
            m_listMagicScroll.Clear();
            m_listMagicScroll.AddRange(BattleSetupBuilder.ChosenScrollIndices);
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
        m_Scrolls.Fill(BattleSetupBuilder.Scrolls.Index(), (CroudScrollSlot row, (int Index, int Key) scroll) =>
            row.Show(scroll.Key, m_listMagicScroll.IndexOf(scroll.Index) + 1, () => OnClickSetting(scroll.Index)));
    }

    void OnEventSlider(float _) => Refresh();

    void OnClickSlider(int index)
    {
        m_Slider.Value = Math.Clamp(Percent + (index == 0 ? 1 : -1), 0, 100) / 100f;
        Refresh();
    }

    void OnClickSetting(int scrollIndex)
    {
        bool wasTaken = m_listMagicScroll.Remove(scrollIndex);
        if (!wasTaken && m_listMagicScroll.Count < MAX_MAGIC_SCROLL) m_listMagicScroll.Add(scrollIndex);
        Refresh();
    }
}

/// <summary>A kind of scroll: how many the player owns, and its position in the order if it is taken.</summary>
public class CroudScrollSlot : ListRow
{
    [Linked] Sprite icon = null!, turn = null!;
    [Linked] Label title = null!, held = null!;

    Action onTap = null!;

    /// <param name="nTurn">The position in the order, from 1; 0 if the scroll is not taken.</param>
    public void Show(int itemKey, int nTurn, Action onTap)
    {
        var item = DataManager.Instance.GetBaseItem(itemKey)!;
        this.onTap = onTap;
        icon.Image = item.strIcon;
        title.Text = item.strName;
        held.Text = NumberFormat.Times(BattleSetupBuilder.CountToTake(itemKey));
        turn.Image = nTurn > 0 ? $"Icon_{nTurn}" : "check-off";
        SetStyle(golden: nTurn > 0);
    }

    void OnClick() => onTap();
}
