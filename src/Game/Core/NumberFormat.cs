namespace Game;

/// <summary>Formats levels, amounts and counts in the same way everywhere.</summary>
public static class NumberFormat
{
    public static string Level(int level) => $"Lv.{level}";

    public static string Times(long count) => $"×{count:N0}";

    /// <summary>Formats a part of a whole: owned of needed, done of required, or used of available.</summary>
    /// <param name="lacking">Makes the first number red.</param>
    public static string OutOf(long part, long whole, bool lacking = false, bool onNavy = false) =>
        OutOf(TextTint.Lacking($"{part:N0}", lacking, onNavy), $"{whole:N0}");

    public static string OutOf(string part, string whole) => $"{part}/{whole}";
}
