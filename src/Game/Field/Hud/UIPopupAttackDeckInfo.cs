/*
 * Draws the container's field deck on each refresh, giving every slot one entry or null. A slot
 * looks up the entry's creature and shows an empty tile if there is none.
 */
using Engine;

namespace Game;

/// <summary>Shows the monsters of the field deck and their total power.</summary>
public class UIPopupAttackDeckInfo : FieldPopup
{
    const int Slots = 4;

    [Linked] Gauge fightPoint = null!;
    [Linked] Layout units = null!;

    protected override void Refresh()
    {
        var deck = Field.arrAttackDeck;
        fightPoint.Show(Field.curFightPoint, Field.curMaxFightPoint);
        // A deck of 2 still gives four slots: indices 2 and 3 are past its end and yield null.
        units.Fill(Enumerable.Range(0, Math.Max(Slots, deck.Count)),
            (Attack_Unit unit, int i) => unit.SetData(deck.ElementAtOrDefault(i)));
    }
}

/// <summary>One slot of the field deck.</summary>
public class Attack_Unit : Component
{
    [Linked] RorazSlot tile = null!;
    [Linked] Standee figure = null!;
    [Linked] Label txtRorazName = null!;

    public void SetData(AccountInventoryRorazVO? data)
    {
        // An entry without table values counts as empty too.
        var roraz = data is { table_values: not null } ? CommonUtil.GetRorazInfo(data) : null;
        if (roraz is null) tile.SetEmpty(); else tile.SetData(roraz);
        figure.Show(roraz?.m_strModelPath ?? "");
        txtRorazName.Text = roraz?.m_strName ?? "";
    }
}
