using Engine;

namespace Game;

/// <summary>
/// Decides at random whether the merchant appears between two rooms: not soon after a visit, but certainly after a
/// while.
/// </summary>
public sealed class CroudShopOffer
{
    /// <summary>True once a lucky draw has brought the merchant. The first such draw is never ignored.</summary>
    bool bFirstShow;
    /// <summary>Counts down the unlucky draws. The last one brings the merchant anyway.</summary>
    int nUntilShowCountRef = SystemValues.CroudShopMaxMisses;
    /// <summary>The number of lucky draws that are still ignored after a visit.</summary>
    int nAfterDontShowCountRef = SystemValues.CroudShopSkippedHits;

    /// <summary>Draws once between two rooms. Returns true if the merchant appears.</summary>
    public bool CalcDisplayShop()
    {
        bool isLucky = SystemValues.CroudShopChance > Dice.Roll(1, 100);
        if (isLucky && !bFirstShow) bFirstShow = true;
        else
        {
            bool isSkipped = isLucky ? nAfterDontShowCountRef-- > 0 : --nUntilShowCountRef > 0;
            if (isSkipped) return false;
            nUntilShowCountRef = SystemValues.CroudShopMaxMisses;
            nAfterDontShowCountRef = SystemValues.CroudShopSkippedHits;
        }
        nAfterDontShowCountRef--; // CroudShopSkippedHits includes this visit
        return true;
    }
}
