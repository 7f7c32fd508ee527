/*
 * Prepares a run: it shows the deck, the supplies that will be taken and the price, and starts the
 * run. Refresh reads the deck from CroudRun and the switches from the shared settings, so a click
 * handler changes the settings first and then refreshes. Emptying the deck goes through a request
 * to the server after the player confirms.
 */
using Engine;

namespace Game;

/// <summary>The page before a run: the deck, and whether potions and scrolls are used automatically.</summary>
public class UICroudReady : UIBase
{
    [Text] const int AskEmpty = 104, Potions = 656, ScrollsOn = 679, ScrollsOff = 687, PotionsOn = 680;
    [Text] const int PotionsOff = 688, NoScroll = 108050, ScrollsTaken = 108056;

    [Linked] CroudDeck m_GridDeck = null!;
    [Linked] Layout m_Figures = null!;
    [Linked] Label m_txtLeaderBuff = null!, m_txtAutoScroll = null!, m_txtScrolls = null!, m_txtAutoPotion = null!;
    [Linked] Label m_txtPotionVolume = null!;
    [Linked] Node m_goScrollOn = null!, m_goPotionOn = null!;
    [Linked] PriceButton m_BtnBattleStart = null!;

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;

    protected override EData Shows => EData.Decks | EData.Creatures | EData.Items | EData.Modes;

    protected override void Refresh()
    {
        // Without a deck nothing is redrawn, so the texts, switches and price keep their previous
        // state.
        if (CroudRun.Deck is not { } deck) return;
        // Each slot gets its own action, which opens that slot of this deck for a change.
        m_GridDeck.Show(deck.Slots, slot => new DeckSlot(deck, slot).Open());
        m_Figures.Fill(deck.Members.Take(4),
            static (Standee figure, CRorazData roraz) => figure.Show(roraz.m_strModelPath));
        m_txtLeaderBuff.Text = DeckTexts.DescribeLeaderEffect(deck.Slots[0]);
        m_goScrollOn.SetActive(Settings.IsAutoMagicScroll);
        m_goPotionOn.SetActive(Settings.IsAutoPotion);
        m_txtAutoScroll.Text = TableManager.GetString(Settings.IsAutoMagicScroll ? ScrollsOn : ScrollsOff);
        m_txtAutoPotion.Text = TableManager.GetString(Settings.IsAutoPotion ? PotionsOn : PotionsOff);
        m_txtPotionVolume.Text = CommonUtil.Format(Potions, BattleSetupBuilder.CountToTake(BattleSetupBuilder.Potion),
            SystemValues.CroudPotions.Value);
        List<int> scrolls = [.. BattleSetupBuilder.ChosenScrollKeys];
        // The number is the total over the chosen kinds: two kinds with 3 and 5 to take show 8. If
        // no kind is chosen, a separate text appears, even when automatic use is on.
        m_txtScrolls.Text = scrolls.Count == 0
            ? TableManager.GetString(NoScroll)
            : CommonUtil.Format(ScrollsTaken, scrolls.Sum(BattleSetupBuilder.CountToTake));
        CroudRun.ShowPrice(m_BtnBattleStart);
    }

    /// <summary>Plays an effect on slots whose member has changed.</summary>
    public void HighlightSlots(List<int> slots)
    {
        // Slot numbers serve as child indices of the grid, so they must lie within its children.
        foreach (int slot in slots) m_EffManager.HighlightSlot(m_GridDeck.Node.Children[slot]);
    }

    /// <summary>
    /// Both values are stored together, so each handler flips its own switch and passes the other
    /// one unchanged.
    /// </summary>
    void OnClickMagicScroll() => SetAutomatic(!Settings.IsAutoMagicScroll, Settings.IsAutoPotion);
    void OnClickPosion() => SetAutomatic(Settings.IsAutoMagicScroll, !Settings.IsAutoPotion);

    void SetAutomatic(bool scrolls, bool potions)
    {
        Settings.SetToggleCroudSetting(scrolls, potions);
        Refresh();
    }

    void OnClickAutoSetting() => m_UIManager.OpenPopup(EUIPage.UIPopupCroudSetting);

    void OnClickDeckClear()
    {
        // Sends a list as long as the deck's own with 0 in every place. An empty or missing deck
        // brings up no question.
        if (CroudRun.Deck is { } deck && !deck.IsEmpty())
            m_UIManager.Confirm(AskEmpty,
                () => m_NetManager.RequestCroudDeckUpdate(deck.listRorazSid.ConvertAll(static _ => 0L)),
                ButtonWords.Empty);
    }

    void OnClickBattleStart() => CroudRun.StartOrResume(this);
}
