using Engine;

namespace Game;

/// <summary>Whether the merchant waits between two rooms: by chance, not soon after a visit, and surely after a long time.</summary>
public sealed class CroudShopOffer
{
    bool bFirstShow;
    int nUntilShowCountRef = SystemValues.CroudShopSureAfter;
    int nAfterDontShowCountRef = SystemValues.CroudShopShutFor;

    public bool CalcDisplayShop()
    {
        bool hit = SystemValues.CroudShopChance > Dice.Roll(1, 100);
        if (hit && !bFirstShow) bFirstShow = true;
        else if (hit ? nAfterDontShowCountRef-- > 0 : --nUntilShowCountRef > 0) return false;
        else
        {
            nUntilShowCountRef = SystemValues.CroudShopSureAfter;
            nAfterDontShowCountRef = SystemValues.CroudShopShutFor;
        }
        nAfterDontShowCountRef--; // the visit counts as one
        return true;
    }
}
