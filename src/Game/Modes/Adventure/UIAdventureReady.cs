/*
 * Prepares a battle for the stage in m_cStage, from which the title, deck type, price and entry
 * check are derived through Admission. The chosen helper is kept in the data manager rather than
 * here, so UpdateHelper reads it back whenever it redraws the slot and the candidates. Taps on
 * candidates change it through Choose, and the start button checks admission before it either
 * starts or asks about a missing helper.
 */
using Engine;

namespace Game;

/// <summary>The page before an adventure stage or a clan's fortress: the deck, a helper and the price.</summary>
public class UIAdventureReady : ReadyPage
{
    [Text] const int NoHelper = 401, OnlySkill = 7064, AskNoHelper = 107;

    [Linked] RorazSlot m_HelperSlot = null!;
    [Linked] Label m_txtHelperBuff = null!;
    [Linked] UIScrollViewReuse m_Candidates = null!;

    /// <summary>The order of the helpers; null until the player chooses one: friends come first.</summary>
    CRorazComparer? m_Sort;
    CStageData m_cStage = new();

    StageAdmission Admission => new(m_cStage);

    public override void Show(bool show)
    {
        if (show)
        {
            // Without a current stage, the previous one stays. This must precede SetCurrentDeck,
            // because the deck type comes from the stage.
            m_cStage = m_DataManager.GetCurrStageData() ?? m_cStage;
            m_DataManager.SetCurrentDeck(Admission.DeckType);
        }
        base.Show(show);
        if (show) m_NetManager.RequestFriendList(blocksInput: false); // there may be new friends
    }

    protected override EData Shows => base.Shows | EData.Friends | EData.Events;

    protected override void Refresh()
    {
        ShowRivals(Admission.Title, m_cStage.Scenery, m_cStage.LastWave, m_cStage.Boss);
        decks.Show(Admission.DeckType, EntryLimit.Of(m_cStage));
        Admission.ShowPrice(start);
        UpdateHelper();
    }

    // ---- the helper

    void UpdateHelper()
    {
        var chosen = m_DataManager.GetHelper();
        // A helper without a monster counts as none here; an empty bonus description means that
        // only the skill helps.
        m_txtHelperBuff.Text = chosen?.cAgentRoraz is not { } helper ? TableManager.GetString(NoHelper)
            : helper.HelperBonusDesc == "" ? TableManager.GetString(OnlySkill)
            : helper.HelperBonusDesc + BonusNote(helper);
        if (chosen is null) m_HelperSlot.SetEmpty(OnCallbackHelperSlot);
        else ShowHelper(m_HelperSlot, chosen, OnCallbackHelperSlot);

        IEnumerable<CUserAccount> candidates = m_DataManager.GetHelperList();
        // OrderBy is stable, so helpers that compare as equal keep their order from the list.
        if (m_Sort is not null) candidates = candidates.OrderBy(static user => user.cAgentRoraz!, m_Sort);
        m_Candidates.Fill(candidates, (RorazSlot tile, CUserAccount user) =>
        {
            // Tapping the chosen helper again passes null, which clears the choice. The comparison
            // uses the helper read at this redraw, so the tiles must be refilled after a change.
            ShowHelper(tile, user, () => Choose(user == chosen ? null : user));
            tile.DisplaySelected(user == chosen);
        });
    }

    /// <summary>
    /// Checks the helper against the bonuses already in the deck: those of its sets, plus the
    /// leader's from slot 0. Without a deck, there is no note.
    /// </summary>
    string BonusNote(CRorazData helper) => m_DataManager.GetCurrentDeck(Admission.DeckType) is not { } deck ? ""
        : LastingBonus.GetHelperWarning(helper,
            DeckTexts.FindSets(deck.Slots, deck.eDeckType)
                .SelectMany(LastingBonus.OfSet)
                .Concat(LastingBonus.OfLeader(deck.Slots[0])));

    void ShowHelper(RorazSlot tile, CUserAccount user, Action onTap)
    {
        tile.SetData(user.cAgentRoraz!, onTap, hold: () => Helpers.ShowDetails(user, this));
        tile.SetHelper(user.bHelper, user.strNickname, heartVisible: true);
    }

    void Choose(CUserAccount? user)
    {
        if (user is null) m_DataManager.SetHelper(null);
        else Helpers.Choose(user, this, HighlightHelper);
    }

    /// <summary>Plays an effect on the slot of the helper who was just chosen.</summary>
    public void HighlightHelper() => m_EffManager.HighlightSlot(m_HelperSlot.Node);

    void OnCallbackHelperSlot()
    {
        if (m_DataManager.GetHelper() is { } chosen)
            UIPopupRorazInfo.Open(chosen.cAgentRoraz!, hideButton: true).ShowHelperEntry();
        else UIPopupCommunityRorazEntry.Page.OpenHelper();
    }

    void OnClickFilter() => m_UIManager.GetUI<UIPopupRorazFilter>()!.OpenForHelpers(sort =>
    {
        m_Sort = sort;
        UpdateHelper();
        m_Candidates.ResetPosition();
    });

    // ---- start

    public override void OnClickBattleStart()
    {
        if (!Admission.CanEnter()) return;
        // A clan's fortress never counts as lacking a choice, so starting one without a helper
        // asks first, even if the list is empty.
        bool hasNoChoice = !Admission.IsClan
            && (m_DataManager.GetHelperList().Count == 0 || m_UIManager.m_bTutorial);
        if (m_DataManager.GetHelper() is not null || hasNoChoice) Admission.Start(m_DataManager.GetHelperUserID());
        else Purchase.Ask(TableManager.GetString(AskNoHelper), () => Admission.Start(0), ButtonWords.SetOut);
    }
}
