namespace Content;

/// <summary>Constants that the game divides by or waits for: with 0 it would break, or do something in every frame.</summary>
sealed class ConstantsAreNotZero : ICheck
{
    static readonly (int Key, int Value)[] wanted =
    [
        (3, 1), (4, 2), (10, 1), (10, 3), (31, 1), (110, 2), (131, 5), (132, 5), (133, 5), (134, 5), (202, 2), (202, 5), (205, 1), (235, 1),
        (10000, 1), (10005, 1),
    ];

    public IEnumerable<string> Run(Design design) =>
        from constant in wanted
        let row = design["table_system_value"].Find(constant.Key)
        where row != null && row.Int($"value_{constant.Value}") <= 0
        select row.Problem($"needs a value_{constant.Value} above 0");
}
