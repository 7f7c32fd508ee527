/*
 * Shows the popups for managing and trading areas. GiveAreas fills the client's area list with
 * invented areas of the player, after GuardDeckSamples has supplied the decks that guard them.
 * Most samples do this before the page is shown; those for an empty page skip it or ask for no
 * families. CleanUp collects the steps that undo both areas and decks.
 */
using Game;

namespace Workbench;

sealed class EstateSamples : Samples
{
    static int MaxOr(int normal) => UsesMaxValues ? 999_999_999 : normal;

    /// <summary>Gives the client the given number of areas and returns the first.</summary>
    static CBrakkaArea? GiveAreas(int count, EAreaType type = EAreaType.Private, int families = 0)
    {
        GuardDeckSamples.GiveDecks();
        // Added with +=, because GiveDecks has already stored its own step, which a plain
        // assignment would drop.
        CleanUp += static () => Data.GetBrakkaAreaList().Clear();
        for (int i = 0; i < count; i++)
        {
            // AREA_Y stays 0, so the areas lie in a row from (0, 0). The guard counts of three
            // areas are 12, 6 and 4.
            var area = new CBrakkaArea
            {
                AREA_X = i, strAreaName = GuardDeckSamples.LandName, eType = type, nOwnerSID = Data.GetAccount().nSid,
                nGuardDeckIndex = GuardDeckSamples.GuardDeck, nGuardCount = UsesMaxValues ? 99_999 : 12 / (i + 1),
                bAllowFamily = families > 0, nHarvestableKolva = UsesMaxValues ? 99 : i,
            };
            // Only the first area is changing its owner, with a guard time that ends 20 hours from
            // now, so the sample does not expire.
            if (i == 0)
            {
                area.eStatus = EAreaStatus.OwnerChange;
                area.nHoldPercent = 43;
                area.strGuardEnd = $"{CommonUtil.GetNowDate().AddHours(20):yyyy-MM-dd HH:mm:ss}";
            }
            area.SetCoin(MaxOr(248_900), MaxOr(3_120));
            for (int slot = 0; slot < families; slot++)
                area.SetFamily(slot, 1 + slot, 1, UsesMaxValues ? GameHarness.LongestName : "HoneyPot", 31, 2, 0, 0);
            Data.AddBrakkaArea(area);
        }
        // The first area of the loop; callers that use the result ask for at least one.
        return Data.GetArea(0, 0);
    }

    public EstateSamples()
    {
        AddPage<UIPopupBrakkaIntegratedManagement>(static _ => GiveAreas(UsesMaxValues ? 120 : 3),
            static page => page.UpdateGetCoin(UsesMaxValues ? 9_999_999 : 12_480, MaxOr(248_900), MaxOr(3_120)));
        // Gives no areas and sets the three amounts to 0.
        AddPage<UIPopupBrakkaIntegratedManagement>(static page => page.UpdateGetCoin(0, 0, 0), variant: "empty");
        AddPage<UIPopupBrakkaManagement>(static page => page.Open(GiveAreas(1, families: UsesMaxValues ? 4 : 2)!));
        AddPage<UIPopupBrakkaManagement>(static page => page.Open(GiveAreas(1)!), variant: "empty");
        AddPage<UIPopupBrakkaManagement>(static page =>
        {
            // GiveAreas sets the first area to 43 percent, so the 0 has to be written afterwards.
            var square = GiveAreas(1, EAreaType.Public)!;
            square.nHoldPercent = 0;
            square.strNextOwner = UsesMaxValues ? GameHarness.LongestName : "HoneyPot";
            page.Open(square);
        }, variant: "square");
        AddPage<UIPopupBrakkaMarket>(static page => page.Open());
        // The page is not shown yet at this point, so the search has to include inactive nodes.
        AddPage<UIPopupBrakkaMarket>(static page => page.Node.GetInChildren<Choice>(inactive: true)!.Chosen = 1,
            variant: "buildings");
    }
}
