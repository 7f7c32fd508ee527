/*
 * Loads and compiles the game's content on first use and keeps the result for all later tests;
 * Load then hands the compiled files to TableManager, with null for unknown names.
 */
using Content;
using Game;

namespace Tests;

/// <summary>The tables that come with the game.</summary>
static class RealTables
{
    static readonly Lazy<Design> design = new(static () => Design.Load(Path.Combine(Build.Root, "content")));
    static readonly Lazy<Dictionary<string, byte[]>> files = new(static () =>
        TablesStep.Compile(Design).ToDictionary(static table => table.Name, static table => table.File));

    public static Design Design => design.Value;

    public static void Load() => TableManager.Load(files.Value.GetValueOrDefault);
}
