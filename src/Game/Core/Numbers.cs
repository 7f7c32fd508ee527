namespace Game;

/// <summary>One way to write levels, piles and counts, wherever they stand.</summary>
public static class Numbers
{
    public static string Level(int level) => $"Lv.{level}";

    public static string Times(long count) => $"×{count:N0}";

    /// <summary>Held of needed, done of asked for, or taken of the room that there is.</summary>
    /// <param name="lacking">The first number is red.</param>
    public static string Of(long part, long whole, bool lacking = false, bool onNavy = false) =>
        Of(TextTint.Lacking($"{part:N0}", lacking, onNavy), $"{whole:N0}");

    public static string Of(string part, string whole) => $"{part}/{whole}";
}
