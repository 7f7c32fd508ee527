using System.Reflection;
using Game;

namespace Tests.Battle;

/// <summary>
/// A snapshot of all numbers and flags of a unit that effects can change. They are found by reflection, so that none
/// is missing.
/// </summary>
sealed class StatSnapshot : Dictionary<string, float>
{
    static readonly FieldInfo[] fields = [.. typeof(Roraz).GetFields().Where(static field =>
        field.Name is not (nameof(Roraz.fSpiritAccuracy) or nameof(Roraz.fCurrHealth))
            && (field.FieldType == typeof(float) || field.FieldType.IsArray)
        || field.Name is nameof(Roraz.IsInvincible) or nameof(Roraz.IsCounterHeal))];

    public StatSnapshot(Roraz unit)
    {
        foreach (var field in fields)
            if (field.GetValue(unit) is Array cells)
                for (int i = 0; i < cells.Length; i++)
                    this[$"{field.Name}[{i}]"] = Convert.ToSingle(cells.GetValue(i));
            else this[field.Name] = Convert.ToSingle(field.GetValue(unit));
    }

    public void Update(Roraz unit, params string[] names)
    {
        StatSnapshot current = new(unit);
        foreach (string name in names) this[name] = current[name];
    }

    /// <summary>Returns all values, rounded.</summary>
    public override string ToString() =>
        string.Join(' ', Values.Select(static value => FormattableString.Invariant($"{value + 0.00001f:0.###}")));

    /// <summary>Returns the changes since the snapshot, for example "fAddedDefense -80, arrImmune[1] 1".</summary>
    public string ChangesIn(Roraz unit) => string.Join(", ",
        from current in new StatSnapshot(unit)
        let change = current.Value - this[current.Key]
        where !(Math.Abs(change) <= 0.002f + 0.0001f * Math.Abs(current.Value))
        select FormattableString.Invariant($"{current.Key} {change:0.###}"));
}
