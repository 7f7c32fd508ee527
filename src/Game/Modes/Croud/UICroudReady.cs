using Engine;

namespace Game;

/// <summary>Before a run: the ten, and whether they help themselves to potions and scrolls.</summary>
public class UICroudReady : UIBase
{
    [Text] const int AskEmpty = 104, Potions = 656, ScrollsOn = 679, ScrollsOff = 687, PotionsOn = 680, PotionsOff = 688, NoScroll = 108050, ScrollsTaken = 108056;

    [Linked] CroudDeck m_GridDeck = null!;
    [Linked] Layout m_Figures = null!;
    [Linked] Label m_txtLeaderBuff = null!, m_txtAutoScroll = null!, m_txtScrolls = null!, m_txtAutoPotion = null!, m_txtPotionVolume = null!;
    [Linked] Node m_goEmpty = null!, m_goGiveUp = null!;
    [Linked] Node m_goScrollOn = null!, m_goPotionOn = null!;
    [Linked] PriceButton m_BtnBattleStart = null!;

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;

    protected override EData Shows => EData.Decks | EData.Creatures | EData.Items | EData.Modes;

    protected override void Refresh()
    {
        if (CroudRun.Deck is not { } deck) return;
        bool saved = m_DataManager.GetAccount().nCroudPoint > 0;
        m_GridDeck.Show(deck.Slots, slot => new DeckPlace(deck, slot).Open(), CroudRun.HasFallen);
        m_goEmpty.SetActive(!saved);
        m_goGiveUp.SetActive(saved);
        m_Figures.Fill(deck.Slots.Where((_, slot) => !CroudRun.HasFallen(slot)).OfType<CRorazData>().Take(4), static (Standee figure, CRorazData roraz) => figure.Show(roraz.m_strModelPath));
        m_txtLeaderBuff.Text = DeckWords.LeaderEffect(deck.Slots[0],
            DeckWords.Sets(deck.Slots, ERorazDeckType.Croud).SelectMany(LastingBonus.OfSet));
        m_goScrollOn.SetActive(Settings.IsAutoMagicScroll);
        m_goPotionOn.SetActive(Settings.IsAutoPotion);
        m_txtAutoScroll.Text = TableManager.GetString(Settings.IsAutoMagicScroll ? ScrollsOn : ScrollsOff);
        m_txtAutoPotion.Text = TableManager.GetString(Settings.IsAutoPotion ? PotionsOn : PotionsOff);
        m_txtPotionVolume.Text = CommonUtil.Format(Potions, HandOver.Stock(HandOver.Potion), SystemValues.CroudPotions.Value);
        m_txtScrolls.Text = Settings.m_arrMagicScrOrder is not { } order ? TableManager.GetString(NoScroll)
            : CommonUtil.Format(ScrollsTaken, order.Sum(static kind => HandOver.Stock(HandOver.Scrolls[kind])), order.Length * SystemValues.CroudScrolls);
        CroudRun.ShowFee(m_BtnBattleStart);
    }

    void OnClickMagicScroll() => Toggle(!Settings.IsAutoMagicScroll, Settings.IsAutoPotion);
    void OnClickPosion() => Toggle(Settings.IsAutoMagicScroll, !Settings.IsAutoPotion);

    void Toggle(bool scrolls, bool potions)
    {
        Settings.SetToggleCroudSetting(scrolls, potions);
        Refresh();
    }

    void OnClickAutoSetting() => m_UIManager.OpenPopup(EUIPage.UIPopupCroudSetting);

    void OnClickDeckClear()
    {
        if (CroudRun.Deck is { } deck && !deck.IsEmpty())
            m_UIManager.Confirm(AskEmpty, () => m_NetManager.RequestCroudDeckUpdate(deck.listRorazSid.ConvertAll(static _ => 0L)), ButtonWords.Empty);
    }

    void OnClickGiveUp() => CroudRun.AskGiveUp();

    void OnClickBattleStart() => CroudRun.SetOut(this);
}

/// <summary>Which scrolls are taken along, in which order, and how hurt a monster is before it drinks a potion.</summary>
public class UIPopupCroudSetting : UIBase
{
    const int MAX_MAGIC_SCROLL = 3;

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
            m_listMagicScroll.AddRange(Settings.m_arrMagicScrOrder ?? []);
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
        (this.tap, icon.Image, title.Text, held.Text) = (tap, item.strIcon, item.strName, Numbers.Of(HandOver.Stock(itemKey), HandOver.MostOf(itemKey)));
        turn.Image = nTurn > 0 ? $"Icon_{nTurn}" : "check-off";
        SetLook(golden: nTurn > 0);
    }

    void OnClick() => tap();
}
