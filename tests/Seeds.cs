namespace Tests;

/// <summary>The seeds of random tests: a few in a normal run, any range through <c>./workbench</c>.</summary>
static class Seeds
{
    /// <summary>
    /// Returns the seeds in the variable SEEDS, which has the form "first step last", or else the first ones from 0.
    /// </summary>
    public static IEnumerable<int> ToRun(int defaultCount)
    {
        var numbers = Environment.GetEnvironmentVariable("SEEDS")?.Split(' ').Select(int.Parse).ToArray();
        return numbers is [var first, var step, var last]
            ? Enumerable.Sequence(first, last, step)
            : Enumerable.Range(0, defaultCount);
    }
}
