/*
 * Registers the samples of the Croud pages when constructed. The lambdas run only when
 * Samples.Show opens a sample, after it has set Player, so UsesMaxValues can be read inside them
 * but not in the constructor's own body. Samples that need a team call SetUpDeck, which writes to
 * the shared account, the castellans and CroudRun.Deck. Changes that SetUpDeck would not
 * overwrite, such as saved points or an emptied list, are undone through CleanUp before the next
 * sample.
 */
using Game;

namespace Workbench;

sealed class CroudSamples : Samples
{
    static CPlayerAccount Account => Data.GetAccount();

    public CroudSamples()
    {
        AddPage<UICastellanOfCroud>(static _ => SetUpDeck());
        AddPage<UICastellanOfCroud>(static _ => SetUpDeck(),
            static page => page.Node.FindBelow("History")!.Get<UICustomButton>()!.Click(), "history");
        AddPage<UICastellanOfCroud>(static _ =>
        {
            SetUpDeck();
            // Copied before Clear, because CleanUp needs the castellans after the client's own
            // list has lost them.
            List<CCastellanCroud> castellans = [.. Data.GetCastellanList()];
            Data.GetCastellanList().Clear();
            CleanUp = () => Data.GetCastellanList().AddRange(castellans);
        }, variant: "empty");
        AddPage<UICroudMain>(static _ => SetUpDeck());
        AddPage<UICroudReady>(static _ => SetUpDeck());
        // With no members, the deck still gets its ten entries, all of them 0.
        AddPage<UICroudReady>(static _ => SetUpDeck(count: 0), variant: "empty");
        AddPage<UICroudReady>(static _ =>
        {
            SetUpDeck();
            // SetUpDeck leaves nCroudPoint alone, so without CleanUp the 3 points would show up in
            // later samples.
            Account.nCroudPoint = 3;
            CleanUp = static () => Account.nCroudPoint = 0;
        }, variant: "saved");
        AddPage<UIPopupCroudRanking>(static _ => SetUpDeck());
        AddPage<UIPopupCroudSetting>(static _ => SetUpDeck());
        AddPage<UIPopupCroudContinue>(static _ =>
        {
            Account.nCroudPoint = 12;
            Account.nCroudSaveCount = 3;
            Account.nCroudLostSecond = 0;
            CleanUp = static () => Account.nCroudPoint = 0;
        });
        Add(nameof(UICroudShop), static () => UICroudShop.Open(ECroudShop.Lobby), nameof(ECroudShop.Lobby));
        foreach (var mode in (ECroudShop[])[ECroudShop.Battle, ECroudShop.BattleEnd])
            Add(nameof(UICroudShop), () => OpenOutsideLobby(() => UICroudShop.Open(mode)), mode.ToString());
        Add(nameof(UIShopGoods),
            static () => OpenOutsideLobby(static () => UIShopGoods.Open(EGoodsType.Kolva)), "outside");
        AddPage<UICroudResult>(static page =>
        {
            // The factor i % 4 + 1 runs through 1 to 4, so neighbouring rows differ. With 1,370,
            // the first member gets 22 (1,370 / 60, rounded down), 1,370 and 0; the fourth gets
            // 91, 5,480 and 4,110.
            long amount = UsesMaxValues ? 999_999 : 1_370;
            page.SetResult(45, 38, 9,
                [.. SetUpDeck().Select((roraz, i) =>
                    new CPlayData(roraz, amount * (i % 4 + 1) / 60, amount * (i % 4 + 1), amount * i, 0))]);
        });
        AddPage<UICroudResult>(static page =>
        {
            var team = SetUpDeck().Select(static roraz => new CPlayData(roraz, 23, 1_370, 900, 0));
            page.SetResult(120, 1, 16, [.. team], wasResumed: true);
        }, variant: "resumed");
        // Nulls fill the places after the last member, so the page gets ten entries even if the
        // player owns fewer.
        AddPage<UIPopupCroudDeckInfo>(static page =>
            page.Open(DeckSamples.CreateRival(), SetUpDeck().Concat(new CRorazData?[10]).Take(10)));
    }

    /// <summary>Opens something without the lobby's frame, as after a battle.</summary>
    static void OpenOutsideLobby(Action open)
    {
        EUIPage[] frame = [EUIPage.UIMyInfo, EUIPage.UIMenuBottom];
        foreach (var page in frame) Screens.HideUI(page);
        CleanUp = () =>
        {
            foreach (var page in frame) Screens.GetUI(page)!.Show(true);
        };
        // The scene counts as GAME only while open() runs, so whatever the page reads later finds
        // LOBBY.
        Screens.m_eCurScene = eSCENE_TYPE.GAME;
        open();
        Screens.m_eCurScene = eSCENE_TYPE.LOBBY; // so that the back key can close the page
    }

    /// <summary>Gives the player a deck and a season in the castle, and returns the members of the deck.</summary>
    static List<CRorazData> SetUpDeck(int count = 10)
    {
        Screens.SetGuideOpened(EGuideType.Croud, true);
        Account.nCroudMaxPoint = 9;
        Account.nCroudGameCount = UsesMaxValues ? 9_999 : 4;
        (Account.nCroudRanking, Account.nCroudPrevRanking) = UsesMaxValues ? (9_999, 9_999) : (41, 0);
        GameManagerContainer.Instance.m_SettingInfo.SetAutoMagicScroll(UsesMaxValues ? [4, 0, 2] : [1]);
        if (UsesMaxValues)
            foreach (var castellan in Data.GetCastellanList()) castellan.strNickname = GameHarness.LongestName;
        List<CRorazData> members = [.. Data.GetInvenRorazList().Take(count)];
        // Zeros follow the ids and Take cuts the result to ten: four members give four ids and six
        // zeros.
        CroudRun.Deck!.Update([.. members.Select(static roraz => roraz.m_nSID).Concat(new long[10]).Take(10)]);
        return members;
    }
}
