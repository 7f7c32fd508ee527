namespace Desktop;

/// <summary>Measures what should be fast and prints one "name: value" line a figure.</summary>
static class Bench
{
    public static int Run(Options options) => 0;
}
