using System.Reflection;
using Game;

namespace Tests.Battle;

/// <summary>All the numbers and switches of a unit that an effect could change, found by themselves so that none is forgotten.</summary>
sealed class Numbers : Dictionary<string, float>
{
    static readonly FieldInfo[] fields = [.. typeof(Roraz).GetFields().Where(static field =>
        field.Name is not (nameof(Roraz.fSpiritAccuracy) or nameof(Roraz.fCurrHealth))
            && (field.FieldType == typeof(float) || field.FieldType.IsArray)
        || field.Name is nameof(Roraz.IsInvincible) or nameof(Roraz.IsCounterHeal))];

    public Numbers(Roraz unit)
    {
        foreach (var field in fields)
            if (field.GetValue(unit) is Array cells)
                for (int i = 0; i < cells.Length; i++) this[$"{field.Name}[{i}]"] = Convert.ToSingle(cells.GetValue(i));
            else this[field.Name] = Convert.ToSingle(field.GetValue(unit));
    }

    public void Reread(Roraz unit, params string[] names)
    {
        Numbers now = new(unit);
        foreach (string name in names) this[name] = now[name];
    }

    /// <summary>All of them, rounded.</summary>
    public override string ToString() =>
        string.Join(' ', Values.Select(static value => FormattableString.Invariant($"{value + 0.00001f:0.###}")));

    /// <summary>For example "fAddedDefense -80, arrImmune[1] 1"; rounding does not count.</summary>
    public string ChangesIn(Roraz unit) => string.Join(", ",
        from now in new Numbers(unit)
        let change = now.Value - this[now.Key]
        where !(Math.Abs(change) <= 0.002f + 0.0001f * Math.Abs(now.Value))
        select FormattableString.Invariant($"{now.Key} {change:0.###}"));
}
