namespace Game;

public enum CatchResultType
{
    SUCCESS, FAIL, FAIL_DEFEAT_BATTLE, ESCAPE, POINT_SCORE, MILLEAGE, GET_HEART, GET_TRAP_EGG, GET_BRAKKA_WATER,
    USE_ITEM_FAIL_DISCOUNT, GET_ENERGY,
}

/// <summary>The result of a catch or of opening a box.</summary>
/// <param name="value_list">
/// For SUCCESS: ranking points, mileage and hearts, and the sid of the monster. Otherwise how much was found, or the
/// key of the item.
/// </param>
public sealed record Attack_CatchResult(CatchResultType type, long[]? value_list)
{
    public DeployVO? Marker { get; init; }

    /// <summary>Returns a value of the list; 0 if it has none at this index.</summary>
    public int Value(int index) => (int)(value_list?.ElementAtOrDefault(index) ?? 0);
}
