/*
 * Writes a monster's stats into labels, each as the sum of its own value and the bonus from cards.
 * Show picks a unit and format for each stat, and Write adds the two parts and tints the text by
 * the bonus alone. Bonuses against attributes have no own part, so they are passed as pure bonus.
 */
using Engine;

namespace Game;

/// <summary>All stats of a monster. Values with a bonus are green, values that a card lowers are red.</summary>
public class RorazDetails : Component
{
    [Linked] Label attack = null!, attackSpeed = null!, criticalChance = null!, criticalDamage = null!, reach = null!;
    [Linked] Label speed = null!;
    [Linked] Label health = null!, defence = null!, dodge = null!, damageCut = null!, power = null!;
    /// <summary>Bonus damage against each attribute; the index is the <see cref="EAttribute"/> minus 1.</summary>
    [Linked] Label[] against = [];

    public void Show(CRorazData roraz)
    {
        var own = roraz.m_cStat;
        var cards = roraz.m_cAddStat;
        Write(attack, own.nAtk, cards.nAtk, static value => $"{value:N0}");
        Write(health, own.nHP, cards.nHP, static value => $"{value:N0}");
        Write(defence, own.nDef, cards.nDef, static value => $"{value:N0}");
        // Percent divides whole numbers, so a rate of 1250 shows as 12%.
        Write(criticalChance, own.nCriProb, cards.nCriProb, Percent);
        Write(dodge, own.nAvoidProb, cards.nAvoidProb, Percent);
        Write(damageCut, own.nDmgDecrease, cards.nDmgDecrease, Percent);
        // Shown as the damage of a critical hit, not as a rate: an attack of 2000 with a value of
        // 5000 gives 2000 * 15000 / 10000 = 3000. The long constant keeps the product from
        // overflowing an int.
        Write(criticalDamage, own.nCriAtk, cards.nCriAtk, value => $"{own.nAtk * (10000L + value) / 10000:N0}");
        Write(attackSpeed, own.nAtkSpeed, cards.nAtkSpeed, static value => $"{value * 0.01:F2}");
        Write(reach, own.nAtkRange, cards.nAtkRange, static value => $"{value * 0.01:0.##}m");
        Write(speed, own.nMoveSpeed, cards.nMoveSpeed, static value => $"{value * 0.01:F2} m/s");
        power.Text = $"{roraz.m_nCombatPoint:N0}";

        // The order must follow EAttribute, since the next step uses the attribute minus 1 as
        // index and Zip pairs labels by position.
        int[] bonuses =
        [
            roraz.m_nAddAttrAtkFire, roraz.m_nAddAttrAtkWater, roraz.m_nAddAttrAtkWood, roraz.m_nAddAttrAtkLight,
            roraz.m_nAddAttrAtkDark,
        ];
        // The array is a local copy, so this addition does not change the monster.
        if (Roraz.AttributeBeatenBy(roraz.m_eAttribute) is not EAttribute.None and var beaten)
            bonuses[(int)beaten - 1] += SystemValues.AttributeBonusPercent;
        foreach (var (label, percent) in against.Zip(bonuses)) Write(label, 0, percent, static value => $"{value}%");
    }

    /// <param name="rate">In 1/10000.</param>
    static string Percent(int rate) => $"{rate / 100:N0}%";

    /// <summary>
    /// An own value of 100 with a bonus of -20 shows 80 in red.
    /// </summary>
    static void Write(Label label, int own, int bonus, Func<int, string> text) =>
        label.Text = TextTint.ByChange(text(own + bonus), bonus);
}
