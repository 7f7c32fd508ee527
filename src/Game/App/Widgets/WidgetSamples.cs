/*
 * Registers a sample panel for each slot template and fills its slots from the inventory list,
 * wrapping round when slots outnumber monsters; empty slots still use up a place.
 */
using Engine;
using Game;

namespace Desktop;

sealed class WidgetSamples : Samples
{
    public WidgetSamples()
    {
        foreach (string template in (string[])["RorazSlot", "RorazSlot_Add", "RorazSlot_Empty", "RorazSlot_Group"]) Panel<Widget>(template, Fill);
    }

    static void Fill(Widget group)
    {
        var monsters = Data.GetInvenRorazList();
        foreach (var (place, slot) in group.Node.GetAllInChildren<RorazSlot>(inactive: true).Index())
            if (!slot.m_bEmpty) slot.SetData(monsters[place % monsters.Count]);
    }
}
