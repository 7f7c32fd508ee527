/*
 * Registers samples of the field's heads-up display and of the dialogs and popups that belong to
 * it. AddHud clears the screen, fills the shared attack container through SetUpZone, opens the
 * display and then applies the variant's change. Dialog samples call the container's own methods,
 * and some popups need SetUpZone first because they are given no data directly.
 */
using Game;
using Kind = Game.UIPopupAttackDialog.MessageType;

namespace Workbench;

sealed class FieldHudSamples : Samples
{
    [Text] const int AskPaidReset = 80040, FreeAgainIn = 80048, ResetNow = 85012;
    [Text] const int AskBuyWater = 81354, AskMailbox = 81266;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    public FieldHudSamples()
    {
        AddHud("", static _ => { });
        AddHud("goods", static hud => hud.Node.GetInChildren<GoodsDrawer>()!.Click_ToggleInfo());
        // Switches the display's parts on directly and writes a fixed time, so no real harvest or
        // planting has to be running.
        AddHud("busy", static hud =>
        {
            hud.m_goKolvaBtn.SetActive(true);
            hud.KolvaHarvestEffect(true);
            hud.m_goTimeBar.SetActive(true);
            hud.m_txtKolvTreePlantLimitTime.Text = "02:41";
            hud.Item(EFieldButton.Water).IconShortTimeDimState();
        });
        AddHud("building", static hud =>
        {
            hud.UIFieldShow(false, hide_stick: false);
            hud.UIBuildingBuild(true);
        });

        Add(nameof(UIPopupAttackDialog),
            static () => Field.Confirm(AskBuyWater, ButtonWords.ToTheMarket, static () => { }));
        Add(nameof(UIPopupAttackDialog), static () => Field.ShowMessage(Kind.YESNOICON, null,
            CommonUtil.Format(AskPaidReset, 100), CommonUtil.Format(FreeAgainIn, "02:05"),
            btnYesTitle: TableManager.GetString(ResetNow), btnIconCount: "100"), "price");
        Add(nameof(UIPopupAttackDialog), static () =>
        {
            // The flag is shared, so it is raised only around this call. AskToLeave must read it
            // before returning.
            Field.isDiriBattleWin = true;
            Field.AskToLeave(AskMailbox, ButtonWords.ToTheMailbox, static () => { });
            Field.isDiriBattleWin = false;
        }, "win at stake");
        AddPages(EUIPage.UIPopupAttackMenu);
        AddPage<UIPopupAttackDeckInfo>(static _ => SetUpZone());
        AddPage<UIPopupFieldKolvaHarvest>(static _ => SetUpZone());
        AddPage<UIPopupFieldEnter>(static page =>
            page.SetMessage(false, ChooseText(80003, 80041), ChooseText(85002), null));
        AddPage<UIPopupFieldWarning>(static page =>
            page.SetMessage(false, UIPopupFieldWarning.eWarningType.eDeck, null));
        AddPage<UIPopupFieldDailyMission>(static page => page.SetData([3, 1, 0], [3, 2, 1]));
        AddPage<UIPopupFieldWelcome>(static page =>
            page.SetUI(ChooseText("Fernhill", "Under the big old elm beside the playground"),
                ChooseText("CloudCushion", GameHarness.LongestName), ChooseText(81000, 81002, 81048, 81049)));
        AddPage<UIPopupGPSLoading>(static page => page.SetLoadingText(85023));
    }

    /// <summary>
    /// Writes to the one container that all field samples share, and nothing here takes the values
    /// back. Samples that depend on them should call this first.
    /// </summary>
    static void SetUpZone()
    {
        Field.fieldZoneCondition = (int)EAreaType.Private;
        Field.kingFieldZoneInfo =
            new() { owner_account_sid = 7, owner_account_name = ChooseText("CloudCushion", GameHarness.LongestName) };
        // Three creatures, or four with maximum values, are reduced to records that carry only
        // their key.
        Field.arrAttackDeck = [.. Data.GetInvenRorazList().Take(UsesMaxValues ? 4 : 3)
            .Select(static roraz => new AccountInventoryRorazVO { roraz_key = roraz.m_nKey })];
        Field.arrAttackDeck.Finish();
        (Field.curStaminaPoint, Field.curMillieage) = UsesMaxValues ? (10, 99) : (7, 15);
        // Both arguments are equal: 41,600, or 999,999 with maximum values.
        Field.InitAttackVO(UsesMaxValues ? 999_999 : 41_600, UsesMaxValues ? 999_999 : 41_600);
    }

    void AddHud(string variant, Action<UIAttackInven> then) => AddPage(static _ =>
    {
        // Runs before the display opens, so it appears alone and finds the zone already filled.
        Screens.HideAllUI(stackClear: true);
        SetUpZone();
        // The variants alter the display's own parts. Removing it keeps "busy" or "building" from
        // showing in a later sample.
        CleanUp = static () => Screens.RemoveUI(EUIPage.UIAttackInven);
    }, then, variant);
}
