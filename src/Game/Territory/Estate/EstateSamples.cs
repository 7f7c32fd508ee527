/*
 * Registers sample states of the estate pages: lists of lands, single areas with and without
 * families, a square, and the market. The samples that need land call GiveLands, which puts
 * made-up areas into the client's own data, where the pages can look them up, and adds their
 * removal to Afterwards. Overfull replaces the usual figures, names and counts with very large
 * ones.
 */
using Game;

namespace Desktop;

sealed class EstateSamples : Samples
{
    static int Figure(int nUsual) => Overfull ? 999_999_999 : nUsual;

    /// <summary>Gives the client so many lands, and answers the first.</summary>
    static CBrakkaArea? GiveLands(int nCount, EAreaType eType = EAreaType.Private, int nFamilies = 0)
    {
        GuardDeckSamples.GiveDecks();
        Afterwards += static () => Data.GetBrakkaAreaList().Clear();
        for (int i = 0; i < nCount; i++)
        {
            // With three lands the guard counts are 12, 6 and 4 and the harvests 0, 1 and 2, so
            // the rows differ. The first land has X 0, on which the lookup at the end relies.
            var area = new CBrakkaArea
            {
                AREA_X = i, strAreaName = GuardDeckSamples.LandName, eType = eType, nOwnerSID = Data.GetAccount().nSid,
                nGuardDeckIndex = GuardDeckSamples.Guarding, nGuardCount = Overfull ? 99_999 : 12 / (i + 1), bAllowFamily = nFamilies > 0,
                nHarvestableKolva = Overfull ? 99 : i,
            };
            area.SetCoin(Figure(248_900), Figure(3_120));
            for (int nSlot = 0; nSlot < nFamilies; nSlot++) area.SetFamily(nSlot, 1 + nSlot, 1, Overfull ? Visitor.LongestName : "HoneyPot", 31, 2, 0, 0);
            Data.AddBrakkaArea(area);
        }
        return Data.GetArea(0, 0);
    }

    public EstateSamples()
    {
        Page<UIPopupBrakkaIntegratedManagement>(static _ => GiveLands(Overfull ? 120 : 3),
            static page => page.UpdateGetCoin(Overfull ? 9_999_999 : 12_480, Figure(248_900), Figure(3_120)));
        Page<UIPopupBrakkaIntegratedManagement>(static page => page.UpdateGetCoin(0, 0, 0), variant: "empty");
        Page<UIPopupBrakkaManagement>(static page => page.Open(GiveLands(1, nFamilies: Overfull ? 4 : 2)!));
        Page<UIPopupBrakkaManagement>(static page => page.Open(GiveLands(1)!), variant: "empty");
        Page<UIPopupBrakkaManagement>(static page => page.Open(GiveLands(1, EAreaType.Public)!), variant: "square");
        Page<UIPopupBrakkaMarket>(static page => page.Open());
        Page<UIPopupBrakkaMarket>(static page => page.Node.GetInChildren<Choice>(inactive: true)!.Chosen = 1, variant: "buildings");
    }
}
