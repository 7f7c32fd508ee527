using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Attack, defence and health of a monster: as they are, or before and after a change.</summary>
public class RorazStats : Component
{
    /// <summary>A bar is full at this multiple of the highest base value of all monsters.</summary>
    const float FullBarFactor = 1.2f;

    [Linked] StatLine attack = null!, defence = null!, health = null!;

    public void Show(CRorazData roraz)
    {
        var own = roraz.m_cStat;
        var cards = roraz.m_cAddStat;
        attack.Show(own.nAtk, cards.nAtk, MaxBase(static row => row._base_atk));
        defence.Show(own.nDef, cards.nDef, MaxBase(static row => row._base_def));
        health.Show(own.nHP, cards.nHP, MaxBase(static row => row._base_hp));

        static int MaxBase(Func<table_roraz.Data.Values, int> value) =>
            (int)(table_roraz.Data._list.Max(value) * FullBarFactor);
    }

    /// <param name="progress">Progress of the counting numbers, from 0 to 1.</param>
    public void ShowChange(CRorazAwakening before, CRorazAwakening after, float progress = 1)
    {
        ShowLine(attack, before.nAtk, after.nAtk);
        ShowLine(defence, before.nDef, after.nDef);
        ShowLine(health, before.nHP, after.nHP);

        void ShowLine(StatLine line, int from, int to) => line.ShowChange(from, from + (int)((to - from) * progress));
    }
}
