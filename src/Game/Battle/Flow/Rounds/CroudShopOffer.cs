using Engine;

namespace Game;

/// <summary>
/// Decides at random whether the merchant appears between two rooms: not soon after a visit, but certainly after a
/// while.
/// </summary>
public sealed class CroudShopOffer
{
    bool bFirstShow;
    int nUntilShowCountRef = SystemValues.CroudShopMaxMisses;
    int nAfterDontShowCountRef = SystemValues.CroudShopSkippedHits;

    public bool CalcDisplayShop()
    {
        bool isLucky = SystemValues.CroudShopChance > Dice.Roll(1, 100);
        if (isLucky && !bFirstShow) bFirstShow = true;
        else if (isLucky ? nAfterDontShowCountRef-- > 0 : --nUntilShowCountRef > 0) return false;
        else
        {
            nUntilShowCountRef = SystemValues.CroudShopMaxMisses;
            nAfterDontShowCountRef = SystemValues.CroudShopSkippedHits;
        }
        nAfterDontShowCountRef--; // CroudShopSkippedHits includes this visit
        return true;
    }
}
