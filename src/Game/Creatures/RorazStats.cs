using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Attack, defence and health of a monster: as they are, or before and after a change.</summary>
public class RorazStats : Component
{
    /// <summary>A bar is full at this much of the best value that any monster is born with.</summary>
    const float Awakened = 1.2f;

    [Linked] StatLine attack = null!, defence = null!, health = null!;

    public void Show(CRorazData roraz)
    {
        var own = roraz.m_cStat;
        var cards = roraz.m_cAddStat;
        attack.Show(own.nAtk, cards.nAtk, Most(static row => row._base_atk));
        defence.Show(own.nDef, cards.nDef, Most(static row => row._base_def));
        health.Show(own.nHP, cards.nHP, Most(static row => row._base_hp));

        static int Most(Func<table_roraz.Data.Values, int> value) => (int)(table_roraz.Data._list.Max(value) * Awakened);
    }

    /// <param name="done">How far the numbers have run, from 0 to 1.</param>
    public void ShowChange(CRorazAwakening before, CRorazAwakening after, float done = 1)
    {
        Run(attack, before.nAtk, after.nAtk);
        Run(defence, before.nDef, after.nDef);
        Run(health, before.nHP, after.nHP);

        void Run(StatLine line, int from, int to) => line.ShowChange(from, from + (int)((to - from) * done));
    }
}
