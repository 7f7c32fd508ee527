/*
 * Loads the whole file into a dictionary on first use and writes the whole dictionary back after a
 * change. Getters and setters reach it through Values, which loads again when the path has
 * changed. Numbers are stored as text in the invariant culture, so they read back alike under any
 * system language. If an existing file cannot be read, StartOver moves it aside and begins empty;
 * if that fails too, changes live only in memory.
 */
using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Small values kept between runs by name, in a file that only the player can read.</summary>
public static class Prefs
{
    static Dictionary<string, string>? values;
    static string loadedFrom = "";
    /// <summary>The file could neither be read nor renamed, so it must not be overwritten.</summary>
    static bool isReadOnly;

    internal const string FileName = "preferences.json";
    static string FilePath => Path.Combine(Device.DataFolder, FileName);

    static Dictionary<string, string> Values
    {
        get
        {
            if (values is not null && loadedFrom == FilePath) return values;
            // Set before reading, so that a failed load is not repeated on the next access. The
            // flag is cleared first because StartOver may raise it.
            loadedFrom = FilePath;
            isReadOnly = false;
            return values = File.Exists(FilePath) ? Read() ?? StartOver() : [];
        }
    }

    static Dictionary<string, string>? Read()
    {
        try
        {
            var read = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(FilePath));
            // A file holding just the JSON literal null, or a null among its values, counts as
            // damaged, so lookups can rely on real strings.
            return read is null || read.ContainsValue(null!) ? null : read;
        }
        catch (Exception error) when (error is IOException or JsonException or UnauthorizedAccessException) { return null; }
    }

    static Dictionary<string, string> StartOver()
    {
        try
        {
            string damaged = Files.Quarantine(FilePath);
            Logger.Warning($"the preferences could not be read and were reset; the damaged file is now {damaged}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            isReadOnly = true;
            Logger.Error($"{FilePath} cannot be read; preferences will not be saved: {error.Message}");
        }
        return [];
    }

    public static bool Has(string name) => Values.ContainsKey(name);
    public static string GetText(string name, string fallback = "") => Values.GetValueOrDefault(name, fallback);
    /// <summary>
    /// Text that does not parse, such as "abc", gives the fallback just as a missing name does.
    /// </summary>
    public static int GetInt(string name, int fallback = 0) =>
        Values.TryGetValue(name, out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out int value)
            ? value
            : fallback;
    public static float GetFloat(string name, float fallback = 0) =>
        Values.TryGetValue(name, out var text) && float.TryParse(text, CultureInfo.InvariantCulture, out float value)
            ? value
            : fallback;

    public static void Set(string name, string value)
    {
        // An unchanged value costs no write to disk.
        if (Values.TryGetValue(name, out var old) && old == value) return;
        Values[name] = value;
        Save();
    }

    public static void Set(string name, int value) => Set(name, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string name, float value) => Set(name, value.ToString(CultureInfo.InvariantCulture));
    public static void Remove(string name) { if (Values.Remove(name)) Save(); }

    static void Save()
    {
        if (isReadOnly) return;
        try { Files.WriteAtomic(FilePath, JsonSerializer.SerializeToUtf8Bytes(Values), secret: true); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The new value stays in memory and is written with the next change that can be saved.
            Logger.Error("the preferences could not be saved: " + error.Message);
        }
    }
}
