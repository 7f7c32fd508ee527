using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Small values kept between runs by name, in a file that only the player can read.</summary>
public static class Prefs
{
    static Dictionary<string, string>? values;
    static string loadedFrom = "";
    /// <summary>The file could neither be read nor set aside: it must stay as it is.</summary>
    static bool isStuck;

    internal const string FileName = "preferences.json";
    static string FilePath => Path.Combine(Device.DataFolder, FileName);

    static Dictionary<string, string> Values
    {
        get
        {
            if (values is not null && loadedFrom == FilePath) return values;
            loadedFrom = FilePath;
            isStuck = false;
            return values = File.Exists(FilePath) ? Read() ?? BeginAnew() : [];
        }
    }

    static Dictionary<string, string>? Read()
    {
        try
        {
            var read = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(FilePath));
            return read is null || read.ContainsValue(null!) ? null : read;
        }
        catch (Exception error) when (error is IOException or JsonException or UnauthorizedAccessException) { return null; }
    }

    static Dictionary<string, string> BeginAnew()
    {
        try { Journal.Warning($"the preferences cannot be read and begin anew; the old ones are now {Files.SetAside(FilePath)}"); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            isStuck = true;
            Journal.Error($"{FilePath} cannot be read; preferences will not be saved: {error.Message}");
        }
        return [];
    }

    public static bool Has(string name) => Values.ContainsKey(name);
    public static string GetText(string name, string otherwise = "") => Values.GetValueOrDefault(name, otherwise);
    public static int GetInt(string name, int otherwise = 0) =>
        Values.TryGetValue(name, out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out int value) ? value : otherwise;
    public static float GetFloat(string name, float otherwise = 0) =>
        Values.TryGetValue(name, out var text) && float.TryParse(text, CultureInfo.InvariantCulture, out float value) ? value : otherwise;

    public static void Set(string name, string value)
    {
        if (Values.TryGetValue(name, out var old) && old == value) return;
        Values[name] = value;
        Save();
    }

    public static void Set(string name, int value) => Set(name, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string name, float value) => Set(name, value.ToString(CultureInfo.InvariantCulture));
    public static void Remove(string name) { if (Values.Remove(name)) Save(); }

    static void Save()
    {
        if (isStuck) return;
        try { Files.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(Values), secret: true); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Journal.Error("preferences not saved: " + error.Message);
        }
    }
}
