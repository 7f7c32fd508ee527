using Game;

namespace Content;

/// <summary>Values of the field item_type in table_item.</summary>
static class ItemTypes
{
    public const int FirstCard = 11, LastCard = 18;

    /// <summary>Blocks of creatures, and materials for the workshop and for upgrades.</summary>
    public const int Material = 22;

    public const int Potion = 80, PassiveScroll = 82;

    /// <summary>Items that contain a reward, from boxes to the mystery cube.</summary>
    public const int FirstBox = 101, LastBox = CBaseItem.Cube;
}
