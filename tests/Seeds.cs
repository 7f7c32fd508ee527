namespace Tests;

/// <summary>For tests that draw at random: a few seeds on every run, and as many as one likes through <c>./test</c>.</summary>
static class Seeds
{
    /// <summary>Those of the variable SEEDS, which is "first step last" as for seq, or else so many from 0.</summary>
    public static IEnumerable<int> AskedFor(int usually) =>
        Environment.GetEnvironmentVariable("SEEDS")?.Split(' ').Select(int.Parse).ToArray() is [var first, var step, var last]
            ? Enumerable.Sequence(first, last, step) : Enumerable.Range(0, usually);
}
