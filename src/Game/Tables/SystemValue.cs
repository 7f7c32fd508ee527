using System.Globalization;
using QZO.TBL;

namespace Game;

/// <summary>A cell of the table of system values. Converts to its number, or to 0 if the row does not exist.</summary>
/// <param name="Column">1 to 5.</param>
public readonly record struct SystemValue(int Key, int Column)
{
    public table_system_value.Data.Values? Row => TableManager.GetSystemTable(Key);

    public int Value => Row is not { } row ? 0 : Column switch
    {
        1 => row._value_1,
        2 => row._value_2,
        3 => row._value_3,
        4 => row._value_4,
        _ => row._value_5,
    };

    public static implicit operator int(SystemValue cell) => cell.Value;

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}

/// <summary>Marks a system value that must not be 0: the game divides by it or uses it as an interval.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AboveZeroAttribute : Attribute;
